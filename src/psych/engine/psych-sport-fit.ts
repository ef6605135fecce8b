import { TRAITS } from '../data/trait-evidence.ts'
import { CH, type ChildScore } from './child-questionnaire.ts'
import type { OlderScore } from './older-questionnaire.ts'
import { personAge } from './person-age.ts'
import { type SkillScore, V2 } from './questionnaire-12-plus.ts'
import { BASIS, CS } from './scale.ts'
import { CELLS, core, FAMILY, lrCells, NAMES } from './trait-cells.ts'
import { explore, readiness } from './trait-descriptions.ts'
import { axes, computeFit, VERSION } from './trait-fit.ts'
import { profileSignals, type Standardised, weakBasisWeights } from './trait-profile.ts'

/** A scored questionnaire of any kind, as sessions keep it. */
export type QuestionnaireScore = SkillScore | ChildScore | OlderScore

/** The fit of an older session from its traits. `std` holds the local norms that apply to it. */
export function traitFit(
  scored: OlderScore | null | undefined,
  std?: Standardised | null,
  opts?: { age?: unknown } | null,
) {
  const profile = profileSignals(scored, std)
  if (!profile) return null
  const age = personAge(opts?.age, scored?.form)
  const { z, basis } = profile
  return {
    ...computeFit(z, { k: weakBasisWeights(basis), age }),
    valid: true,
    basis,
    age,
    lean: axes(z).teamVsIndividual?.label ?? null,
  }
}

/**
 * The probable sport fit of a scored questionnaire, or null when its answers are not valid. `std` holds the local
 * norms of an older session; without `age` the person's own is looked up.
 */
function fitFromScored(
  scored: QuestionnaireScore | null | undefined,
  std?: Standardised | null,
  opts?: { age?: unknown } | null,
) {
  if (scored?.model === V2.MODEL) return V2.fit(scored, opts)
  if (scored?.model === CH.MODEL) return CH.fit(scored, opts)
  return traitFit(scored, std, opts)
}

/** The psychological fit engine. Its questionnaires carry no wording here; psych-sport-fit-worded.ts adds it. */
export const PsychSportFit = {
  VERSION,
  BASIS,
  PREDICTIVE_READY: true,
  V2,
  CH,
  SIGNALS_DEF: TRAITS,
  CELLS,
  NAMES,
  FAMILY,
  CATALOG_IDS: core.CATALOG_IDS,
  CATALOG_MERGE: core.CATALOG_MERGE,
  TOP_N: core.TOP_N,
  SHOW_MIN: core.SHOW_MIN,
  SHOW_FLOOR: core.SHOW_FLOOR,
  shownTop: core.shownTop,
  CS,
  lrCells,
  fitFromScored,
  computeFit,
  axes,
  readiness,
  explore,
  _normCdf: CS.Phi,
}
