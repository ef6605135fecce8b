import { on, self } from '../../frame/actions.ts'
import { ops } from '../../frame/ops.ts'
import { inArabicDigits } from '../../i18n/arabic-numbers.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import type { BirthDraft } from '../person.ts'
import { J } from './birth-date.ts'

/** Birth dates picked in the Gregorian calendar, for the display languages that use it; stored as everywhere. */

const LABELS = {
  en: { d: ['Day', 'Day of birth'], m: ['Month', 'Month of birth'], y: ['Year', 'Year of birth'] },
  ar: { d: ['اليوم', 'يوم الميلاد'], m: ['الشهر', 'شهر الميلاد'], y: ['السنة', 'سنة الميلاد'] },
} as const

interface Gregorian {
  d: number
  m: number
  y: number
}
type Part = keyof Gregorian

/** What was chosen last while it is no date yet, by the operation that waits for it: forms redraw themselves. */
const pending = new Map<string, Gregorian>()

const inDigits = (n: number) => (window.ZeluI18n.ar ? inArabicDigits(String(n)) : String(n))

function chosen(birth: BirthDraft | null | undefined, handler: string): Gregorian | undefined {
  const [jy, jm, jd] = [Number(birth?.jy), Number(birth?.jm), Number(birth?.jd)]
  if (!jy || !jm || !jd) return pending.get(handler)
  const { gy: y, gm: m, gd: d } = J.toGregorian(jy, jm, jd)
  return { d, m, y }
}

const count = (from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from + 1) }, (_, i) => from + i)

export function gregorianBirthSelects(
  birth: BirthDraft | null | undefined,
  handler: string,
  minAge: number,
  maxAge: number,
  minYearJ?: number,
): Markup {
  const { en, MONTHS } = window.ZeluI18n
  const date = chosen(birth, handler)
  const thisYear = new Date().getFullYear()
  const oldest = Math.max(thisYear - maxAge - 1, minYearJ ? minYearJ + 622 : 0)
  const years = count(oldest, thisYear - minAge).reverse()
  if (date?.y && date.y > years[0]!) years.unshift(date.y)
  if (date?.y && date.y < years.at(-1)!) years.push(date.y)
  const select = (part: Part, values: number[], show: (value: number) => string) => {
    const [name, label] = LABELS[en ? 'en' : 'ar'][part]
    return html`<select class="select-input" data-p="${part}" aria-label="${label}" ${on('change', 'gregorianBirth', self, handler)}>
      <option value="">${name}</option>
      ${values.map(value => html`<option value="${value}" ${raw(value === date?.[part] ? 'selected' : '')}>${show(value)}</option>`)}
    </select>`
  }
  return html`<div class="ta-date-row" data-no-i18n ${en && raw('dir="ltr"')}>
    ${select('d', count(1, 31), inDigits)}
    ${select('m', count(1, 12), month => MONTHS[month - 1]!)}
    ${select('y', years, inDigits)}
  </div>`
}

function noteFor({ m, y }: Gregorian, days: number): string {
  const { en, MONTHS } = window.ZeluI18n
  return en
    ? `${MONTHS[m - 1]} ${y} has only ${days} days.`
    : `عدد أيام ${MONTHS[m - 1]} ${inDigits(y)} هو ${inDigits(days)} يومًا فقط.`
}

/** Follows a change of one select: the operation gets a whole date, or null while there is none. */
export function gregorianBirth(select: HTMLSelectElement, handler: string): void {
  const row = select.closest('.ta-date-row')!
  const read = (part: Part) => Number(row.querySelector<HTMLSelectElement>(`[data-p="${part}"]`)!.value)
  const date = { d: read('d'), m: read('m'), y: read('y') }
  pending.set(handler, date)
  const tell = (ops as unknown as Record<string, ((part: 'date', birth: object | null) => void) | undefined>)[
    handler
  ]
  if (!tell) return
  const next = row.nextElementSibling
  const note = next?.classList.contains('zl-bnote') ? next : null
  const days = date.m && date.y ? new Date(Date.UTC(date.y, date.m, 0)).getUTCDate() : 31
  if (date.d && date.m && date.y && date.d <= days) {
    note?.remove()
    pending.delete(handler)
    const { jy, jm, jd } = J.toJalali(date.y, date.m, date.d)
    tell('date', { jy, jm, jd })
    return
  }
  if (date.d && date.m && date.y) {
    const line = note ?? document.createElement('p')
    line.className = 'zl-bnote'
    line.setAttribute('data-no-i18n', '')
    line.setAttribute('role', 'alert')
    line.textContent = noteFor(date, days)
    row.after(line)
  } else note?.remove()
  tell('date', null)
}
