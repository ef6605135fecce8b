import { html, type Markup } from '../../../lib/html.ts'
import type { Comment } from './stage.ts'
import { layButtons } from './stage.ts'
import type { TapResult } from './touch.ts'

/** Two response buttons, one for each hand; they stay on their side whatever the page's direction. */

export type Side = 'L' | 'R'

const buttonOf = (target: EventTarget | null) => (target as Element | null)?.closest<HTMLElement>('.rbtn')

/** Only the buttons count, not the gaps between them. */
export const onButton = ({ target }: Event): boolean => Boolean(buttonOf(target))

export const sideOf = (tap: TapResult | null): Side | null =>
  (buttonOf(tap?.target ?? null)?.dataset.k as Side | undefined) ?? null

export const layTwoButtons = (left: Markup, right: Markup, names?: readonly [string, string]): HTMLElement =>
  layButtons(
    html`${[left, right].map(
      (face, i) =>
        html`<button type="button" class="rbtn" data-k="${'LR'[i]}" aria-label="${names?.[i]}">${face}</button>`,
    )}`,
  )

/** What the practice says to an answer: right, wrong, or none in time. */
export const verdict = (answered: boolean, correct: boolean, ms: number, wrong = 'نادرست'): Comment => [
  correct ? 'درست' : answered ? wrong : 'پاسخ دیرهنگام',
  correct ? 'good' : 'bad',
  ms,
]
