import { ops } from '../../frame/ops.ts'
import { latinDigits, persianDigits } from '../../lib/number.ts'

/** The box for the record of a field test. */

/** The box, or null on another screen. */
export const recordBox = () => document.getElementById('ftInput') as HTMLInputElement | null

/** The number as the engine reads it. People type the decimal mark as a comma or a slash, and any dash as a minus. */
export const typedRecord = (text: string): string =>
  latinDigits(text.trim())
    .replace(/[٫,،/]/g, '.')
    .replace(/[−–—]/g, '-')

/** A record, or what was typed, in the digits of the display language. */
export const inShownDigits = (record: number | string | undefined): string =>
  ops.TarnovelFaDigits?.toFa(String(record ?? '')) ?? persianDigits(record)

/** Types a record into the box; the person stores it. */
export function fillBox(record: number): void {
  const box = recordBox()
  if (box) box.value = inShownDigits(record)
  ops.ftOnInput(String(record))
}
