import { madeUpPeople } from '../../testing/made-up-people.ts'
import { measure, type SpeedRow } from '../../testing/measure.ts'
import { CoreEngine } from './engine/core-engine.ts'

/** People of all ages in turn, at the level with the longest sessions. */
const records = () =>
  madeUpPeople(101, 4, 95).map(person => CoreEngine.newProgress(person, '2026-05-02T10:00:00Z', 'advanced'))

export const rows: SpeedRow[] = [
  {
    name: 'build a session of the core programme',
    run: () => {
      const people = records()
      return measure(i => CoreEngine.buildSession(9, people[i]!))
    },
  },
  {
    name: 'sum up its plan',
    run: () => {
      const people = records()
      return measure(i => CoreEngine.planSummary(people[i]!))
    },
  },
  {
    name: 'build all its 30 days',
    run: () => {
      const people = records()
      return measure(i => {
        for (let day = 1; day <= 30; day++) CoreEngine.buildSession(day, people[i]!)
      })
    },
  },
]
