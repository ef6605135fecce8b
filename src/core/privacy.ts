import './privacy.css'
import { html } from '../lib/html.ts'
import { act, event, self } from './actions.ts'
import { install, ops } from './ops.ts'
import { settings } from './settings.ts'

declare module './ops.ts' {
  interface Ops {
    /** Opens the sheet with the person's pseudonymous id and the address to write to. */
    privacyCenter(): void
    closePrivacy(): void
    /** A tap beside the sheet closes it, one inside does not. */
    closePrivacyBeside(tap: Event): void
  }
}

const ID = 'zlPrivacy'

const policy = () => html`
  <p><a href="${settings.privacyUrl}" target="_blank" rel="noopener noreferrer">متن کامل سیاست حفظ داده‌های زلو</a></p>`

const contact = () => html`
  <p>برای هر پرسش یا درخواست درباره اطلاعات خود، شناسه زیر را به این نشانی ارسال کنید:
    <a class="privacy-address" dir="ltr" href="mailto:${settings.contact}">${settings.contact}</a></p>`

const sheet = (id: string) => html`
  <div id="${ID}" class="u2-sheet-bg" ${act('closePrivacyBeside', event)}>
    <section class="u2-sheet privacy" role="dialog" aria-modal="true" aria-labelledby="zlPrivacyT">
      <h2 id="zlPrivacyT">حریم خصوصی و درخواست‌ها</h2>
      <p>اطلاعات و نتایج ارزیابی‌ها نگهداری می‌شود تا نتایج و کارنامه جامع تهیه شود و برای بهبود و افزایش دقت مدل زلو به کار رود.</p>
      ${settings.privacyUrl && policy()}
      ${settings.contact && contact()}
      <div class="privacy-id">
        <code dir="ltr" tabindex="0" data-latin data-no-i18n>${id}</code>
        <button type="button" class="btn-secondary" ${act('zlCopyText', id, self)}>رونوشت</button>
      </div>
      <button type="button" class="btn-primary" ${act('closePrivacy')}>بستن</button>
    </section>
  </div>`

let openedFrom: Element | null = null

install({
  privacyCenter() {
    ops.closePrivacy()
    openedFrom = document.activeElement
    document.body.insertAdjacentHTML('beforeend', sheet(ops.ensureChildId()).text)
    document.querySelector<HTMLElement>(`#${ID} .btn-primary`)!.focus()
  },

  closePrivacy() {
    document.getElementById(ID)?.remove()
    if (openedFrom instanceof HTMLElement) openedFrom.focus()
    openedFrom = null
  },

  closePrivacyBeside(tap) {
    if (tap.target instanceof Element && tap.target.id === ID) ops.closePrivacy()
  },
})
