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

/** Why a section that was gone through has to be repeated, by its state: there is nothing left to go on with. */
const AGAIN: Readonly<Record<string, string | undefined>> = {
  recorded: 'ثبت شده؛ نتیجه قابل محاسبه نیست',
  invalid: 'پاسخ‌ها معتبر نبود؛ تکمیل دوباره و دقیق لازم است.',
  other: 'با مشخصات دیگری ثبت شده؛ تکرار لازم است',
}

function resume(section: SectionKey, state: string): NextStep {
  const name = SECTION_NAMES[section]
  const why = AGAIN[state]
  const step = { kind: 'resume', mod: section, pic: section } as const
  return why
    ? { ...step, title: `ارزیابی «${name}» نیازمند تکرار است`, body: why, btn: 'تکرار ارزیابی' }
    : {
        ...step,
        title: `ارزیابی «${name}» نیمه‌تمام مانده است`,
        body: 'از همان‌جا که مانده‌اید ادامه دهید؛ پاسخ‌های قبلی ذخیره شده‌اند.',
        btn: 'ادامه ارزیابی',
      }
}

/** The one thing that helps most now: the first rule that applies. */
export function nextStep(status: NextStepStatus, reportSeen: boolean): NextStep {
  const { mods, done, partial, todo, training, trainedToday } = status
  if (partial) return resume(partial, mods[partial])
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
