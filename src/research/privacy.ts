/*
 * Shows a sheet with the person's pseudonymous id, a button to copy it, and where to turn with
 * questions about the data. `privacyCenter` fetches the id, builds the markup from the settings
 * and hands it to the layer code, then listens on the layer to close it again.
 */
import './privacy.css'
import { act, self } from '../frame/actions.ts'
import { closeLayer, openLayer } from '../frame/draw/layer.ts'
import { install, ops } from '../frame/ops.ts'
import { settings } from '../frame/settings.ts'
import { html } from '../lib/html.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    /** Opens the sheet with the person's pseudonymous id and the address to write to. */
    privacyCenter(): void
  }
}

/**
 * Both ids are written into the markup and looked up again by `privacyCenter`, so they must stay
 * the same in both places.
 */
const ID = 'zlPrivacy'
const CLOSE = 'zlPrivacyClose'

const policy = () => html`
  <p><a href="${settings.privacyUrl}" target="_blank" rel="noopener noreferrer">متن کامل سیاست حفظ داده‌های زلو</a></p>`

const contact = () => html`
  <p>برای هر پرسش یا درخواست درباره اطلاعات خود، شناسه زیر را به این نشانی ارسال کنید:
    <a class="privacy-address" dir="ltr" href="mailto:${settings.contact}">${settings.contact}</a></p>`

/** What the code is for, as long as there is no address to send it to. */
const purpose = () => html`
  <p>داده‌های پژوهشی شما به‌جای نام با این شناسه ثبت می‌شود. هنگام پرسش یا درخواست درباره اطلاعات خود، آن را اعلام کنید:</p>`

const sheet = (id: string) => html`
  <div id="${ID}" class="u2-sheet-bg">
    <section class="u2-sheet privacy" role="dialog" aria-modal="true" aria-labelledby="zlPrivacyT">
      <h2 id="zlPrivacyT">حریم خصوصی و درخواست‌ها</h2>
      <p>اطلاعات و نتایج ارزیابی‌ها نگهداری می‌شود تا نتایج و کارنامه جامع تهیه شود و برای بهبود و افزایش دقت مدل زلو به کار رود.</p>
      ${settings.privacyUrl && policy()}
      ${settings.contact ? contact() : purpose()}
      <div class="privacy-id">
        <code dir="ltr" data-latin data-no-i18n>${id}</code>
        <button type="button" class="btn-secondary" ${act('zlCopyText', id, self)}>رونوشت</button>
      </div>
      <button type="button" class="btn-primary" id="${CLOSE}">بستن</button>
    </section>
  </div>`

install({
  privacyCenter() {
    // A second call replaces the open sheet; otherwise two elements would carry the same ids.
    const open = document.getElementById(ID)
    if (open) closeLayer(open)
    // `ensureChildId` comes before drawing, so the sheet has an id to show even for a person who
    // had none.
    const layer = openLayer(sheet(ops.ensureChildId()))
    // One listener serves both ways of closing. The target equals the layer just for clicks on the
    // background; a click on the text or the copy button has a deeper target and leaves the sheet
    // open.
    layer.addEventListener('click', ({ target }) => {
      if (target === layer || (target as Element).id === CLOSE) closeLayer(layer)
    })
  },
})
