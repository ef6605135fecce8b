import { measure, type SpeedRow } from '../testing/measure.ts'
import { sampleRun } from './engine/sample-runs.fixture.ts'
import { type CognitiveTestResult, score } from './engine/score.ts'
import { CogSportFit } from './fit/engine/cog-sport-fit.ts'

const runs = CogSportFit.CORE.map(id => ({ id, ...sampleRun(id) }))
const scoreAll = () =>
  Object.fromEntries(
    runs.map(({ id, trials, meta }): [string, CognitiveTestResult] => [id, score(id, trials, meta)]),
  )

export const rows: SpeedRow[] = [
  { name: 'score the five cognitive tests', run: () => measure(scoreAll) },
  {
    name: 'fit 34 sports to their results',
    run: () => {
      const results = scoreAll()
      // Another age each time, so other z values.
      return measure(i => CogSportFit.fitFromResults(results, { ageYears: 10 + i / 10, sex: 'F' }))
    },
  },
]
