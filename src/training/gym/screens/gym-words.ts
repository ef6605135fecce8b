/*
 * Puts the gym programme's Persian wording on the shared `ops` object. `words` is the single
 * source: `Ops` takes its types from it, and `install` registers the same functions, so an entry
 * added there is typed and callable at once.
 */
import { install, type Ops } from '../../../frame/ops.ts'
import { persianDigits, persianNumber } from '../../../lib/number.ts'
import { restFa } from '../engine/dosing.ts'
import type { LiftItem, SessionItem } from '../engine/session/items.ts'

/** Doses and loads in words. */

const kg = ({ kg: load }: Pick<LiftItem, 'kg'>): string | null =>
  load === null || load === undefined ? null : `${persianNumber(load)} کیلوگرم`

/**
 * Minutes win over everything, then repetitions, then seconds. Equal bounds shrink to one number:
 * [8, 12] reads "۸ تا ۱۲", [10, 10] only "۱۰".
 */
function dose({ minutes, dose: seconds, reps, perSide }: SessionItem): string {
  if (minutes) return `${persianDigits(minutes)} دقیقه`
  const side = perSide ? ' (هر طرف)' : ''
  if (!reps) return `${persianDigits(seconds)} ثانیه${side}`
  const [low, high] = reps.map(persianDigits)
  return `${low}${low === high ? '' : ` تا ${high}`} تکرار${side}`
}

function load(item: LiftItem): string {
  // Zero counts as no weight here, so `bwplus` with 0 kg is worded as body weight, not as "+0".
  const weight = item.kg ? kg(item) : null
  if (item.power) return weight ? `توپ یا وزنه حدود ${weight} • با بیشترین سرعت` : 'با بیشترین سرعت'
  if (item.powerTempo) return weight ? `${weight} (حدود ۵۰٪) • بالا بردن سریع` : 'بالا بردن سریع'
  if (item.load === 'bw') return 'وزن بدن'
  if (item.load === 'bwplus') return weight ? `+${weight}` : 'وزن بدن (یا با دستگاه کمکی)'
  const set = kg(item)
  return set ? `${set}${item.load === 'db2' ? ' هر دمبل' : ''}` : 'وزنه را خودتان تعیین کنید'
}

/** Repetitions that somebody could still have done. */
function reserve(rir: number | null | undefined): string {
  // Not a plain falsy test, because 0 in reserve is a real answer.
  if (rir === null || rir === undefined) return ''
  return rir >= 4 ? '۴ تکرار یا بیشتر در ذخیره' : `${persianDigits(rir)} تکرار در ذخیره`
}

const words = {
  gyKgFa: kg,
  gyDoseFa: dose,
  gyLoadFa: load,
  gyRirFa: reserve,
  gyRestFa: restFa,
}

declare module '../../../frame/ops.ts' {
  interface Ops extends Readonly<typeof words> {}
}

install(words as Partial<Ops>)
