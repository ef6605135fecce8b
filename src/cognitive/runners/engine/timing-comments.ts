import { persianDigits, persianNumber } from '../../../lib/number.ts'
import type { Comment } from '../frame/stage.ts'

/** What a person hears about the timing of a touch. */

const seconds = (ms: number) => persianNumber((ms / 1000).toFixed(1))

/** How close the answer came to the moment of arrival. */
export function timingComment(response: number | null, target: number, exact: number, ms: number): Comment {
  if (response === null) return ['پاسخی ثبت نشد', 'bad', ms]
  if (Math.abs(response - target) / target < exact) return ['دقیق', 'good', ms]
  const side = response < target ? 'زودهنگام' : 'دیرهنگام'
  return [`${side} — ${seconds(response)} ثانیه به‌جای ${seconds(target)}`, 'bad', ms]
}

/** How far a touch was from the moment of arrival, in milliseconds. */
export function arrivalComment(error: number | null): Comment {
  if (error === null) return ['لمسی ثبت نشد', 'bad', 700]
  const off = Math.abs(error)
  const text =
    off < 30 ? 'دقیق' : `${persianDigits(Math.round(off))} میلی‌ثانیه ${error < 0 ? 'زودتر' : 'دیرتر'}`
  return [text, off < 60 ? 'good' : 'bad', 700]
}
