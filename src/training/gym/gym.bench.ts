import { madeUpPeople } from '../../testing/made-up-people.ts'
import { measure, type SpeedRow } from '../../testing/measure.ts'
import { GymEngine } from './engine/gym-engine.ts'

/** People of all ages in turn, at the highest level that their age allows. */
const records = () =>
  madeUpPeople(101, 10, 95).map(person => {
    const record = GymEngine.newProgress(person, '2026-05-02T10:00:00Z')
    record.level = GymEngine.levelAllowed(record, 'advanced') ? 'advanced' : 'intermediate'
    return record
  })

export const rows: SpeedRow[] = [
  {
    name: 'build a session of the gym programme',
    run: () => {
      const people = records()
      return measure(i => GymEngine.buildSession(9, people[i]!))
    },
  },
  {
    name: 'sum up its plan, with all sessions of a week',
    run: () => {
      const people = records()
      return measure(i => GymEngine.planSummary(people[i]!))
    },
  },
]
