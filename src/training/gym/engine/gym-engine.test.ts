import { describe, expect, test } from 'vitest'
import { SPORTS } from '../../../scoring/sports.ts'
import { CUES } from '../data/cues.ts'
import { EX, type Exercise } from '../data/exercises.ts'
import { MACHINE_FIRST } from '../data/patterns.ts'
import { prescribe, repsFor, restFor, rirFor, setsFor } from './dosing.ts'
import { candidates, eqOk, pickFor } from './exercise-choice.ts'
import { GymEngine } from './gym-engine.ts'
import type { GymIntake } from './intake.ts'
import type { GymRecord } from './progress-record.ts'
import { flagged, NOW, record } from './sample-records.fixture.ts'

const advanced = { level: 'advanced' } as const
const intermediate = { level: 'intermediate' } as const

test('the tables are whole', () => {
  const sizes = [EX, GymEngine.PAT, MACHINE_FIRST, GymEngine.TPL].map(table => Object.keys(table).length)
  expect(sizes).toEqual([69, 26, 7, 10])
  const rows = Object.values(EX)
  expect([0, 1, 2].map(level => rows.filter(({ lvl }) => lvl === level).length)).toEqual([51, 17, 1])
  const possible = (['full', 'basic', 'home'] as const).map(
    access => rows.filter(ex => eqOk(ex, record({ access }))).length,
  )
  expect(possible).toEqual([69, 55, 44])
  for (const table of [GymEngine.REPS, GymEngine.RIR, GymEngine.REST, GymEngine.VOLUME])
    expect(Object.keys(table)).toEqual(GymEngine.GOALS.map(({ key }) => key))
})

test('every exercise has one to three sentences of advice', () => {
  for (const [id, cue] of Object.entries(CUES)) {
    const sentences = cue.split(/[.؛]/).filter(part => part.trim())
    expect([id, cue.endsWith('.'), sentences.length <= 4]).toEqual([id, true, true])
    expect(cue.match(/\./g)!.length, id).toBeLessThanOrEqual(3)
  }
  expect(new Set(Object.values(CUES)).size).toBe(69)
})

