import '../../look/parts/fold.css'
import './ranked-row.css'
import { install, ops } from '../../frame/ops.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { about } from '../../i18n/about.ts'
import type { InterestRow } from '../../interest/engine/interest-scoring.ts'
import { html, type Markup } from '../../lib/html.ts'
import { isNum, persianDigits } from '../../lib/number.ts'
import { SPORTS } from '../../scoring/sports.ts'
import type { Report } from '../collection.ts'
import { type RankedRow, type ReportPart, TalentReport } from '../engine/report-builder.ts'
import {
  partValue,
  percent,
  RP_ORDER,
  RP_SHORT,
  rpFull,
  rpNorm,
  rpPct,
  rpRecorded,
} from '../section-names.ts'

/** One sport of the ranked list, with everything its percentage is made of. */

/** Reasons below this many points are not worth a word. */
export const SMALLEST_REASON = 0.3

type Done = Pick<Report, 'done'>

/** The sections' shares side by side; the filled length is the final percentage. */
export function rpStackHTML({ parts }: RankedRow, { done }: Done): Markup {
  const shares = done.map(section => {
    const part = parts[section]!
    const faint = rpFull(section, part) ? '' : 'faint'
    return html`<i class="rp-${section} ${faint}" style="width:${part.contrib.toFixed(2)}%"></i>`
  })
  return html`<div class="rp-stack" aria-hidden="true">${shares}</div>`
}

function chip(section: SectionKey, part: ReportPart | undefined, { status }: Pick<Report, 'status'>): Markup {
  const value = part ? partValue(section, part) : rpRecorded(status, section) ? 'انجام شد' : 'انجام نشده'
  const quiet = part && rpFull(section, part) ? '' : 'quiet'
  return html`<li class="rp-${section} ${quiet}"><span>${RP_SHORT[section]}</span><b>${value}</b></li>`
}

const rpChipsHTML = ({ parts }: RankedRow, report: Pick<Report, 'status'>): Markup =>
  html`<ul class="rp-chips">${RP_ORDER.map(section => chip(section, parts[section], report))}</ul>`

/** What speaks for the sport in one section; what speaks against it is never shown. */
function rpReasonsHTML({ drivers }: Pick<ReportPart, 'drivers'>): Markup {
  const reasons = drivers.filter(({ contrib }) => contrib > SMALLEST_REASON).slice(0, 2)
  return reasons.length
    ? html`${reasons.map(({ label }) => html`<span class="rp-reason">✓ ${label}</span>`)}`
    : html`<span>اثر مشخصی نداشت (تقریباً خنثی)</span>`
}

/** How far the person's likings go with what the sport asks for. */
function correlation(id: string, { mods }: Pick<Report, 'mods'>): Markup | null {
  const rows = mods.interest?.all as Partial<InterestRow>[] | undefined
  const r = rows?.find(row => row.id === id)?.profileR
  if (!isNum(r)) return null
  const value = `${r < 0 ? '−' : ''}${ops.faNum(Math.abs(r).toFixed(2))}`
  return html`<span>همبستگی الگوی هوش حرکتی شما با الگوی حرکتی این رشته: <bdi>${value}</bdi> (از ۱- تا ۱+)</span>`
}

function origin(section: SectionKey, { id, parts }: RankedRow, report: Report): Markup {
  const part = parts[section]!
  const quiet = rpFull(section, part) ? '' : 'quiet'
  const reasons = part.evidence
    ? [rpReasonsHTML(part), section === 'interest' && correlation(id, report)]
    : `پژوهشی درباره این بُعد در این رشته یافت نشد؛ عددی محاسبه نشد (مقدار جایگزین در محاسبه: ${percent(part.used)} = میانگین شما در این بُعد).`
  return html`
    <li class="rp-${section} ${quiet}">
      <span class="rp-origin-name"><i class="rp-dot"></i>${RP_SHORT[section]}</span>
      <b>${partValue(section, part)}</b>
      <span class="rp-track"><i style="width:${part.used}%"></i></span>
      <p>${reasons}</p>
    </li>`
}

