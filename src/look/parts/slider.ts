import './slider.css'
import { event, on, self } from '../../frame/actions.ts'
import { install, type Ops, ops } from '../../frame/ops.ts'
import { U2_TEXT } from '../../i18n/shell-texts.ts'
import { html, type Markup } from '../../lib/html.ts'
import { persianDigits, round } from '../../lib/number.ts'

/** The one slider for every choice on a scale. It starts untouched: until somebody moves it, nothing is chosen. */

export interface SliderOptions {
  min: number
  max: number
  /** The chosen value; no value means that nothing is chosen yet. */
  value?: number | string | null
  /** Where the thumb waits until then; the middle when missing. */
  def?: number
  /** One word for each value. */
  words?: readonly string[]
  /** Labels under the track. */
  lab?: readonly string[]
  /** Shows a cell for each value under the track. */
  ticks?: boolean
  tickLab?: readonly string[]
  /** Live label until something is chosen. */
  hint?: string
  /**
   * Operation that is called on every move with value, `arg`, done and the element. While `done` is false the finger
   * is still moving: keep the value, but do not redraw.
   */
  fn: keyof Ops & string
  arg?: string | number
  aria?: string
}

declare module '../../frame/ops.ts' {
  interface Ops {
    zlSlider: typeof zlSlider
    zlSliderMove: typeof zlSliderMove
  }
}

/** How far along the track a value lies, for the part that is filled. */
const share = (value: number, min: number, max: number) => `--at:${(value - min) / (max - min)}`

export function zlSlider(options: SliderOptions): Markup {
  const { min, max, value, def, words, lab, ticks, tickLab, hint, fn, arg, aria } = options
  const chosen = value === null || value === undefined || value === '' ? null : Number(value)
  const at = chosen ?? def ?? round((min + max) / 2)
  const spoken =
    chosen === null ? (hint ?? U2_TEXT.slideHint) : (words?.[chosen - min] ?? persianDigits(chosen))
  return html`
    <div class="pe-slider zl-slider ${chosen === null && 'untouched'}">
      <input type="range" min="${min}" max="${max}" step="1" value="${at}" style="${share(at, min, max)}"
        aria-label="${aria}" aria-valuetext="${spoken}" data-fn="${fn}" data-arg="${arg}"
        ${words && html`data-words="${JSON.stringify(words)}"`}
        ${on('input', 'zlSliderMove', self, event)} ${on('change', 'zlSliderMove', self, event)}
        ${on('pointerup', 'zlSliderMove', self, event)} ${on('keyup', 'zlSliderMove', self, event)}>
      ${
        ticks &&
        html`<div class="zl-ticks" aria-hidden="true">${Array.from(
          { length: max - min + 1 },
          (_, i) => html`<span>${tickLab?.[i] ?? persianDigits(min + i)}</span>`,
        )}</div>`
      }
      ${lab && html`<div class="pe-lab" aria-hidden="true">${lab.map(text => html`<span>${text}</span>`)}</div>`}
      <div class="pe-live" aria-live="polite">${spoken}</div>
    </div>`
}

function zlSliderMove(input: HTMLInputElement, happened: Event): void {
  // Walking past with the keyboard chooses nothing.
  if (happened instanceof KeyboardEvent && (happened.key === 'Tab' || happened.key === 'Shift')) return
  const { fn = '', arg = '', words } = input.dataset
  const value = Number(input.value)
  const min = Number(input.min)
  const word = (words && JSON.parse(words)[value - min]) ?? persianDigits(value)
  const slider = input.closest('.zl-slider')!
  slider.classList.remove('untouched')
  slider.querySelector('.pe-live')!.textContent = word
  input.setAttribute('aria-valuetext', word)
  input.style.cssText = share(value, min, Number(input.max))
  const operation = ops[fn as keyof Ops] as unknown
  if (typeof operation === 'function') operation(value, arg, happened.type !== 'input', input)
}

install({ zlSlider, zlSliderMove })
