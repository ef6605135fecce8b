/*
 * Exercises stored training progress and attempt counting against an in-memory store. Most cases
 * seed the store through storeWith, act through recordRun or nextAttempt, and look at the result
 * with gameOf, which loads the record anew, so that they check what was really stored and not only
 * what a call returned. The loading cases also compare the raw text before and after, because
 * loading repairs a record in memory and must leave the store alone.
 */
import { expect, test } from 'vitest'
import { MemoryStore } from '../../../testing/memory-store.ts'
import { MindTraining } from './mind-training.ts'
import type { GameProgress } from './saved-progress.ts'

const { PROGRESS_KEY, ATTEMPTS_KEY, loadProgress, canPlay, levelState, recordRun, nextAttempt } = MindTraining
/**
 * A pass has both errors and misses and a failure has misses only, so last_errors shows which
 * metric wins: 1 after a pass, 2 after a failure.
 */
const pass = { passed: true, metrics: { errors: 1, misses: 4 } }
const fail = { passed: false, metrics: { misses: 2 } }
const NOW = new Date('2026-05-04T10:00:00Z')

/**
 * Without a game the key stays absent. The game is typed unknown so that broken values can be put
 * in as they are.
 */
function storeWith(game?: unknown, user = 'ana'): MemoryStore {
  const st = new MemoryStore()
  if (game !== undefined) st.put({ [PROGRESS_KEY]: { v: 2, users: { [user]: { tests: { C01: game } } } } })
  return st
}
const gameOf = (st: MemoryStore) => loadProgress(st, 'ana').user.tests.C01
/**
 * Holds every field, because some cases compare it with toEqual as the full result of loading
 * nothing.
 */
const fresh: GameProgress = {
  highest_unlocked: 1,
  current_level: 1,
  completed: [],
  plays: 0,
  levels: {},
  best: {},
  last: null,
}
/**
 * The counters hold passes alone; loading has to fill in the rest. passed(1, 2, 4) opens levels up
 * to 3 and stops there, since level 3 has no passes, so level 4 does not count as mastered.
 */
const passed = (...levels: number[]) => Object.fromEntries(levels.map(level => [level, { passes: 2 }]))

// biome-ignore format: table
const STORED: [what: string, stored: unknown, loaded: Partial<GameProgress>][] = [
  ['nothing', undefined, fresh],
  ['a list', [1], fresh],
  ['unlocks without mastered levels', { highest_unlocked: 7, current_level: 6, completed: [1, 2] }, { highest_unlocked: 3, current_level: 3, completed: [1, 2] }],
  ['a pass under older rules', { levels: passed(1) }, { highest_unlocked: 2, current_level: 2, completed: [1] }],
  ['several of them', { levels: passed(1, 2, 4) }, { highest_unlocked: 3, current_level: 3, completed: [1, 2] }],
  ['all ten passed', { highest_unlocked: 10, current_level: 4, completed: [1, 2, 3, 4, 5, 6, 7, 8, 9], levels: passed(10) }, { highest_unlocked: 10, current_level: 4, completed: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] }],
  ['entries that are no levels', { highest_unlocked: 3, completed: [0, 11, 2.5, '2', 1, 1, null] }, { highest_unlocked: 2, completed: [1] }],
  ['texts and nonsense', { highest_unlocked: '2.9', current_level: 'x', completed: [1], levels: [], best: 'none', plays: '3', last: 7 }, { ...fresh, highest_unlocked: 2, completed: [1] }],
]
test.each(STORED)('stored progress: %s', (_, stored, loaded) => {
  const st = storeWith(stored)
  const before = st.getItem(PROGRESS_KEY)
  expect(gameOf(st)).toMatchObject(loaded)
  expect(st.getItem(PROGRESS_KEY)).toBe(before)
})

// Each text breaks the record one step deeper: the JSON itself, the top level, the users, the
// person, and the person's tests.
test.each(['{', '[]', 'null', '{"users":[]}', '{"users":{"ana":5}}', '{"users":{"ana":{"tests":7}}}'])(
  'the damaged record %s reads as no progress, and a run mends it',
  text => {
    const st = storeWith()
    st.setItem(PROGRESS_KEY, text)
    expect(gameOf(st)).toEqual(fresh)
    expect(recordRun(st, 'ana', 'C01', 1, pass).ok).toBe(true)
    expect(gameOf(st)).toMatchObject({ highest_unlocked: 2, plays: 1 })
  },
)

