import { isNum } from '../../lib/number.ts'
import { COMPONENTS, type ComponentId } from '../data/components.ts'
import { type FitnessTest, TESTS } from '../data/tests.ts'
import { normAt } from './norm-lookup.ts'
import { type FitnessPerson, MIN_COMPONENTS } from './score.ts'

/** The tests with a reference for this age and sex. */
export const ratedTests = ({ age, sex }: FitnessPerson): FitnessTest[] =>
  TESTS.filter(({ id }) => normAt(id, sex, age) !== null)

/** The abilities that somebody of this age and sex can be compared in. */
export const ratedComponents = (who: FitnessPerson): ComponentId[] => {
  const rated = ratedTests(who)
  return COMPONENTS.map(({ id }) => id).filter(id => rated.some(({ comp }) => comp === id))
}

/** Whether the field tests can suggest sports at all, however many are taken. Nobody is turned away unknown. */
export const canSuggestSports = (who: FitnessPerson): boolean =>
  !isNum(who.age) || !who.sex || ratedComponents(who).length >= MIN_COMPONENTS
