import { isNum } from '../../lib/number.ts'
import { COMPONENTS, type ComponentId } from '../data/components.ts'
import { TESTS } from '../data/tests.ts'
import { normAt } from './norm-lookup.ts'
import { type FitnessPerson, MIN_COMPONENTS } from './score.ts'

/** The abilities that somebody of this age and sex can be compared in: one of their tests has a reference. */
export const ratedComponents = ({ age, sex }: FitnessPerson): ComponentId[] =>
  COMPONENTS.map(({ id }) => id).filter(id =>
    TESTS.some(test => test.comp === id && normAt(test.id, sex, age) !== null),
  )

/** Whether the field tests can suggest sports at all, however many are taken. Nobody is turned away unknown. */
export const canSuggestSports = (who: FitnessPerson): boolean =>
  !isNum(who.age) || !who.sex || ratedComponents(who).length >= MIN_COMPONENTS
