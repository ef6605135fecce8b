import './health-pages.css'
import { actOn } from '../../../frame/actions.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import { EXTRA_ITEMS, PAIN_REGIONS } from '../data/health-items.ts'
import type { AnyOf } from '../engine/draft.ts'
import { cardItems, extraAnswers, hasFindings, pendingExtra } from '../engine/health-card.ts'
import { bodyMap } from './body-map.ts'
import { intakeIcon } from './drawings.ts'
import { answerTile, answerTiles, intakePage, nameOf, noticeBox, type View } from './intake-page.ts'

const CHOOSE = 'موارد مربوط به خود را انتخاب کنید.'
const PAIN = 'درد یا آسیب در ۳ ماه گذشته'
const PAIN_WHILE_MOVING = `${PAIN} که با حرکت تشدید می‌شود`

const joined = (texts: readonly string[]): string => texts.join('، ')

/** The two answers to a list: none of it, or at least one. */
const noneOrSome = (operation: 'hc' | 'hx', key: ProgrammeKey, chosen: AnyOf | null, none: string) =>
  answerTiles('pair', [
    answerTile(
      { label: 'هیچ‌کدام را ندارم', small: none, icon: 'ok' },
      chosen === 'yes',
      actOn(`TI.${operation}`, key, 'yes'),
    ),
    answerTile(
      { label: 'یک یا چند مورد دارم', small: 'موارد مربوط به خود را انتخاب می‌کنم.', icon: 'list' },
      chosen === 'no',
      actOn(`TI.${operation}`, key, 'no'),
    ),
  ])

const numberedList = (texts: readonly Child[]) =>
  html`<ol class="ti-list">${texts.map(text => html`<li>${text}</li>`)}</ol>`

const save = (operation: 'hcSave' | 'hxSave', key: ProgrammeKey) => ({
  label: 'ثبت و ادامه',
  action: actOn(`TI.${operation}`, key),
})

/** Without the examples and the span of time, so that a text fits a small tile. */
const short = (text: string): string =>
  text.replace(/ \(.*?\)/, '').replace(/ در ۱۲ ماه گذشته| هنگام فعالیت یا استراحت/, '')

const SHOWN = 6

/** What the card asks, at a glance. */
function hcMini({ draft }: View): Markup {
  const items = cardItems(draft)
  const small = (icon: Markup | string, text: string) => html`<li>${icon}<span>${text}</span></li>`
  return html`
    <ul class="ti-mini">
      ${items.slice(0, SHOWN).map(({ fa, icon }) => small(intakeIcon(icon), short(fa)))}
      ${small(intakeIcon('bone'), PAIN)}
      ${items.length > SHOWN && small(intakeIcon('list'), `${persianDigits(items.length - SHOWN)} مورد دیگر`)}
    </ul>`
}

/** The full texts, over the page. */
const wholeList = ({ key, draft }: View) => html`
  <div class="ti-shade" ${actOn('TI.sheet', key)}></div>
  <section class="ti-sheet" role="dialog" aria-modal="true" aria-labelledby="tiSheetT">
    <h2 id="tiSheetT">موارد کارت سلامت</h2>
    ${numberedList([
      ...cardItems(draft).map(({ fa }) => fa),
      `${PAIN_WHILE_MOVING}: ${joined(PAIN_REGIONS.map(({ fa }) => fa))}`,
    ])}
    <button type="button" class="btn-primary" ${actOn('TI.sheet', key)}>بستن</button>
  </section>`

/** The health card: asked once for all programmes. */
export function hcPage(view: View): Markup {
  const { key, draft, card } = view
  const { hcPick, hcEdit, sheet } = draft.ti
  const stored = hcEdit ? (hasFindings(card) ? 'no' : 'yes') : null
  return intakePage(view, {
    title: 'کارت سلامت',
    sub: 'این اطلاعات یک بار ثبت می‌شود و در همه برنامه‌های تمرینی زلو به کار می‌رود.',
    body: html`
      <section class="p2-card ti-summary">
        <p>موارد زیر را بررسی کنید:</p>
        ${hcMini(view)}
        <button type="button" class="ti-link" ${actOn('TI.sheet', key)}>${intakeIcon('list')}<span>مشاهده فهرست کامل</span></button>
      </section>
      ${noneOrSome('hc', key, hcPick ?? stored, 'هیچ‌یک از موارد فهرست‌شده درباره من صدق نمی‌کند.')}
      <p class="ti-fine">این کارت جنبه غربالگری دارد و جایگزین معاینه پزشکی نیست.</p>
      ${sheet && wholeList(view)}`,
    taps: true,
  })
}

