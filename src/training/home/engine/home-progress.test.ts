import { describe, expect, test } from 'vitest'
import { sum } from '../../../lib/number.ts'
import type { LevelKey } from '../../engine/levels.ts'
import type { Region } from '../../engine/regions.ts'
import { GOALS } from '../data/goals.ts'
import { TPEngine } from './home-engine.ts'
import type { HomeRecord, TestRecord } from './progress-record.ts'
import { NOW, record, TEST } from './sample-records.fixture.ts'

describe('after a break', () => {
  /** Trained on `day`; opens the app so many days later. */
  const opened = (day: number, days: number) => {
    const prog = record({}, { lastDoneDay: day, lastSessionDate: '2026-05-03T20:30:00' })
    const open = (later: number) => {
      const now = new Date(2026, 4, 3 + later, 11, 30).toISOString()
      return TPEngine.resolveCurrentDay(prog, now)
    }
    return { ...open(days), prog, open }
  }
  test.each([
    [6, 1, 7, null],
    [6, 4, 9, null],
    [6, 6, 6, 'پس از ۳ روز وقفه؛ روز ۶ یک بار دیگر تکرار می‌شود.'],
    [13, 11, 11, 'به دلیل ۸ روز وقفه در تمرین، از ابتدای مرحله «تقویت» (روز ۱۱) ادامه می‌دهیم.'],
    [30, 40, 30, null],
  ])('trained day %i, %i days later: day %i', (trained, later, day, notice) => {
    const { open, ...first } = opened(trained, later)
    expect([first.day, first.notice]).toEqual([day, notice])
    expect(open(later)).toEqual({ day, notice: null })
  })

  test('rest days are charged once, however often the calendar is drawn', () => {
    const { open, prog } = opened(6, 2)
    const drawn = [2, 3, 3, 4, 4, 5, 5].map(later => open(later).day)
    expect(drawn).toEqual([8, 9, 9, 9, 9, 9, 9])
    expect(prog.gapHandledFor).toBeNull()
    expect(open(6).day).toBe(opened(6, 6).day)
  })
})

