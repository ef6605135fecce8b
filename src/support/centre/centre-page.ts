import { closeLayer, openLayer } from '../../frame/draw/layer.ts'
import { html, type Markup } from '../../lib/html.ts'
import { optionalPicture } from '../../look/pictures.ts'
import { ZeluPage } from '../page-stack.ts'
import { centreName, contactCard, REQUESTED } from './parts.ts'
import { hasOpenRequest, refreshRequests } from './requests.ts'
import { KINDS, LEVELS, type Level, SERVICES, type ServiceKey } from './services.ts'
import { treeSize } from './tree-size.ts'

/** All services of the centre on a tree, from the blossom to the roots. */

let body: HTMLElement | null = null
let detail: (service: ServiceKey) => void

const place = ([left, top, width, height]: readonly [number, number, number, number]) =>
  `left:${left}%;top:${top}%;width:${width}%;height:${height}%`

function serviceButton(service: ServiceKey): Markup {
  const { name, short, place: where } = SERVICES[service]
  const requested = hasOpenRequest(service)
  return html`
    <button type="button" class="zlc-${service}" data-service="${service}" aria-haspopup="dialog" aria-label="${requested ? `${name} — درخواست ثبت شده` : name}" style="${place(where)}">
      ${short}${requested && html`<small>${REQUESTED}</small>`}
    </button>`
}

const level = ({ title, services, label }: Level) => html`
  <div role="group" aria-label="${title}">
    ${label && html`<span class="zlc-label" style="${place(label)}" aria-hidden="true">${title}</span>`}
    ${services.map(serviceButton)}
  </div>`

function sizeTree(): void {
  const tree = body?.querySelector<HTMLElement>('.zlc-tree')
  if (!body || !tree) return
  const { paddingInlineStart, paddingInlineEnd } = getComputedStyle(body)
  const above = tree.offsetTop - body.offsetTop
  const { width, head } = treeSize({
    width: body.clientWidth - Number.parseFloat(paddingInlineStart) - Number.parseFloat(paddingInlineEnd),
    height: body.clientHeight - above - 4,
  })
  tree.style.setProperty('--width', `${width}px`)
  tree.style.setProperty('--head', String(head))
}

/** Draws the page anew, when it is open; the buttons only move in when it opens. */
export function drawCentre(opening = false): void {
  if (!body?.isConnected) return
  const [head, ...rest] = LEVELS.map(level)
  body.innerHTML = html`
    <p class="zlc-hint">برای دیدن جزئیات و ثبت درخواست، روی خدمت موردنظر بزنید.</p>
    <div class="zlc-tree ${opening && 'zlc-enter'}">
      <div class="zlc-crown"><div>${optionalPicture('ui/center-tree-head.webp')}${head}</div></div>
      <div class="zlc-trunk">${optionalPicture('ui/center-tree-body.webp')}${rest}</div>
    </div>
    ${contactCard()}`.text
  sizeTree()
}

/** What a service is, before anybody is led to a form. */
function openSheet(service: ServiceKey, button: HTMLElement): void {
  const { name, kind, text } = SERVICES[service]
  const requested = hasOpenRequest(service)
  const sheet = openLayer(html`
    <div class="u2-sheet-bg zlc-sheet">
      <section class="u2-sheet" role="dialog" aria-modal="true" aria-labelledby="zlcSheetT">
        <button type="button" class="zlc-close" aria-label="بستن">×</button>
        <span class="zlc-badge">${KINDS[kind].badge}</span>
        <h2 id="zlcSheetT">${name}</h2>
        <p>${text}</p>
        ${requested && html`<p class="zlc-requested">${REQUESTED}</p>`}
        <button type="button" class="btn-primary">${requested ? 'مشاهده‌ی وضعیت درخواست' : KINDS[kind].action}</button>
      </section>
    </div>`)
  const action = sheet.querySelector<HTMLElement>('.btn-primary')!
  action.focus({ preventScroll: true })
  sheet.addEventListener('keydown', event => event.key === 'Escape' && event.stopPropagation())
  sheet.addEventListener('click', ({ target }) => {
    if (target !== sheet && target !== action && !(target as Element).matches('.zlc-close')) return
    closeLayer(sheet)
    button.focus({ preventScroll: true })
    if (target === action) detail(service)
  })
}

export function openCentre(onDetail: (service: ServiceKey) => void): void {
  detail = onDetail
  body = ZeluPage.open({ title: 'خدمات مرکز', sub: centreName(), cls: 'zlc' })
  body.addEventListener('click', ({ target }) => {
    const button = (target as Element).closest<HTMLElement>('[data-service]')
    if (button) openSheet(button.dataset.service as ServiceKey, button)
  })
  drawCentre(true)
  void refreshRequests().then(changed => changed && drawCentre())
}

addEventListener('resize', sizeTree)