/** What the chosen items mean for the training. */
function consequence({ draft }: View): Markup {
  const { hsel, psel } = draft.ti
  const ticked = cardItems(draft).filter(({ key }) => hsel.includes(key))
  const red = ticked.filter(item => item.red)
  if (red.length)
    return noticeBox(
      'danger',
      html`<b>${joined(red.map(({ fa }) => fa))}</b>: برنامه‌های تمرینی تا صدور اجازه پزشک برای این نوع فعالیت غیرفعال می‌مانند.`,
    )
  if (!ticked.length && !psel.length) return noticeBox('plain', CHOOSE)
  const regions = psel.map(key => PAIN_REGIONS.find(region => region.key === key)!.fa)
  return noticeBox('warn', [
    regions.length > 0 && `حرکات فشارآور برای ${joined(regions)} حذف یا با نسخه ایمن‌تر جایگزین می‌شوند. `,
    ticked.length > 0 && 'مشورت با پزشک پیش از شروع توصیه می‌شود.',
  ])
}

export function hcSelPage(view: View): Markup {
  const { key, draft } = view
  const { hsel, psel } = draft.ti
  return intakePage(view, {
    title: CHOOSE,
    sub: 'هر تعداد مورد را که درباره شما صدق می‌کند، انتخاب کنید.',
    body: html`
      <h2 class="ti-group red">بیماری‌ها و توصیه پزشک</h2>
      ${answerTiles(
        'three',
        cardItems(draft).map(item =>
          answerTile(
            { label: item.fa, icon: item.icon },
            hsel.includes(item.key),
            actOn('TI.hsel', key, item.key),
            item.red ? 'ti-red' : '',
          ),
        ),
      )}
      <h2 class="ti-group">${PAIN_WHILE_MOVING}</h2>
      ${bodyMap(key, psel)}
      ${consequence(view)}`,
    primary: save('hcSave', key),
  })
}

/** What only this programme asks. */
export function hxPage(view: View): Markup {
  const { key, draft, card } = view
  const asked = pendingExtra(key, draft, card)
  const answers = extraAnswers(key, card)
  const stored = asked.some(item => answers[item.key] === true)
    ? 'no'
    : asked.every(item => answers[item.key] === false)
      ? 'yes'
      : null
  return intakePage(view, {
    title: `برای ${nameOf(key)}، موارد زیر نیز بررسی می‌شود.`,
    sub: 'آیا موردی از فهرست زیر درباره شما صدق می‌کند؟',
    body: html`
      ${card && html`<p class="ti-saved">${intakeIcon('ok')}کارت سلامت شما ثبت شده است.</p>`}
      <section class="p2-card">${numberedList(asked.map(item => EXTRA_ITEMS[item.key].fa))}</section>
      ${noneOrSome('hx', key, draft.ti.hxPick ?? stored, 'بدون موارد فهرست‌شده.')}`,
    taps: true,
  })
}

export function hxSelPage(view: View): Markup {
  const { key, draft, card } = view
  const { xsel } = draft.ti
  const asked = pendingExtra(key, draft, card)
  return intakePage(view, {
    title: CHOOSE,
    body: html`
      ${answerTiles(
        'list',
        asked.map(item => {
          const { fa, icon } = EXTRA_ITEMS[item.key]
          return answerTile(
            { label: fa, icon },
            xsel.includes(item.key),
            actOn('TI.xsel', key, item.key),
            'ti-red',
          )
        }),
      )}
      ${
        asked.some(item => !item.advice && xsel.includes(item.key)) &&
        noticeBox('danger', 'این برنامه تا صدور اجازه پزشک غیرفعال می‌ماند.')
      }`,
    primary: save('hxSave', key),
  })
}
