import { recordOfNow } from '../body/body-record.ts'
import { SportFitEngine } from '../body/engine/sport-fit-engine.ts'
import type { BodyComponentRow, BodyFitResult } from '../body/engine/types.ts'
import { CogSportFit } from '../cognitive/fit/engine/cog-sport-fit.ts'
import { canSuggestSports } from '../fitness/engine/rated-components.ts'
import { currentFit } from '../fitness/fitness-record.ts'
import { install, ops } from '../frame/ops.ts'
import type { SectionKey } from '../frame/sections.ts'
import { state } from '../frame/state.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { rpInterestModel } from '../interest/engine/interest-scoring.ts'
import { lastResult } from '../lib/last-result.ts'
import { isNum } from '../lib/number.ts'
import { fieldCount, isRecord } from '../lib/record.ts'
import { readText } from '../lib/store.ts'
import { COG_TOTAL_TESTS } from '../person/sections/stored-sessions.ts'
import { age } from '../person/stored-profile.ts'
import { PsychSportFit } from '../psych/engine/psych-sport-fit.ts'
import { SPORTS } from '../scoring/sports.ts'
import type { ReportModule } from '../scoring/types.ts'
import { TalentReport } from './engine/report-builder.ts'
import type { SectionState, SectionStatus } from './engine/section-status.ts'
import * as reasonTexts from './reason-texts.ts'

/**
 * What the stored record of each section comes to with the engines of now. Every screen asks for all of it on every
 * draw, so each step keeps its last result as long as the stored text it was made from is the same.
 */
export interface SectionResult {
  status: SectionStatus
  /** The section's ranking of sports, when it is done. */
  module?: ReportModule
}

type CogFit = ReturnType<typeof CogSportFit.computeFit> & {
  strengths: ReturnType<typeof CogSportFit.strengths>
}
type PsyFit = NonNullable<ReturnType<typeof PsychSportFit.fitFromScored>>

const { rpBodyLabel, rpCogLabel, rpFitLabel, rpPsyLabel } = reasonTexts

declare module '../frame/ops.ts' {
  interface Ops extends Readonly<typeof reasonTexts> {
    /** Null when the saved tests or answers rate no sport. */
    taCogFit(): CogFit | null
    taPsyFit(): PsyFit | null
    /** The answers of the saved questionnaire were not plausible. */
    taPsyInvalid(): boolean
  }
}

/** A record that breaks its engine gives its section no result; the others are not touched. */
function attempt<T>(run: () => T): T | null {
  try {
    return run()
  } catch {
    return null
  }
}

const only = (state: SectionState): SectionResult => ({ status: { state } })
const text = (value: unknown) => (typeof value === 'string' ? value : null)
const rates = (fit: { assessableCount: number }) => fit.assessableCount > 0

const interestResult = lastResult<SectionResult>()

function interest(): SectionResult {
  return interestResult([readText(KEYS.interest), readText(KEYS.dataset)], () => {
    const record = ops.interestCurrent()
    const module =
      record && attempt(() => TalentReport.interestModule(record.answers, SPORTS, rpInterestModel()))
    if (!module) return only('todo')
    return { module, status: { state: 'done', date: text(record.finished_at), answers: record.answers } }
  })
}

const NO_ROWS: BodyComponentRow[] = []
const bodyFit = lastResult<BodyFitResult | null>()
const bodyResult = lastResult<SectionResult>()

/** The sports that fit the measured body; null without a height. The photo may be missing. */
export function rpBodyFit(): BodyFitResult | null {
  const height = state.talent?.height?.cm
  if (!height) return null
  const rows = ops.taComputeResults()?.rows ?? NO_ROWS
  const opts = ops.taFitOpts()
  return bodyFit([rows, height, JSON.stringify(opts)], () =>
    attempt(() => SportFitEngine.computeSportFit(rows, height, SPORTS, opts)),
  )
}

function body(): SectionResult {
  const { birth, height, completedAt, updatedAt } = recordOfNow()
  const fit = rpBodyFit()
  const photo = Boolean(ops.taComputeResults()?.rows.length)
  return bodyResult([fit, photo, birth, height, completedAt, updatedAt], () => {
    if (!height && !birth) return only('todo')
    const module = fit?.all.length && TalentReport.fitModule('body', fit, rpBodyLabel)
    if (!module) return only('partial')
    return {
      module,
      status: { state: 'done', date: completedAt || updatedAt, photo, bodyZ: { ...fit.body } },
    }
  })
}

