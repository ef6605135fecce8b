import { describe, expect, test } from 'vitest'
import { sum } from '../../../lib/number.ts'
import { GymEngine } from './gym-engine.ts'
import type { GymIntake } from './intake.ts'
import type { GymRecord } from './progress-record.ts'
import { flagged, record } from './sample-records.fixture.ts'
import type { LiftItem } from './session/items.ts'
import type { LiftingSession } from './session/session.ts'
import { cleanSupersets, makeSupersets } from './session/supersets.ts'

const intermediate = { level: 'intermediate' } as const
const advanced = { level: 'advanced' } as const
const lifting = (day: number, made: GymRecord) => GymEngine.buildSession(day, made) as LiftingSession
const ids = ({ items }: { items: readonly { id: string }[] }) => items.map(({ id }) => id).join(' ')
const setsBy = (session: LiftingSession, role: string) =>
  session.items.filter(item => item.role === role).map(({ sets }) => sets)
const sport = (...core: string[]) => ({ sport: { id: 'SP-1', name: 'ورزش', core } })

test('every kind of day', () => {
  const made = record({ daysPerWeek: 6 })
  expect(GymEngine.buildSession(8, made)).toMatchObject({ kind: 'rest', items: [], title: 'روز استراحت' })
  expect(GymEngine.buildSession(31, made).kind).toBe('rest')
  const cardio = GymEngine.buildSession(4, made)
  expect(cardio).toMatchObject({
    kind: 'cardio',
    estMin: 28,
    warmup: [],
    items: [{ id: 'G60', minutes: 25 }],
  })
  expect(lifting(2, made)).toMatchObject({
    kind: 'train',
    sessionNo: 1,
    sessions: 16,
    type: 'UP_A',
    dup: null,
  })
  expect(lifting(2, made)).toEqual(lifting(2, made))
  expect(made._week).toBe(1)
})

test.each([
  [{ goals: ['fatloss'] }, 35, 'G61'],
  [{ goals: ['fatloss'], minutes: 30 }, 30, 'G61'],
  [{ noJumping: true }, 25, 'G60'],
  [{ access: 'home' }, 25, 'G64'],
] as [GymIntake, number, string][])('a cardio day with %j: %i minutes of %s', (intake, minutes, id) => {
  const session = GymEngine.buildSession(4, record({ daysPerWeek: 6, ...intake }))
  expect(session).toMatchObject({ items: [{ id, minutes }], estMin: minutes + 3 })
})

describe('what goes into a session', () => {
  const tagged = (session: LiftingSession, tag: string) =>
    session.items.filter(item => item.tag === tag).map(({ id }) => id)

  test.each([
    ['legs first, arms next', { goals: ['power'] }, ['G55', 'G54', 'G55']],
    ['a sport that turns', sport('throw', 'jump'), ['G55', 'G56', 'G55']],
    ['a sport without power', sport('balance'), [undefined, undefined, undefined]],
  ] as [string, GymIntake, string[]][])('power: %s', (_, intake, expected) => {
    const made = record(intake, intermediate)
    expect([2, 4, 6].map(day => tagged(lifting(day, made), 'power')[0])).toEqual(expected)
  })

  test('the first thing that a sport asks for stays when time is short', () => {
    const made = record({ ...sport('swim', 'reaction'), daysPerWeek: 4, minutes: 90 })
    const long = lifting(3, made)
    expect(tagged(long, 'sport')).toEqual(['G49', 'G37'])
    expect(long.items.find(({ id }) => id === 'G49')!.tip).toBe('ویژه ورزش: ثبات تنه در برابر چرخش')
    expect(long.why).toContain('هماهنگ با ورزش: سلامت شانه و پشت بالا، ثبات تنه در برابر چرخش.')
    made.cfg.minutes = 30
    expect(tagged(lifting(3, made), 'sport')).toEqual(['G49'])
  })

  test('from 65 on one lift is fast, and balance stays', () => {
    const made = record({ age: 70, goals: ['health'], daysPerWeek: 5 })
    const leg = (session: LiftingSession) => session.items[0]!
    const first = lifting(2, made)
    expect(first).toMatchObject({ targetMin: 40, warmup: [{ minutes: 7 }, {}, {}, {}] })
    expect(leg(first)).toMatchObject({
      id: 'G03',
      powerTempo: true,
      reps: [6, 10],
      rir: 4,
      rest: 120,
      kg: null,
    })
    expect(tagged(first, 'balance')).toEqual(['G58'])
    // The warm-up follows the halved load.
    made.ex.G03 = { e1rm: 100, lastKg: 60, hist: [] }
    expect(leg(lifting(2, made))).toMatchObject({
      kg: 50,
      pct: 50,
      ramp: [
        { kg: 25, pct: 50, reps: 8 },
        { kg: 40, pct: 75, reps: 5 },
      ],
    })
    expect(lifting(2, record({ age: 70, goals: ['power'] })).items.some(item => item.powerTempo)).toBe(false)
  })

  test('injuries thin a session out, and it says so', () => {
    const hurt = lifting(3, record({ daysPerWeek: 4, injuries: ['زانو', 'کمر', 'لگن/ران'] }))
    expect(hurt.items.filter(({ power }) => !power).length).toBeGreaterThanOrEqual(4)
    expect(hurt.items.filter(({ role }) => role === 'main')).toHaveLength(1)
    expect(hurt.why[0]).toContain('(زانو، کمر، لگن/ران)')
    expect(lifting(3, record({ daysPerWeek: 4 })).why[0]).toMatch(/^هدف: /)
  })

  test('accessories change every other week', () => {
    const made = record({ minutes: 90 })
    const weeks = [2, 9, 16, 23].map(day => lifting(day, made).items.find(({ pat }) => pat === 'hinge')!.id)
    expect(weeks).toEqual(['G11', 'G11', 'G11', 'G11'])
    const split = record({ daysPerWeek: 4, minutes: 90 }, intermediate)
    expect([3, 10, 17, 24].map(day => lifting(day, split).items[1]!.id)).toEqual(['G10', 'G11', 'G10', 'G11'])
  })
})

