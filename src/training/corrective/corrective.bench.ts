import { madeUpPeople } from '../../testing/made-up-people.ts'
import { measure, type SpeedRow } from '../../testing/measure.ts'
import { CAT_ORDER } from './data/problems.ts'
import { CorrectiveEngine } from './engine/corrective-engine.ts'

/** People of all ages with every pair of neighbouring problems, at the level with the longest sessions. */
const records = () =>
  madeUpPeople(101, 6, 99).map((person, i) => {
    const cats = [CAT_ORDER[i % 14]!, CAT_ORDER[(i + 1) % 14]!]
    const intake = { ...person, cats, daysPerWeek: 5 }
    const record = CorrectiveEngine.newProgress(intake, '2026-05-02T10:00:00Z')
    record.level = 'advanced'
    return record
  })

export const rows: SpeedRow[] = [
  {
    name: 'build a session of the corrective programme',
    run: () => {
      const people = records()
      return measure(i => CorrectiveEngine.buildSession(9, people[i]!))
    },
  },
  {
    name: 'sum up its plan',
    run: () => {
      const people = records()
      return measure(i => CorrectiveEngine.planSummary(people[i]!))
    },
  },
  {
    name: 'build all its 30 days',
    run: () => {
      const people = records()
      return measure(i => {
        for (let day = 1; day <= 30; day++) CorrectiveEngine.buildSession(day, people[i]!)
      })
    },
  },
]
