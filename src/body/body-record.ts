import { install, ops } from '../frame/ops.ts'
import { state } from '../frame/state.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { html, type Markup } from '../lib/html.ts'
import { lastResult } from '../lib/last-result.ts'
import { persianNumber } from '../lib/number.ts'
import { isRecord } from '../lib/record.ts'
import { readJson, readText } from '../lib/store.ts'
import { ageFromIso, numberIn, readBirth } from '../person/birth/birth-date.ts'
import type { Age, AssessmentPerson, BirthDate, Sex } from '../person/person.ts'
import { TA_LIMITS } from './data/step-limits.ts'
import { TalentEngine } from './engine/talent-engine.ts'
import type { BodyFitOptions, ComponentResult, PhotoAnalysis } from './engine/types.ts'

/** The one record of the body assessment. The photo itself stays in an object database on the device. */
export interface BodyAssessment {
  v: 3
  sex: Sex | null
  birth: BirthDate | null
  /** Standing height, rounded to 0.1. */
  height: { cm: number } | null
  weightKg: number | null
  parents: ParentHeights
  photo: BodyPhoto | null
  completedAt: string | null
  updatedAt: string | null
  photoExtra?: unknown
  /** Written by the data center before the person of the profile changes. */
  assessmentPerson?: AssessmentPerson
}

export interface ParentHeights {
  /** cm, as typed. */
  father: number | null
  mother: number | null
  fatherUnknown: boolean
  motherUnknown: boolean
  source: 'measured' | 'approx' | null
}

export interface BodyPhoto {
  w: number
  h: number
  bytes: number
  ts: string
  /** False when the picture is only held in memory. */
  persisted: boolean
  analysis: PhotoAnalysis | null
}

declare module '../frame/state.ts' {
  interface State {
    /** The body assessment that the screens work on. */
    talent?: BodyAssessment | null
  }
}

declare module '../frame/ops.ts' {
  interface Ops {
    taBlank: typeof taBlank
    taLoad: typeof taLoad
    /** Stores the record that the screens work on. */
    taSave(): void
    /** A copy of that record with its results, for the export of the app's data. */
    taExportable(): BodyAssessment & { results?: ComponentResult }
    /** Lengths and ratios from the photo; null without a height or an analysed photo. */
    taComputeResults(): ComponentResult | null
    taFitOpts(): BodyFitOptions
    taResultAge(record: BodyAssessment | null | undefined): Age | null
    taGender(): Sex | null
    /** The mascot for that sex. */
    taMascotSVG?(): Markup
    /** A measured number in Persian digits. */
    faNum: typeof persianNumber
    /** Says that a saved result belongs to the age and sex of its time. */
    savedAssessmentNoteHTML(): Markup
  }
}

export const blankParents = (): ParentHeights => ({
  father: null,
  mother: null,
  fatherUnknown: false,
  motherUnknown: false,
  source: null,
})

export const taBlank = (): BodyAssessment => ({
  v: 3,
  sex: null,
  birth: null,
  height: null,
  weightKg: null,
  parents: blankParents(),
  photo: null,
  completedAt: null,
  updatedAt: null,
})

/** A record that takes the place of another person's, whose photo is still on the device. */
let takesOver: BodyAssessment | null = null

export function blankForAnotherPerson(): BodyAssessment {
  takesOver = taBlank()
  return takesOver
}

/** The stored record, older formats brought up to date; a blank one when there is none. Numbers may be text. */
export function taLoad(): BodyAssessment {
  const stored = readJson(KEYS.body)
  const v = stored?.v
  if (!stored || (v !== 1 && v !== 2 && v !== 3)) return taBlank()

  // Older records kept several photos; the one in the T-pose is the one that can be measured.
  const { photos, ...fields } = stored
  const older = isRecord(photos) ? photos : {}
  const record = { ...taBlank(), ...fields, v: 3 } as BodyAssessment
  if (v < 3) record.photo = (older.B ?? older.A ?? null) as BodyPhoto | null

  const cm = numberIn(isRecord(stored.height) ? stored.height.cm : null)
  record.height = cm === null ? null : { ...record.height, cm }
  record.weightKg = numberIn(stored.weightKg)
  record.birth = readBirth(stored.birth)
  const parents = isRecord(stored.parents) ? stored.parents : {}
  record.parents = {
    ...blankParents(),
    ...parents,
    father: numberIn(parents.father),
    mother: numberIn(parents.mother),
  }
  return record
}

/**
 * The record to go on with: the stored one, which another tab may have changed. The one at hand is newer only when the
 * store refused it.
 */
export function latestRecord(): BodyAssessment {
  const stored = taLoad()
  const { talent } = state
  return talent && (talent.updatedAt ?? '') > (stored.updatedAt ?? '') ? talent : stored
}

/** The stored text that the record at hand was read from, or written as. */
let known = readText(KEYS.body)

/** The record that results are made from: what another tab has stored counts, but for the steps that go on in this one. */
export function recordOfNow(): BodyAssessment {
  const stored = readText(KEYS.body)
  if (!state.talent || (stored !== known && state.screen !== 'ta-step')) {
    known = stored
    state.talent = taLoad()
  }
  return state.talent
}

const components = lastResult<ComponentResult | null>()

install({
  taBlank,
  taLoad,

  taSave() {
    const record = state.talent!
    record.updatedAt = new Date().toISOString()
    ops.writeJSON(KEYS.body, record)
    known = readText(KEYS.body)
    if (record !== takesOver) return
    takesOver = null
    void ops.taPhotoDel()
  },

  taExportable() {
    const copy = structuredClone(state.talent ?? taBlank())
    const results = ops.taComputeResults()
    return results ? { ...copy, results } : copy
  },

  taComputeResults() {
    const { height, photo } = state.talent ?? {}
    const analysis = photo?.analysis
    if (!height || !analysis) return null
    return components([analysis, height.cm], () => {
      try {
        return TalentEngine.computeAll(analysis, height.cm)
      } catch {
        return null // an analysis that was damaged on its way
      }
    })
  },

  taFitOpts() {
    const record = state.talent
    const sex = record?.sex ?? ops.taGender()
    const age = ops.taResultAge(record)
    const grown = age !== null && age.years >= TA_LIMITS.parentsAgeMax
    return {
      sex: sex === 'boy' ? 'M' : sex === 'girl' ? 'F' : null,
      ageMonths: age && age.years * 12 + age.months,
      weightKg: record?.weightKg ?? null,
      heightCm: record?.height?.cm ?? null,
      fatherCm: grown ? null : (record?.parents.father ?? null),
      motherCm: grown ? null : (record?.parents.mother ?? null),
    }
  },

  /** The age at which the measures were taken: a summary opened a year later shows the same. */
  taResultAge: record => ageFromIso(record?.birth?.iso, record?.completedAt),

  taGender() {
    const sexes = [state.profile.gender, state.talent?.sex]
    return sexes.find((sex): sex is Sex => sex === 'boy' || sex === 'girl') ?? null
  },

  taMascotSVG: () => ops.mascotMarkup(ops.taGender() ?? 'both'),

  faNum: persianNumber,

  savedAssessmentNoteHTML: () =>
    html`<p class="note p2-note rp-note">${ops.TarnovelDC.SAVED_RESULT_NOTE}</p>`,
})

state.talent = taLoad()
