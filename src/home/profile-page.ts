import '../report/screens/dark-card.css'
import './profile-page.css'
import { act, actOn } from '../frame/actions.ts'
import { inSecondFrame } from '../frame/draw/second-frame.ts'
import { install, ops } from '../frame/ops.ts'
import type { SectionKey } from '../frame/sections.ts'
import { state } from '../frame/state.ts'
import { U2P_TEXT } from '../i18n/page-texts.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { computeScores, ENGINE } from '../interest/engine/interest-scoring.ts'
import { fillText } from '../lib/fill-text.ts'
import { html, type Markup } from '../lib/html.ts'
import { persianDigits, round } from '../lib/number.ts'
import { card, shell } from '../look/page/inner-page.ts'
import { settingsRow } from '../look/parts/row-list.ts'
import { ageText } from '../person/birth/birth-selects.ts'
import { canBeAsked, leadsToSports } from '../person/sections/next-section.ts'
import type { SectionState } from '../report/engine/section-status.ts'
import { RP_N, RP_ORDER, RP_TITLE, rpMascotKey, SEX_FA } from '../report/section-names.ts'
import { rpBodyFit } from '../report/section-results.ts'
import { doneCount, type States, sectionStates } from './section-states.ts'

/** Whom the app is about, how far the five sections are, and the ways to the report, the settings and out. */

declare module '../frame/ops.ts' {
  interface Ops {
    /** The ranked sports that a section's own result page shows; null when there is no result. */
    pfTop(section: SectionKey): readonly { name: string; pct: number | null }[] | null
    zlLogout(): void
  }
}

const TOPS: Record<SectionKey, () => ReturnType<typeof ops.pfTop> | undefined> = {
  interest() {
    const answers = ops.interestCurrent()?.answers
    return answers && computeScores(answers).slice(0, ENGINE.TOP_N)
  },
  body: () => (ops.taComputeResults() ? rpBodyFit()?.top : null),
  cog: () => ops.taCogFit()?.top,
  psy: () => ops.taPsyFit()?.top,
  fit: () => ops.ftDisplayResult()?.top,
}

/** A begun section comes before one that nobody has looked at. */
function nextOf(states: States): SectionKey | undefined {
  const open = RP_ORDER.filter(section => states[section] !== 'done' && canBeAsked(section))
  return open.find(section => ['partial', 'invalid', 'other'].includes(states[section])) ?? open[0]
}

function personLine(): string {
  const age = ops.profAge()
  const height = ops.profHeight()
  const parts = [
    age && ageText(age),
    SEX_FA[ops.taGender() ?? ''],
    height !== null && `قد ${ops.faNum(round(height))} سانتی‌متر`,
  ]
  return parts.filter(Boolean).join(' • ') || U2P_TEXT.profEmpty
}

const progress = (states: States, done: number) => html`
  <div class="pf-progress">
    <p><b>${U2_TEXT.talentTitle}</b><span>${`${persianDigits(done)} از ${persianDigits(RP_N)} بخش تکمیل شده`}</span></p>
    <div aria-hidden="true">${RP_ORDER.map(
      section => html`<i class="rp-${section} ${states[section] === 'done' && 'done'}"></i>`,
    )}</div>
  </div>`

function hero(states: States, done: number, phone: string | null): Markup {
  const { name } = state.profile
  const mascot = rpMascotKey()
  const ready = ops.TarnovelDC.profileReady(state.profile)
  return html`
    <section class="pf-hero rp-hero">
      <div class="rp-hero-head">
        <div>
          <p class="rp-kicker">${U2P_TEXT.profTitle}</p>
          <h2>${name ? html`<span data-no-i18n data-latin>${name}</span>` : U2P_TEXT.profUser}</h2>
          <p class="rp-who">${personLine()}</p>
          ${phone && html`<p class="rp-who">شماره ${persianDigits(phone)}</p>`}
        </div>
        <div class="rp-mascot ${mascot}">${inSecondFrame(ops.mascotMarkup(mascot))}</div>
      </div>
      ${progress(states, done)}
      <button type="button" class="pf-edit" ${act('editProfileFromTab')}>${ready ? U2P_TEXT.profEdit : U2P_TEXT.profFill}</button>
    </section>`
}

