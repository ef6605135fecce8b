import { CONFIG } from '../data/test-parameters.ts'
import { protocolId, type TestId } from './protocol.ts'
import type { RunMeta } from './test-description.ts'

type Trials = Record<string, unknown>[]

const many = (count: number, trial: (i: number) => Trials[number]): Trials =>
  Array.from({ length: count }, (_, i) => ({ practice: false, ...trial(i) }))

/** A forward attempt at a block span as the run records it; a wrong one ends with a wrong block. */
export function spanTrial(length: number, correct: boolean): Trials[number] {
  const sequence = [4, 7, 0, 2, 8, 5, 1, 3, 6].slice(0, length)
  const response = correct ? sequence : [...sequence.slice(0, -1), -1]
  return { practice: false, direction: 'fwd', length, sequence, response, correct }
}

const go = (responded: boolean) => ({ type: 'go', responded, rt: responded ? 400 : null })

/** One whole, sound run of every test, for tests of what scores or collects runs. */
const TRIALS: Record<TestId, () => Trials> = {
  C01: () => many(15, i => ({ rt: 300 + i, anticipation: false })),
  C02: () =>
    many(48, i => {
      const cue = i < 16 ? 'none' : i < 40 ? 'valid' : 'invalid'
      return { cue, correct: true, rt: { none: 450, valid: 400, invalid: 520 }[cue] }
    }),
  C03: () =>
    many(30, i => (i < 22 ? go(i < 20) : { type: 'nogo', responded: i < 24, rt: i < 24 ? 380 : null })),
  C05: () => many(24, i => ({ congruent: i % 2 === 0, correct: true, rt: i % 2 ? 560.6 : 500.4 })),
  C08: () => [spanTrial(3, true), spanTrial(4, true), spanTrial(5, false), spanTrial(5, false)],
  C09: () =>
    many(7, i => ({
      speed: [0.3, 0.375, 0.469, 0.375, 0.469, 0.375, 0.3][i],
      nTargets: 4,
      nCorrect: [4, 4, 3, 4, 2, 3, 4][i],
      allCorrect: [0, 1, 3, 6].includes(i),
    })),
  C10: () => many(30, i => ({ targetIndex: i, t: 1500 + 500 * i, hit: true, distNorm: 0.4 })),
  C11: () =>
    many(20, i => ({
      block: 'mixed',
      transition: i === 0 ? 'first' : i % 2 ? 'switch' : 'repeat',
      correct: true,
      prevCorrect: true,
      rt: i % 2 ? 900 : 700,
    })),
  C13: () => many(12, i => ({ speed: ['slow', 'med', 'fast'][i % 3], error: [-20, 10, 40][i % 3] })),
  C14: () => [
    { practice: false, part: 'A', variant: null, form: 1, time_ms: 30_000, hits: 26, clicks: 26 },
    { practice: false, part: 'B', variant: 'letters', form: 1, time_ms: 60_000, hits: 26, clicks: 28 },
  ],
  C15: () =>
    CONFIG.C15.seeds.map((seed, i) => {
      const target = (seed * 8 + 2) * 1000
      return { practice: i === 0, seed, target_ms: target, resp_ms: target * (i % 2 ? 0.9 : 1.1) }
    }),
  // The first category is complete on card 12; mistakes follow on every eighth card.
  C16: () =>
    many(48, i => {
      const wrong = i > 12 && i % 8 === 0
      return { choice: 0, correct: !wrong, perseverative: wrong, categoriesDone: i < 11 ? 0 : 1 }
    }),
}

export function sampleRun(test: TestId): { trials: Trials; meta: RunMeta } {
  const meta: RunMeta = {
    interrupted: false,
    protocol_id: protocolId(test),
    device: { device_class: 'touch:390x844:3' },
  }
  if (test === 'C10') Object.assign(meta, { nTargets: 30, firstOnset: 1000 })
  if (test === 'C16') Object.assign(meta, { timedOut: false, timeLimitMs: 60_000 })
  return { trials: TRIALS[test](), meta }
}