const cogFit = lastResult<CogFit | null>()
const cogResult = lastResult<SectionResult>()

/** The saved fit's signals serve again as long as they come from the engine of now; else the tests speak. */
function computeCogFit(): CogFit | null {
  const session = ops.cogCurrent()
  if (!session) return null
  const saved = session.sport_fit
  if (
    isRecord(saved) &&
    saved.engine === CogSportFit.VERSION &&
    saved.predictiveReady === true &&
    isRecord(saved.z) &&
    fieldCount(saved.z)
  ) {
    const lambda = isRecord(saved.lambda) ? (saved.lambda as Record<string, number>) : null
    const fit = CogSportFit.computeFit(saved.z, { lambda })
    if (rates(fit)) return { ...fit, strengths: CogSportFit.strengths(saved.z) }
  }
  const tests = isRecord(session.tests) ? Object.entries(session.tests) : []
  const results = tests.flatMap(([id, test]) =>
    isRecord(test) && isRecord(test.result) && test.result.metrics ? [[id, test.result]] : [],
  )
  const { ageYears, ageMonths, sex } = isRecord(session.participant) ? session.participant : {}
  const years = (isNum(ageYears) ? ageYears : 0) + (isNum(ageMonths) ? ageMonths : 0) / 12
  const person = { ageYears: years, sex: text(sex) }
  return CogSportFit.fitFromResults(Object.fromEntries(results), person, null)
}

function cog(): SectionResult {
  return cogResult([readText(KEYS.cognitive)], () => {
    const done = ops.cogDoneCount()
    if (done < COG_TOTAL_TESTS) return only(done ? 'partial' : 'todo')
    const fit = ops.taCogFit()
    const module = fit && TalentReport.fitModule('cog', fit, rpCogLabel)
    if (!module) return only('recorded')
    const date = text(ops.cogCurrent()?.updated_at)
    return { module, status: { state: 'done', date, z: fit.z, strengths: fit.strengths } }
  })
}

const psyFit = lastResult<PsyFit | null>()
const psyResult = lastResult<SectionResult>()

/** The fit of a questionnaire leans on the person's age of now. */
const psyInputs = () => [readText(KEYS.psych), age()?.years]

function psy(): SectionResult {
  return psyResult(psyInputs(), () => {
    const session = ops.psyCurrent()
    if (!ops.psyDone()) return only(fieldCount(session?.responses) ? 'partial' : 'todo')
    const fit = ops.taPsyFit()
    const module = fit && TalentReport.fitModule('psy', fit, rpPsyLabel)
    if (!module) return only(ops.taPsyInvalid() ? 'invalid' : 'recorded')
    return { module, status: { state: 'done', date: text(session?.finished_at), z: fit.z, lean: fit.lean } }
  })
}

const fitResult = lastResult<SectionResult>()

function fitness(): SectionResult {
  const session = ops.ftCurrent()
  if (!session?.finished_at) return only(fieldCount(session?.records) ? 'partial' : 'todo')
  const computed = attempt(currentFit)
  return fitResult([computed], () => {
    // Where the references end, more tests would change nothing.
    if (computed && !canSuggestSports(computed.who)) return only('recorded')
    if (!computed?.res.enough) return only('partial')
    const module = TalentReport.fitnessModule(computed.fit, rpFitLabel)
    if (!module?.all.length) return only('partial')
    return {
      module,
      status: { state: 'done', date: session.finished_at, comps: computed.res.components },
    }
  })
}

export const sectionResults: Record<SectionKey, () => SectionResult> = {
  interest,
  body,
  cog,
  psy,
  fit: fitness,
}

install({
  ...reasonTexts,

  taCogFit: () =>
    cogFit([readText(KEYS.cognitive)], () => {
      const fit = attempt(computeCogFit)
      return fit && rates(fit) ? fit : null
    }),

  taPsyFit: () =>
    psyFit(psyInputs(), () => {
      const scored = ops.psyCurrent()?.scored as Parameters<typeof PsychSportFit.fitFromScored>[0]
      const fit = attempt(() => PsychSportFit.fitFromScored(scored))
      return fit && rates(fit) ? fit : null
    }),

  taPsyInvalid() {
    const scored = ops.psyCurrent()?.scored
    return isRecord(scored) && isRecord(scored.quality) && scored.quality.valid === false
  },
})
