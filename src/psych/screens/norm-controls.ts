/*
 * Provides the banner and the buttons that the home shows in research mode, and the operations
 * behind them. A scored session is added to the stored collection, after which a fresh session
 * takes its place for the next participant. The collection can be downloaded as it is or turned
 * into proposed norms with reliability figures. Both downloads report their outcome in the text of
 * the button that was tapped.
 */
import { act, self } from '../../frame/actions.ts'
import { downloadText } from '../../frame/device/download-text.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, raw } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { clearButton, FILE_REFUSED, noteExport, startClearButton } from '../../sub-page/norm-export.ts'
import { PsychEngine } from '../engine/psych-engine.ts'
import { saveSession, session, startAfresh } from '../session/current-session.ts'
import { addToCollection, clearCollection, loadCollection } from '../session/norm-collection.ts'

/** What the home of the page offers while questionnaires are collected for norms. */

declare module '../../frame/ops.ts' {
  interface Ops {
    researchSaveAndNext(): void
    researchDownload(button: HTMLElement): void
    researchNorms(button: HTMLElement): void
  }
}

/** Smallest group of participants that gets norms of its own. */
const MIN_GROUP = 30

export const normBanner = () =>
  html`<p class="u2s-card u2s-notice">حالت گردآوری داده برای تدوین هنجار بومی. اطلاعات هر شرکت‌کننده با یک کد بدون نام ذخیره می‌شود. تعداد ثبت‌شده تاکنون: ${persianDigits(loadCollection().sessions.length)} نفر.</p>`

/**
 * Saving needs a scored session and a code that is more than spaces, so no participant enters the
 * collection half done or without a code.
 */
export const normControls = () => html`
  <section class="psy-research">
    <button type="button" class="btn-primary" ${raw(session.scored && session.participant.code.trim() ? '' : 'disabled')} ${act('researchSaveAndNext')}>ذخیره اطلاعات این شرکت‌کننده و شروع شرکت‌کننده بعدی</button>
    <button type="button" class="btn-secondary" ${act('researchDownload', self)}>دریافت همه داده‌های گردآوری‌شده</button>
    <button type="button" class="btn-secondary" ${act('researchNorms', self)}>تولید داده پیشنهادی هنجار برای پژوهش و گزارش پایایی</button>
    ${clearButton()}
  </section>`

install({
  researchSaveAndNext() {
    // If the browser cannot store the collection, the session stays as it is, so the participant's
    // answers are still there for another try.
    if (!addToCollection(session))
      return alert('حافظه مرورگر پر است. ابتدا از داده‌ها نسخه پشتیبان تهیه و سپس آن‌ها را پاک کنید.')
    // Only after the collection has been stored, since this drops the answers from the current
    // session.
    startAfresh()
    saveSession()
    ops.psyHome()
  },

  researchDownload(button) {
    // The day in the file name is that of UTC, which around midnight can differ from the local
    // one.
    const day = new Date().toISOString().slice(0, 10)
    const file = downloadText(`tarnovel-psych-research-${day}.json`, JSON.stringify(loadCollection()))
    button.textContent = noteExport({ file })
  },

  researchNorms(button) {
    const { sessions } = loadCollection()
    const { buildNorms, alphas } = PsychEngine
    const built = buildNorms(sessions, { minN: MIN_GROUP })
    // Reliability is worked out apart for those who answered themselves and for children whose
    // parent answered.
    const alpha = { self: alphas(sessions, 'self'), parent: alphas(sessions, 'parent') }
    const file = downloadText('psych-norms.json', JSON.stringify({ ...built, alpha }, null, 1))
    // No copy of the answers, so they may not be deleted for it.
    button.textContent = file
      ? `ساخته شد: ${persianDigits(built.norms.length)} گروه پژوهشی تأییدنشده از ${persianDigits(built.used)} نفر (کنارگذاشته‌شده: ${persianDigits(built.skipped)})`
      : FILE_REFUSED
  },
})

startClearButton(clearCollection, () => ops.psyHome())
