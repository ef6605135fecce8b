import { act } from '../../frame/actions.ts'
import { install } from '../../frame/ops.ts'
import { about } from '../../i18n/about.ts'
import { html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { doneIcon } from '../../look/icons.ts'
import { showPage } from '../../sub-page/page-frame.ts'
import { FLAG_TEXT } from '../data/flag-text.ts'
import { GAME_METRICS } from '../data/result-rows.ts'
import { TRAIN_TESTS } from '../data/tests.ts'
import { masteryText, NLEVELS } from '../games/engine/level-run.ts'
import { canPlay } from '../games/engine/saved-progress.ts'
import { ICON } from '../runners/frame/shapes.ts'
import { type LevelResult, lastTrain } from '../runs/finish-level.ts'
import { fmt, withUnit } from './metric-value.ts'
import { progressOfNow } from './training-home.ts'

/** How the last level went, and the way on. */

declare module '../../frame/ops.ts' {
  interface Ops {
    mindResult(): void
  }
}

/** Nothing is promised that the store did not take. */
function message({ ev, level, interrupted, unlocked, stored }: LevelResult): string | null {
  if (interrupted) return FLAG_TEXT.interrupted
  if (!ev.passed) return 'معیار کسب نشد؛ دوباره تلاش کنید.'
  if (!stored) return null
  if (unlocked) return `مرحله ${persianDigits(level + 1)} فعال شد`
  return level === NLEVELS
    ? 'هر ده مرحله با موفقیت تکمیل شد.'
    : `تکمیل شد؛ مرحله ${persianDigits(level + 1)} فعال است`
}

function nextOpen({ id, ev, level, progress, stored }: LevelResult): boolean {
  if (!ev.passed || level >= NLEVELS) return false
  return stored ? progress.highest_unlocked > level : canPlay(progressOfNow(), id, level + 1)
}

function result(last: LevelResult): Markup {
  const { id, level, ev } = last
  const { title, icon } = TRAIN_TESTS.find(game => game.id === id)!
  const said = message(last)
  const next = nextOpen(last)
  return html`
    <section class="card mind-result ${ev.passed && 'passed'}">
      ${ev.passed && html`<span class="mind-badge">${ICON[icon]}${doneIcon}</span>`}
      <h1>${title} — مرحله ${persianDigits(level)}</h1>
      <p class="mind-status">${ev.passed ? 'تکمیل شد' : 'تکمیل نشده'}</p>
      ${said && html`<p class="mind-said">${said}</p>`}
      <dl>${GAME_METRICS.filter(([key]) => key in ev.metrics).map(
        ([key, label, unit]) =>
          html`<div><dt>${withUnit(label, unit)}</dt><dd>${fmt(ev.metrics[key])}</dd></div>`,
      )}</dl>
      <p class="note">معیار این مرحله: ${ev.rule_text} · شرط فعال‌شدن مرحله بعد: ${masteryText(level)}</p>
    </section>
    <div class="u2s-main">
      ${next && html`<button type="button" class="btn-primary" ${act('mindPlay', id, level + 1)}>${about('تمرین ذهنی', 'مرحله بعد')}</button>`}
      <button type="button" class="${next ? 'btn-secondary' : 'btn-primary'}" ${act('mindPlay', id, level)}>تکرار این مرحله</button>
      <button type="button" class="btn-secondary" ${act('mindHome')}>فهرست تمرین‌ها</button>
    </div>`
}

install({
  mindResult() {
    if (!lastTrain) return
    // Every run has a result of its own, which begins at its top.
    const { id, attempt } = lastTrain
    showPage(`mind result ${id} ${attempt.attempt_no}`, { back: act('backToApp'), body: result(lastTrain) })
  },
})
