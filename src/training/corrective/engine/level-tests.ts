// The tests of days 1 and 30, and what has changed between them.
import { isNum, round } from '../../../lib/number.ts'
import { markDay } from '../../engine/calendar.ts'
import { type Better, type Compared, compared } from '../../engine/compared-tests.ts'
import { type SelfTest, TEST_UNIT_FA, TESTS, type TestId } from '../data/level-tests.ts'
import { CATS } from '../data/problems.ts'
import { profileOf } from './age-profile.ts'
import type { CorrectiveRecord, TestRecord } from './progress-record.ts'

export interface TestSpec extends Omit<SelfTest, 'floor' | 'sup' | 'helper'> {
  id: TestId
  unitFa: string
  helper: boolean
}

/** From this age on nobody stands on one leg with closed eyes. */
const EYES_OPEN_FROM = 70

export function testsFor({ cfg }: Pick<CorrectiveRecord, 'cfg'>): TestSpec[] {
  const { older, growth, age } = profileOf(cfg)
  const spine = cfg.cats.some(cat => ['KY', 'LL', 'SC', 'FH', 'RS'].includes(cat))
  const ids = cfg.cats.flatMap(cat => CATS[cat].tests)
  if (older) ids.push('T_STS30', 'T_SLS')
  if (growth && spine) ids.push('T_ADAMS')
  return [...new Set(ids)]
    .filter(id => {
      const { floor, sup } = TESTS[id]
      return !((floor && !cfg.floor) || (sup && cfg.preg) || (id === 'T_SLSEC' && age >= EYES_OPEN_FROM))
    })
    .map(id => {
      const { floor, sup, helper, ...test } = TESTS[id]
      return { ...test, id, unitFa: TEST_UNIT_FA[test.unit], helper: !!helper }
    })
}

/** The tests that a stored or entered record names, with their values; anything else in it is passed over. */
const valuesOf = (vals: object): [TestId, number][] =>
  Object.entries(vals)
    .filter(([id, value]) => Object.hasOwn(TESTS, id) && String(value ?? '').trim() !== '')
    .map(([id, value]): [TestId, number] => [id as TestId, Number(value)])
    .filter(([, value]) => isNum(value))

const GAP_OF_ANKLES = 8

/** Keeps the tests of a day and closes it. What they show may be a reason to see a doctor. */
export function scoreTest(record: CorrectiveRecord, day: number, raw: object, now: string): TestRecord {
  const vals: TestRecord['vals'] = Object.fromEntries(valuesOf(raw))
  const test = { at: now, vals }
  record.tests[day === 1 ? 'd1' : 'd30'] = test
  markDay(record, day, true, now)

  const { safety, cfg } = record
  const refer = [...safety.refer]
  if (vals.T_ADAMS === 1 && !refer.some(text => /آدامز|اسکولیوز/.test(text)))
    refer.push('در آزمون آدامز، یک سمت پشت برجسته‌تر بود؛ لطفاً به پزشک یا متخصص اسکولیوز مراجعه کنید.')
  if ((vals.T_IMD ?? 0) > GAP_OF_ANKLES && cfg.cats.includes('GX'))
    refer.push('فاصله قوزک‌ها بیش از ۸ سانتی‌متر است؛ مراجعه به پزشک (متخصص ارتوپدی) ضروری است.')
  safety.refer = [...new Set(refer)]
  return test
}

export interface TestRow extends Pick<SelfTest, 'fa' | 'unit' | 'options'> {
  id: TestId
  unitFa: string
  d1?: number
  d30?: number
  delta: number | null
  better: Better
}

/** How far two measurements of the same thing may lie apart. */
const TOLERANCE: Partial<Record<SelfTest['unit'], number>> = { cm: 0.5, sec: 2, nrs: 1 }

function verdict({ unit, better }: SelfTest, delta: number): 1 | 0 | -1 {
  if (Math.abs(delta) <= (TOLERANCE[unit] ?? 0)) return 0
  return delta > 0 === (better === 'higher') ? 1 : -1
}

type Test = Partial<TestRecord> | null | undefined

export function compareTests(first: Test, last: Test): Compared<TestRow> {
  const [before, after] = [first, last].map(test => new Map(valuesOf(test?.vals ?? {}))) as [
    Map<TestId, number>,
    Map<TestId, number>,
  ]
  const rows = [...new Set([...before.keys(), ...after.keys()])].map((id): TestRow => {
    const { fa, unit, options } = TESTS[id]
    const [d1, d30] = [before.get(id), after.get(id)]
    const delta = d1 === undefined || d30 === undefined ? null : round(d30 - d1, 2)
    const better = delta === null ? null : verdict(TESTS[id], delta)
    return { id, fa, unit, unitFa: TEST_UNIT_FA[unit], d1, d30, delta, better, options }
  })
  return compared(rows)
}