describe('after a session', () => {
  const EASY = { effort: 3, brain: 'easy' } as const
  /** Records sessions on the training days 2, 4, 6 … and gives the rules that acted after each. */
  const play = (prog: HomeRecord, ...sessions: object[]) =>
    sessions.map((answers, i) =>
      TPEngine.recordSession(prog, [2, 4, 6, 9, 11, 13][i]!, answers, NOW)
        .map(note => note.rule)
        .join(' '),
    )
  test.each([
    [{}, [EASY, EASY, EASY], ['', 'R2b R3', ''], { doseFactor: 1.1, cogOffset: 1 }],
    [{ doseFactor: 1.3 }, [EASY, EASY], ['', 'R3'], { doseFactor: 1.3, suggestRound2: true }],
    [
      { doseFactor: 1.3, cogOffset: 2 },
      [EASY, EASY, EASY],
      ['', '', ''],
      { suggestRound2: false, adjustFrom: 2 },
    ],
    [{ doseFactor: 0.55 }, [EASY, EASY], ['', 'R2b R3'], { doseFactor: 0.61 }],
    [{}, [{ effort: 8 }, { effort: 9 }], ['', 'R2'], { doseFactor: 0.85, adjustFrom: 2 }],
    [{}, [{ effort: 2, complete: false }], ['R2'], { doseFactor: 0.85 }],
    // Nobody is told that less will come when there is no less.
    [
      { doseFactor: 0.52 },
      [{ effort: 8 }, { effort: 8 }, { effort: 8 }, { effort: 8 }],
      ['', 'R2', '', ''],
      { doseFactor: 0.5 },
    ],
    [{ cogOffset: -2 }, [{ brain: 'hard' }, { brain: 'hard' }], ['', ''], { cogOffset: -2, adjustFrom: 0 }],
    [{}, [{ fun: 2 }, { fun: 1 }], ['', 'R7'], { swapNext: true }],
    [
      {},
      [{ pain: ['knee'] }, { pain: ['knee'] }],
      ['R1', 'R1'],
      { removedRegions: ['knee'], excludedRegions: ['knee'] },
    ],
    [
      {},
      [{ pain: ['knee'] }, {}, { pain: ['knee'] }],
      ['R1', '', ''],
      { removedRegions: [], painStreak: { knee: 1 } },
    ],
  ] as [Partial<HomeRecord>, object[], string[], object][])(
    '%j, then %j: %j',
    (before, sessions, rules, result) => {
      const prog = record({}, before)
      expect(play(prog, ...sessions)).toEqual(rules)
      expect(prog).toMatchObject(result)
    },
  )

  test.each(GOALS.map(({ fa }) => fa))('the next session keeps the word that was given: %s', goal => {
    /** Seconds of effort. */
    const work = (prog: HomeRecord, day: number) => {
      const { main, finisher } = TPEngine.buildSession(day, prog)
      return sum([...main, ...finisher].map(TPEngine.itemSeconds))
    }
    for (const [day, next] of [
      [4, 6],
      [11, 13],
      [20, 23],
    ] as const) {
      const made = () => record({ goals: [goal] }, { tests: { d1: TEST, d30: null } })
      const [hard, easy, planned] = [made(), made(), work(made(), next)]
      TPEngine.recordSession(hard, day, { complete: false }, NOW)
      expect(work(hard, next)).toBeLessThan(planned)
      for (const done of [2, day]) TPEngine.recordSession(easy, done, EASY, NOW)
      expect(work(easy, next)).toBeGreaterThan(planned)
    }
  })

  test('easy sessions bring more of the same, no harder exercise', () => {
    const man = record({ age: 66 }, { tests: { d1: { ...TEST, T1: 10 }, d30: null } })
    const exercises = () => TPEngine.buildSession(16, man).main.map(({ exercise }) => exercise)
    const before = exercises()
    for (const day of [11, 13]) TPEngine.recordSession(man, day, EASY, NOW)
    expect(man.doseFactor).toBe(1.1)
    expect(exercises()).toEqual(before)
  })

  test.each([
    ['a sore knee', 'beginner', ['knee']],
    ['a sore knee beside a hip that hurt twice', 'beginner', ['knee', 'hip', 'hip']],
    ['a knee that hurt twice, without its jumps,', 'advanced', ['knee', 'knee']],
  ] as [string, LevelKey, Region[]][])('%s asks for no more rounds', (_, level, pains) => {
    const woman = () =>
      record({ age: 31, sex: 'girl', goals: ['cardio'] }, { level, tests: { d1: TEST, d30: null } })
    const [before, after] = [woman(), woman()]
    for (const [i, region] of pains.entries())
      TPEngine.recordSession(after, [2, 4, 6][i]!, { pain: [region] }, NOW)
    for (const day of [9, 11, 13, 16, 18, 20, 23, 25, 27]) {
      const rounds = [after, before].map(prog => TPEngine.buildSession(day, prog).rounds)
      expect(rounds[0], `day ${day}`).toBeLessThanOrEqual(rounds[1]!)
    }
  })

  test('the first day is a test: ending it early changes nothing', () => {
    expect(TPEngine.recordSession(record(), 1, { complete: false }, NOW)).toEqual([])
  })
})

