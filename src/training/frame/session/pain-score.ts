import { on, self } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { about } from '../../../i18n/about.ts'
import { html, type Markup } from '../../../lib/html.ts'
import type { Player } from './player-state.ts'
import { scale, showWord } from './rating-controls.ts'

/** How much it hurt, for programmes that go by the score and not only by the place. */

const [FAINT, MILD, MIDDLING, STRONG, SEVERE] = ['بسیار کم', 'کم', 'متوسط', 'زیاد', 'بسیار زیاد'].map(word =>
  about('درد', word),
) as [string, string, string, string, string]

/** Words for a pain from 0 to 10. */
export const PAIN_WORDS = [
  'بدون درد',
  FAINT,
  ...[MILD, MILD],
  ...[MIDDLING, MIDDLING],
  ...[STRONG, STRONG],
  ...[SEVERE, SEVERE],
  'شدیدترین درد',
]

type Scored = 'cx' | 'ab'

declare module '../../../frame/ops.ts' {
  interface Ops extends Record<`${Scored}PainPick`, (slider: HTMLInputElement) => void> {}
}

/** Worst pain of the session; it belongs into the part of the form that asks about pain. */
export function painScore(key: Scored): Markup {
  const { pain } = ops.pePlay(key).ans
  return html`
    <p class="note">بیشترین درد هنگام تمرین</p>
    ${scale({
      label: 'شدت درد',
      live: `${key}PainLive`,
      value: Number(pain ?? 0),
      words: PAIN_WORDS,
      marks: ['بدون درد', MIDDLING, 'شدیدترین'],
      handler: kind => on(kind, `${key}PainPick`, self),
    })}`
}

/** From this pain on sessions get no harder; whoever skipped an exercise for it had at least that much. */
const SKIPPED_PAIN = 4

/** The worst pain that somebody has told of, in the form or by what they skipped. */
export const worstPain = ({ ans, painItems }: Player & { painItems: readonly string[] }): number =>
  Math.max(ans.painOpen ? Number(ans.pain ?? 0) : 0, painItems.length ? SKIPPED_PAIN : 0)

const pick = (key: Scored) => (slider: HTMLInputElement) => {
  const pain = Number(slider.value)
  ops.pePlay(key).ans.pain = pain
  showWord(slider, `${key}PainLive`, PAIN_WORDS[pain]!)
}

install({ cxPainPick: pick('cx'), abPainPick: pick('ab') })