describe('time', () => {
  test.each([
    [{}, {}, 55],
    [{ goals: ['strength'] }, advanced, 80],
    [{ goals: ['health'], daysPerWeek: 5 }, {}, 40],
    [{ goals: ['health'], age: 70, minutes: 75 }, {}, 60],
    [{ minutes: 20 }, {}, 20],
  ] as [GymIntake, Partial<GymRecord>, number][])('%j %j: %i minutes', (intake, changes, minutes) => {
    expect(GymEngine.targetMinutes(record(intake, changes))).toBe(minutes)
  })

  test('what is hardly too long stays whole, the rest loses its last accessories', () => {
    const made = record({ daysPerWeek: 4 }, intermediate)
    expect(lifting(3, made)).toMatchObject({
      estMin: 63,
      targetMin: 60,
      _ss: false,
      _cut: false,
      timeNote: null,
    })
    const upper = lifting(2, made)
    expect(upper).toMatchObject({ _ss: true, _cut: true, _restCut: false })
    expect(ids(upper)).toBe('G20 G35 G28 G40 G31 G43')
    expect(upper.items.map(({ order }) => order)).toEqual([1, 2, 3, 4, 5, 6])
  })

  test('much too long: fewer exercises and sets, shorter rests', () => {
    const short = lifting(2, record({ goals: ['strength'], minutes: 45 }, advanced))
    expect(short).toMatchObject({ _cut: true, _restCut: true })
    expect(setsBy(short, 'main')).toEqual([2, 2, 2])
    expect(setsBy(short, 'sec')).toHaveLength(1)
    expect(short.items[0]!.rest).toBe(165)
    expect(short.timeNote).toContain('حجم هفتگی چهارسر ران')
  })

  test('longer sessions are no advice for what a sore shoulder keeps out', () => {
    const note = (intake: GymIntake) =>
      lifting(2, record({ goals: ['muscle'], minutes: 45, ...intake }, advanced)).timeNote ?? ''
    const muscles = ['سینه', 'سرشانه'].map(name =>
      [note({}), note({ injuries: ['شانه'] })].map(text => text.includes(name)),
    )
    expect(muscles).toEqual([
      [true, false],
      [true, false],
    ])
  })

  test('no rest grows when rests are shortened', () => {
    const dense = lifting(2, record({ goals: ['endurance'], minutes: 30 }, intermediate))
    expect(dense._restCut).toBe(true)
    expect(dense.items.map(({ rest }) => rest)).toEqual(
      dense.items.map(({ role }) => GymEngine.REST.endurance[role]),
    )
  })

  test('pairs never train the same muscle; whoever loses a partner is free', () => {
    const item = (id: string, muscles: LiftItem['muscles']) =>
      ({ id, role: 'acc', unit: 'reps', power: false, muscles }) as unknown as LiftItem
    const [a, b, c, d, e] = [
      item('a', { biceps: 1 }),
      item('b', { lats: 1, biceps: 1 }),
      item('c', { chest: 1, triceps: 0.5 }),
      item('d', { triceps: 1 }),
      item('e', {}),
    ] as const
    const main = { ...item('m', {}), role: 'main' } as LiftItem
    const paired = makeSupersets([a, b, c, main, d, e])
    expect(ids({ items: paired })).toBe('a b c d m e')
    expect(paired.map(({ superset, supersetLead }) => superset && `${superset}${supersetLead}`)).toEqual([
      undefined,
      undefined,
      'Atrue',
      'Afalse',
      undefined,
      undefined,
    ])
    cleanSupersets([a, b, c, e])
    expect([c.superset, c.supersetLead]).toEqual([undefined, undefined])
  })
})

