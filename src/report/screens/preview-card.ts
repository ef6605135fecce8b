import './preview-card.css'
import { act } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { percent, rpRecCount } from '../section-names.ts'
import { rpStackHTML } from './ranked-row.ts'

const SHOWN = 5

declare module '../../frame/ops.ts' {
  interface Ops {
    /** Small card with the best five sports, or how much is missing; '' when there is nothing to say. */
    rpPreviewHTML?(title?: string): Markup | ''
  }
}

install({
  rpPreviewHTML(title = 'کارنامه جامع استعدادیابی') {
    try {
      const report = ops.rpBuild()
      const count = persianDigits(rpRecCount(report.status))
      if (!report.ready || !report.top.length) {
        return html`
          <section class="p2-card rp-preview">
            <h2>${title}</h2>
            <p>${`${count} از ۵ بخش تکمیل شده. با تکمیل دست‌کم ۲ بخش، همه نتایج در یک کارنامه گردآوری می‌شود.`}</p>
            <button type="button" class="btn-secondary" ${act('enterReport')}>مشاهده اجزای استعداد ›</button>
          </section>`
      }
      return html`
        <section class="p2-card rp-preview">
          <h2>${`${title} — ${count} از ۵ بخش`}</h2>
          <ol>${report.top
            .slice(0, SHOWN)
            .map(
              row =>
                html`<li><span>${`${persianDigits(row.rank)}. ${row.name}`}</span>${rpStackHTML(row, report)}<b>${percent(row.final)}</b></li>`,
            )}</ol>
          <button type="button" class="btn-secondary" ${act('enterReport')}>مشاهده کارنامه کامل</button>
        </section>`
    } catch (error) {
      // The screen around the card has things of its own to say.
      console.error(error)
      return ''
    }
  },
})