describe('the end of a level', () => {
  const PASSED: TestRecord = { T1: 25, T2: 12, T2variant: 'full', T3: 65, T4: [30, 30] }
  /** Trained on so many days, with these efforts at the end. */
  const finished = (
    days: number,
    efforts: (number | null)[] = [5, 5, 5],
    changes: Partial<HomeRecord> = {},
  ) => {
    const prog = record({}, { formChecklist: true })
    const dates = [2, 4, 6, 9, 11, 13, 16, 18, 20, 23, 25, 27].slice(0, days)
    for (const [i, day] of dates.entries()) {
      const effort = efforts[i - days + efforts.length] ?? (i < days - efforts.length ? 5 : null)
      TPEngine.recordSession(prog, day, { effort }, NOW)
    }
    return Object.assign(prog, { tests: { d1: TEST, d30: PASSED }, lastDoneDay: 30 }, changes)
  }
  test.each([
    [finished(10), false, []],
    [finished(9), true, ['جلسه‌های انجام‌شده: ۹ از ۱۲.']],
    [finished(12, [8, 7, 7]), true, ['جلسه‌های پایانی برای شما سخت بود (میانگین سختی ۷.۳ از ۱۰).']],
    [finished(12, [8, 7, null]), false, []],
    [finished(12, [5], { formChecklist: false }), false, [expect.stringContaining('اسکوات با پاشنه ثابت')]],
    [
      finished(12, [5], { tests: { d1: TEST, d30: { ...PASSED, T2variant: 'wall' } } }),
      true,
      [expect.stringContaining('(نوع شنای آزمون مناسب نبود)')],
    ],
  ])('case %#: hard is %s', (prog, hard, notes) => {
    expect(TPEngine.checkUnlock(prog)).toMatchObject({ ok: true, hard, notes, reasons: [] })
    expect(TPEngine.startLevel(prog, 'intermediate', NOW)).toBe(true)
    expect(prog).toMatchObject({
      easedStart: hard,
      doseFactor: hard ? 0.8 : 1,
      sessions: [],
      tests: { d1: null },
    })
    expect(prog.archive!.beginner!.lastDoneDay).toBe(30)
  })

  test('after a hard level the next one begins with familiar exercises', () => {
    const prog = finished(9)
    TPEngine.startLevel(prog, 'intermediate', NOW)
    prog.tests.d1 = { ...TEST, T1: 16 }
    const begin = (doseFactor: number) =>
      TPEngine.buildSession(2, { ...prog, doseFactor })
        .main.slice(0, 3)
        .map(({ exercise }) => exercise)
    expect([begin(1), begin(prog.doseFactor)]).toEqual([
      ['M26', 'M06', 'M27'],
      ['M01', 'M06', 'M02'],
    ])
  })

  test('without the final test nothing opens', () => {
    const prog = finished(3, [5], { tests: { d1: TEST, d30: null } })
    expect(TPEngine.checkUnlock(prog)).toMatchObject({
      ok: false,
      hard: false,
      total: 12,
      need: 10,
      nTrain: 3,
    })
    expect(TPEngine.continueCycle(prog, NOW)).toBe(false)
    expect(TPEngine.startLevel(prog, 'toString' as 'advanced', NOW)).toBe(false)
  })

  test('the last level goes on in cycles with a light last week', () => {
    const prog = finished(12, [5], { level: 'advanced', cogOffset: 1 })
    expect(TPEngine.canContinue(prog)).toBe(true)
    expect(TPEngine.startLevel(prog, 'advanced', NOW)).toBe(true)
    expect(prog).toMatchObject({
      cycle: 2,
      cogOffset: 1,
      cycles: [{ cycle: 1, hard: false, level: 'advanced' }],
    })
    expect([22, 23, 29, 30].map(day => TPEngine.isLightWeek(day, prog))).toEqual([false, true, true, false])
    expect(TPEngine.buildSession(23, prog)).toMatchObject({ lightWeek: true })
  })

  test('the last two weeks once more', () => {
    const prog = TPEngine.repeatLastWeeks(finished(12, [5], { unlockedNext: true }))
    expect([TPEngine.nextDay(prog), prog.doneDays[16], prog.doneDays[18]]).toEqual([17, 'done', undefined])
    expect(prog).toMatchObject({ unlockedNext: false, tests: { d1: TEST, d30: null } })
  })
})

describe('tests', () => {
  const RAW: TestRecord = { helper: true, T1: 20, T5last: 55, T6squat: 16, T6last: 68, T6err: 1 }
  test.each([
    [RAW, 'D', { T5: 15, T6correct: 9, DTE_m: -20, DTE_c: -40, dteReliable: true }],
    [{ ...RAW, T1: 16, T6squat: 14 }, null, { DTE_m: -12 }],
    [
      { ...RAW, helper: false },
      'D',
      { T5: 15, T6correct: null, DTE_m: null, DTE_c: null, dteReliable: false },
    ],
    [{ helper: true, T5last: 38, T6last: 36 }, 'B', { T5: 11, T6correct: 12 }],
    [{ T5last: 120 }, 'D', { T5: 0 }],
  ] as [TestRecord, string | null, object][])('%j in band %s', (raw, band, expected) => {
    expect(TPEngine.scoreTests(raw, band)).toMatchObject({ ...raw, ...expected })
  })

  test('what has changed', () => {
    const first = { ...TEST, DTE_m: -20, DTE_c: -40 }
    const { rows, pattern } = TPEngine.compareTests(first, {
      ...first,
      T1: 24,
      T4: [30, 25],
      DTE_m: -10,
      DTE_c: -46,
    })
    expect(rows.map(row => `${row.id} ${row.diff}`)).toEqual(['T1 4', 'T2 0', 'T3 0', 'T5 null', 'T4 7.5'])
    expect(pattern).toContain('عملکرد حرکتی بهبود یافته')
    // What hurts too much to be tested has not got worse.
    const skipped = TPEngine.compareTests(TEST, { ...TEST, T1: null, T4: [null, null] })
    expect(skipped.rows.filter(row => row.d30 === null).map(row => row.id)).toEqual(['T1', 'T5', 'T4'])
    expect(TPEngine.compareTests(TEST, null)).toMatchObject({
      pattern: null,
      rows: [{ d1: 20, d30: null, diff: null }, {}, {}, {}, {}],
    })
  })
})
