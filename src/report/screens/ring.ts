import { install } from '../../frame/ops.ts'
import { html, type Markup } from '../../lib/html.ts'
import type { Report } from '../collection.ts'
import type { ReportRow } from '../engine/report-builder.ts'
import { RP_COLORS, rpFull, rpPct } from '../section-names.ts'

/** The ring around a sport's final percentage: one arc for what each section gives to it. */

const RADIUS = 50
const LENGTH = 2 * Math.PI * RADIUS
const GAP = 1.6

export function rpRingSVG({ parts, final }: ReportRow, { done }: Pick<Report, 'done'>): Markup {
  let start = 0
  const arcs = done.map(section => {
    const part = parts[section]!
    const share = (part.contrib / 100) * LENGTH
    const offset = -start
    start += share
    const length = Math.max(0, share - GAP).toFixed(1)
    return html`<circle class="rp-arc" cx="60" cy="60" r="${RADIUS}" stroke="${RP_COLORS[section]}" stroke-opacity="${rpFull(section, part) ? 1 : 0.45}" stroke-dasharray="0 ${LENGTH.toFixed(1)}" stroke-dashoffset="${offset.toFixed(1)}" data-len="${length}" data-c="${LENGTH.toFixed(1)}"/>`
  })
  return html`
    <div class="rp-ring">
      <svg viewBox="0 0 120 120" fill="none" stroke-width="11" aria-hidden="true">
        <circle cx="60" cy="60" r="${RADIUS}" stroke="#fff" stroke-opacity="0.12"/>${arcs}
      </svg>
      <p><b>${rpPct(final)}<small>٪</small></b><span>تناسب نهایی</span></p>
    </div>`
}

/** Draws the arcs of the rings on the page in their full length. */
export function completeArcs(): void {
  for (const arc of document.querySelectorAll<SVGCircleElement>('.rp-arc'))
    arc.style.strokeDasharray = `${arc.dataset.len} ${arc.dataset.c}`
}

declare module '../../frame/ops.ts' {
  interface Ops {
    rpRingSVG: typeof rpRingSVG
  }
}

install({ rpRingSVG })
