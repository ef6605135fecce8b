import './results.css'
import { act } from '../../frame/actions.ts'
import { html, type Markup } from '../../lib/html.ts'
import { clamp, mean, round } from '../../lib/number.ts'
import { bar, middleKey, resultCard } from '../../sub-page/result-parts.ts'

/** The parts that the results of all questionnaires are made of. */

export type Level = 'hi' | 'mid' | 'lo'
export type LevelNames = Readonly<Record<Level, string>>

export const notice = (text: string): Markup => html`<p class="u2s-card u2s-notice">${text}</p>`

/** Asks for new answers, because these say too little. */
export const redoNotice = (text: string): Markup => html`
  <section class="u2s-card u2s-notice">
    <b>${text}</b>
    <button type="button" class="btn-secondary" ${act('psyHome')}>تکمیل دوباره پرسشنامه</button>
  </section>`

export const levelRow = (
  name: string,
  level: Level,
  tag: string,
  side: string,
  line: Markup,
  text: string,
): Markup => html`
  <li class="pr-row">
    <h3>${name}</h3><span class="pr-tag ${level}">${tag}</span>
    ${side && html`<span class="pr-side">${side}</span>`}
    ${line}
    ${text && html`<p>${text}</p>`}
  </li>`

export interface RelativeRow {
  name: string
  value: number
  text(level: Level): string
}

/** Where a value stands in a card whose rows have this mean: half a bar is the person's own mean. */
export function relRow(value: number, middle: number, span: number, threshold: number) {
  // Means have no exact decimals; a difference of just the threshold must count.
  const above = round(value - middle, 6)
  const level: Level = above >= threshold ? 'hi' : above <= -threshold ? 'lo' : 'mid'
  return { level, percent: clamp(50 + (50 * above) / span, 4, 96) }
}

/** How far from the mean makes a difference, and how it is named. */
interface Comparison {
  span: number
  threshold: number
  names: LevelNames
}

export const fiveSteps = (names: LevelNames): Comparison => ({ span: 2, threshold: 0.4, names })
export const LIKINGS: Comparison = {
  span: 0.5,
  threshold: 0.2,
  names: { hi: 'بیشتر', lo: 'کمتر', mid: 'متوسط' },
}

/** Rows that are compared with each other, because the answers have no norms. */
export function relativeCard(
  title: string,
  status: string,
  rows: readonly RelativeRow[],
  { span, threshold, names }: Comparison,
  middleLine: string,
): Markup | null {
  const middle = mean(rows.map(({ value }) => value))
  if (middle === null) return null
  const shown = rows.map(({ name, value, text }) => {
    const { level, percent } = relRow(value, middle, span, threshold)
    return levelRow(name, level, names[level], '', bar(percent, true), text(level))
  })
  return resultCard(title, status, [
    middleKey(`خط وسط: ${middleLine}`),
    html`<ul class="pr-rows">${shown}</ul>`,
  ])
}

/** Drivers below this share did not move the row. */
export const TOLD_FROM = 0.005

/** What speaks for a row, strongest first; the linked scales go by their name alone. */
export function reasonOf(
  drivers: readonly { sig: string; name: string; z: number; contrib: number }[],
  linked: string,
): string {
  const told = drivers.filter(({ contrib }) => contrib > TOLD_FROM).slice(0, 2)
  const words = told.map(({ sig, name, z }) => (sig === linked ? name : `${name} ${z >= 0 ? 'زیاد' : 'کم'}`))
  return words.length ? `دلیل: ${words.join('؛ ')}` : ''
}
