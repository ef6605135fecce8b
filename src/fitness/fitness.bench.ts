import { SPORTS } from '../scoring/sports.ts'
import { measure, type SpeedRow } from '../testing/measure.ts'
import { FitnessEngine } from './engine/fitness-engine.ts'

const RECORDS = { FT02: 4, FT03: 168, FT04: 12, FT06: 21, FT07: 20.8, FT09: 42 }

const score = (age: number) => FitnessEngine.score(RECORDS, { sex: 'girl', age })

export const rows: SpeedRow[] = [
  // Around 18 every record is read against two references.
  { name: 'score six field tests', run: () => measure(() => score(18.2)) },
  {
    name: 'fit 34 sports to them, 2,000 simulated peers',
    run: () => {
      const scored = score(13.4)
      return measure(() => FitnessEngine.sportFit(scored, SPORTS))
    },
  },
]
