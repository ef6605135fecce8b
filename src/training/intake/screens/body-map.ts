import type { Region } from '../../engine/regions.ts'
import './body-map.css'
import { actOn } from '../../../frame/actions.ts'
import { html, type Markup } from '../../../lib/html.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import { PAIN_REGIONS } from '../data/health-items.ts'
import { pressed } from './intake-page.ts'

/** A standing figure with a mark on each region that can hurt, and the same regions by name. */
export function bodyMap(key: ProgrammeKey, marked: readonly Region[]): Markup {
  const regions = PAIN_REGIONS.map(region => ({
    ...region,
    on: marked.includes(region.key),
    action: actOn('TI.pain', key, region.key),
  }))
  return html`
    <div class="ti-map">
      <svg viewBox="0 0 132 206" role="group" aria-label="تصویر بدن">
        <path class="skin" d="M58 24v7c0 3-3 4-8 5-8 1-12 5-14 13l-10 45c-1 5 5 7 7 2l12-34 2 26c-3 9-4 18-3 28l5 38 1 41c0 5 10 5 11 0l3-41 2-38 2 38 3 41c1 5 11 5 11 0l1-41 5-38c1-10 0-19-3-28l2-26 12 34c2 5 8 3 7-2L96 49c-2-8-6-12-14-13-5-1-8-2-8-5v-7z"/>
        <circle class="skin" cx="66" cy="14" r="11"/>
        ${regions.map(
          ({ fa, x, y, on, action }) => html`
          <g class="${on && 'on'}" role="button" aria-label="${fa}" ${pressed(on)} ${action}>
            <circle class="reach" cx="${x}" cy="${y}" r="13"/>
            ${on && html`<circle class="glow" cx="${x}" cy="${y}" r="11"/>`}
            <circle class="mark" cx="${x}" cy="${y}" r="7"/>
          </g>`,
        )}
      </svg>
      <div class="ti-regions">${regions.map(
        ({ fa, on, action }) => html`<button type="button" ${pressed(on)} ${action}><i></i>${fa}</button>`,
      )}</div>
    </div>`
}
