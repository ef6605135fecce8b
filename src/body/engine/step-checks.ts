import { isNum, latinDigits, persianDigits, persianNumber, round } from '../../lib/number.ts'
import { checkBirth, J, MONTHS, numberIn } from '../../person/birth/birth-date.ts'
import type { BirthDate, BirthDraft, Sex } from '../../person/person.ts'
import { TA_LIMITS } from '../data/step-limits.ts'

/** What a person has typed or tapped on the step that is open. Measures stay as typed until they are checked. */
export interface StepDraft {
  sex?: Sex | null
  b?: BirthDraft
  /** Asked to change a birth date that was already known. */
  editB?: boolean
  /** Height and weight. */
  h1?: string
  w?: string
  /** Heights of father and mother, and whether they are marked as unknown. */
  f?: string
  m?: string
  fu?: boolean
  mu?: boolean
  src?: 'measured' | 'approx' | null
}

/** Whether a step may be left, and what to tell the person; without a message there is nothing to say yet. */
export interface Verdict {
  ok: boolean
  /** "info" unless it says otherwise. */
  kind?: 'ok' | 'warn' | 'info'
  msg?: string | null
}

export type Checked<Values> = (Verdict & { ok: true } & Values) | (Verdict & { ok: false })

const warn = (msg: string) => ({ ok: false, kind: 'warn', msg }) as const
const open = { ok: false } as const

/** A number as people type it, with any digits and decimal sign; null for anything else. */
export function taNum(text: unknown): number | null {
  const plain = latinDigits(String(text ?? ''))
    .replace(/[٫,،/]/g, '.')
    .replace(/[٬\s]/g, '')
  return /^\d+(\.\d*)?$/.test(plain) ? Number(plain) : null
}

const within = (value: number, [low, high]: readonly [number, number]) => value >= low && value <= high

export function taBirthCheck(draft: BirthDraft | null | undefined): Checked<BirthDate> {
  const { ok, birth, age, msg } = checkBirth(draft, TA_LIMITS.ageMin)
  if (!ok && !msg) return open
  const [year, month, day] = [draft?.jy, draft?.jm, draft?.jd].map(numberIn) as [number, number, number]
  if (year < TA_LIMITS.birthYearMin)
    return warn(`سال تولد باید ${persianDigits(TA_LIMITS.birthYearMin)} یا پس از آن باشد.`)
  const days = J.monthLength(year, month)
  if (day > days)
    return warn(
      `${MONTHS[month - 1]} ماه انتخاب‌شده در سال ${persianDigits(year)} فقط ${persianDigits(days)} روز دارد.`,
    )
  if (!ok) return warn(msg === 'tooYoung' ? 'این بخش برای سنین ۴ سال به بالا طراحی شده است.' : msg!)
  return { ok, ...birth, msg: `سن: ${persianDigits(age.years)} سال و ${persianDigits(age.months)} ماه` }
}

export function taHeightCheck({ h1 }: StepDraft): Checked<{ cm: number }> {
  const typed = taNum(h1)
  if (typed === null) return open
  if (!within(typed, TA_LIMITS.height)) return warn('قد باید بین ۸۰ تا ۲۲۰ سانتی‌متر باشد.')
  const cm = round(typed, 1)
  return { ok: true, cm, msg: `قد ثبت‌شده: ${persianNumber(cm)} سانتی‌متر` }
}

export function taWeightCheck({ w }: StepDraft): Checked<{ val: number }> {
  const typed = taNum(w)
  if (typed === null) return open
  if (!within(typed, TA_LIMITS.weight)) return warn('وزن باید بین ۱۰ تا ۲۰۰ کیلوگرم باشد.')
  const val = round(typed, 1)
  return { ok: true, val, msg: `وزن ثبت‌شده: ${persianNumber(val)} کیلوگرم` }
}

/** An empty field is not yet an answer: who does not know a height says so. */
export function taParentsCheck(
  draft: StepDraft,
): Checked<{ father: number | null; mother: number | null; source: 'measured' | 'approx' | null }> {
  const father = draft.fu ? null : taNum(draft.f)
  const mother = draft.mu ? null : taNum(draft.m)
  const known = [father, mother].filter(isNum)
  if (!known.every(cm => within(cm, TA_LIMITS.parent)))
    return warn('قد والدین باید بین ۱۳۰ تا ۲۳۰ سانتی‌متر باشد.')
  if ((father === null && !draft.fu) || (mother === null && !draft.mu)) return open
  if (!known.length)
    return {
      ok: true,
      father,
      mother,
      source: null,
      msg: 'ادامه بدون قد والدین امکان‌پذیر است، اما دقت برآورد رشد کاهش می‌یابد.',
    }
  if (!draft.src) return { ok: false, msg: 'مشخص کنید این مقادیر اندازه‌گیری‌شده است یا تقریبی.' }
  return { ok: true, kind: 'ok', father, mother, source: draft.src, msg: 'قد والدین ثبت شد.' }
}
