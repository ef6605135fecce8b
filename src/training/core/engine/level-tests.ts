// The tests of days 1 and 30: who does which, what the first ones change, and how the last ones compare.
import { clamp, isNum, mean, round } from '../../../lib/number.ts'
import { markDay } from '../../engine/calendar.ts'
import { type Better, type Compared, compared } from '../../engine/compared-tests.ts'
import { LEVEL_ORDER, type LevelKey, levelIndex, levelOf, nextLevel } from '../../engine/levels.ts'
import { EX } from '../data/exercises.ts'
import { FAM, FAMILIES, type FamilyKey } from '../data/families.ts'
import { type CoreTestDef, EXPECT, TEST_IDS, TESTS, type TestId, TOLERANCE } from '../data/level-tests.ts'
import { LEVEL_FA } from '../data/levels.ts'
import { profileFor } from './age-profile.ts'
import { type CoreRecord, isLevel, type TestRecord } from './progress-record.ts'

/** A test as its page shows it. */
export interface CoreTestCard extends Pick<CoreTestDef, 'fa' | 'unit' | 'better' | 'how'> {
  id: TestId
  ex: CoreTestDef['ex'] | null
  video: string | null
  mo: string | null
  variant: boolean
  timer: number | null
  dual: boolean
}

export function testsFor(record: CoreRecord): CoreTestCard[] {
  const { cfg } = record
  const { young, kid } = profileFor(cfg.age)
  const leftOut: Record<TestId, boolean> = {
    T1: cfg.preg,
    T2: false,
    T3: cfg.osteo || cfg.preg,
    T4: cfg.preg,
    T5: young,
    T6: cfg.cog === false || kid || cfg.preg,
  }
  return TEST_IDS.filter(id => !leftOut[id] && (id === 'T5' || cfg.floor !== false)).map(id => {
    const { fa, ex = null, unit, better, variant = false, timer = null, dual = false, how } = TESTS[id]
    const { video = null, mo = null } = ex ? EX[ex] : {}
    return { id, fa, ex, video, mo, unit, better, variant, timer, dual, how }
  })
}

/** What was measured, by test; a variant stands under the test's id and "v". */
export type RawTest = Record<string, unknown>

export interface TestOutcome {
  rec: TestRecord
  /** Families that are easier or harder from now on. */
  changes: string[]
  /** On day 1: the mean step, and another level if the results are far from what this one expects. */
  avg?: number
  suggest?: { dir: 'up' | 'down'; level: LevelKey; text: string }
}

/** A measured value, also as typed text. */
function measured(raw: unknown): number | null {
  const value = typeof raw === 'string' && raw.trim() ? Number(raw) : raw
  return isNum(value) ? value : null
}

function testRecord(raw: RawTest, now: string): TestRecord {
  const rec: TestRecord = { at: now, vals: {}, variants: {} }
  for (const id of [...TEST_IDS, 'T6last'] as const) {
    const value = measured(raw[id])
    if (value !== null) rec.vals[id] = value
  }
  for (const id of TEST_IDS) {
    const variant = raw[`${id}v`]
    if (TESTS[id].variant && (variant === 'full' || variant === 'knee')) rec.variants[id] = variant
  }
  return rec
}

type Steps = Record<keyof typeof EXPECT, number | null>

/** How far each result lies from what the level expects, in rungs. */
function stepsOf({ vals, variants }: TestRecord, record: CoreRecord): Steps {
  const { scale } = profileFor(record.cfg.age)
  const stepOf = (id: keyof Steps): number | null => {
    const value = vals[id]
    if (value === undefined) return null
    const ratio = value / Math.max(5, EXPECT[id][levelOf(record)] * scale) / (variants[id] === 'knee' ? 2 : 1)
    return ratio < 0.35 ? -2 : ratio < 0.7 ? -1 : ratio > 1.8 ? 2 : ratio > 1.3 ? 1 : 0
  }
  return { T1: stepOf('T1'), T2: stepOf('T2'), T3: stepOf('T3'), T4: stepOf('T4') }
}

