import './results.css'
import { act } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { SAVED_RESULT_NOTE } from '../../person/assessment-person.ts'
import { nextAssessment, nextAssessmentLabel } from '../../person/sections/next-section.ts'
import { type ResultPage, showPage } from '../../sub-page/page-frame.ts'
import { RESEARCH } from '../../sub-page/texts.ts'
import { isTestId, type TestId } from '../engine/protocol.ts'
import { coreStatus } from '../fit/engine/fit-from-results.ts'
import type { SavedSportFit } from '../session/cognitive-session.ts'
import { currentResults, type Results } from '../session/current-results.ts'
import { changedParticipant, saveSession, session, storedSession } from '../session/current-session.ts'
import { abilities } from './ability-rows.ts'
import { participantValid } from './home.ts'
import { coreOnly, rawScores } from './raw-scores.ts'
import { DEMO, savedFit, sportFit, sportList } from './sport-list.ts'

/** The results: of all five tests with the sports that fit them, or of one test alone. */

declare module '../../frame/ops.ts' {
  interface Ops {
    cogResults(only?: TestId): void
  }
}

const SUBTITLE = 'نتایج توانایی شناختی'

const undated = (fit?: SavedSportFit | null) => fit && { ...fit, computed_at: null }
const same = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b)

/** Looking at a result gives it no new date; only what is new is stored. */
function keepFit(fit: SavedSportFit): void {
  const before = storedSession()
  if (same(before?.tests, session.tests) && same(undated(before?.sport_fit), undated(fit))) {
    session.sport_fit = before!.sport_fit
    return
  }
  session.sport_fit = fit
  saveSession()
}

const savedNote = () => html`
  <section class="cog-saved">
    <p class="note">${SAVED_RESULT_NOTE}</p>
    ${changedParticipant() && html`<button type="button" class="btn-secondary" ${act('cogFresh')}>شروع جلسه جدید</button>`}
  </section>`

function hero(count: number): Markup {
  const { ageYears } = session.participant
  return html`
    <section class="hero cog-head">
      <p>کارنامهٔ شما</p>
      <h1>کارنامه توانایی شناختی</h1>
      <p>${ageYears !== null && html`<span>${persianDigits(ageYears)} سال</span>`}<b>${persianDigits(count)} آزمون تکمیل‌شده</b></p>
    </section>`
}

function waysOn(results: Results): ResultPage {
  const next = !RESEARCH && nextAssessment('cog')
  const open = coreStatus(results).complete
  return {
    subtitle: SUBTITLE,
    next: next ? { label: nextAssessmentLabel('cog'), action: act('goNextSection', 'cog') } : null,
    report: RESEARCH
      ? null
      : { label: 'کارنامه جامع استعدادیابی', action: act('goToReport'), disabled: !open },
    note: !RESEARCH && !open && 'کارنامه جامع پس از انجام هر پنج آزمون فعال می‌شود.',
    others: [
      { label: 'فهرست آزمون‌ها', action: act('cogHome') },
      { label: 'بازگشت به استعدادیابی', action: act('backToHub') },
    ],
    home: act('backToApp'),
  }
}

const waysFromOne = (id: TestId): ResultPage => ({
  subtitle: SUBTITLE,
  others: [
    {
      label: 'انجام مجدد',
      action: act('cogTest', id),
      disabled: !participantValid() || changedParticipant(),
    },
    { label: 'بازگشت به فهرست آزمون‌ها', action: act('cogHome') },
  ],
})

install({
  cogResults(asked) {
    // Whoever calls this as the listener of a button hands over the event.
    const only = isTestId(asked) ? asked : null
    const results = coreOnly(currentResults())
    const { done, valid } = coreStatus(results)
    const head = [!RESEARCH && done.length > 0 && savedNote(), hero(valid.length), abilities(results, only)]
    if (only) {
      const one = results[only] ? { [only]: results[only] } : {}
      showPage(`result ${only}`, { result: waysFromOne(only), body: [head, rawScores(one)] })
      return
    }
    const fit = sportFit(results)
    if (!RESEARCH && !DEMO) keepFit(savedFit(fit))
    showPage('results', {
      result: waysOn(results),
      body: [
        head,
        rawScores(results),
        sportList(fit, results),
        !RESEARCH && ops.ZeluCenter?.resultCard('cog'),
      ],
    })
  },
})
