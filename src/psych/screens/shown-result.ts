import { type Child, html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { resultCard } from '../../sub-page/result-parts.ts'
import type { QuestionnaireScore } from '../engine/psych-sport-fit.ts'
import type { FormScore } from '../engine/questionnaire-scoring.ts'
import type { SavedSportFit } from '../session/psych-session.ts'
import { notice, redoNotice } from './result-rows.ts'

/** What the result of any questionnaire gives to the page that frames and stores it. */
export interface ShownResult {
  scored: QuestionnaireScore
  /** Version of what scored the answers. */
  engine: string
  fit: { engine: string; lean: string | null; z: object; basis: object } | null
  top: SavedSportFit['top']
  /** What a researcher's copy of the session holds beside it; null when there is none. */
  copied: object | null
  body: Child
}

/** The sports that suit the person, or why there are none. */
export const sportsCard = (count: number, sports: Child): Markup =>
  resultCard(
    'رشته‌های پیشنهادی براساس نیمرخ روانی',
    count > 0 ? `${persianDigits(count)} رشته` : '',
    count > 0
      ? sports
      : html`<p class="note">براساس این پاسخ‌ها، رشته‌ای پیشنهاد نمی‌شود؛ پرسشنامه را یک بار دیگر با دقت تکمیل کنید.</p>`,
  )

/** What the answers to one of the present questionnaires leave to be desired. */
export const qualityNotices = ({ quality, flags }: FormScore, inattentive: string) => html`
  ${
    !quality.valid &&
    redoNotice(
      quality.complete ? inattentive : 'پرسشنامه کامل نشده است. برای دریافت نتیجه، به همه عبارت‌ها پاسخ دهید.',
    )
  }
  ${
    flags.includes('uniform_answers') &&
    notice(
      'بیشتر پاسخ‌ها یک گزینه بوده است. در این حالت تفاوت میان مهارت‌ها و علاقه‌ها کمتر دیده می‌شود و درصدها پایین‌تر و محتاطانه‌تر نمایش داده می‌شوند. برای نتیجه‌ای دقیق‌تر، پرسشنامه را دوباره و با دقت به تفاوت عبارت‌ها تکمیل کنید.',
    )
  }`