describe('answers of the intake', () => {
  test.each([
    [
      {},
      {
        age: 25,
        bandId: 'AD',
        sex: 'boy',
        goals: ['health'],
        days: 3,
        minutes: null,
        access: 'full',
        trainingAge: 'none',
        recent: true,
        liftSkill: 'none',
        fitness: 'mid',
        coach: false,
        bodyKg: null,
        heightCm: null,
        lowImpact: false,
        sport: null,
      },
    ],
    [{ daysPerWeek: 7 }, { days: 6 }],
    [{ daysPerWeek: 1 }, { days: 2 }],
    [
      { daysPerWeek: 5, age: 12 },
      { days: 3, bandId: 'Y1' },
    ],
    [{ daysPerWeek: 5, age: 15 }, { days: 4 }],
    [{ daysPerWeek: 6, age: 70 }, { days: 5 }],
    [{ goals: ['power', 'muscle', 'strength'] }, { goals: ['power', 'muscle'] }],
    [{ goals: ['قدرت بیشینه', 'toString', 'strength'] }, { goals: ['strength'] }],
    [{ minutes: '۴۵' }, { minutes: 45 }],
    [{ minutes: 'auto' }, { minutes: null }],
    [{ access: 'toString' }, { access: 'full' }],
    [{ age: 8 }, { age: 8, bandId: 'Y1' }],
  ] as [GymIntake, object][])('%j', (intake, expected) => {
    expect(GymEngine.configFromIntake(intake)).toMatchObject(expected)
  })

  test('ages', () => {
    const ids = [undefined, 9, 10, 13, 14, 16, 17, 18, 49, 50, 64, 65, 99].map(
      age => GymEngine.ageBand(age)?.id,
    )
    expect(ids.join(' ')).toBe('  Y1 Y1 Y2 Y3 Y3 AD AD MA MA OA OA')
    const growing = (sex: string) => [10, 11, 12, 13, 14, 15, 16].filter(a => GymEngine.growthWindow(a, sex))
    expect([growing('girl'), growing('boy')]).toEqual([
      [11, 12, 13],
      [13, 14, 15],
    ])
  })

  const PREGNANT = { sex: 'girl', health: { h_pregnant: true } }
  test.each([
    [{ ...PREGNANT, age: 17 }, 'green', []],
    [{ ...PREGNANT, age: 18 }, 'red', ['آیا باردار هستید یا در ۶ ماه گذشته زایمان کرده‌اید']],
    [
      { age: 30, health: { h_meds: true, h_doctor: true } },
      'red',
      ['آیا پزشک توصیه کرده است فعالیت بدنی خود را محدود کنید یا فقط زیر نظر پزشک ورزش کنید'],
    ],
    [{ age: 30, injuries: ['زانو', 'shoulder', 'toString'] }, 'amber', ['آسیب یا درد اخیر در زانو، شانه']],
    [{ age: 30, injuries: ['لگن و ران'] }, 'amber', ['آسیب یا درد اخیر در لگن/ران']],
  ] as [GymIntake, string, string[]][])('screening of %j: %s', (intake, status, reasons) => {
    expect(GymEngine.evaluateSafety(intake)).toMatchObject({ status, reasons, cleared: status !== 'red' })
    expect(GymEngine.isLocked(GymEngine.newProgress({ ...intake, age: 30 }, NOW))).toBe(
      status === 'red' || intake.age === 17,
    )
  })

  test('who has to be asked before the first session', () => {
    const ticks = [15, 16, 18].map(age => {
      const { guardianOk, supervisedOk } = record({ age }).safety
      return [guardianOk, supervisedOk]
    })
    expect(ticks).toEqual([
      [false, false],
      [false, true],
      [true, true],
    ])
    const adult = record()
    expect([
      GymEngine.isLocked(adult),
      GymEngine.isLocked(GymEngine.stop(adult)),
      GymEngine.isLocked(),
    ]).toEqual([false, true, true])
  })

  const VETERAN: GymIntake = { trainingAge: 'gt2y', fitnessSelf: 'vgood' }
  test.each([
    [{ ...VETERAN, age: 12 }, 'intermediate', 2],
    [{ ...VETERAN, age: 30 }, 'advanced', 1],
    [{ ...VETERAN, age: 30, recentTraining: false }, 'intermediate', 2],
    [{ ...VETERAN, age: 30, fitnessSelf: 'mid' }, 'intermediate', 1],
    [{ trainingAge: '6m2y', age: 30, recentTraining: false }, 'beginner', 2],
    [{ age: 30, recentTraining: false }, 'beginner', 1],
  ] as [GymIntake, string, number][])('%j starts as %s', (intake, level, reasons) => {
    const advice = GymEngine.recommendLevel(intake)
    expect([advice.level, advice.reasons.length]).toEqual([level, reasons])
  })

  test('a level above the age is refused', () => {
    const teen = record({ age: 15 })
    expect(GymEngine.placeLevel(teen, 'advanced', NOW)).toBe(false)
    expect([teen.level, teen.placedAt]).toEqual(['beginner', undefined])
    expect(GymEngine.placeLevel(teen, 'intermediate', NOW)).toBe(true)
  })
})

