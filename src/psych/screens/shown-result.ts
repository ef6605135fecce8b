import { type Child, html } from '../../lib/html.ts'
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

export const NO_FIT = 'براساس این پاسخ‌ها، رشته‌ای پیشنهاد نمی‌شود؛ پرسشنامه را یک بار دیگر با دقت تکمیل کنید.'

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
