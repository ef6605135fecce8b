import { SPORTS } from '../core/sports.ts'
import { median } from '../lib/number.ts'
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

/** Milliseconds of the first call, and the median of the next hundred. */
function measure(call: (i: number) => unknown): { first: number; later: number } {
  const times = Array.from({ length: 101 }, (_, i) => {
    const start = performance.now()
    call(i)
    return performance.now() - start
  })
  return { first: times[0]!, later: median(times.slice(1))! }
}

export const rows = [
  { name: 'body fit of a new person each time', run: () => measure(i => bodyFit(140 + i / 10)) },
  { name: 'body fit of the same person', run: () => measure(() => bodyFit(150.05)) },
]
