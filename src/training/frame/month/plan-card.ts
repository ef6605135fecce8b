import { afterDraw } from '../../../frame/draw/after-draw.ts'
import { ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { type Glue, own } from '../glue.ts'
import { bullets } from '../page.ts'
import type { Programme } from '../programme.ts'

/** The first plan takes a phone longer than drawing the month that shows it, so it is made before somebody waits. */
export function planAhead(programme: Programme): void {
  const record = own(programme, 'Prog')()
  try {
    if (record) programme.engine.planSummary(record)
  } catch {} // the month says what is wrong
}

/** The plan in short, with the rules behind it folded away. */
export const planGlue = (programme: Programme): Partial<Glue> => ({
  PlanCardHTML(record, open = false) {
    const { engine, media } = programme
    let summary: ReturnType<typeof engine.planSummary>
    try {
      summary = engine.planSummary(record)
    } catch (error) {
      // The month's screen is whole without it.
      console.error(error)
      return null
    }
    afterDraw(() => ops.ZeluAudienceCapture?.plan?.(media, record, summary, engine))
    const { heading, lines = summary.rules, more } = programme.plan(summary)
    return html`
      <details class="tp-fold tp-plan" ${open && html`open`}>
        <summary>${heading}</summary>
        <div>${bullets(lines)}${more}</div>
      </details>`
  },
})

/** Sets of a week by group of muscles. */
export const weeklySets = (
  heading: string,
  sets: readonly (readonly [group: string, sets: string])[],
): Markup | null =>
  sets.length
    ? html`
      <h3 class="tp-heading">${heading}</h3>
      <ul class="tp-sets">${sets.map(([group, count]) => html`<li><b>${count} نوبت</b><small>${group}</small></li>`)}</ul>`
    : null
