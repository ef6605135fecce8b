import '../offer-card.css'
import { install } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { doneCount, sectionStates } from '../../home/section-states.ts'
import { html } from '../../lib/html.ts'
import { mascotPicture } from '../mascot-picture.ts'
import { everyTick, isQuiet, whenHomeIsQuiet } from '../offer-moment.ts'
import { ZeluPage } from '../page-stack.ts'
import { showToast } from '../toast.ts'
import { android, inApp, ios, runsInstalled } from './device-facts.ts'
import { guide } from './guide-page.ts'
import { askBrowser, mayAskBrowser } from './install-prompt.ts'
import { countVisit, mayOffer, readInstallRecord, writeInstallRecord } from './install-record.ts'

/** Puts the app on the phone's home screen: a guide for everybody, and now and then a banner on the home screen. */

declare module '../../frame/ops.ts' {
  interface Ops {
    ZeluInstall?: typeof ZeluInstall
  }
}

const TITLE = 'نصب زلو روی گوشی'

const banner = () => document.querySelector('.zli-ban')
const closeBanner = () => banner()?.remove()

function drawGuide(body = document.querySelector('.zli .zlx-body')): void {
  if (!body) return
  body.innerHTML = guide(mayAskBrowser()).text
  body
    .querySelector('.zli-install')
    ?.addEventListener('click', ({ currentTarget }) => ask(currentTarget as HTMLButtonElement))
}

async function ask(button: HTMLButtonElement): Promise<void> {
  button.disabled = true
  if (await askBrowser()) {
    closeBanner()
    ZeluPage.closeAll()
  } else {
    button.disabled = false
    drawGuide()
  }
}

const bannerCard = () => html`
  <section class="zli-ban offer-card" role="dialog" aria-label="${TITLE}">
    ${mascotPicture('')}
    <div class="offer-text"><b>زلو را روی گوشی نصب کنید</b><span>یک لمس تا ادامه مسیر؛ حتی بدون اینترنت</span></div>
    <div class="offer-buttons">
      <button type="button" class="btn-primary">${mayAskBrowser() ? 'نصب' : 'نشانم بده'}</button>
      <button type="button" class="btn-ghost">فعلاً نه</button>
    </div>
  </section>`

export const ZeluInstall = {
  inApp,
  ios,

  /** Whether there is anything left to install. */
  available: (): boolean => !inApp && !runsInstalled(),

  open(): void {
    closeBanner()
    drawGuide(ZeluPage.open({ title: TITLE, cls: 'zli' }))
  },

  /** Shows the banner if it is time for it, and tells whether it did. */
  banner(): boolean {
    const record = readInstallRecord()
    const now = Date.now()
    if (!ZeluInstall.available() || !(mayAskBrowser() || ios || android) || !isQuiet()) return false
    if (!mayOffer(record, doneCount(sectionStates()) > 0, now)) return false
    document.body.insertAdjacentHTML('beforeend', bannerCard().text)
    const card = banner()!
    const [yes, no] = card.querySelectorAll('button')
    yes!.addEventListener('click', () => (mayAskBrowser() ? ask(yes!) : ZeluInstall.open()))
    no!.addEventListener('click', closeBanner)
    writeInstallRecord({ ...record, shown: [...record.shown, now] })
    return true
  },
}

addEventListener('beforeinstallprompt', () => drawGuide())

addEventListener('appinstalled', () => {
  writeInstallRecord({ ...readInstallRecord(), installed: Date.now() })
  closeBanner()
  showToast('زلو نصب شد', 'از این پس زلو را از صفحه اصلی گوشی باز کنید.')
})

install({ ZeluInstall })
Object.assign(window, { ZeluInstall })
countVisit()
everyTick(() => {
  if (state.screen !== 'home') closeBanner()
})
whenHomeIsQuiet(3, ZeluInstall.banner)
