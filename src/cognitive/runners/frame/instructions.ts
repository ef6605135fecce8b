import './instructions.css'
import { about } from '../../../i18n/about.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { instructionHead, stepCard } from '../../../sub-page/page-frame.ts'
import type { TestId } from '../../engine/protocol.ts'
import { ruleText } from '../../games/engine/level-run.ts'
import { brief, cfgOf, ctl, run } from './run.ts'
import { clearArea, feedback, layOut, pause, progress } from './stage.ts'

export interface Introduction {
  title: string
  steps: readonly string[]
  /** A picture of what is to be done, or a clip that tells all of it. */
  demo?: Markup
  why?: string
  button?: string
  /** Title and second line of the card's head. */
  head?: readonly [title: string, text: string]
}

const REMIND: Partial<Record<TestId, () => Child>> = {
  C01: () => 'با سبزشدن دایره، در کوتاه‌ترین زمان ممکن صفحه را لمس کنید؛ پیش از آن لمس نکنید.',
  C03: () => 'دایره سبز را لمس کنید؛ مربع قرمز را لمس نکنید.',
  C10: () => 'دایره قرمز را با بیشترین سرعت و دقت لمس کنید.',
  C13: () => 'درست در لحظه رسیدن توپ به دیواره، صفحه را لمس کنید؛ سرعت توپ‌ها ثابت نیست.',
  C11: () => html`رنگ: قرمز ← چپ، آبی ← راست<br>شکل: دایره ← چپ، مربع ← راست`,
  C09: () =>
    `${persianDigits(cfgOf('C09').nTargets)} توپ‌های قرمز را با چشم دنبال کنید و پس از توقف، همان‌ها را لمس کنید.`,
}

/** Waits until the person starts, or leaves. */
async function started(card: HTMLElement): Promise<void> {
  ctl.check()
  card.querySelector<HTMLElement>('h1')!.focus({ preventScroll: true })
  await new Promise<void>(resolve => {
    card.querySelector('.cta')!.addEventListener('click', () => resolve())
    ctl._cancel = resolve
  })
  ctl.check()
  clearArea()
}

const cta = (label: string) => html`<button type="button" class="cta btn-primary">${label}</button>`

const REMINDER = ['یادآوری', 'آموزش کامل در مرحله ۱ ارائه شد؛ اجرای اصلی بلافاصله آغاز می‌شود.'] as const

async function remind(title: string): Promise<void> {
  if (run.briefShown) return
  run.briefShown = true
  clearArea()
  progress(0, 1)
  const { id, level } = run as { id: TestId; level: number }
  const card = layOut(html`
    <div class="instr brief" data-hero-t="${REMINDER[0]}" data-hero-s="${REMINDER[1]}">
      <h1 tabindex="-1">${title} — مرحله ${persianDigits(level)}</h1>
      ${instructionHead(REMINDER)}
      <p class="remind">${REMIND[id]?.()}</p>
      <p class="rule">معیار این مرحله: ${ruleText(id, level)}</p>
      ${cta('شروع مرحله')}
    </div>`)
  await started(card)
}

/** A clip that tells everything stands in for the written steps, unless it can't be played. */
function leadWithClip(card: HTMLElement): void {
  const clip = card.querySelector('.zl-intro')
  if (!clip) return
  card.classList.add('instr-video')
  clip.querySelector('video')!.addEventListener('error', () => {
    clip.remove()
    card.classList.remove('instr-video')
  })
}

/** Explains a test and waits for the start. Higher levels of a game show one reminder in place of it all. */
export async function instructions({ title, steps, demo, why, button, head }: Introduction): Promise<void> {
  if (brief()) return remind(title)
  clearArea()
  progress(0, 1)
  const card = layOut(html`
    <div class="instr">
      <h1 tabindex="-1">${title}</h1>
      ${instructionHead(head)}
      ${demo && html`<div class="demo">${demo}</div>`}
      ${stepCard(steps)}
      ${why && html`<p class="why u2s-card soft">${why}</p>`}
      ${cta(button ?? about('آزمون', 'شروع تمرین'))}
    </div>`)
  if (head) [card.dataset.heroT, card.dataset.heroS] = head
  leadWithClip(card)
  await started(card)
}

/**
 * Leads from practice to the part that counts, without a touch. Nothing counts before the person has seen that: a call
 * may still hide the page.
 */
export async function readyForMain(): Promise<void> {
  do {
    while (document.hidden) await pause(500)
    clearArea()
    if (brief()) await feedback('آماده… شروع', 'good', 900)
    else
      await feedback(
        'مرحله تمرینی به پایان رسید. اکنون آزمون اصلی آغاز می‌شود؛ با سرعت و دقت پاسخ دهید.',
        'good',
        1400,
      )
    ctl.check()
  } while (document.hidden)
}