describe('calendar', () => {
  const kinds = (intake: GymIntake, changes: Partial<GymRecord> = {}) => {
    const made = record(intake, changes)
    const days = (kind: string) =>
      Array.from({ length: 32 }, (_, day) => day).filter(day => GymEngine.dayKind(day, made) === kind)
    return { train: days('train'), cardio: days('cardio'), test: days('test') }
  }
  test.each([
    [{ daysPerWeek: 3 }, {}, [2, 4, 6, 9, 11, 13, 16, 18, 20, 23, 25, 27], []],
    [{ daysPerWeek: 2 }, {}, [2, 5, 9, 12, 16, 19, 23, 26], []],
    [{ daysPerWeek: 6 }, {}, 16, [4, 7, 11, 14, 18, 21, 25, 28]],
    [{ daysPerWeek: 6 }, intermediate, 20, [5, 12, 19, 26]],
    [{ daysPerWeek: 5, age: 70 }, {}, 12, [3, 5, 10, 12, 17, 19, 24, 26]],
    [{ daysPerWeek: 6 }, advanced, 24, []],
  ])('%j %j', (intake, changes, train, cardio) => {
    const days = kinds(intake, changes)
    expect(typeof train === 'number' ? days.train.length : days.train).toEqual(train)
    expect([days.cardio, days.test]).toEqual([cardio, [1, 30]])
  })

  test('templates and heavy days in turn', () => {
    const first = (made: GymRecord) =>
      [1, 2, 3, 4].map(k => Object.values(GymEngine.sessionType(k, made)).join(' '))
    expect(first(record())).toEqual(['FB_A M', 'FB_B M', 'FB_A M', 'FB_B M'])
    expect(first(record({}, intermediate))).toEqual(['FB_A H', 'FB_B M', 'FB_C L', 'FB_A H'])
    expect(first(record({ goals: ['health'] }, intermediate))).toEqual([
      'FB_A M',
      'FB_B M',
      'FB_C M',
      'FB_A M',
    ])
  })
})

describe('choice of exercises', () => {
  const picks = (made: GymRecord, role: 'main' | 'acc', variant: number, ...pats: string[]) =>
    pats.map(pat => pickFor(pat as 'squat', made, [], variant, role)).join(' ')
  const MAIN = ['squat', 'hinge', 'h_push', 'h_pull', 'v_pull', 'incl_push', 'v_push']
  const skilled: GymIntake = { liftSkill: 'good' }
  test.each([
    ['a beginner', record(), 'main', 0, MAIN, 'G02 G11 G22 G33 G39 G23 G29'],
    ['every other week', record(), 'acc', 1, ['squat', 'hinge', 'h_push'], 'G03 G13 G21'],
    [
      'from 65 on machines',
      record({ age: 65 }),
      'main',
      0,
      ['squat', 'hinge', 'v_push', 'lunge'],
      'G03 G13 G30 G08',
    ],
    ['a boy of 14', record({ ...skilled, age: 14 }, intermediate), 'main', 0, ['squat'], 'G03'],
    ['a boy of 16', record({ ...skilled, age: 16 }, intermediate), 'main', 0, ['squat'], 'G01'],
    ['a girl of 14', record({ ...skilled, age: 14, sex: 'girl' }, intermediate), 'main', 0, ['squat'], 'G01'],
    [
      'a gym at home',
      record({ access: 'home' }),
      'acc',
      0,
      ['knee_ext', 'dip', 'v_pull', 'core_rot', 'power_lo', 'power_up', 'power_rot', 'fly', 'knee_flex'],
      '       G23 G11',
    ],
    [
      'a bad knee',
      record({ injuries: ['زانو'] }),
      'acc',
      0,
      ['squat', 'lunge', 'knee_ext', 'knee_flex'],
      '   G11',
    ],
    ['no jumping', record({ noJumping: true }, intermediate), 'main', 0, ['power_lo'], 'G17'],
    ['an advanced main lift', record({}, advanced), 'main', 0, ['hinge'], 'G12'],
    ['spared as an accessory', record({}, advanced), 'acc', 0, ['hinge'], 'G10'],
    ['and every other week', record({}, advanced), 'acc', 1, ['hinge'], 'G11'],
  ] as const)('%s', (_, made, role, variant, pats, expected) => {
    expect(picks(made, role, variant, ...pats)).toBe(expected)
  })

  test.each([
    [1, 'G32 G31', 'G43 G44'],
    [2, 'G31 G32', 'G44 G42'],
    [3, 'G32 G31', 'G42 G43'],
  ])('accessories of cycle %i', (cycle, lateral, biceps) => {
    const made = record({}, { ...advanced, cycle })
    const both = (pat: string) => [0, 1].map(variant => picks(made, 'acc', variant, pat)).join(' ')
    expect([both('lat_raise'), both('biceps')]).toEqual([lateral, biceps])
    expect(picks(made, 'main', 1, 'squat', 'h_push')).toBe('G01 G20')
  })

  test('a permanent swap holds where it can', () => {
    const made = record({}, { swaps: { G02: 'G03' } })
    expect([pickFor('squat', made, [], 0, 'main'), pickFor('squat', made, ['G03'], 0, 'main')]).toEqual([
      'G03',
      'G02',
    ])
    GymEngine.setSwap(made, 'G02', 'G99' as 'G03')
    expect(made.swaps).toEqual({})
  })

  test('alternatives', () => {
    expect(GymEngine.alternatives('G01', record())).toEqual(['G05', 'G03', 'G02'])
    expect(GymEngine.alternatives('toString' as 'G01', record())).toEqual([])
    expect(candidates('balance', record())).toEqual(['G58'])
  })
})