describe('lighter sessions', () => {
  test('the last week keeps the loads and half the sets', () => {
    const made = record({ daysPerWeek: 4 }, { ...advanced, ex: { G01: { e1rm: 150, hist: [] } } })
    const [before, after] = [lifting(10, made), lifting(24, made)]
    expect(before.items[0]!.sets).toBeGreaterThan(after.items[0]!.sets)
    expect(after.items.map(({ sets, role }) => sets >= (role === 'main' ? 2 : 1))).not.toContain(false)
    expect(after.items[0]!.kg).toBeGreaterThanOrEqual(before.items[0]!.kg!)
    expect(after.why.some(line => line.startsWith('هفته ۴: حجم حدود ۵۰٪ کاهش'))).toBe(true)
  })

  test('the set that easy sessions earned for every main lift stays in the last week', () => {
    const main = (day: number, boost: number, intake: GymIntake = {}) =>
      setsBy(lifting(day, flagged({ boost }, { goals: ['strength'], ...intake }, intermediate)), 'main')
    expect([main(9, 0), main(9, 1)]).toEqual([
      [4, 4, 4],
      [5, 5, 5],
    ])
    expect([main(23, 0), main(23, 1)]).toEqual([
      [2, 2, 2],
      [3, 3, 3],
    ])
    expect(main(9, 1, { age: 12 })).toEqual([3, 3, 3])
  })

  test('after hard sessions, and in the light week of a later cycle', () => {
    const usual = lifting(9, record())
    const easy = lifting(9, flagged({ deload: 2 }))
    expect(sum(easy.items.map(({ sets }) => sets))).toBeLessThan(sum(usual.items.map(({ sets }) => sets)))
    expect(easy.why.some(line => line.includes('۲ جلسه سبک‌تر'))).toBe(true)
    // A level that counts as hard need not have felt so.
    const begun = lifting(9, flagged({ deload: 3 }, {}, { easedStart: true }))
    expect(begun.why.join()).not.toContain('سختی زیاد')
    const light = [9, 23].map(day => lifting(day, record({}, { cycle: 2 })).lightWeek)
    expect(light).toEqual([undefined, true])
  })

  test.each([
    [{ goals: ['fatloss'] }, 2, 12],
    [{ goals: ['fatloss'] }, 23, 10],
    [{ goals: ['muscle', 'endurance'], minutes: 30 }, 2, 8],
    [{ goals: ['fatloss', 'power'] }, 2, undefined],
    [{ goals: ['muscle'] }, 2, undefined],
  ] as [GymIntake, number, number | undefined][])(
    '%j, day %i: %s minutes of breathing hard',
    (intake, day, minutes) => {
      expect(lifting(day, record(intake, intermediate)).finisher?.minutes).toBe(minutes)
    },
  )
})

describe('the plan', () => {
  test('of an adult', () => {
    const made = record({ daysPerWeek: 4 }, intermediate)
    const plan = GymEngine.planSummary(made)
    expect(plan).toMatchObject({ goal2: null, liftDays: 4, days: 4, target: [10, 16] })
    expect(plan.minutes).toEqual([9, 10, 12, 13].map(day => GymEngine.buildSession(day, made).estMin))
    expect(plan.rules[2]).toMatch(/\(در روزهای سنگین و سبک تغییر می‌کند\)$/)
    expect(plan.rules.at(-1)).toContain('حدود ۱۰ تا ۱۶ نوبت')
  })

  test('of a child and of an older person', () => {
    const child = record({ age: 12, goals: ['health'] })
    const { rules } = GymEngine.planSummary(child)
    expect(rules[2]).toContain('۱۰ تا ۱۲ تکرار')
    expect(rules[3]).toContain('توان ۴ تکرار (حرکات اصلی) و ۴ تکرار')
    expect(rules.at(-1)).toContain('حضور مربی دارای صلاحیت')
    expect('_week' in child).toBe(false)
    const older = record({ age: 70, daysPerWeek: 5 }, { _week: 3 })
    expect(GymEngine.planSummary(older).rules[1]).toMatch(/\+ ۲ جلسه هوازی \(.* مقدماتی: ۴\)$/)
    expect(older._week).toBe(3)
  })
})
