import { expect, test } from 'vitest'
import { CoreEngine } from '../core/engine/core-engine.ts'
import { CorrectiveEngine } from '../corrective/engine/corrective-engine.ts'
import { GymEngine } from '../gym/engine/gym-engine.ts'
import { TPEngine } from '../home/engine/home-engine.ts'
import { markDay } from './calendar.ts'
import type { ProgrammeEngine, ProgrammeRecord } from './programme-engine.ts'

const NOW = '2026-05-02T10:00:00Z'
const ENGINES = { TPEngine, GymEngine, CorrectiveEngine, CoreEngine }

test.each(Object.entries(ENGINES) as unknown as [string, ProgrammeEngine<ProgrammeRecord>][])(
  '%s: whoever goes over to other training days and does every session has done them all',
  (_, engine) => {
    for (const [from, to] of [
      [2, 5],
      [5, 2],
      [3, 4],
    ] as const)
      for (let change = 3; change < 30; change++) {
        const record = engine.newProgress({ age: 30, sex: 'boy', cats: ['KY'], daysPerWeek: from }, NOW)
        for (let day = 1; day < 30; day++) {
          if (day === change) record.cfg.days = to
          if (engine.dayKind(day, record) === 'train') engine.recordSession(record, day, { items: [] }, NOW)
          else markDay(record, day, true, NOW)
        }
        const { total, notes } = engine.checkUnlock(record)
        const told = notes.filter(note => note.includes('انجام‌شده'))
        expect(told, `${from} to ${to} on day ${change}, ${total} sessions`).toEqual([])
      }
  },
)
