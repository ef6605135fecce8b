/*
 * Times the computation of the sport fit for an adult form, a child form and bare traits. Both
 * forms are scored once while the module loads, so the timed runs hold the fit alone.
 */
import { measure, type SpeedRow } from '../testing/measure.ts'
import { CH } from './engine/child-questionnaire.ts'
import { PsychSportFit } from './engine/psych-sport-fit.ts'
import { V2 } from './engine/questionnaire-12-plus.ts'

/** Answers that differ from item to item; the attention item is right. */
const answersTo = (order: readonly string[]) =>
  Object.fromEntries(order.map((id, i) => [id, id === 'Q0' ? 5 : 1 + ((i * 7) % 5)]))

/**
 * By position the answers run 1, 3, 5, 2, 4 and then start again, except for the fixed 5 of Q0.
 */
const adult = V2.score(answersTo(V2.FORM.order))
const child = CH.score('c:child9_11', answersTo(CH.FORMS['c:child9_11']!.order))
const traits = { ext: 1, agr: -0.4, con: 0.6, est: 0.2, opn: -1, ss: 1.4, img: 0.3 }

export const rows: SpeedRow[] = [
  {
    name: 'psychological fit from 12 years on, 2,000 simulated respondents',
    run: () => measure(() => PsychSportFit.fitFromScored(adult)),
  },
  {
    name: 'psychological fit of a child, 2,000 simulated respondents',
    run: () => measure(() => PsychSportFit.fitFromScored(child)),
  },
  { name: 'psychological fit from traits', run: () => measure(() => PsychSportFit.computeFit(traits)) },
]
