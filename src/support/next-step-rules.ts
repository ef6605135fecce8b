import { SECTION_NAMES, SECTIONS, type SectionKey } from '../frame/sections.ts'
import { persianDigits } from '../lib/number.ts'
import type { ProgrammeDay } from '../training/frame/record/today.ts'

/** How far the person is in talent identification and training. */
export interface NextStepStatus {
  mods: Record<SectionKey, string>
  /** How many sections are finished. */
  done: number
  /**
   * The first section that was begun and isn't finished, and the first that nobody has looked at: among those that can
   * suggest sports to this person.
   */
  partial: SectionKey | null
  todo: SectionKey | null
  /** `partial` was finished with too little for a result. */
  tooLittle?: boolean
  training: boolean
  /** Time of the last training session; 0 for none. */
  lastTrain: number
  trainedToday: boolean
  /** Why no session waits today: the plan has none, or a doctor has to agree first. */
  pause?: Exclude<ProgrammeDay, 'session' | 'over'> | null
  /** The 30 days of every programme are done: what waits is the next level. */
  over?: boolean
  /** Too young for the programmes that the card names. */
  little?: boolean
  /** Has reached something in the mind games, which stand open to the youngest. */
  plays?: boolean
}

export interface NextStep {
  kind: 'resume' | 'start' | 'report' | 'train' | 'next' | 'dev' | 'rest'
  /** The section that the button opens. */
  mod?: SectionKey
  /** The button begins the section anew. */
  again?: true
  /** The button opens the programme that waits for a doctor's word. */
  stopped?: true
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

function resume(section: SectionKey, state: string, tooLittle?: boolean): NextStep {
  const name = SECTION_NAMES[section]
  const why = tooLittle ? 'پیشنهاد رشته به آزمون‌های بیشتری نیاز دارد.' : AGAIN[state]
  const step = { kind: 'resume', mod: section, pic: section } as const
  return why
    ? {
        ...step,
        again: true,
        title: `ارزیابی «${name}» نیازمند تکرار است`,
        body: why,
        btn: 'تکرار ارزیابی',
      }
    : {
        ...step,
        title: `ارزیابی «${name}» نیمه‌تمام مانده است`,
        body: 'از همان‌جا که مانده‌اید ادامه دهید؛ پاسخ‌های قبلی ذخیره شده‌اند.',
        btn: 'ادامه ارزیابی',
      }
}

/** A report takes two sections. */
const ENOUGH_FOR_REPORT = 2

/** Everything that can suggest sports to the person is finished. */
export const allDone = ({ done, partial, todo }: NextStepStatus): boolean =>
  !partial && !todo && done >= ENOUGH_FOR_REPORT

/** Tells that the report is ready, on the card as in a message. */
export const reportReady = (done: number) => ({
  title: 'کارنامه استعدادیابی شما آماده است',
  body:
    done === SECTIONS.length
      ? 'هر پنج ارزیابی کامل شد؛ ورزش‌های پیشنهادی را ببینید.'
      : 'ارزیابی‌های مناسب شما کامل شد؛ ورزش‌های پیشنهادی را ببینید.',
})

/** Nothing is left to do today. */
function rest({ trainedToday, pause }: NextStepStatus): NextStep {
  const step = { kind: 'rest', pic: 'rest', btn: '' } as const
  if (pause === 'stopped')
    return {
      ...step,
      stopped: true,
      title: 'تمرین تا نظر پزشک متوقف است',
      body: 'پس از اجازه پزشک، برنامه را در «استعدادپروری» باز کنید و ادامه دهید.',
      btn: 'پزشک اجازه داد',
    }
  return trainedToday
    ? { ...step, title: 'تمرین امروز ثبت شد؛ آفرین!', body: 'فردا برای گام بعدی برگردید.' }
    : { ...step, title: 'امروز روز استراحت است', body: 'برای تمرین بعدی برگردید.' }
}

/** The one thing that helps most now: the first rule that applies. */
export function nextStep(status: NextStepStatus, reportSeen: boolean): NextStep {
  const { mods, done, partial, todo, tooLittle, training, trainedToday, pause, over, little, plays } = status
  if (partial) return resume(partial, mods[partial], tooLittle)
  if (!done && !training)
    return {
      kind: 'start',
      mod: 'interest',
      pic: 'interest',
      title: `با ارزیابی «${SECTION_NAMES.interest}» شروع کنید`,
      body: 'نخستین گام مسیر استعدادیابی؛ کوتاه و ساده.',
      btn: 'شروع ارزیابی',
    }
  if (allDone(status) && !reportSeen)
    return { kind: 'report', pic: 'report', ...reportReady(done), btn: 'مشاهده کارنامه' }
  if (training && !trainedToday && !pause)
    return {
      kind: 'train',
      pic: 'train',
      title: over ? 'دوره ۳۰ روزه شما کامل شد' : 'تمرین امروز منتظر شماست',
      body: over
        ? 'برنامه را باز کنید و دوره بعد را شروع کنید.'
        : 'برنامه تمرینی خود را از همان‌جا که مانده‌اید ادامه دهید.',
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
  if (!training && little && plays)
    return {
      kind: 'dev',
      pic: 'dev',
      title: 'تمرین ذهنی را ادامه دهید',
      body: 'تمرین ذهنی برای این سن مناسب است.',
      btn: 'ادامه تمرین',
    }
  if (!training)
    return {
      kind: 'dev',
      pic: 'dev',
      title: 'مسیر استعدادپروری را شروع کنید',
      body: little
        ? 'تمرین ذهنی برای این سن مناسب است.'
        : 'تمرین در منزل، باشگاه یا حرکات اصلاحی؛ یکی را انتخاب کنید.',
      btn: 'انتخاب مسیر تمرین',
    }
  return rest(status)
}
