import { jalaaliMonthLength, toGregorian, toJalaali } from 'jalaali-js'
import { isRecord } from '../../lib/record.ts'
import type { Age, BirthCheckResult, BirthDate, BirthDraft } from '../person.ts'

/** Solar Hijri and Gregorian dates, exact up to the Solar Hijri year 3177. */
export const J = {
  toJalali: (gy: number, gm: number, gd: number) => toJalaali(gy, gm, gd),
  toGregorian,
  monthLength: jalaaliMonthLength,
}

const LAST_YEAR = 3177

// biome-ignore format: table
export const MONTHS = ['فروردین', 'اردیبهشت', 'خرداد', 'تیر', 'مرداد', 'شهریور', 'مهر', 'آبان', 'آذر', 'دی', 'بهمن', 'اسفند'] as const

export const todayJ = () => toJalaali(new Date())

/** A number that a record or a field may hold as text; null for anything else. */
export function numberIn(value: unknown): number | null {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : null
}

/** Whole years and months between a Gregorian day and a moment (now, unless `at` says when); null before it. */
export function ageFromIso(iso: unknown, at?: string | number | Date | null): Age | null {
  const parts = typeof iso === 'string' ? /^(\d{4})-(\d\d)-(\d\d)$/.exec(iso) : null
  if (!parts) return null
  const day = new Date(`${iso}T00:00:00Z`)
  if (Number.isNaN(day.getTime()) || day.toISOString().slice(0, 10) !== iso) return null

  const asked = new Date(at ?? Number.NaN)
  const then = Number.isNaN(asked.getTime()) ? new Date() : asked
  let months = (then.getFullYear() - Number(parts[1])) * 12 + then.getMonth() + 1 - Number(parts[2])
  if (then.getDate() < Number(parts[3])) months--
  return months < 0 ? null : { years: Math.floor(months / 12), months: months % 12 }
}

/** The birth date that a record holds, with its parts as numbers; null when it is none that a person can have. */
export function readBirth(stored: unknown): BirthDate | null {
  if (!isRecord(stored) || !ageFromIso(stored.iso)) return null
  const [jy, jm, jd] = [stored.jy, stored.jm, stored.jd].map(part => {
    const number = numberIn(part)
    return number !== null && Number.isInteger(number) && number > 0 ? number : null
  })
  return jy && jm && jd ? { jy, jm, jd, iso: stored.iso as string } : null
}

export const validBirth = (stored: unknown): boolean => readBirth(stored) !== null

export const emptyDraft = (): BirthDraft => ({ jy: '', jm: '', jd: '' })

/** One step of a birth date in the making; the part `date` brings a whole draft at once. */
export function birthDraft(
  draft: BirthDraft | null | undefined,
  part: 'date' | 'jy' | 'jm' | 'jd',
  value: unknown,
): BirthDraft {
  if (part === 'date') return (value as BirthDraft | null | undefined) ?? emptyDraft()
  return Object.assign(draft ?? emptyDraft(), { [part]: value })
}

const twoDigits = (n: number) => String(n).padStart(2, '0')

/** Turns a draft into a birth date. The age limits are whole years, both included. */
export function checkBirth(
  draft: BirthDraft | null | undefined,
  minAge?: number | null,
  maxAge?: number | null,
): BirthCheckResult {
  const [jy, jm, jd] = [draft?.jy, draft?.jm, draft?.jd].map(part => numberIn(part) ?? 0) as [
    number,
    number,
    number,
  ]
  const complete = [jy, jm, jd].every(part => Number.isInteger(part) && part >= 1)
  if (!complete || jy > LAST_YEAR || jm > 12) return { ok: false }

  const days = J.monthLength(jy, jm)
  if (jd > days) return { ok: false, msg: `${MONTHS[jm - 1]} ماه انتخاب‌شده در این سال فقط ${days} روز دارد.` }

  const { gy, gm, gd } = J.toGregorian(jy, jm, jd)
  const iso = `${gy}-${twoDigits(gm)}-${twoDigits(gd)}`
  const age = ageFromIso(iso)
  if (!age) return { ok: false, msg: 'تاریخ تولد نمی‌تواند در آینده باشد.' }
  if (minAge != null && age.years < minAge) return { ok: false, age, msg: 'tooYoung' }
  if (maxAge != null && age.years > maxAge) return { ok: false, age, msg: 'tooOld' }
  return { ok: true, birth: { jy, jm, jd, iso }, age }
}