function rpFormulaHTML(row: RankedRow, { done }: Done): Markup {
  const { terms, weight } = TalentReport.formula(row, done)
  const shown = terms.map(({ module, value, neutral }) => {
    const text = `${rpPct(value)}${neutral ? '*' : ''}`
    return html`<span class="rp-term rp-${module} ${neutral ? 'quiet' : ''}">${text}</span>`
  })
  const plus = (i: number) => (i ? ' + ' : '')
  const sum =
    weight === null
      ? terms.map((term, i) => html`${plus(i)}${shown[i]}×${rpNorm(term.weight)}٪`)
      : html`(${shown.map((term, i) => html`${plus(i)}${term}`)}) × ${rpNorm(weight)}٪`
  return html`
    <p class="rp-formula"><span>تناسب نهایی =</span> <span>${sum}</span> <span>= <b>${percent(row.final)}</b></span></p>
    ${
      terms.some(({ neutral }) => neutral) &&
      html`<p class="rp-fine">* برای این رشته در این بُعد پژوهشی یافت نشد؛ میانگین تناسب شما در همین بُعد منظور شد تا به سود یا زیان این رشته نباشد.</p>`
    }`
}

function whyBody(row: RankedRow, report: Report): Markup {
  const ties = SPORTS.filter(({ id }) => row.ties.includes(id)).map(({ name }) => name)
  return html`
    <ul class="rp-origins">${report.done.map(section => origin(section, row, report))}</ul>
    ${rpFormulaHTML(row, report)}
    ${
      ties.length > 0 &&
      html`<p class="rp-fine">امتیاز برابر در همه ابعاد با: ${ties.join('، ')} (داده‌های فعلی این موارد را از یکدیگر متمایز نمی‌کند).</p>`
    }`
}

const whyPanel = ({ id, final }: RankedRow, body?: Markup): Markup => html`
  <details class="rp-why fold" data-sport="${id}"><summary>منشأ این ${percent(final)}</summary>${body}</details>`

const rpWhyHTML = (row: RankedRow, report: Report): Markup => whyPanel(row, whyBody(row, report))

/** The panels hold half of the report, and most are never opened: on the screen they are written when they are. */
function fillPanel({ target }: Event): void {
  const panel = target as HTMLElement
  if (!panel.matches('.rp-why') || panel.childElementCount > 1) return
  const report = ops.rpBuild()
  const row = report.top.find(({ id }) => id === panel.dataset.sport)
  if (row) panel.insertAdjacentHTML('beforeend', whyBody(row, report).text)
}
// The event does not bubble.
document.addEventListener('toggle', fillPanel, true)

export const rankedRow = (row: RankedRow, report: Report): Markup => rpItemHTML(row, report, whyPanel(row))

function rpItemHTML(row: RankedRow, report: Report, why = rpWhyHTML(row, report)): Markup {
  const { rank, name, family, band, coverage, of, final } = row
  const evidence = `شواهد: ${persianDigits(coverage)} از ${persianDigits(of)} بُعد`
  return html`
    <li class="rp-item" data-rank="${rank}">
      <div class="rp-item-head">
        <span class="rp-rank">${persianDigits(rank)}</span>
        <h3>${name}</h3>
        <p class="rp-final"><small>تناسب کلی</small> <b>${percent(final)}</b></p>
        <ul class="rp-facts"><li>${family && about('انتخاب رشته', family)}</li><li>${band.fa}</li><li>${evidence}</li></ul>
      </div>
      ${rpStackHTML(row, report)}
      ${rpChipsHTML(row, report)}
      ${why}
    </li>`
}

declare module '../../frame/ops.ts' {
  interface Ops {
    rpItemHTML: typeof rpItemHTML
    rpStackHTML: typeof rpStackHTML
    rpChipsHTML: typeof rpChipsHTML
    rpWhyHTML: typeof rpWhyHTML
    rpReasonsHTML: typeof rpReasonsHTML
    rpFormulaHTML: typeof rpFormulaHTML
  }
}

install({ rpItemHTML, rpStackHTML, rpChipsHTML, rpWhyHTML, rpReasonsHTML, rpFormulaHTML })