/** So many sections stand above the button that stays in view. */
const IN_VIEW = 3

function sectionRow(section: SectionKey, sectionState: SectionState): Markup {
  const open = sectionState !== 'done'
  const best = open ? undefined : ops.pfTop(section)?.[0]
  const line = open
    ? sectionState === 'todo'
      ? leadsToSports(section)
        ? U2P_TEXT.profTodo
        : U2_TEXT.notNeeded
      : (U2_TEXT.states[sectionState] ?? U2P_TEXT.profGo)
    : !!best?.pct && fillText(U2P_TEXT.profBest, { s: best.name })
  const pill = open
    ? html`<span class="rp-state">${sectionState === 'todo' ? U2P_TEXT.profStart : U2P_TEXT.profGo} <span class="onward">‹</span></span>`
    : html`<span class="rp-state done">${U2P_TEXT.profDone}</span>`
  return html`
    <button type="button" class="rp-section-line rp-${section}" data-mod="${section}" ${act('rpGoModule', section)}>
      <i class="rp-dot"></i><span><b>${RP_TITLE[section]}</b><small>${line}</small></span>${pill}
    </button>`
}

const nextCard = (next: SectionKey, done: number) =>
  card(
    U2P_TEXT.profNextT,
    html`<p class="p2-p">${
      done > 1
        ? `با تکمیل ${RP_TITLE[next]}، کارنامه جامع دقیق‌تر می‌شود.`
        : `با تکمیل ${RP_TITLE[next]}، کارنامه جامع شما تهیه می‌شود.`
    }</p>`,
  )

function settingsRows(phone: string | null): Markup {
  const trials = ops.getTrials().length
  const trialLine = trials ? `${persianDigits(trials)} سابقه ثبت شده` : 'رشته‌هایی که تجربه کرده‌اید'
  return html`
    <div class="p2-rowlist">
      ${settingsRow(U2P_TEXT.profTrial, trialLine, act('openTrial'))}
      ${settingsRow('تنظیمات و پشتیبانی', 'زبان، اعلان‌ها، نصب، حریم خصوصی و گفت‌وگو با پشتیبانی', actOn('ZeluSettings.open'))}
      ${phone && settingsRow('خروج از حساب', `شماره ${persianDigits(phone)} · اطلاعات در حساب کاربری حفظ می‌شود`, act('zlLogout'), 'danger')}
    </div>`
}

const label = (text: string) => html`<h2 class="pf-label">${text}</h2>`

install({
  pfTop(section) {
    try {
      return TOPS[section]() ?? null
    } catch {
      return null
    }
  },

  renderProfileView() {
    const states = sectionStates()
    const done = doneCount(states)
    const next = nextOf(states)
    const phone = ops.ZELU_AUTH.phone()
    const rows = RP_ORDER.map(section => sectionRow(section, states[section]))
    return shell({
      cls: 'p2-profile',
      back: act('goHome'),
      eyebrow: U2P_TEXT.profEyebrow,
      title: U2P_TEXT.profTitle,
      body: html`
        ${hero(states, done, phone)}
        ${label(U2P_TEXT.profAssess)}
        ${ops.rpOtherPersonNote?.()}
        <div class="pf-mods rp-section-lines">${rows.slice(0, IN_VIEW)}${inSecondFrame(rows.slice(IN_VIEW))}</div>
        ${inSecondFrame(html`
          ${next && done > 0 && nextCard(next, done)}
          ${label(U2P_TEXT.profReport)}
          <div class="pf-report">${ops.rpPreviewHTML?.()}</div>
          ${label(U2P_TEXT.profSettings)}
          ${settingsRows(phone)}`)}`,
      primary: next
        ? { label: fillText(U2P_TEXT.profNext, { m: RP_TITLE[next] }), action: act('rpGoModule', next) }
        : { label: U2P_TEXT.profAllDone, action: act('enterReport') },
    })
  },

  zlLogout() {
    const question =
      'آیا از حساب کاربری خارج می‌شوید؟ اطلاعات شما در حساب همین شماره ذخیره می‌ماند و با ورود دوباره در دسترس خواهد بود.'
    if (confirm(question)) void ops.ZELU_AUTH.logout()
  },
})
