import './step-field.css'
import { html, type Markup } from '../../../lib/html.ts'
import { persianNumber } from '../../../lib/number.ts'

export interface StepField {
  id: string
  /** What is measured, for those who don't see the page. */
  label: string
  /** Below the number. */
  unit: string
  value: number | null | undefined
  decimal?: boolean
  less: Markup
  more: Markup
  /** Runs on every keystroke. */
  onInput: Markup
}

/** A number that is typed, or moved up and down by a finger. */
export const stepField = ({
  id,
  label,
  unit,
  value,
  decimal,
  less,
  more,
  onInput,
}: StepField): Markup => html`
  <div class="tp-step">
    <button type="button" aria-label="کمتر" ${less}>−</button>
    <label>
      <input type="text" id="${id}" aria-label="${label}" inputmode="${decimal ? 'decimal' : 'numeric'}" enterkeyhint="done"
        autocomplete="off" value="${persianNumber(value)}" placeholder="—" ${onInput}>
      <span>${unit}</span>
    </label>
    <button type="button" aria-label="بیشتر" ${more}>+</button>
  </div>`
