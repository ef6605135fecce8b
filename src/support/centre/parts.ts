import { settings } from '../../frame/settings.ts'
import { html, type Markup } from '../../lib/html.ts'
import { doneIcon } from '../../look/icons.ts'
import { KINDS, SERVICES, type ServiceKey } from './services.ts'

/** Parts that several views of the centre share. */

export const REQUESTED = '✓ درخواست ثبت شده'

/** An operator may leave the names open; what carries one then says what it is. */
export const centreName = (): string => settings.centre.name || 'مرکز خدمات حضوری'
export const shortName = (): string => settings.centre.short || 'خدمات حضوری'

const contactRow = (caption: string, value: string, link?: Markup) =>
  value ? html`<div><dt>${caption}</dt><dd>${link ?? value}</dd></div>` : null

/** Where the centre is; nothing when the operator has not said it. */
export function contactCard(): Markup | null {
  const { address, phone, tel, site } = settings.centre
  if (!address && !phone && !site) return null
  const call = html`<a href="tel:${tel || phone}" dir="ltr">${phone}</a>`
  const visit = html`<a href="https://${site}" dir="ltr" data-latin target="_blank" rel="noopener noreferrer">${site}</a>`
  return html`
    <section class="card zlc-contact">
      <h2>نشانی و تماس</h2>
      <dl>
        ${contactRow('نشانی', address)}
        ${contactRow('تلفن', phone, call)}
        ${contactRow('وب‌سایت', site, visit)}
      </dl>
    </section>`
}

export const headCard = (service: ServiceKey): Markup => {
  const { name, kind, text } = SERVICES[service]
  return html`
    <section class="card zlc-head">
      <span class="zlc-badge">${KINDS[kind].badge}</span>
      <h2>${name}</h2>
      <p>${text}</p>
    </section>`
}

export const successCard = (title: string, text: string, more?: Markup): Markup => html`
  <section class="card zlc-success" role="status">
    <span>${doneIcon}</span>
    <h2>${title}</h2>
    <p>${text}</p>
    ${more}
  </section>`
