import { recordStore } from '../../lib/store.ts'
import './training.css'
import { act, self } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { ZeluIntro } from '../../look/clips/intro.ts'
import { introCard, showPage } from '../../sub-page/page-frame.ts'
import { bar } from '../../sub-page/result-parts.ts'
import { TRAIN_TESTS } from '../data/tests.ts'
import type { GameId } from '../games/engine/games.ts'
import { masteryText, NLEVELS, ruleText } from '../games/engine/level-run.ts'
import { canPlay, loadProgress, type UserProgress } from '../games/engine/saved-progress.ts'
import { ICON } from '../runners/frame/shapes.ts'
import { forgetLastLevel, lastTrain } from '../runs/finish-level.ts'
import { runTest } from '../runs/test-run.ts'
import { userId } from '../session/current-session.ts'

/** The home of the mind games: six games with ten levels each. */

declare module '../../frame/ops.ts' {
  interface Ops {
    mindHome(): void
    mindBegin(): void
    mindPlay(id: GameId, level: number): void
    /** Shows or hides the level buttons of a game. */
    mindLevels(button: HTMLElement): void
  }
}

const TITLE = 'تمرین ذهنی'

export const progressOfNow = (): UserProgress => loadProgress(recordStore, userId()).user

const started = ({ tests }: UserProgress) =>
  TRAIN_TESTS.some(({ id }) => tests[id].completed.length > 0 || tests[id].highest_unlocked > 1)

const ABOUT =
  'شش تمرین کوتاه برای سرعت واکنش، بازداری پاسخ، هماهنگی چشم و دست، زمان‌بندی، جابه‌جایی میان قاعده‌ها و دنبال‌کردن چند هدف. هر تمرین ده مرحله با دشواری فزاینده دارد و مرحله بعد پس از کسب معیار مرحله فعلی به تعداد لازم فعال می‌شود.'
const ADVICE =
  'تمرین منظم و پیش‌رونده عملکرد را در همین تکالیف به‌طور پایدار بهبود می‌دهد و پیشرفت شما مرحله‌به‌مرحله ثبت می‌شود. این تمرین‌ها برای کودکان، نوجوانان و بزرگسالان مناسب است؛ دشواری از مرحله ۱ آغاز می‌شود و در مرحله ۱۰ به سطح عملکرد بسیار بالا می‌رسد. برای نتیجه بهتر، روزانه چند دقیقه در محیطی آرام تمرین کنید.'

const introduction = () => html`
  ${introCard(TITLE, ZeluIntro.html('mind', ABOUT))}
  <div class="u2s-main"><button type="button" class="btn-primary" ${act('mindBegin')}>شروع کنید</button></div>`

const hero = () =>
  introCard(TITLE, ZeluIntro.on('mind') ? '' : html`<p>${ABOUT}</p><p class="u2s-card soft">${ADVICE}</p>`)

function levelButton(id: GameId, level: number, user: UserProgress): Markup {
  const { completed, current_level } = user.tests[id]
  const open = canPlay(user, id, level)
  const done = completed.includes(level)
  const state = [done && 'done', level === current_level && 'now'].filter(Boolean).join(' ')
  const name = `مرحله ${persianDigits(level)}${open ? '' : ' (قفل)'}${done ? ' (تکمیل‌شده)' : ''}`
  const rule = `${ruleText(id, level)} — ${masteryText(level)}`
  return html`<button type="button" class="${state}" aria-label="${name}" title="${rule}" ${raw(open ? '' : 'disabled')} ${act('mindPlay', id, level)}>${persianDigits(level)}</button>`
}

function gameCard({ id, title, measures, icon }: (typeof TRAIN_TESTS)[number], user: UserProgress): Markup {
  const { completed, current_level } = user.tests[id]
  return html`
    <li class="card mind-game">
      <span class="cog-icon">${ICON[icon]}</span>
      <div><h3>${title}</h3><p>${measures}، ${persianDigits(completed.length)} از ۱۰ مرحله</p></div>
      <button type="button" class="cog-go" ${act('mindPlay', id, current_level)}>مرحله ${persianDigits(current_level)}</button>
      ${bar((100 * completed.length) / NLEVELS)}
      <button type="button" class="mind-toggle" aria-expanded="false" ${act('mindLevels', self)}>${TOGGLE.closed}</button>
      <div class="mind-levels" role="group" aria-label="مرحله‌های ${title}" hidden>
        ${Array.from({ length: NLEVELS }, (_, i) => levelButton(id, i + 1, user))}
      </div>
    </li>`
}

const TOGGLE = { closed: 'همه مرحله‌ها', open: 'بستن مرحله‌ها' }

const games = (user: UserProgress) => html`
  ${hero()}
  <h2 class="u2s-section">تمرین‌ها</h2>
  <ul class="cog-tests">${TRAIN_TESTS.map(game => gameCard(game, user))}</ul>
  <p class="note">دو اجرای نخست هر تمرین برای پژوهش و بهبود مدل زلو به کار می‌رود؛ اجراهای بعدی فقط جنبه تمرینی دارند.</p>`

install({
  mindHome() {
    const user = progressOfNow()
    const first = ZeluIntro.on('mind') && !window.__zlIntroDone && !started(user)
    showPage(first ? 'mind intro' : 'mind', {
      back: act('backToApp'),
      body: first ? introduction() : games(user),
    })
  },

  mindBegin() {
    window.__zlIntroDone = true
    ops.mindHome()
  },

  async mindPlay(id, level) {
    forgetLastLevel()
    const recorded = await runTest(id, level)
    if (recorded && lastTrain) ops.mindResult()
    else ops.mindHome()
  },

  mindLevels(button) {
    const levels = button.nextElementSibling as HTMLElement
    levels.hidden = !levels.hidden
    button.textContent = levels.hidden ? TOGGLE.closed : TOGGLE.open
    button.setAttribute('aria-expanded', String(!levels.hidden))
  },
})
