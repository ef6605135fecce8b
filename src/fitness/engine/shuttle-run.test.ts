/*
 * Pins the generated schedule, its endless form and the conversion of laps to stages to worked
 * numbers.
 */
import { expect, test } from 'vitest'
import { beepCues, beepSchedule, lapsToStages } from './shuttle-run.ts'

test('every stage has its laps and ends in time', () => {
  // Later cues overwrite earlier ones under the same stage, which leaves each stage's last lap.
  const last = new Map(beepSchedule(25).map(cue => [cue.stage, cue]))
  // Laps completed at the end of each stage.
  expect([...last.values()].map(cue => cue.lap)).toEqual([
    7, 15, 23, 31, 40, 49, 59, 69, 79, 90, 101, 113, 125, 138, 151, 164, 178, 192, 207, 222, 237, 253, 269,
    286, 303,
  ])
  expect([1, 2, 8, 14, 21, 25].map(stage => last.get(stage)!.t)).toEqual([
    59.29, 123.29, 484.76, 845.65, 1265.01, 1505.63,
  ])
  expect(beepSchedule()).toEqual(beepSchedule(21))
})

test('a run without an end stays at the last pace', () => {
  const cues = beepCues()
  const run = Array.from({ length: 320 }, () => cues.next().value)
  expect(run[0]).toEqual({ stage: 1, lap: 1, t: 8.47 })
  expect(run[303]).toEqual({ stage: 25, lap: 304, t: 1509.14 })
  expect(run[319]).toEqual({ stage: 25, lap: 320, t: 1565.34 })
})

// Laps are rounded first, so 0.5 counts as one lap of 8.47 s, or 0.14 minutes. From 304 on, each
// lap beyond the schedule adds about 3.51 s.
test.each([
  [undefined, 0],
  ['7', 0],
  [-3, 0],
  [0.4, 0],
  [0.5, 0.14],
  [7, 0.99],
  [7.4, 0.99],
  [8, 1.12],
  [100, 10.94],
  [303, 25.09],
  [304, 25.15],
  [850, 57.11],
])('%s laps are %s stages', (laps, stages) => {
  expect(lapsToStages(laps)).toBe(stages)
})
