import { settings } from '../../frame/settings.ts'
import { state } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { html } from '../../lib/html.ts'
import { readJson } from '../../lib/store.ts'
import { ZeluPage } from '../page-stack.ts'
import { contactCard, headCard, successCard } from './parts.ts'
import { hasOpenRequest, mobileNumber, refreshRequests, sendRequest, signedIn } from './requests.ts'
import { KINDS, SERVICES, type ServiceKey } from './services.ts'

/** The page of one service, on which people ask the centre to call them back. */

const SUBMIT = 'ثبت درخواست'

const profileName = (): string => state.profile.name || String(readJson(KEYS.profile)?.name ?? '')

const form = (service: ServiceKey) => html`
  <form class="card zlc-form" novalidate>
    <h2>${KINDS[SERVICES[service].kind].action}</h2>
    <p>نیازی به انتخاب روز و ساعت نیست؛ کارشناسان ما با شما تماس می‌گیرند و زمان را هماهنگ می‌کنند.</p>
    <label>نام و نام خانوادگی
      <input name="person" autocomplete="name" maxlength="80" value="${profileName()}" data-no-i18n>
    </label>
    <label>شماره تماس
      <input name="contact" type="tel" inputmode="tel" autocomplete="tel" maxlength="20" dir="ltr" value="${signedIn()?.phone ?? ''}">
    </label>
    <label>توضیح (اختیاری)
      <textarea name="note" maxlength="500" rows="3" data-latin placeholder="مثلاً سن فرزند یا زمان مناسب برای تماس"></textarea>
    </label>
    <p class="zlc-error" role="alert" hidden></p>
    <button class="btn-primary">${SUBMIT}</button>
  </form>`

function content(service: ServiceKey) {
  if (hasOpenRequest(service))
    return successCard('درخواست شما ثبت شده است', 'کارشناسان ما با شما تماس خواهند گرفت.')
  if (signedIn()) return form(service)
  const call = settings.centre.phone && ' می‌توانید با تلفن مرکز هم تماس بگیرید.'
  return html`<p class="card">برای ثبت درخواست باید وارد حساب کاربری شده باشید.${call}</p>`
}

/** Opens the page; `onRequested` runs after a request has arrived. */
export function openService(service: ServiceKey, source: string, onRequested: () => void): void {
  const { name, kind } = SERVICES[service]
  const body = ZeluPage.open({ title: name, sub: KINDS[kind].badge, cls: 'zlc' })

  /** What the page tells. */
  let requested: boolean

  const draw = () => {
    if (!body.isConnected) return
    requested = hasOpenRequest(service)
    const now = content(service)
    body.innerHTML = html`${headCard(service)}${now}${!now.text.includes('<form') && contactCard()}`.text
    body.querySelector('form')?.addEventListener('submit', submit)
  }

  async function submit(event: SubmitEvent): Promise<void> {
    event.preventDefault()
    const fields = event.target as HTMLFormElement
    const button = fields.querySelector('button')!
    const error = fields.querySelector<HTMLElement>('.zlc-error')!
    const field = (key: string) => fields.elements.namedItem(key) as HTMLInputElement
    const refuse = (text: string, at?: HTMLElement) => {
      error.textContent = text
      error.hidden = false
      at?.focus()
    }
    error.hidden = true
    const [person, typed, note] = ['person', 'contact', 'note'].map(key => field(key).value.trim())
    if (!person) return refuse('نام را وارد کنید.', field('person'))
    const contact = mobileNumber(typed!)
    if (!contact) return refuse('شماره تماس معتبر نیست؛ شماره همراه ۱۱ رقمی وارد کنید.', field('contact'))
    if (navigator.onLine === false) return refuse('برای ثبت درخواست باید به اینترنت وصل باشید.')
    button.disabled = true
    button.textContent = 'در حال ثبت…'
    const fault = await sendRequest({ service, person, contact, note: note!, source })
    if (!fault) onRequested()
    if (!body.isConnected) return
    if (fault) {
      button.disabled = false
      button.textContent = SUBMIT
      return refuse(fault)
    }
    requested = true
    const back = html`<p class="zlc-what">${name}</p><button type="button" class="btn-primary">بازگشت</button>`
    body.innerHTML = html`
      ${successCard('درخواست شما ثبت شد', 'کارشناسان ما با شما تماس خواهند گرفت.', back)}
      ${contactCard()}`.text
    body.scrollTop = 0
    body.querySelector('button')!.addEventListener('click', ZeluPage.close)
  }

  draw()
  // Only for news of this service: a new form would be empty again.
  void refreshRequests().then(() => hasOpenRequest(service) !== requested && draw())
}
