import './drawings.css'
import { html, type Markup, raw } from '../../../lib/html.ts'
import { icon } from '../../../look/icons.ts'
import { type IconKey, INTAKE_ICONS } from '../data/intake-icons.ts'
import { POSTURE_FIGURES } from '../data/posture-figures.ts'

export const intakeIcon = (key: IconKey): Markup => icon(INTAKE_ICONS[key], 'ti-icon')

/** How a problem of posture looks, or where a pain sits. */
export const cxFig = (problem: string): Markup => {
  const drawing = Object.hasOwn(POSTURE_FIGURES, problem)
    ? POSTURE_FIGURES[problem as keyof typeof POSTURE_FIGURES]
    : ''
  return html`<svg class="ti-figure" viewBox="0 0 48 48" aria-hidden="true">${raw(drawing)}</svg>`
}