/** The families that the steps decide on. Each needs its own test; a second one only refines it. */
function adjustmentsOf({ T1, T2, T3, T4 }: Steps): Partial<Record<FamilyKey, number>> {
  return {
    ...(T1 !== null && { PLANK: T1, QUAD: Math.min(1, T1) }),
    ...(T2 !== null && { SIDE: T2, ROT: round((T2 + (T3 ?? T2)) / 2) }),
    ...(T3 !== null && { FLEXU: T3, FLEXL: T3, HOLLOW: round((T3 + (T1 ?? T3)) / 2) }),
    ...(T4 !== null && { BACK: T4, BRIDGE: Math.max(-1, T4) }),
  }
}

function suggestionFor(avg: number, record: CoreRecord): TestOutcome['suggest'] {
  const up = nextLevel(levelOf(record))
  if (avg >= 1.5 && up) {
    const text = `نتایج بسیار بالاتر از انتظار این سطح است؛ در صورت تمایل می‌توانید از سطح ${LEVEL_FA[up]} شروع کنید.`
    return { dir: 'up', level: up, text }
  }
  const down = LEVEL_ORDER[levelIndex(record.level) - 1]
  if (avg > -1.5 || !down) return undefined
  const text = `نتایج پایین‌تر از انتظار این سطح است؛ شروع از سطح ${LEVEL_FA[down]} پیشنهاد می‌شود. در صورت ادامه در سطح فعلی، حرکات به‌طور خودکار ساده‌تر می‌شوند.`
  return { dir: 'down', level: down, text }
}

/** Stores a test day. The first one sets where each family of movements begins. */
export function scoreTest(record: CoreRecord, day: number, raw: RawTest, now: string): TestOutcome {
  const rec = testRecord(raw ?? {}, now)
  record.tests[day === 1 ? 'd1' : 'd30'] = rec
  markDay(record, day, true, now)
  if (day !== 1) return { rec, changes: [] }

  const steps = stepsOf(rec, record)
  Object.assign(record.adj, adjustmentsOf(steps))
  const known = Object.values(steps).filter(isNum)
  const avg = mean(known) ?? 0
  const suggest = known.length >= 3 ? suggestionFor(avg, record) : undefined
  const changes = FAMILIES.filter(fam => record.adj[fam]).map(
    fam => `«${FAM[fam].fa}${record.adj[fam] < 0 ? '»: نسخه آسان‌تر' : '»: نسخه دشوارتر'}`,
  )
  return { rec, changes, avg, ...(suggest && { suggest }) }
}

/** Goes to the suggested level on the day after the first test, which keeps counting. */
export function changeLevelAfterTest(record: CoreRecord, level: LevelKey, now: string): boolean {
  if (!isLevel(level)) return false
  // The steps were measured against what the old level expects.
  const step = levelIndex(level) > levelIndex(record.level) ? -1 : 1
  for (const fam of FAMILIES) record.adj[fam] = clamp(record.adj[fam] + step, -2, 2)
  record.level = level
  record.levelStartedAt = now
  record.doneDays = { 1: 'done' }
  record.lastDoneDay = 1
  record.tests = { d1: record.tests.d1, d30: null }
  return true
}

export interface TestRow {
  id: TestId
  fa: string
  unit: CoreTestDef['unit']
  d1: number | null
  d30: number | null
  v1: 'full' | 'knee' | null
  v30: 'full' | 'knee' | null
  delta: number | null
  better: Better
}

export function compareTests(first: TestRecord | null, last: TestRecord | null): Compared<TestRow> {
  const rows = TEST_IDS.flatMap((id): TestRow[] => {
    const [d1, d30] = [first?.vals[id] ?? null, last?.vals[id] ?? null]
    if (d1 === null && d30 === null) return []
    const { fa, unit, better } = TESTS[id]
    const delta = d1 === null || d30 === null ? null : round(d30 - d1, 2)
    const gain = delta === null ? null : better === 'higher' ? delta : -delta
    const changed = gain !== null && Math.abs(gain) > TOLERANCE[unit]
    return [
      {
        id,
        fa,
        unit,
        d1,
        d30,
        v1: first?.variants[id] ?? null,
        v30: last?.variants[id] ?? null,
        delta,
        better: gain === null ? null : !changed ? 0 : gain > 0 ? 1 : -1,
      },
    ]
  })
  return compared(rows)
}
