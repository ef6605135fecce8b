import { CHILD_FORM_TEXTS } from '../data/child-form-texts.ts'
import { FORM_TEXTS } from '../data/form-12-plus-texts.ts'
import { wordedForms } from './child-questionnaire.ts'
import { PsychSportFit as fitOnly } from './psych-sport-fit.ts'
import { wordedItems } from './questionnaire-12-plus.ts'

/** The psychological fit engine with the wording of its questionnaires, for the page that asks them. */
export const PsychSportFit = {
  ...fitOnly,
  V2: { ...fitOnly.V2, ...wordedItems(FORM_TEXTS) },
  CH: { ...fitOnly.CH, ...wordedForms(CHILD_FORM_TEXTS) },
}
