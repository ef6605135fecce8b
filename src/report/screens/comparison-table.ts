import './comparison-table.css'
import { install } from '../../frame/ops.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { html, type Markup } from '../../lib/html.ts'
import { clamp, persianDigits } from '../../lib/number.ts'
import type { Report } from '../collection.ts'
import type { ReportPart } from '../engine/report-builder.ts'
import { RP_COLORS, RP_SHORT, rpPct } from '../section-names.ts'

/** The section's colour, the stronger the better the fit. */
function tint(section: SectionKey, pct: number): string {
  const [r, g, b] = [1, 3, 5].map(i => Number.parseInt(RP_COLORS[section].slice(i, i + 2), 16))
  return `rgb(${r} ${g} ${b} / ${(0.12 + 0.78 * clamp(pct / 90, 0, 1)).toFixed(2)})`
}

const cell = (section: SectionKey, { pct, evidence }: ReportPart) =>
  evidence
    ? html`<td style="background:${tint(section, pct!)}">${rpPct(pct!)}</td>`
    : html`<td class="none">—</td>`

/** The shown sports against the sections of the report. */
export const rpMatrixHTML = ({ done, top }: Pick<Report, 'done' | 'top'>): Markup => html`
  <table class="rp-matrix">
    <thead>
      <tr>
        <th scope="col">رشته</th>
        ${done.map(section => html`<th scope="col" class="rp-${section}"><span>${RP_SHORT[section]}</span></th>`)}
        <th scope="col"><span>نهایی</span></th>
      </tr>
    </thead>
    <tbody>${top.map(
      ({ rank, name, parts, final }) => html`
        <tr>
          <th scope="row">${persianDigits(rank)}. ${name}</th>
          ${done.map(section => cell(section, parts[section]!))}
          <td class="final">${rpPct(final)}</td>
        </tr>`,
    )}</tbody>
  </table>`

declare module '../../frame/ops.ts' {
  interface Ops {
    rpMatrixHTML: typeof rpMatrixHTML
  }
}

install({ rpMatrixHTML })
