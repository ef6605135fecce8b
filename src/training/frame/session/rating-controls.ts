import './rating-controls.css'
import { act, on, self } from '../../../frame/actions.ts'
import { install, type Ops, ops } from '../../../frame/ops.ts'
import { type Child, html, type Markup, raw } from '../../../lib/html.ts'
import { field } from '../glue.ts'
import type { Player, ProgrammeKey } from '../programme.ts'

/**
 * Controls of the form at the end of a session. Each programme puts them together in its own order. Moving a slider
 * writes into the answers and changes its word in place, so that the finger never loses it.
 */

/** Words for an effort from 0 to 10. */
const PE_WORDS = [
  'بسیار بسیار آسان',
  'بسیار آسان',
  'آسان',
  'نسبتاً آسان',
  'کمی دشوار',
  'معمولی',
  'نسبتاً دشوار',
  'سخت',
  'خیلی سخت',
  'بسیار بسیار دشوار',
  'بیشینه',
] as const

const USUAL = 5

type EffortField = 'effort' | 'srpe'

const operations = {
  /** The running session whose answers the controls write. */
  pePlay: (key: ProgrammeKey): Player => field({ key }, 'Play')!,

  peEffortHTML: (key: ProgrammeKey, name: EffortField): Markup =>
    ratingSlider({
      question: 'میزان دشواری جسمانی جلسه',
      label: 'سختی جلسه',
      live: 'peLive',
      value: ops.pePlay(key).ans[name] ?? USUAL,
      handler: kind => on(kind, 'pePick', self, key, name),
    }),

  pePick(slider: HTMLInputElement, key: ProgrammeKey, name: EffortField): void {
    ops.pePlay(key).ans[name] = Number(slider.value)
    showWord(slider, 'peLive', PE_WORDS[Number(slider.value)]!)
  },

  peBrainHTML(key: ProgrammeKey): Markup {
    const { ans } = ops.pePlay(key)
    if (ans.brainRpe === undefined) Object.assign(ans, { brainRpe: USUAL, brain: 'ok' })
    return ratingSlider({
      question: 'میزان دشواری ذهنی جلسه',
      label: 'سختی بخش ذهنی',
      live: 'peBrainLive',
      value: ans.brainRpe!,
      handler: kind => on(kind, 'peBrainPick', self, key),
    })
  },

  peBrainPick(slider: HTMLInputElement, key: ProgrammeKey): void {
    const brainRpe = Number(slider.value)
    Object.assign(ops.pePlay(key).ans, { brainRpe, brain: ops.peBrainBand(brainRpe) })
    showWord(slider, 'peBrainLive', PE_WORDS[brainRpe]!)
  },

  /** Easy tasks grow harder, hard ones easier. */
  peBrainBand(rating?: number | null): 'easy' | 'ok' | 'hard' | undefined {
    if (rating === null || rating === undefined) return undefined
    if (rating <= 3) return 'easy'
    return rating >= 7 ? 'hard' : 'ok'
  },

  pePainHTML(key: ProgrammeKey, controls: Child): Markup {
    const open = !!ops.pePlay(key).ans.painOpen
    return html`
      <section class="p2-card pe-pain">
        <button type="button" aria-expanded="${String(open)}" ${act('pePainToggle', key)}>${open ? '− بروز درد' : '+ آیا دچار درد شدید؟'}</button>
        ${open && controls}
      </section>`
  },

  pePainToggle(key: ProgrammeKey): void {
    const { ans } = ops.pePlay(key)
    ans.painOpen = !ans.painOpen
    if (!ans.painOpen) ans.pain = Array.isArray(ans.pain) ? [] : null
    ops.render()
  },

  /** The foot of the form with the button that ends it; the call is the name of the programme's save operation. */
  peFinishBtn: (call: `${ProgrammeKey}SavePost` | `${ProgrammeKey}SavePost()`): Markup =>
    html`<div class="p2-foot"><button type="button" class="btn-primary p2-primary" ${act(call.replace('()', '') as `${ProgrammeKey}SavePost`)}>اتمام</button></div>`,
}

declare module '../../../frame/ops.ts' {
  interface Ops extends Readonly<typeof operations> {}
}

interface Scale {
  label: string
  /** Id of the live word. */
  live: string
  value: number
  /** One for each value from 0 to 10. */
  words: readonly string[]
  /** Under the track. */
  marks: readonly string[]
  handler(kind: 'input' | 'pointerup'): Markup
}

const share = (value: number) => `--at:${value / 10}`

/** A slider from 0 to 10 that tells its value in a word. */
export const scale = ({ label, live, value, words, marks, handler }: Scale): Markup => html`
  <div class="pe-slider">
    <input type="range" min="0" max="10" step="1" value="${value}" style="${share(value)}" aria-label="${label}"
      aria-valuetext="${words[value]}" ${handler('input')} ${handler('pointerup')}>
    <div class="pe-lab" aria-hidden="true">${marks.map(mark => html`<span>${mark}</span>`)}</div>
    <div class="pe-live" id="${live}" aria-live="polite">${words[value]}</div>
  </div>`

const EFFORT = { words: PE_WORDS, marks: ['بسیار آسان', 'معمولی', 'خیلی سخت'] }

const ratingSlider = ({
  question,
  ...slider
}: Omit<Scale, keyof typeof EFFORT> & { question: string }) => html`
  <section class="p2-card">
    <h2 class="pe-question">${question} <small>(اختیاری)</small></h2>
    ${scale({ ...slider, ...EFFORT })}
  </section>`

/** Changes the word of a slider from 0 to 10 in place. */
export function showWord(slider: HTMLInputElement, live: string, word: string): void {
  slider.setAttribute('aria-valuetext', word)
  slider.style.cssText = share(Number(slider.value))
  const place = document.getElementById(live)
  if (place) place.textContent = word
}

install(operations as Partial<Ops>)

/** Buttons of which any number can be chosen, such as places that hurt. */
export const choiceChips = (chips: readonly { label: string; on: boolean; action: Markup }[]): Markup => html`
  <div class="tp-chips">${chips.map(
    ({ label, on: chosen, action }) =>
      html`<button type="button" class="tp-chip" ${raw(`aria-pressed="${chosen}"`)} ${action}>${label}</button>`,
  )}</div>`
