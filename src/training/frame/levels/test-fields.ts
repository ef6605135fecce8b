import { act, self } from '../../../frame/actions.ts'
import { afterDraw } from '../../../frame/draw/after-draw.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html, type Markup, raw } from '../../../lib/html.ts'
import { persianDigits, persianNumber } from '../../../lib/number.ts'
import { field, own } from '../glue.ts'
import { silence } from '../media/speech.ts'
import type { Programme, TestRun } from '../programme.ts'
import { everySecond, stopTimers } from '../timers.ts'

/** What people measure and type on the pages of a test. */

export interface NumberField {
  id: string
  label: string
  value: number | null | undefined
  hint?: string
  /** Accepts a decimal part. */
  decimal?: boolean
  /** Runs on every keystroke. */
  onInput: Markup
}

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Selects what stands in a field that was tapped, so that typing replaces it. */
    typeAnew(field: HTMLInputElement): void
  }
}

install({ typeAnew: field => field.select() })

/** A number that is typed; it keeps the focus, since nothing is drawn anew. */
export const numberField = ({ id, label, value, hint, decimal, onInput }: NumberField): Markup => html`
  <label class="tp-field">
    <span>${label}</span>
    <input type="text" id="${id}" inputmode="${decimal ? 'decimal' : 'numeric'}" autocomplete="off"
      value="${persianNumber(value)}" placeholder="${hint}" ${act('typeAnew', self)} ${onInput}>
  </label>`

export interface TestClock {
  programme: Programme
  /** Seconds shown. */
  left: number
  caption?: string
  buttons: readonly { label: string; action: Markup; main?: boolean }[]
}

export const testClock = ({ programme, left, caption = 'ثانیه', buttons }: TestClock): Markup => html`
  <div class="tp-test-clock">
    <div class="tp-timer" id="${programme.key}Timer" role="timer"><b>${persianDigits(left)}</b><small>${caption}</small></div>
    ${buttons.map(
      ({ label, action, main }) =>
        html`<button type="button" class="${main ? 'btn-primary' : 'btn-secondary'}" ${action}>${label}</button>`,
    )}
  </div>`

/** Brings what follows the clock into view: the box for what was counted, and the way on. */
const showWhatFollows = () =>
  afterDraw(() => {
    // Whoever types already has found it.
    if (!document.activeElement?.matches('.tp-test input'))
      document.querySelector('.tp-test-clock')?.scrollIntoView()
  })

/**
 * Starts the clock of a test: down from `seconds`, or up until somebody stops it or it reaches `cap`. It runs on through
 * redraws; `done` is called when it ends by itself.
 */
export function startTestClock(
  programme: Programme,
  { key, seconds, cap = Number.POSITIVE_INFINITY }: { key: string; seconds: number | null; cap?: number },
  done: (run: TestRun) => void,
): void {
  const test = field(programme, 'T')
  if (!test) return
  stopTimers(programme.key)
  silence()
  const run: TestRun = {
    key,
    dir: seconds === null ? 'up' : 'down',
    left: seconds ?? 0,
    started: performance.now(),
  }
  test.run = run
  ops.render()
  everySecond(programme.key, Date.now(), passed => {
    run.left = run.dir === 'up' ? Math.min(cap, run.left + passed) : Math.max(0, run.left - passed)
    const number = document.getElementById(`${programme.key}Timer`)?.firstChild
    if (number) number.textContent = persianDigits(run.left)
    if (run.dir === 'up' ? run.left < cap : run.left > 0) return
    stopTimers(programme.key)
    silence()
    done(run)
    showWhatFollows()
  })
  own(programme, 'Speak')('شروع')
}

/** Stops a clock that runs up and gives its whole seconds; null when it is not the one that runs. */
export function stopTestClock(programme: Programme, key: string): number | null {
  const test = field(programme, 'T')
  const run = test?.run
  if (!test || !run || run.key !== key || run.dir !== 'up') return null
  stopTimers(programme.key)
  silence()
  test.run = null
  showWhatFollows()
  // The phone may have slept, while the clock of the page stood still.
  return Math.max(run.left, Math.floor((performance.now() - run.started) / 1000))
}

/** The field as it stands in a page that asks for a yes. */
export const tickBox = (id: string, on: boolean, text: string, onChange: Markup): Markup =>
  html`<label class="tp-tick"><input type="checkbox" id="${id}" ${raw(on ? 'checked' : '')} ${onChange}><span>${text}</span></label>`