describe('loads', () => {
  test.each([
    [0, 1],
    [2, 0.9667],
    [7, 0.84],
    [10, 0.78],
    [29, 0.4],
    [31, 0.36],
    [34, 0.3],
    [90, 0.3],
  ])('%i repetitions until nothing more goes: %d', (n, share) => {
    expect(GymEngine.pctForRF(n)).toBeCloseTo(share, 4)
  })
  test('the other way round', () => {
    const counts = [1.1, 1, 0.85, 0.75, 0.4, 0.3].map(GymEngine.rfForPct)
    for (const [i, n] of [-2, 1, 6.5, 11.5, 29, 29].entries()) expect(counts[i]).toBeCloseTo(n)
  })
  test('what a set says about the maximum', () => {
    expect(GymEngine.e1rm(100, 5, 2)).toBeCloseTo(119.05, 2)
    expect(GymEngine.e1rm(100, 5)).toBeCloseTo(119.05, 2)
    expect(GymEngine.e1rm(78, 5, 9)).toBeCloseTo(100)
    expect([GymEngine.e1rm(0, 5, 2), GymEngine.e1rm(50, 0, 2), GymEngine.e1rm(undefined, 5)]).toEqual([
      null,
      null,
      null,
    ])
  })
  test.each([
    ['bb', [21.2, 21.3, 5], [20, 22.5, 20]],
    ['db2', [11, 8.6, 0.2, 12.9], [12, 9, 1, 12]],
    ['mach', [22, 17.5, 2, 22.5], [20, 17.5, 5, 25]],
    ['cable', [1.2, 11.3], [2.5, 12.5]],
    ['kb', [14, 36, 1, 90], [12, 32, 4, 40]],
    ['mb', [12, 1, 4.5], [10, 2, 5]],
    ['bwplus', [10, Number.NaN], [null, null]],
  ])('%s: %j becomes %j', (load, wanted, expected) => {
    expect(wanted.map(kg => GymEngine.roundLoad(kg, { load } as Exercise))).toEqual(expected)
  })
  test('rests in words', () => {
    expect([150, 210, 180, 105, 90].map(GymEngine.restFa)).toEqual([
      '۲٫۵ دقیقه',
      '۳٫۵ دقیقه',
      '۳ دقیقه',
      '۲ دقیقه',
      '۹۰ ثانیه',
    ])
  })
})

