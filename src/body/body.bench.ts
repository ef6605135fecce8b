import { SPORTS } from '../scoring/sports.ts'
import { measure, type SpeedRow } from '../testing/measure.ts'
import { SportFitEngine } from './engine/sport-fit-engine.ts'
import { tPose } from './engine/t-pose.fixture.ts'
import { TalentEngine } from './engine/talent-engine.ts'

const photo = tPose()

/** A child with a full photo and both parents' statures, the costliest case. */
function bodyFit(heightCm: number) {
  const { rows } = TalentEngine.computeAll(photo, heightCm)
  const options = { sex: 'M', ageMonths: 144, weightKg: 40, fatherCm: 178, motherCm: 164 } as const
  return SportFitEngine.computeSportFit(rows, heightCm, SPORTS, options)
}

export const rows: SpeedRow[] = [
  { name: 'body fit of a new person each time', run: () => measure(i => bodyFit(140 + i / 10)) },
  { name: 'body fit of the same person', run: () => measure(() => bodyFit(150.05)) },
]
