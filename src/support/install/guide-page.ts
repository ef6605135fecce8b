import './guide-page.css'
import { settings } from '../../frame/settings.ts'
import { html, type Markup } from '../../lib/html.ts'
import { doneIcon, icon } from '../../look/icons.ts'
import { mascotPicture } from '../mascot-picture.ts'
import { betterBrowser, inApp, ios, runsInstalled } from './device-facts.ts'

const shareIcon = icon('<path d="M12 15V4M8 7.500 12 3.500l4 4M7 11H5.500v9h13v-9H17"/>')
const addIcon = icon('<rect x="4" y="4" width="16" height="16" rx="4"/><path d="M12 8.500v7M8.500 12h7"/>')
const menuIcon = icon(
  '<circle cx="12" cy="5" r="1"/><circle cx="12" cy="12" r="1"/><circle cx="12" cy="19" r="1"/>',
)

const REASONS = [
  'باز شدن با یک لمس از صفحه اصلی',
  'تمام‌صفحه، بدون نوار مرورگر',
  'ادامه ارزیابی و تمرین حتی بدون اینترنت',
]

const LAST = 'نشان زلو کنار برنامه‌های دیگر قرار می‌گیرد'
type Step = [icon: Markup, text: string, more?: string]
const IOS_STEPS: Step[] = [
  [shareIcon, 'دکمه «اشتراک‌گذاری» را بزنید', 'در مرورگر Safari، پایین صفحه'],
  [addIcon, '«افزودن به صفحه اصلی» را انتخاب کنید', 'در فهرست کمی پایین بروید'],
  [doneIcon, '«افزودن» را بزنید', LAST],
]
const OTHER_STEPS: Step[] = [
  [menuIcon, 'فهرست مرورگر را باز کنید', 'سه‌نقطه بالای صفحه'],
  [addIcon, '«نصب برنامه» یا «افزودن به صفحه اصلی» را انتخاب کنید'],
  [doneIcon, '«نصب» را بزنید', LAST],
]

const IN_BROWSER = { Safari: 'را در مرورگر Safari باز کنید.', Chrome: 'را در مرورگر Chrome باز کنید.' }

const hero = (title: string, text: string) => html`
  <div class="zli-hero">
    ${mascotPicture('zli-mascot')}
    <div><b>${title}</b><p>${text}</p></div>
  </div>`

const publicAddress = () => settings.publicUrl || location.origin

const steps = () => html`
  <h2>${ios ? 'نصب در آیفون و آیپد — سه گام' : 'نصب در سه گام'}</h2>
  <ol class="zli-steps card">
    ${(ios ? IOS_STEPS : OTHER_STEPS).map(
      ([sign, text, more], i) => html`
        <li>
          <span class="zli-number" data-no-i18n>${i + 1}</span>
          <span><b>${text}</b>${more && html`<small>${more}</small>`}</span>
          ${sign}
        </li>`,
    )}
  </ol>
  ${
    betterBrowser &&
    html`<p class="note">اگر این گزینه را نمی‌بینید، نشانی <bdi dir="ltr" data-latin>${publicAddress()}</bdi> ${IN_BROWSER[betterBrowser]}</p>`
  }`

/** How to install the app; `mayAsk` when the browser does it after a tap. */
export function guide(mayAsk: boolean): Markup {
  if (inApp || runsInstalled())
    return hero('زلو روی این گوشی نصب است', 'برای باز کردن، نشان زلو را در صفحه اصلی گوشی بزنید.')
  return html`
    ${hero('زلو را کنار برنامه‌های گوشی داشته باشید', 'نصب رایگان و کم‌حجم است و به فروشگاه برنامه نیاز ندارد.')}
    <ul class="zli-reasons card">${REASONS.map(reason => html`<li>${doneIcon}${reason}</li>`)}</ul>
    ${
      mayAsk
        ? html`
          <button type="button" class="btn-primary zli-install">نصب زلو</button>
          <p class="note">با زدن این دکمه، مرورگر از شما تأیید می‌گیرد.</p>`
        : steps()
    }`
}
