/*
 * Turns a report into markup for two sheets of paper: the person with the profile of the five
 * sections, then the table of suggested sports with the next step. Small template functions each
 * render one block from the same report, and the exported function puts the blocks together and
 * wraps them in a common head and foot. No results are calculated here; percentages, ranks and
 * bands come from the report, and the blocks only choose, format and explain them.
 */
import { ops } from '../../frame/ops.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { settings } from '../../frame/settings.ts'
import { type Child, html, type Markup } from '../../lib/html.ts'
import { persianDigits, round } from '../../lib/number.ts'
import { optionalPicture } from '../../look/pictures.ts'
import type { Report } from '../collection.ts'
import type { RankedRow, ReportPart } from '../engine/report-builder.ts'
import { rpModuleDesc } from '../screens/section-lines.ts'
import {
  PERCENT_MEANING,
  percent,
  RP_COLORS,
  RP_N,
  RP_ORDER,
  RP_SHORT,
  RP_TITLE,
  rpFull,
  rpPct,
} from '../section-names.ts'
import { mainReason, type ProfileRow, profileRows, strengths } from './print-profile.ts'

/** The report as two pages of paper: the person with the profile, then the table of sports. */

export interface PrintOptions {
  /** Left out when the report is not about the person of the profile. */
  name?: string
  date?: string
  /**
   * Printed as it comes, so the values must be ready for display; a dash stands in for a missing
   * one.
   */
  who?: { age?: string; sex?: string }
}

/** On paper a finished questionnaire with invalid answers counts as done too. */
const recorded = ({ status }: Report) =>
  RP_ORDER.filter(section => ['done', 'recorded', 'invalid'].includes(status[section].state)).length

/**
 * The fixed decimal keeps a trailing zero, so 7 is printed as 7.0 and lines up with 7.3.
 */
const one = (v: number) => ops.faNum(round(v, 1).toFixed(1))
const typed = (name: string) => html`<span data-no-i18n data-latin>${name}</span>`
/**
 * Without a configured address the origin of the open page is used. Only the scheme is cut off; a
 * path stays.
 */
