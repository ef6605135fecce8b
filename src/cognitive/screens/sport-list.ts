import { html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { fitRow, resultCard } from '../../sub-page/result-parts.ts'
import { titleOf } from '../data/tests.ts'
import { standardize } from '../engine/local-norms.ts'
import {
  type AbilityFit,
  BASIS,
  computeFit,
  type FamilyRow,
  type FitGroup,
  familySummary,
  VERSION,
} from '../fit/engine/ability-fit.ts'
import { type AbilityZ, type Strength, strengths } from '../fit/engine/ability-signals.ts'
import { coreStatus, fitFromResults } from '../fit/engine/fit-from-results.ts'
import type { SavedSportFit } from '../session/cognitive-session.ts'
import { personOf, type Results } from '../session/current-results.ts'
import { session } from '../session/current-session.ts'

/** The sports that fit the abilities, and what the session keeps of them. */

export type ShownFit = AbilityFit & { strengths: Strength[]; families: FamilyRow[] }

/** Made-up people, to show what a result looks like. */
const DEMOS: Record<string, { name: string; z: AbilityZ }> = {
  interceptive: { name: 'واکنشی', z: { ps: 1.2, cat: 1.2, inh: 0.9, wm: -0.3, flex: -0.2, mot: -0.4 } },
  strategic: { name: 'راهبردی', z: { ps: -0.2, cat: -0.3, inh: 0.8, wm: 1.2, flex: 1.1, mot: 1.3 } },
}
const asked = new URLSearchParams(location.search).get('demo') ?? ''
export const DEMO = Object.hasOwn(DEMOS, asked) ? DEMOS[asked]! : null

export function sportFit(results: Results): ShownFit | null {
  if (DEMO) return { ...computeFit(DEMO.z), strengths: strengths(DEMO.z), families: familySummary(DEMO.z) }
  return fitFromResults(results, personOf(), (test, result) =>
    standardize(test, result, {
      ...personOf(test),
      deviceClass: session.tests[test]?.meta?.device?.device_class,
    }),
  )
}

/** What the report goes on from. */
export function savedFit(fit: ShownFit | null): SavedSportFit {
  const ready = Boolean(fit?.assessableCount)
  const head = {
    engine: VERSION,
    kind: BASIS,
    predictiveReady: ready,
    computed_at: new Date().toISOString(),
  }
  if (!fit || !ready) return { ...head, z: {}, top: [] }
  const { z, lambda, method, families } = fit
  return {
    ...head,
    z,
    lambda,
    top: fit.top.map(({ id, name, pct }) => ({ id, name, pct })),
    groups: fit.groups.map(({ ids, pct }) => ({ ids, pct })),
    method,
    families,
    strengths: fit.strengths,
  }
}

const NAMED = 6
/** A driver below this share says nothing about the row. */
const TOLD_FROM = 0.05

function groupRow({ names, pct, drivers }: FitGroup, place: number): Markup {
  const more = names.length - NAMED
  const listed = names.slice(0, NAMED).join('، ')
  const reasons = drivers.filter(({ peerContrib }) => peerContrib >= TOLD_FROM).slice(0, 2)
  return fitRow(
    place + 1,
    more > 0 ? `${listed} و ${persianDigits(more)} رشته‌ی دیگر` : listed,
    pct,
    reasons.map(({ name }) => `↑ ${name}`).join('  '),
  )
}

const chip = ({ name, level }: Strength) =>
  html`<li class="${level}">${level === 'strength' ? 'نقطه قوت' : 'نیاز به تقویت'}: ${name}</li>`

function ranked(fit: ShownFit): Markup {
  const notable = fit.strengths.filter(({ level }) => level !== 'typical')
  return html`
    ${notable.length ? html`<ul class="cog-chips">${notable.map(chip)}</ul>` : ''}
    ${
      fit.families.length
        ? html`<div><p class="note">گرایش کلی نیمرخ شناختی به گروه‌های ورزشی:</p>
            <ul class="cog-chips">${fit.families.map(({ name, meanPct }) => html`<li>${name}: <b>${persianDigits(meanPct)}</b></li>`)}</ul></div>`
        : ''
    }
    <p class="note">درصد تناسب روی مقیاس مشترک همه بخش‌های زلوست: ۰٪ یعنی نشانه‌ای از تناسب ویژه با آن رشته دیده نمی‌شود و هرچه بیشتر، تناسب بیشتر. درصد بر پایه نقاط قوت نیمرخ نسبت به همسالان است و سطح کلی بالاتر آن را بیشتر می‌کند. این عدد احتمال موفقیت نیست.</p>
    <ol class="u2s-fits">${fit.groups.map(groupRow)}</ol>`
}

function notYet(results: Results): Markup {
  const { missing } = coreStatus(results)
  if (!missing.length)
    return html`<p class="note">هر پنج آزمون انجام شد، اما برای پیشنهاد رشته کافی نبود. بخش‌های دیگر در کارنامه به حساب می‌آیند.</p>`
  const rest = missing.map(titleOf).join('، ')
  return html`<p class="note">برای مشاهده رشته‌های پیشنهادی، هر پنج آزمون را به‌طور کامل و معتبر انجام دهید. باقی‌مانده: ${rest}</p>`
}

export function sportList(fit: ShownFit | null, results: Results): Markup {
  const sports = fit?.assessableCount ? fit : null
  return resultCard(
    'رشته‌های پیشنهادی براساس توانایی شناختی',
    sports ? `${persianDigits(sports.assessableCount)} رشته` : '',
    [
      DEMO &&
        html`<p class="card u2s-notice">نمایش آزمایشی با نیمرخ فرضی «${DEMO.name}» — این نتیجه واقعی کاربر نیست.</p>`,
      sports ? ranked(sports) : notYet(results),
    ],
  )
}