// The runs build on each other in one store, so their order matters.
test('a passed level opens the next one', () => {
  const st = storeWith()
  expect(recordRun(st, 'ana', 'C01', 1, fail, NOW)).toMatchObject({
    ok: true,
    unlocked: false,
    mastered_now: false,
    level_state: { runs: 1, passes: 0, remaining: 1, mastered: false },
    progress: { best: { 1: { passed: false } }, levels: { 1: { fails: 1, last_errors: 2 } } },
  })
  expect(recordRun(st, 'ana', 'C01', 1, pass, NOW)).toEqual({
    ok: true,
    unlocked: true,
    mastered_now: true,
    level_state: {
      runs: 2,
      passes: 1,
      streak: 1,
      required: 1,
      consecutive: false,
      mastered: true,
      remaining: 0,
    },
    progress: {
      highest_unlocked: 2,
      current_level: 2,
      completed: [1],
      plays: 2,
      levels: { 1: { runs: 2, passes: 1, streak: 1, fails: 1, last_errors: 1 } },
      best: { 1: { passed: true, metrics: pass.metrics } },
      last: { level: 1, passed: true, mastered: true, at: NOW.toISOString() },
    },
  })
  // A later failure takes nothing away, but the game offers the failed level again.
  expect(recordRun(st, 'ana', 'C01', 1, fail)).toMatchObject({
    unlocked: false,
    level_state: { mastered: true, streak: 0 },
    progress: { current_level: 1, highest_unlocked: 2, best: { 1: { passed: true } } },
  })
  // Level 2 is open already, so passing level 1 again opens nothing and only moves the offer back
  // to level 2.
  expect(recordRun(st, 'ana', 'C01', 1, pass)).toMatchObject({
    unlocked: false,
    progress: { current_level: 2 },
  })
  expect(levelState(loadProgress(st, 'ana').user, 'C01', 2)).toMatchObject({ runs: 0, remaining: 1 })
})

test('the last level opens nothing', () => {
  // Nine mastered levels, out of order, make level 10 reachable; the result must come back sorted
  // by number.
  const st = storeWith({ highest_unlocked: 10, completed: [9, 1, 2, 3, 4, 5, 6, 7, 8] })
  expect(recordRun(st, 'ana', 'C01', 10, pass)).toMatchObject({
    unlocked: false,
    mastered_now: true,
    progress: { highest_unlocked: 10, current_level: 10, completed: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] },
  })
})

test('levels that are not open change nothing', () => {
  const st = storeWith({ highest_unlocked: 2, completed: [1] })
  const before = st.getItem(PROGRESS_KEY)
  const { user } = loadProgress(st, 'ana')
  // In turn: above the open levels, below the first, not whole, not one of these games, and a name
  // that every plain object inherits.
  for (const [id, level] of [
    ['C01', 3],
    ['C01', 0],
    ['C01', 1.5],
    ['C05', 1],
    ['constructor', 1],
  ] as const) {
    expect(canPlay(user, id, level)).toBe(false)
    expect(recordRun(st, 'ana', id, level, pass)).toEqual({ ok: false, reason: 'locked' })
  }
  // Shows that the refusals above do not come from a person for whom everything is locked.
  expect(canPlay(user, 'C01', 2)).toBe(true)
  expect(st.getItem(PROGRESS_KEY)).toBe(before)
})

test('other people and unknown games stay as they are', () => {
  const st = storeWith()
  const ben = { tests: { C01: { plays: 3 } }, note: 'x' }
  // The entry of ben lacks most fields and must stay so: only the person who played is repaired.
  // The unknown game C99 survives as well, while v rises from 1 to 2.
  st.put({ [PROGRESS_KEY]: { v: 1, users: { ben, ana: { tests: { C99: { level: 4 } } } } } })
  recordRun(st, 'ana', 'C03', 1, pass)
  expect(st.read(PROGRESS_KEY)).toMatchObject({ v: 2, users: { ben, ana: { tests: { C99: { level: 4 } } } } })
})

test('a full store refuses the progress, but the run is shown', () => {
  const st = storeWith()
  st.refuse = () => true
  expect(recordRun(st, 'ana', 'C01', 1, pass)).toMatchObject({
    ok: false,
    unlocked: true,
    progress: { plays: 1 },
  })
  // The returned progress existed in memory only, so a new load finds nothing.
  expect(gameOf(st)).toEqual(fresh)
  expect(nextAttempt(st, 'ana', 'C01').attempt_no).toBe(1)
})

test('the first two attempts of a person at a test are research data', () => {
  const st = storeWith()
  // Neither 2.5 nor a text is a usable count, so both tests start again at 1, and the 9 of ben
  // stays.
  st.put({ [ATTEMPTS_KEY]: { ben: { C01: 9 }, ana: { C05: 2.5, C08: 'many' } } })
  const attempts = [1, 2, 3].map(() => nextAttempt(st, 'ana', 'C01'))
  expect(attempts).toEqual([
    { attempt_no: 1, research_eligible: true, data_use: 'research' },
    { attempt_no: 2, research_eligible: true, data_use: 'research' },
    { attempt_no: 3, research_eligible: false, data_use: 'practice' },
  ])
  expect([nextAttempt(st, 'ana', 'C05').attempt_no, nextAttempt(st, 'ana', 'C08').attempt_no]).toEqual([1, 1])
  expect(st.read(ATTEMPTS_KEY)).toEqual({ ben: { C01: 9 }, ana: { C01: 3, C05: 1, C08: 1 } })
})
