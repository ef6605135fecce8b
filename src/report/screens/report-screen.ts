import '../../look/parts/fold.css'
import './dark-card.css'
import './report-screen.css'
import { act } from '../../frame/actions.ts'
import { afterDraw } from '../../frame/draw/after-draw.ts'
import { inSecondFrame } from '../../frame/draw/second-frame.ts'
import { install, ops } from '../../frame/ops.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { about } from '../../i18n/about.ts'
import { type Child, html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { icon } from '../../look/icons.ts'
import { canBeAsked } from '../../person/sections/next-section.ts'
import { SPORTS } from '../../scoring/sports.ts'
import type { Report } from '../collection.ts'
import { type RankedRow, TalentReport } from '../engine/report-builder.ts'
import {
  PERCENT_MEANING,
  partValue,
  percent,
  RP_N,
  RP_ORDER,
  RP_SHORT,
  recordedSections,
  reportName,
  rpFull,
  rpMascotKey,
  rpMissing,
  rpRecCount,
  rpRecorded,
  rpWhoLine,
} from '../section-names.ts'
import { rpMatrixHTML } from './comparison-table.ts'
import { rpPuzzleSVG } from './puzzle.ts'
import { rankedRow } from './ranked-row.ts'
import { completeArcs, rpRingSVG } from './ring.ts'
import { rpPuzzleSectionHTML } from './section-lines.ts'

/** The comprehensive report: one ranked list of sports, and where every number of it comes from. */

/** Below this distance between the first and the last shown sport the order says little. */
const NARROW_SPREAD = 6

const SPORT_COUNT = persianDigits(SPORTS.length)

const printer = icon(
  '<path d="M7 8V3h10v5M7 17H4V9.5A1.5 1.5 0 0 1 5.5 8h13A1.5 1.5 0 0 1 20 9.5V17h-3M7 14h10v7H7z"/>',
)
const compass = icon('<circle cx="12" cy="12" r="9"/><path class="fill" d="m16 8-2.4 5.6L8 16l2.4-5.6z"/>')
const grid = icon('<rect x="4" y="4" width="16" height="16" rx="2"/><path d="M4 12h16M12 4v16"/>')

const topBar = (printable: boolean) => html`
  <header class="rp-top rp-noprint">
    <button type="button" class="back-btn" ${act('goHome')}>‹ بازگشت به صفحه اصلی</button>
    ${
      printable &&
      html`<button type="button" class="rp-pill" ${act('rpPrint')}>${printer}<span>ذخیره با قالب PDF / چاپ</span></button>`
    }
  </header>`

function legendEntry(section: SectionKey, row: RankedRow, { status }: Report): Markup {
  const part = row.parts[section]
  const value = part ? partValue(section, part) : rpRecorded(status, section) ? '✓' : '—'
  const quiet = part && rpFull(section, part) ? '' : 'quiet'
  return html`<li class="rp-${section} ${part ? '' : 'out'} ${quiet}"><i class="rp-dot"></i>${RP_SHORT[section]}<b>${value}</b></li>`
}

const bestBox = (best: RankedRow, report: Report) => html`
  <div class="rp-best">
    ${rpRingSVG(best, report)}
    <div class="rp-best-text">
      <p>بیشترین تناسب از میان ${SPORT_COUNT} رشته</p>
      <h2>${best.name}</h2>
      <span class="rp-band">${best.band.fa}</span>
    </div>
    <ul class="rp-legend">${RP_ORDER.map(section => legendEntry(section, best, report))}</ul>
    <p class="rp-best-note">${PERCENT_MEANING}</p>
  </div>`

function incompleteBox({ status, doneCount }: Report): Markup {
  const missing = Math.max(1, TalentReport.MIN_MODULES - doneCount)
  return html`
    <div class="rp-best">
      ${rpPuzzleSVG(recordedSections(status), { id: 'hero', dark: true, small: true })}
      <div class="rp-best-text">
        <p>کارنامه هنوز کامل نیست</p>
        <h2>دست‌کم ${persianDigits(missing)} بخش دیگر لازم است</h2>
      </div>
      <p class="rp-best-note">با تکمیل هر بخش، نتیجه آن در این قسمت در کنار سایر نتایج قرار می‌گیرد و رشته‌های متناسب با درصد و دلیل نمایش داده می‌شود.</p>
    </div>`
}

function hero(report: Report, inner: Markup): Markup {
  const name = reportName(report.assessmentContext)
  const count = persianDigits(rpRecCount(report.status))
  const mascot = rpMascotKey()
  return html`
    <section class="rp-hero">
      <div class="rp-hero-head">
        <div>
          <p class="rp-kicker">کارنامه جامع استعدادیابی ورزشی</p>
          <h1>${name ? html`<span data-no-i18n data-latin>${name}</span>` : 'نیمرخ ورزشی شما'}</h1>
          <p class="rp-who">${rpWhoLine(report.assessmentContext)}<br>${count} از ۵ بخش ارزیابی، ${SPORT_COUNT} رشته بررسی شد</p>
        </div>
        <div class="rp-mascot ${mascot}">${inSecondFrame(ops.mascotMarkup(mascot))}</div>
      </div>
      ${inner}
    </section>
    ${ops.rpOtherPersonNote?.()}`
}

function missingNote({ status }: Report): Markup | null {
  const missing = rpMissing(status)
  if (!missing.length) return null
  const next = missing.find(canBeAsked)
  const names = missing.map(section => RP_SHORT[section]).join('، ')
  return html`
    <p class="rp-missing">
      <span>این کارنامه براساس ${persianDigits(rpRecCount(status))} بخش از ۵ بخش تهیه شده است (${names} هنوز انجام نشده).</span>
      ${next && html`<button type="button" class="rp-noprint" ${act('rpGoModule', next)}>تکمیل ${RP_SHORT[next]} ›</button>`}
    </p>`
}

/** A part of the report with a heading. */
const block = (badge: Child, title: string, subtitle: Child, inner: Child) => html`
  <section class="rp-block">
    <h2><span class="rp-badge" aria-hidden="true">${badge}</span>${title}</h2>
    <p class="rp-sub">${subtitle}</p>
    ${inner}
  </section>`

function rankedList(report: Report): Markup {
  const names = report.done.map(
    (section, i) => html`${i ? '، ' : ''}<b class="rp-${section}">${RP_SHORT[section]}</b>`,
  )
  return block(
    '۱۰',
    'رشته‌های پیشنهادی به‌ترتیب تناسب',
    html`نوار رنگی هر رشته از بخش‌های انجام‌شده تشکیل شده است؛ طول هر قسمت، سهم همان بُعد در عدد نهایی را نشان می‌دهد (${names}). روی «منشأ این …٪» بزن تا دلیل‌ها را ببینی.`,
    html`<ol class="rp-items">${report.top.map(row => rankedRow(row, report))}</ol>`,
  )
}

function narrowNote({ spread = 0, doneCount }: Report): Markup | null {
  if (spread > NARROW_SPREAD) return null
  const more = doneCount < RP_N ? '؛ تکمیل بخش‌های باقی‌مانده تمایز رشته‌ها را افزایش می‌دهد' : ''
  return html`<p class="rp-note">${`فاصله رشته نخست تا دهم فقط ${persianDigits(spread)} واحد است؛ نیمرخ فعلی شما تقریباً به یک اندازه با چند رشته تناسب دارد${more}. در این حالت، به علاقه و تجربه واقعی در چند رشته نخست اهمیت بیشتری دهید.`}</p>`
}

/** For children: sports of different families to try, before settling on one. */
function rpSamplingHTML({ sampling = [] }: Pick<Report, 'sampling'>): Markup | '' {
  if (sampling.length < 2) return ''
  const count = persianDigits(sampling.length)
  return block(
    compass,
    'پیشنهاد برای دوره تجربه چند ورزش',
    `در این سن، تجربه چند ورزش از گروه‌های مختلف برای پیشرفت بلندمدت مؤثرتر از تمرکز زودهنگام بر یک رشته است. این ${count} رشته، برترین‌های شما از ${count} گروه ورزشی متفاوت هستند.`,
    html`<ul class="rp-sampling">${sampling.map(
      ({ rank, name, family, final }) =>
        html`<li><b>${persianDigits(rank)}</b><span>${name} <small>${family && about('انتخاب رشته', family)}</small></span><b>${percent(final)}</b></li>`,
    )}</ul>`,
  )
}

const rpMethodHTML = (): Markup => html`
  <details class="rp-method fold">
    <summary><span class="rp-badge" aria-hidden="true">روش</span>روش تهیه کارنامه</summary>
    <p>هر آزمون انجام‌شده، همه رشته‌ها را از دیدگاه خود ارزیابی می‌کند: هوش حرکتی، ویژگی‌های بدنی، توانایی شناختی، ویژگی‌های روانی و آمادگی جسمانی.</p>
    <p>کارنامه نتایج همه آزمون‌های انجام‌شده را با سهم برابر ترکیب می‌کند و رشته‌هایی را که در مجموع بیشترین تناسب را با شما دارند، به‌ترتیب نمایش می‌دهد. با انجام هر آزمون جدید، دقت کارنامه افزایش می‌یابد.</p>
    <p>درصد هر رشته میزان تناسب نیمرخ فعلی شما با آن رشته را نشان می‌دهد و پیش‌بینی قطعی موفقیت نیست. از آنجا که توانایی‌ها با رشد و تمرین تغییر می‌کنند، تکرار آزمون‌ها هر چند ماه یک بار توصیه می‌شود.</p>
  </details>`

const actions = () => html`
  <div class="actions rp-noprint">
    <button type="button" class="btn-primary" ${act('rpPrint')}>ذخیره با قالب PDF / چاپ کارنامه</button>
    <button type="button" class="btn-secondary" ${act('openTrial')}>ثبت سابقه ورزشی</button>
    <button type="button" class="btn-secondary" ${act('goHome')}>بازگشت به صفحه اصلی</button>
  </div>`

const fullReport = (report: Report, best: RankedRow) => html`
  ${hero(report, bestBox(best, report))}
  ${missingNote(report)}
  ${ops.savedAssessmentNoteHTML()}
  ${inSecondFrame(html`
  ${rankedList(report)}
  ${narrowNote(report)}
  ${rpSamplingHTML(report)}
  ${block(
    grid,
    'نمای مقایسه‌ای',
    'درصد هر بُعد برای ۱۰ رشته نخست؛ رنگ پررنگ‌تر نشان‌دهنده تناسب بیشتر است. علامت «—» یعنی پژوهشی در آن بُعد برای آن رشته وجود ندارد.',
    rpMatrixHTML(report),
  )}
  ${rpPuzzleSectionHTML(report)}
  ${rpMethodHTML()}
  ${ops.ZeluCenter?.resultCard('report')}
  <p class="card">این کارنامه راهنمای انتخاب و شروع است، نه حکم نهایی. گام بعدی پیشنهادی: شرکت در چند جلسه آزمایشی در ۲ یا ۳ رشته نخست و ثبت تجربه خود در بخش «نمایه من» تا پیشنهادها براساس داده واقعی بهبود یابد.</p>
  ${actions()}`)}`

function build(): Report | null {
  try {
    return ops.rpBuild()
  } catch (error) {
    console.error(error)
    return null
  }
}

declare module '../../frame/ops.ts' {
  interface Ops {
    rpSamplingHTML: typeof rpSamplingHTML
    rpMethodHTML: typeof rpMethodHTML
  }
}

install({
  rpSamplingHTML,
  rpMethodHTML,

  renderReport() {
    const report = build()
    const best = report?.ready ? report.top[0] : undefined
    const content = !report
      ? html`<section class="card">تهیه کارنامه در حال حاضر ممکن نیست. صفحه را دوباره بارگذاری کنید.</section>`
      : best
        ? fullReport(report, best)
        : html`${hero(report, incompleteBox(report))}${rpPuzzleSectionHTML(report)}`
    return html`<div class="screen fade-in rp-screen">${topBar(!!best)}${content}</div>`
  },

  mountReport() {
    afterDraw(() => ops.ZeluAudienceCapture?.report(build()))
    // The arcs must have been drawn once with no length, or they do not grow.
    requestAnimationFrame(() => requestAnimationFrame(completeArcs))
  },
})