const publicAddress = () => (settings.publicUrl || location.origin).replace(/^https?:\/\//, '')

/**
 * The total of two pages is written into the foot as fixed text, so adding a page means changing
 * it here too.
 */
const page = (number: number, title: string, subtitle: string, meta: Child, body: Child): Markup => html`
  <section class="rpp-page">
    <header class="rpp-head">
      ${optionalPicture(window.ZELU.logo.onLight, 'rpp-logo', window.ZELU.name)}
      <div><h1>${title}</h1><p>${subtitle}</p></div>
      <div class="rpp-meta">${meta}</div>
    </header>
    ${body}
    <footer class="rpp-foot">
      <span>این کارنامه راهنمای انتخاب و شروع است، نه حکم نهایی.</span>
      <span data-no-i18n data-latin dir="ltr">${publicAddress()}</span>
      <span>${`صفحه ${persianDigits(number)} از ۲`}</span>
    </footer>
  </section>`

/**
 * The count of sections includes those recorded without a rating and those with invalid answers,
 * so it can be higher than the number of sections behind the ranking.
 */
const identity = (report: Report, { name, who }: PrintOptions) => html`
  <dl class="rpp-who">
    <div><dt>نام</dt><dd>${name ? typed(name) : '—'}</dd></div>
    <div><dt>سن</dt><dd>${who?.age || '—'}</dd></div>
    <div><dt>جنسیت</dt><dd>${who?.sex || '—'}</dd></div>
    <div><dt>بخش‌های انجام‌شده</dt><dd>${persianDigits(`${recorded(report)} / ${RP_N}`)}</dd></div>
  </dl>`

/**
 * Prints the rank stored in the row instead of counting list items, so the numbers agree with the
 * table on the second page.
 */
const bestSports = ({ top }: Report) => html`
  <h2>${top.length > 1 ? 'سه رشته نخست' : 'رشته نخست'}</h2>
  <ol class="rpp-best">${top.slice(0, 3).map(
    ({ rank, name, band, final }) => html`
      <li><i class="rpp-rank">${persianDigits(rank)}</i><span><b>${name}</b><small>${band.fa}</small></span><b>${percent(final)}</b></li>`,
  )}</ol>`

/**
 * The percentage goes straight into the style and should lie between 0 and 100. It is written with
 * toFixed and not with Persian digits, because CSS would not accept those as a width.
 */
const bar = (section: SectionKey, percentage: number) =>
  html`<span class="rpp-bar"><i class="rpp-fill" style="width:${percentage.toFixed(1)}%;background:${RP_COLORS[section]}"></i></span>`

/**
 * Values run from 0 to 10, hence the factor of 10 for the bar: 7.3 fills 73.0% of it. The caption
 * changes with the section because interest is a degree of liking, while the others are a position
 * among peers with 5 as the median.
 */
const chart = (section: SectionKey, rows: readonly ProfileRow[]) => html`
  <ul class="rpp-chart">${rows.map(
    ({ name, v }) => html`
      <li class="rpp-line"><span>${name}</span>${bar(section, 10 * v)}<em>${one(v)}</em></li>`,
  )}</ul>
  <p class="rpp-axis" aria-hidden="true"><span>۰</span><span>۵</span><span>۱۰</span></p>
  <p class="rpp-caption">${
    section === 'interest'
      ? 'میزان علاقه به هر الگوی حرکتی، از ۱۰'
      : 'جایگاه نسبت به همسالان، از ۱۰ (۵ = میانه همسالان)'
  }</p>`

function panel(section: SectionKey, report: Report): Markup {
  // Anything falsy means there is no profile to draw, and the sentence below takes its place.
  const rows = profileRows(section, report.status[section])
  // A finished section can lack a profile too and then gets a fixed sentence; every other state is
  // described by the text that the section lines provide.
  const state =
    report.status[section].state === 'done'
      ? 'برای این بخش نیمرخ قابل نمایش وجود ندارد.'
      : rpModuleDesc(section, report)
  return html`
    <section class="rpp-panel">
      <h3><i class="rpp-swatch" style="background:${RP_COLORS[section]}"></i>${RP_TITLE[section]}</h3>
      ${rows ? chart(section, rows) : html`<p class="rpp-caption">${state}</p>`}
    </section>`
}

/**
 * The two columns of the profile, from top to bottom. The type does not check that all five
 * sections occur, so one left out here would vanish from the page without an error.
 */
const COLUMNS: readonly (readonly SectionKey[])[] = [
  ['interest', 'psy'],
  ['body', 'cog', 'fit'],
]

function summary(report: Report): Markup {
  const strong = strengths(report.status)
  // An empty list leaves this undefined; the reason is then skipped as well, and so is the
  // paragraph on the best fit.
  const [best] = report.top
  const reason = best && mainReason(best, report.done)
  return html`
    <section class="rpp-summary">
      <h2>خلاصه تحلیلی و نقاط قوت</h2>
      ${
        strong.length > 0 &&
        html`<p><b>قوی‌ترین جنبه‌های این نیمرخ:</b> ${strong.map(({ name, v }) => `${name} (${one(v)})`).join(' · ')}</p>`
      }
      ${
        best &&
        html`<p><b>بیشترین تناسب کلی:</b> ${best.name} ${percent(best.final)} · ${best.band.fa}${reason && html`<br><b>دلیل اصلی:</b> ${reason}`}</p>`
      }
      ${
        recorded(report) < RP_N &&
        html`<p>این کارنامه براساس همه بخش‌های ارزیابی تهیه نشده است؛ تکمیل بخش‌های باقی‌مانده تمایز رشته‌ها را افزایش می‌دهد.</p>`
      }
    </section>`
}

/** What a section says about a sport; pale when it is only the person's own mean there. */
function cell(section: SectionKey, part: ReportPart | undefined): Markup {
  // A part is absent when the section is not finished, and that must be checked before its values
  // are read. The dash also appears when rpFull turns the part down. Otherwise the used value is
  // printed: the sport's own percentage, or the person's rounded mean in that section, which gets
  // the pale class.
  if (!part || !rpFull(section, part)) return html`<td class="none" aria-label="${RP_SHORT[section]}">—</td>`
  return html`
    <td class="${part.evidence ? '' : 'pale'}" aria-label="${RP_SHORT[section]}">
      <b>${rpPct(part.used)}</b>${bar(section, part.used)}
    </td>`
}

/**
 * Goes through all sections in the fixed order, not just the finished ones, so an unfinished
 * section still fills its column with a dash and the cells stay under their headings. The
 * highlighted ranks 1 to 3 match the short list on the first page.
 */
const tableRow = (row: RankedRow, { done }: Report) => html`
  <tr class="${row.rank <= 3 ? 'first' : ''}">
    <td>${persianDigits(row.rank)}</td>
    <th scope="row">${row.name}</th>
    <td><b>${percent(row.final)}</b><small>${row.band.fa}</small></td>
    ${RP_ORDER.map(section => cell(section, row.parts[section]))}
    <td>${mainReason(row, done) || '—'}</td>
  </tr>`

/**
 * Prints only the sports chosen for the top of the report; further ranked ones do not appear on
 * paper. Head and rows both take their columns from RP_ORDER, so a change of order there moves
 * them together.
 */
const table = (report: Report) => html`
  <table class="rpp-table">
    <thead>
      <tr>
        <th scope="col">رتبه</th><th scope="col">رشته</th><th scope="col">تناسب کلی</th>
        ${RP_ORDER.map(section => html`<th scope="col" class="rp-${section}">${RP_SHORT[section]}</th>`)}
        <th scope="col">دلیل اصلی</th>
      </tr>
    </thead>
    <tbody>${report.top.map(row => tableRow(row, report))}</tbody>
  </table>`

/**
 * The figure starts hidden with an empty box for the code. It shows up only after a script has
 * filled the box and removed the attribute, which has to happen before printing.
 */
const nextStep = () => html`
  <section class="rpp-next">
    <div>
      <h2>گام بعدی پیشنهادی</h2>
      <p>شرکت در چند جلسه آزمایشی در ۲ یا ۳ رشته نخست و ثبت تجربه خود در بخش «نمایه من». برای رشته‌های پیشنهادی، برنامه تمرین در بخش استعدادپروری آماده است.</p>
      <p class="rpp-fine">علامت «—» یعنی پژوهشی در آن بُعد برای آن رشته وجود ندارد. عدد کمرنگ یعنی برای آن رشته در آن بُعد شواهد اختصاصی نبود و میانگین خود فرد در همان بُعد منظور شده است. جزئیات محاسبه و همه دلیل‌ها در برنامه، بخش کارنامه جامع.</p>
    </div>
    <figure class="rpp-qr" hidden>
      <div class="rpp-qr-code"></div>
      <figcaption>این کد را با دوربین گوشی اسکن کنید تا همین کارنامه در گوشی باز شود و بتوانید PDF آن را ذخیره کنید.</figcaption>
    </figure>
  </section>`

/**
 * Both options and their fields may be left out; the name is then a dash on the first page and
 * absent from the head of the second.
 */
export function printPages(report: Report, options: PrintOptions = {}): Markup {
  const { name, date } = options
  const profile = html`
    ${identity(report, options)}
    ${bestSports(report)}
    <h2>نیمرخ پنج بخش ارزیابی</h2>
    <div class="rpp-profile">${COLUMNS.map(
      column => html`<div>${column.map(section => panel(section, report))}</div>`,
    )}</div>
    ${summary(report)}`
  const sports = html`
    <p class="rpp-lead">${`${PERCENT_MEANING} ستون‌های رنگی، درصد همان رشته در هر بخش ارزیابی را نشان می‌دهند.`}</p>
    ${table(report)}
    ${nextStep()}`
  // The first page already names the person in its list, so its head carries the date alone. The
  // second repeats the name in the head, which lets separated sheets be matched again.
  return html`
    ${page(1, 'کارنامه جامع استعدادیابی ورزشی', 'بر پایه پنج بخش ارزیابی و مقایسه با همسالان', html`<span>${date}</span>`, profile)}
    ${page(2, 'رشته‌های ورزشی پیشنهادی', 'به‌ترتیب تناسب کلی', html`${name && typed(name)}<span>${date}</span>`, sports)}`
}
