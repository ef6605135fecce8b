import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import type { Markup } from '../../../lib/html.ts'
import { round } from '../../../lib/number.ts'
import { assessmentRecord, recordPerson, sameAssessmentPerson } from '../../../person/assessment-person.ts'
import { birthDraft, checkBirth } from '../../../person/birth/birth-date.ts'
import {
  ageOrBirth,
  type BirthPart,
  birthCorrectionHTML,
  birthSelectsHTML,
  MAX_AGE,
  MIN_AGE,
  showBirthCheck,
} from '../../../person/birth/birth-selects.ts'
import type { BirthDraft, PersonPatch, Sex } from '../../../person/person.ts'
import { personHere } from '../../../person/person-here.ts'

/** What the intake of a training programme knows about the person; it comes from the profile and goes back there. */
export interface PersonalIntake {
  /** Whole years. */
  age?: number | null
  sex?: Sex | null
  heightCm?: number | null
  weightKg?: number | null
  birthDraft?: BirthDraft | null
  /** A known birth date is being changed. */
  editBirth?: boolean
}

/** Handlers of the birth selects; each programme gives its running intake under the same name with D. */
export type ProgrammeBirth = 'tpBirth' | 'gyBirth' | 'cxBirth' | 'abBirth'

declare module '../../../frame/ops.ts' {
  interface Ops {
    progApplyProfile<D extends PersonalIntake>(intake: D): D
    progAgeFieldHTML(intake: PersonalIntake, handler: ProgrammeBirth): Markup
    /** The button that changes a known birth date. */
    progEditBirth(handler: ProgrammeBirth): void
    /** The button that ends the change. */
    progConfirmBirth(handler: ProgrammeBirth): void
    progBirth(intake: PersonalIntake, part: BirthPart, value: unknown): void
    progSaveProfile(intake: PersonalIntake): void
  }
}

/** What the body assessment has measured, if it was made with the person of the profile. */
export function bodyMeasures(): Pick<PersonalIntake, 'heightCm' | 'weightKg'> {
  const body = assessmentRecord('body') as { height?: { cm?: number }; weightKg?: number } | null
  const theirs = body && sameAssessmentPerson(recordPerson('body', body, personHere()), personHere())
  return { heightCm: (theirs && body.height?.cm) || null, weightKg: (theirs && body.weightKg) || null }
}

const runningIntake = (handler: ProgrammeBirth): PersonalIntake =>
  (ops as unknown as Record<string, () => PersonalIntake>)[handler.replace(/Birth$/, 'D')]!()

/** A new value that is worth replacing the stored one, which may be more precise. */
const changed = (value: number | null | undefined, stored: number | null, least: number) =>
  value && value > 0 && (stored === null || Math.abs(value - stored) >= least) ? value : null

/** Changes the profile from an intake. Whoever stands in it then has measures of their own, or none yet. */
export function changeProfileOf(intake: PersonalIntake, patch: PersonPatch): void {
  const before = personHere()
  ops.profUpdate(patch)
  if (sameAssessmentPerson(before, personHere())) return
  const height = ops.profHeight()
  Object.assign(intake, { heightCm: height && round(height), weightKg: ops.profWeight() })
}

const checked = (intake: PersonalIntake) => checkBirth(intake.birthDraft, MIN_AGE, MAX_AGE)

function takeBirth(intake: PersonalIntake): void {
  const { ok, birth, age } = checked(intake)
  if (!ok) return
  intake.age = age.years
  intake.editBirth = false
  changeProfileOf(intake, { birth })
  ops.render()
}

install({
  progApplyProfile(intake) {
    const height = ops.profHeight()
    const age = ops.profAge()?.years ?? null
    const sex = ops.profSex() ?? intake.sex
    // Answers stored at another age or for the other sex may be another child's, and so may their measures.
    if (age && intake.age && (intake.age !== age || (intake.sex ?? sex) !== sex))
      Object.assign(intake, { heightCm: null, weightKg: null })
    intake.age = age
    intake.sex = sex
    intake.heightCm = height === null ? intake.heightCm : round(height)
    intake.weightKg = ops.profWeight() ?? intake.weightKg
    intake.birthDraft = ops.birthDraftFromProfile()
    return intake
  },

  progAgeFieldHTML(intake, handler) {
    const age = intake.editBirth ? null : ops.profAge()
    const confirm = act('progConfirmBirth', handler)
    const selects = () =>
      intake.editBirth
        ? birthCorrectionHTML(intake.birthDraft, handler, MIN_AGE, MAX_AGE, confirm)
        : birthSelectsHTML(intake.birthDraft, handler, MIN_AGE, MAX_AGE)
    return ageOrBirth(age, act('progEditBirth', handler), selects)
  },

  progEditBirth(handler) {
    Object.assign(runningIntake(handler), { editBirth: true, birthDraft: ops.birthDraftFromProfile() })
    ops.render()
  },

  progBirth(intake, part, value) {
    intake.birthDraft = birthDraft(intake.birthDraft, part, value)
    if (intake.editBirth) showBirthCheck(checked(intake))
    else takeBirth(intake)
  },

  progConfirmBirth: handler => takeBirth(runningIntake(handler)),

  progSaveProfile({ sex, heightCm, weightKg }) {
    const answering = personHere()
    ops.refreshProfile()
    // Another tab or phone has put somebody else into the profile: these answers are not theirs.
    if (!sameAssessmentPerson(answering, personHere())) return
    ops.profUpdate({ gender: sex })
    ops.profUpdate({
      heightCm: changed(heightCm, ops.profHeight(), 1),
      weightKg: changed(weightKg, ops.profWeight(), 0.5),
    })
  },
})