describe('doses', () => {
  const goal = (...goals: string[]) => ({ goals })
  const RUNNER = { id: 'SP-017', name: 'دو', family: 'استقامتی چرخه‌ای' }
  test.each([
    ['a child lifts no fewer than 8', record({ ...goal('strength'), age: 12 }), 'main', 'M', 'G02', [8, 10]],
    ['the heavy week', record(goal('strength'), { ...advanced, _week: 3 }), 'main', 'H', 'G01', [2, 4]],
    [
      'the heavy week, moderate day',
      record(goal('strength'), { ...advanced, _week: 3 }),
      'main',
      'M',
      'G01',
      [2, 4],
    ],
    ['a light day for endurance', record(goal('endurance'), intermediate), 'main', 'L', 'G01', [20, 20]],
    ['the first week for endurance', record(goal('endurance'), advanced), 'acc', 'M', 'G42', [17, 20]],
    [
      'a second goal of strength',
      record(goal('muscle', 'strength'), intermediate),
      'main',
      'H',
      'G01',
      [3, 5],
    ],
    ['strength for a runner', record({ ...goal('strength'), sport: RUNNER }), 'main', 'M', 'G02', [4, 6]],
    ['but not for the arms', record({ ...goal('strength'), sport: RUNNER }), 'main', 'M', 'G22', [6, 8]],
    ['single joints', record(goal('strength'), intermediate), 'sec', 'M', 'G42', [8, 10]],
    ['throwing from 65', record({ age: 70 }), 'main', 'M', 'G54', [6, 10]],
    ['throwing', record({}, advanced), 'main', 'L', 'G54', [3, 5]],
  ] as const)('%s', (_, made, role, dup, id, expected) => {
    expect(repsFor(role, made, dup, EX[id])).toEqual(expected)
  })

  test.each([
    ['the first week', record({}, { _week: 1 }), 'main', 'M', 'G02', 4],
    ['later', record({}, { _week: 2 }), 'main', 'M', 'G02', 3],
    ['a light day', record({}, { ...intermediate, _week: 2 }), 'main', 'L', 'G01', 1],
    ['at 16 never below 2', record({ age: 16 }, { ...intermediate, _week: 2 }), 'main', 'L', 'G01', 2],
    ['the heavy week, one joint', record({}, { ...advanced, _week: 3 }), 'acc', 'M', 'G42', 0],
    ['the heavy week, several', record({}, { ...advanced, _week: 3 }), 'acc', 'M', 'G21', 1],
    ['after hard sessions', flagged({ deload: 2 }, {}, { ...intermediate, _week: 2 }), 'main', 'M', 'G01', 3],
    ['throwing', flagged({ deload: 2 }, { age: 12 }), 'acc', 'M', 'G54', 4],
  ] as const)('reserve: %s', (_, made, role, dup, id, expected) => {
    expect(rirFor(role, made, EX[id], dup)).toBe(expected)
  })

  test.each([
    ['strength at 12', record({ ...goal('strength'), age: 12 }, intermediate), 3],
    ['strength', record(goal('strength'), intermediate), 5],
    ['health', record(goal('health'), intermediate), 3],
    ['the first week', record(), 2],
  ])('sets: %s', (_, made, sets) => {
    expect(setsFor('main', made, EX.G02)).toBe(sets)
  })

  test.each([
    ['strength', record(goal('strength'), intermediate), 210],
    ['strength for a beginner', record(goal('strength')), 180],
    ['and for one of 70', record({ ...goal('strength'), age: 70 }), 180],
    ['endurance at 70', record({ ...goal('endurance'), age: 70 }), 90],
  ])('rest: %s', (_, made, seconds) => {
    expect(restFor('main', made, EX.G02)).toBe(seconds)
  })

  const known = (e1rm: number, lastKg: number) => ({ e1rm, lastKg, hist: [] })
  test('a load with its warm-up', () => {
    const made = record({}, { ...intermediate, _week: 2, ex: { G01: known(120, 80) } })
    // 6 to 10 repetitions with 2 in reserve: ten until nothing more goes.
    expect(prescribe('G01', 'main', made, 'M')).toMatchObject({
      reps: [6, 10],
      repsTarget: 8,
      rir: 2,
      kg: 92.5,
      pct: 78,
      loadSrc: 'e1rm',
      ramp: [
        { kg: 37.5, pct: 40, reps: 10 },
        { kg: 55, pct: 60, reps: 6 },
        { kg: 75, pct: 80, reps: 3 },
      ],
    })
    made.flags.holdLoad.G01 = 1
    expect(prescribe('G01', 'main', made, 'M').kg).toBe(80)
    made.ex.G21 = known(40, 21)
    made.flags.holdLoad.G21 = 1
    expect(prescribe('G21', 'acc', made, 'M').kg).toBe(21)
  })

  test('a load that the person chooses', () => {
    const first = prescribe('G02', 'main', record(), 'M')
    expect(first).toMatchObject({
      kg: null,
      loadSrc: 'self',
      ramp: [
        { kg: null, pct: 50 },
        { kg: null, pct: 75 },
      ],
    })
  })

  test('whoever curls a light bar keeps it', () => {
    const made = record({ age: 12 }, { ex: { G43: known(17, 12) } })
    expect(prescribe('G43', 'acc', made, 'M').kg).toBe(12)
    expect(prescribe('G43', 'main', made, 'M').ramp.map(({ kg }) => kg)).toEqual([12, 12])
    made.ex.G43 = known(25, 12)
    expect(prescribe('G43', 'acc', made, 'M').kg).toBe(15)
    made.ex.G43 = known(25, 20)
    expect(prescribe('G43', 'acc', made, 'M').kg).toBe(20)
  })

  test.each([
    [{ sex: 'girl' }, 'G17', 8],
    [{}, 'G17', 12],
    [{ age: 13 }, 'G54', 2],
    [{ age: 70 }, 'G54', 3],
    [{ sex: 'girl' }, 'G54', 4],
    [{}, 'G54', 5],
  ] as const)('%j: %s with %i kg', (intake, id, kg) => {
    expect(prescribe(id, 'main', record(intake), 'M')).toMatchObject({ kg, loadSrc: 'power', ramp: [] })
  })

  test('what is held or carried', () => {
    const seconds = (made: GymRecord) =>
      (['G53', 'G58', 'G48'] as const).map(id => prescribe(id, 'acc', made, 'M').dose)
    expect([record(), record({}, intermediate), record({}, advanced)].map(seconds)).toEqual([
      [30, 20, 30],
      [40, 30, 40],
      [45, 35, 45],
    ])
    const weighted = record({}, { ex: { G40: { addKg: 5, hist: [] } } })
    expect(prescribe('G40', 'sec', weighted, 'M')).toMatchObject({ kg: 5, loadSrc: 'bwplus' })
  })
})

