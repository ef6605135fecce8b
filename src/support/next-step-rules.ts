import { SECTION_NAMES, SECTIONS, type SectionKey } from '../frame/sections.ts'
import { persianDigits } from '../lib/number.ts'

/** How far the person is in talent identification and training. */
export interface NextStepStatus {
  mods: Record<SectionKey, string>
  /** How many sections are finished. */
  done: number
  /** The first section that was begun and isn't finished, and the first that nobody has looked at. */
  partial: SectionKey | null
  todo: SectionKey | null
  training: boolean
  /** Time of the last training session; 0 for none. */
  lastTrain: number
  trainedToday: boolean
}

export interface NextStep {
  kind: 'resume' | 'start' | 'report' | 'train' | 'next' | 'dev' | 'rest'
  /** The section that the button opens. */
  mod?: SectionKey
  pic: SectionKey | 'report' | 'train' | 'dev' | 'rest'
  title: string
  body: string
  /** Empty when there is nothing to do. */
  btn: string
}

/** The one thing that helps most now: the first rule that applies. */
export function nextStep(status: NextStepStatus, reportSeen: boolean): NextStep {
  const { done, partial, todo, training, trainedToday } = status
  if (partial)
    return {
      kind: 'resume',
      mod: partial,
      pic: partial,
      title: `ارزیابی «${SECTION_NAMES[partial]}» نیمه‌تمام مانده است`,
      body: 'از همان‌جا که مانده‌اید ادامه دهید؛ پاسخ‌های قبلی ذخیره شده‌اند.',
      btn: 'ادامه ارزیابی',
    }
  if (!done && !training)
    return {
      kind: 'start',
      mod: 'interest',
      pic: 'interest',
      title: `با ارزیابی «${SECTION_NAMES.interest}» شروع کنید`,
      body: 'نخستین گام مسیر استعدادیابی؛ کوتاه و ساده.',
      btn: 'شروع ارزیابی',
    }
  if (done === SECTIONS.length && !reportSeen)
    return {
      kind: 'report',
      pic: 'report',
      title: 'کارنامه استعدادیابی شما آماده است',
      body: 'هر پنج ارزیابی کامل شد؛ ورزش‌های پیشنهادی را ببینید.',
      btn: 'مشاهده کارنامه',
    }
  if (training && !trainedToday)
    return {
      kind: 'train',
      pic: 'train',
      title: 'تمرین امروز منتظر شماست',
      body: 'برنامه تمرینی خود را از همان‌جا که مانده‌اید ادامه دهید.',
      btn: 'ادامه تمرین',
    }
  if (todo)
    return {
      kind: 'next',
      mod: todo,
      pic: todo,
      title: `گام بعدی: ارزیابی «${SECTION_NAMES[todo]}»`,
      body: `${persianDigits(done)} از ${persianDigits(SECTIONS.length)} ارزیابی انجام شده است.`,
      btn: 'شروع ارزیابی',
    }
  if (!training)
    return {
      kind: 'dev',
      pic: 'dev',
      title: 'مسیر استعدادپروری را شروع کنید',
      body: 'تمرین در منزل، باشگاه یا حرکات اصلاحی؛ یکی را انتخاب کنید.',
      btn: 'انتخاب مسیر تمرین',
    }
  return {
    kind: 'rest',
    pic: 'rest',
    title: 'تمرین امروز ثبت شد؛ آفرین!',
    body: 'فردا برای گام بعدی برگردید.',
    btn: '',
  }
}
