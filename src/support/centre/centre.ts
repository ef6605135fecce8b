import './centre.css'
import { actOn } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, type Markup } from '../../lib/html.ts'
import { icon } from '../../look/icons.ts'
import { optionalPicture } from '../../look/pictures.ts'
import { drawCentre, openCentre } from './centre-page.ts'
import { centreName, REQUESTED, shortName } from './parts.ts'
import { hasOpenRequest, refreshRequests } from './requests.ts'
import { openService } from './service-page.ts'
import { FOR_RESULT, KINDS, SERVICES, type ServiceKey } from './services.ts'

/** The in-person centre in the app: a tile on home, a card below every result, and its own pages. Persian only. */

declare module '../../frame/ops.ts' {
  interface Ops {
    ZeluCenter?: typeof ZeluCenter
  }
}

const TURN_SECONDS = 4
const LOOK_AFTER = 1500

const nothing = html``
const persian = !window.ZeluI18n.alt
const heartIcon = icon('<path d="M2.500 12h4l2.500-6 4 12 3-8 1.500 2h4"/>')

function serviceRow(service: ServiceKey, source: string): Markup {
  const { name, kind } = SERVICES[service]
  return html`
    <li>
      <span>${name}</span>
      ${
        hasOpenRequest(service)
          ? html`<small class="zlc-requested">${REQUESTED}</small>`
          : html`<button type="button" class="btn-secondary" ${actOn('ZeluCenter.detail', service, source)}>${KINDS[kind].action}</button>`
      }
    </li>`
}

/** Every card on the page, after a request has been made or answered. */
function redrawCards(): void {
  for (const card of document.querySelectorAll<HTMLElement>('.zlc-card'))
    card.outerHTML = ZeluCenter.resultCard(card.dataset.section!).text
}

export const ZeluCenter = {
  open(source?: unknown): void {
    const from = typeof source === 'string' ? source : 'center'
    if (persian) openCentre(service => ZeluCenter.detail(service, from))
  },

  detail(service: string, source = 'center'): void {
    if (!persian || !Object.hasOwn(SERVICES, service)) return
    openService(service as ServiceKey, source, () => {
      drawCentre()
      redrawCards()
    })
  },

  /** The services that go with a result. */
  resultCard(section: string): Markup {
    if (!persian || !Object.hasOwn(FOR_RESULT, section)) return nothing
    const { services, text } = FOR_RESULT[section as keyof typeof FOR_RESULT]
    const source = `result:${section}`
    return html`
      <section class="card zlc-card" data-section="${section}">
        <span class="zlc-kicker">${shortName()} · اختیاری</span>
        <h2>ارزیابی حضوری در مرکز</h2>
        <p>${text}</p>
        <ul>${services.map(service => serviceRow(service, source))}</ul>
        <button type="button" class="btn-ghost" ${actOn('ZeluCenter.open', source)}>همه خدمات مرکز</button>
      </section>`
  },

  /** The same card for pages that build nodes. */
  resultNode(section: string): Node {
    const template = document.createElement('template')
    template.innerHTML = ZeluCenter.resultCard(section).text.trim()
    return template.content.firstChild ?? document.createTextNode('')
  },

  homeTile(): Markup {
    if (!persian) return nothing
    const clip = ops.u2HomeVideo('center')
    const picture = clip.text ? clip : optionalPicture('ui/center-family.webp')
    const name = html`<span class="zlc-name">${heartIcon}<b>${centreName()}</b></span>`
    return html`
      <button type="button" class="u2-card zlc-tile" aria-label="${centreName()}" ${actOn('ZeluCenter.open', 'home')}>
        ${ops.u2Flip([picture, name], TURN_SECONDS, 'zlc-flip')}
      </button>`
  },

  refresh: refreshRequests,
}

install({ ZeluCenter })
Object.assign(window, { ZeluCenter })
if (persian) setTimeout(async () => (await refreshRequests()) && redrawCards(), LOOK_AFTER)
