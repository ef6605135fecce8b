import { madeUpPeople } from '../../testing/made-up-people.ts'
import { measure, type SpeedRow } from '../../testing/measure.ts'
import { TPEngine } from './engine/home-engine.ts'

/** People of all ages in turn, at the level with the longest sessions. */
const records = () =>
  madeUpPeople(101, 7, 95).map(person => {
    const record = TPEngine.newProgress(person, '2026-05-02T10:00:00Z')
    record.level = 'advanced'
    return record
  })

export const rows: SpeedRow[] = [
  {
    name: 'build a session of the home programme',
    run: () => {
      const people = records()
      return measure(i => TPEngine.buildSession(9, people[i]!))
    },
  },
  {
    name: 'sum up its plan, with all sessions of a week',
    run: () => {
      const people = records()
      return measure(i => TPEngine.planSummary(people[i]!))
    },
  },
  {
    name: 'build all its 30 days',
    run: () => {
      const people = records()
      return measure(i => {
        for (let day = 1; day <= 30; day++) TPEngine.buildSession(day, people[i]!)
      })
    },
  },
]
