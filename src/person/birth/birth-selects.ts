import './birth-selects.css'
import { on, value } from '../../frame/actions.ts'
import { inSecondFrame } from '../../frame/draw/second-frame.ts'
import { install } from '../../frame/ops.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import type { Age, BirthCheckResult, BirthDraft } from '../person.ts'
import { checkBirth, MONTHS, todayJ } from './birth-date.ts'
import { gregorianBirth, gregorianBirthSelects } from './gregorian-selects.ts'

/** The part of a birth date that a select brings; `date` brings a whole one, or none, at once. */
export type BirthPart = 'date' | 'jy' | 'jm' | 'jd'

declare module '../../frame/ops.ts' {
  interface Ops {
    birthSelectsHTML: typeof birthSelectsHTML
    gregorianBirth: typeof gregorianBirth
  }
}

/** Ages that the app is made for, in whole years. */
export const MIN_AGE = 3
export const MAX_AGE = 99

type SelectPart = Exclude<BirthPart, 'date'>
type Option = readonly [value: number | string, text: string | number]

function select(
  part: SelectPart,
  name: string,
  chosen: unknown,
  options: Option[],
  handler: string,
  id: string | undefined,
) {
  const list = options.map(
    ([key, text]) =>
      html`<option value="${key}" ${raw(String(key) === String(chosen ?? '') ? 'selected' : '')}>${text}</option>`,
  )
  // Every handler takes what the profile form's takes; its name is the caller's.
  return html`<select class="select-input" ${id && html`id="${id}"`} aria-label="${name} تولد" ${on('change', handler as 'onProfileBirth', part, value)}>
    <option value="">${name}</option>
    ${chosen ? list : inSecondFrame(list)}
  </select>`
}

const numbers = (from: number, to: number): number[] =>
  Array.from({ length: Math.abs(to - from) + 1 }, (_, i) => from + (to < from ? -i : i))

/** The years in which people of these ages were born, and the draft's own when it lies outside. */
function years(draftYear: number, minAge: number, maxAge: number): number[] {
  const { jy } = todayJ()
  const offered = numbers(jy - minAge, jy - maxAge - 1)
  if (draftYear > offered[0]!) return [draftYear, ...offered]
  return draftYear > 0 && draftYear < offered.at(-1)! ? [...offered, draftYear] : offered
}

/**
 * Day, month and year of a birth date in the making. Every change calls the operation `handler` with the part and
 * its value as text. `ids` names the elements.
 */
export function birthSelectsHTML(
  draft: BirthDraft | null | undefined,
  handler: string,
  minAge: number,
  maxAge: number,
  ids: Partial<Record<SelectPart, string>> = {},
): Markup {
  if (window.ZeluI18n.alt) return gregorianBirthSelects(draft, handler, minAge, maxAge)
  const inPersian = (n: number): Option => [n, persianDigits(n)]
  return html`<div class="ta-date-row">
    ${select('jd', 'روز', draft?.jd, numbers(1, 31).map(inPersian), handler, ids.jd)}
    ${select(
      'jm',
      'ماه',
      draft?.jm,
      MONTHS.map((month, i) => [i + 1, month]),
      handler,
      ids.jm,
    )}
    ${select('jy', 'سال', draft?.jy, years(Number(draft?.jy) || 0, minAge, maxAge).map(inPersian), handler, ids.jy)}
  </div>`
}

/** What is wrong with a date in the making; '' while there is nothing to say. */
export const birthComplaint = ({ msg = '' }: BirthCheckResult): string =>
  msg === 'tooYoung' || msg === 'tooOld' ? 'تاریخ واردشده معتبر نیست. لطفاً آن را بررسی کنید.' : msg

/**
 * The same selects for a birth date that is known already, with a button that ends the change. Before it is tapped
 * nothing may be stored: with a new day, but the old month and year, it would be somebody else's date.
 */
export function birthCorrectionHTML(
  draft: BirthDraft | null | undefined,
  handler: string,
  minAge: number,
  maxAge: number,
  confirm: Markup,
): Markup {
  const checked = checkBirth(draft, minAge, maxAge)
  return html`
    ${birthSelectsHTML(draft, handler, minAge, maxAge)}
    <p id="birthMsg" class="zl-bmsg" role="status">${birthComplaint(checked)}</p>
    <button type="button" id="birthOk" class="btn-secondary" ${confirm} ${raw(checked.ok ? '' : 'disabled')}>تأیید تاریخ</button>`
}

/** Follows a change of these selects, which stay as they are. */
export function showBirthCheck(checked: BirthCheckResult): void {
  document.getElementById('birthMsg')!.textContent = birthComplaint(checked)
  ;(document.getElementById('birthOk') as HTMLButtonElement).disabled = !checked.ok
}

export const ageText = ({ years, months }: Age): string =>
  `${persianDigits(years)} سال${months ? ` و ${persianDigits(months)} ماه` : ''}`

/** A known age with a button to change the birth date, or the selects for it. */
export const ageOrBirth = (age: Age | null, change: Markup, selects: () => Markup): Markup =>
  age
    ? html`
      <div class="zl-row">
        <span class="zl-lab">سن</span>
        <span class="zl-age"><b>${ageText(age)}</b><button type="button" class="zl-change" ${change}>تغییر</button></span>
      </div>`
    : html`<div class="zl-row"><span class="zl-lab">تاریخ تولد (خورشیدی)</span>${selects()}</div>`

install({ birthSelectsHTML, gregorianBirth })
Object.assign(window.ZeluI18n, { birthSelects: gregorianBirthSelects, _bOn: gregorianBirth })