// biome-ignore format: one sport a line
test.each([
  ['SP-001', 'lunge carry', true],
  ['SP-004', 'carry core_ar', false],
  ['SP-005', 'power_rot power_lo', false],
  ['SP-006', 'carry lunge', true],
  ['SP-007', 'power_lo lunge', false],
  ['SP-008', 'carry lunge', false],
  ['SP-010', 'carry core_ar', false],
  ['SP-011', 'carry core_ar', false],
  ['SP-012', 'carry lunge', false],
  ['SP-013', 'power_lo', true],
  ['SP-016', 'power_lo', false],
  ['SP-017', '', true],
  ['SP-018', 'power_lo', false],
  ['SP-019', 'power_rot carry', false],
  ['SP-020', 'lunge power_lo', false],
  ['SP-025', 'lunge', false],
  ['SP-028', 'lunge carry', false],
  ['SP-030', 'rear carry', true],
  ['SP-031', 'rear power_rot', false],
  ['SP-032', 'lunge power_lo', true],
  ['SP-033', 'lunge power_lo', true],
  ['SP-036', 'carry', true],
  ['SP-037', 'carry lunge', false],
  ['SP-039', 'power_lo core_ar', false],
  ['SP-040', 'carry power_lo', false],
  ['SP-041', 'power_rot carry', false],
  ['SP-042', 'carry lunge', true],
  ['SP-043', 'power_lo lunge', false],
  ['SP-044', 'carry lunge', false],
  ['SP-047', 'lunge power_lo', false],
  ['SP-051', 'carry core_ar', true],
  ['SP-054', 'lunge carry', false],
  ['SP-055', 'power_lo lunge', false],
  ['SP-057', 'carry lunge', true],
])('%s asks for: %s', (id, pats, endurance) => {
  const made = GymEngine.setSport(record(), SPORTS.find(sport => sport.id === id))
  const emphasis = GymEngine.sportEmphasis(made.cfg.sport)
  expect([emphasis.pats.join(' '), emphasis.endurance]).toEqual([pats, endurance])
})

test('every sport of the catalogue has its row, and none asks for nothing', () => {
  expect(SPORTS).toHaveLength(34)
  expect(GymEngine.sportEmphasis(GymEngine.setSport(record(), null).cfg.sport)).toEqual({
    pats: [],
    endurance: false,
  })
})
