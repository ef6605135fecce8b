import { describe, expect, test } from 'vitest'
import type { ExerciseId, Role } from '../data/exercises.ts'
import type { CategoryId } from '../data/problems.ts'
import { CorrectiveEngine } from './corrective-engine.ts'
import type { CorrectiveIntake } from './intake.ts'
import type { CorrectiveRecord } from './progress-record.ts'
import { ADULT, NOW, record } from './sample-records.fixture.ts'
import type { CorrectiveSession } from './session/session.ts'

const { CATS, CAT_ORDER, EX, HEALTH_Q, CAT_Q, TESTS, REFS, CH } = CorrectiveEngine

test('the tables are whole', () => {
  const sizes = [CATS, EX, HEALTH_Q, Object.values(CAT_Q).flat(), TESTS, REFS, CH]
  expect(sizes.map(table => Object.keys(table).length)).toEqual([14, 64, 15, 7, 18, 38, 6])
  expect(Object.keys(CATS)).toEqual(CAT_ORDER)
  expect(Object.values(EX).filter(({ kid }) => kid)).toHaveLength(8)
})

// biome-ignore format: one age a line
const AGES = [
  [6, 15, 20, 3, '15 x 2', '5 x 6', 10, 15, 20, '6-8', '1/2/2/2', 4, 2800, 2, 'kid'],
  [7, 15, 20, 3, '15 x 2', '6 x 7', 10, 15, 20, '7-9', '1/2/2/2', 4, 2700, 2, 'kid'],
  [8, 20, 20, 3, '15 x 2', '7 x 7', 15, 20, 20, '7-9', '1/2/2/2', 4, 2600, 2, 'kid'],
  [10, 20, 25, 4, '15 x 3', '8 x 8', 15, 20, 20, '8-10', '2/2/3/3', 4, 2400, 3, 'std'],
  [12, 25, 25, 4, '20 x 3', '9 x 9', 20, 25, 25, '9-11', '2/2/3/3', 4, 2200, 3, 'std'],
  [15, 25, 30, 4, '25 x 3', '10 x 10', 20, 30, 25, '10-13', '2/2/3/3', 4, 2000, 3, 'std'],
  [17, 30, 30, 4, '30 x 2', '10 x 10', 20, 30, 30, '10-14', '2/2/3/3', 4, 1900, 3, 'std'],
  [18, 30, 45, 5, '30 x 2', '10 x 10', 20, 30, 30, '10-15', '2/3/3/3', 4, 1900, 3, 'std'],
  [32, 30, 45, 5, '30 x 2', '10 x 10', 20, 30, 30, '10-15', '2/3/3/3', 4, 2000, 3, 'std'],
  [49, 30, 45, 5, '30 x 2', '9 x 9', 20, 30, 35, '9-14', '2/3/3/3', 4, 2100, 3, 'std'],
  [53, 30, 45, 5, '30 x 2', '9 x 9', 15, 25, 35, '9-13', '2/3/3/3', 4, 2200, 3, 'std'],
  [60, 30, 35, 4, '30 x 2', '8 x 8', 15, 25, 40, '8-12', '2/2/3/3', 5, 2400, 3, 'older'],
  [62, 30, 35, 4, '35 x 2', '8 x 8', 15, 25, 40, '8-12', '2/2/3/3', 5, 2500, 3, 'older'],
  [65, 30, 35, 4, '40 x 2', '8 x 8', 15, 25, 45, '8-12', '2/2/3/3', 5, 2600, 3, 'older'],
  [66, 25, 35, 4, '40 x 2', '8 x 8', 15, 20, 45, '8-12', '2/2/3/3', 5, 2600, 3, 'older'],
  [70, 25, 30, 3, '45 x 2', '8 x 8', 15, 20, 45, '8-12', '1/2/2/2', 5, 2700, 2, 'older'],
  [73, 25, 30, 3, '45 x 2', '7 x 7', 15, 20, 45, '8-11', '1/2/2/2', 5, 2800, 2, 'older'],
  [80, 25, 30, 3, '45 x 2', '6 x 6', 10, 15, 45, '8-10', '1/2/2/2', 5, 3000, 2, 'older'],
  [99, 25, 30, 3, '45 x 2', '6 x 6', 10, 15, 45, '8-10', '1/2/2/2', 5, 3000, 2, 'older'],
] as const

test.each(AGES)('what the age %i allows', (age, ...expected) => {
  const ap = CorrectiveEngine.ageProfile(age)!
  const holds = [`${ap.stretchHold} x ${ap.stretchReps}`, `${ap.isoHold} x ${ap.isoReps}`, ap.longHold]
  const limits = [ap.minutes, ap.maxMin, ap.maxDays]
  const doses = [ap.balSec, ap.rest, ap.reps.join('-'), ap.sets.join('/'), ap.tempo]
  expect([...limits, ...holds, ...doses, ap.cogPace, ap.cogMax, ap.cogSet]).toEqual(expected)
})

test('ages are rounded before they count, and only 6 to 99 are served', () => {
  const ages = [5.4, 5.5, 9.6, 99.4, 99.5, undefined].map(age => CorrectiveEngine.ageProfile(age)?.age)
  expect(ages).toEqual([undefined, 6, 10, 99, undefined, undefined])
  expect([CorrectiveEngine.ageGroup(9.6).id, CorrectiveEngine.ageProfile(9.6)!.group]).toEqual(['C1', 'C2'])
  const growing = [10, 12, 13, 15].map(age =>
    ['girl', 'boy'].map(sex => CorrectiveEngine.growthWindow(age, sex)),
  )
  expect(growing).toEqual([
    [true, false],
    [true, true],
    [true, true],
    [false, true],
  ])
})

const screened = (intake: CorrectiveIntake) => CorrectiveEngine.evaluateSafety({ ...ADULT, ...intake })

describe('who should see a doctor first', () => {
  test.each([
    ['heart', 'KY', 'بیماری قلبی'],
    ['chest', 'KY', 'درد قفسه سینه'],
    ['dizzy', 'KY', 'سرگیجه'],
    ['neuro', 'KY', 'ضعف رو به تشدید'],
    ['surgery', 'KY', 'جراحی'],
    ['cauda', 'LB', 'کنترل ادرار یا مدفوع'],
    ['serious', 'NP', 'سابقه سرطان'],
    ['night', 'FH', 'شب‌ها'],
    ['trauma', 'LL', 'زمین‌خوردن'],
    ['kneeinj', 'PF', 'زانو قفل می‌شود'],
    ['ankleacute', 'AI', 'مچ پای شما پیچ خورده'],
    ['shtrauma', 'SP', 'درد شانه پس از افتادن'],
  ] as const)('a yes to %s keeps the programme closed until a doctor agrees', (key, cat, reason) => {
    const prog = record({ cats: [cat], health: { [key]: true, radiate: true } })
    const { status, urgent, reasons } = prog.safety
    expect([status, urgent, reasons.length]).toEqual(['red', key === 'cauda', 1])
    expect(reasons[0]).toContain(reason)
    expect(reasons[0]).not.toContain('؟')
    // Pain that spreads is worth an examination beside every other reason.
    expect(prog.safety.refer).toEqual([expect.stringContaining('درد منتشرشونده')])
    expect(CorrectiveEngine.isLocked(prog)).toBe(true)
    prog.safety.cleared = true
    expect(CorrectiveEngine.isLocked(prog)).toBe(false)
  })

  test('there is a case for every red question', () => {
    expect(HEALTH_Q.filter(({ red }) => red)).toHaveLength(12)
  })

  test.each([
    ['nothing', {}, 'ok', null, null, false],
    ['a question for another part of the body', { health: { kneeinj: true } }, 'ok', null, null, false],
    ['thin bones', { health: { bone: true } }, 'amber', 'پوکی استخوان', null, false],
    ['thin bones at 16', { age: 16, health: { bone: true } }, 'ok', null, null, true],
    ['a stiff round back', { catQ: { kyRigid: true } }, 'amber', null, 'قوز سخت', false],
    ['bow legs from 3 on', { cats: ['GV'] }, 'amber', null, 'پس از ۳ سالگی طبیعی نیست', false],
    [
      'bow legs on one side',
      { cats: ['GV'], catQ: { gvAsym: true } },
      'amber',
      null,
      'یک‌طرفه یا رو به تشدید',
      false,
    ],
    ['knock knees at 6', { age: 6, cats: ['GX'] }, 'ok', null, null, true],
    [
      'wide knock knees',
      { cats: ['GX'], catQ: { gxAsym: true } },
      'amber',
      null,
      'فاصله قوزک بیش از ۸',
      false,
    ],
    [
      'stiff flat feet',
      { cats: ['FF'], catQ: { ffRigid: true, ffPain: true } },
      'amber',
      null,
      'صافی سخت',
      false,
    ],
    [
      'an uneven back',
      { cats: ['SC'], catQ: { scAdams: true } },
      'amber',
      null,
      'نشانه احتمالی اسکولیوز',
      true,
    ],
    [
      'one that a specialist has seen',
      { cats: ['SC'], catQ: { scDx: true } },
      'amber',
      null,
      'تشخیص اسکولیوز',
      false,
    ],
    ['severe pain', { cats: ['LB'], pain: { LB: 7 } }, 'amber', 'درد کمردرد شدید است (۷ از ۱۰)', null, false],
    ['less pain', { cats: ['LB'], pain: { LB: 6 } }, 'ok', null, null, false],
  ] as const)('%s', (_, intake, status, reason, referral, locked) => {
    const prog = record(intake as CorrectiveIntake)
    const { reasons, refer } = prog.safety
    expect(prog.safety.status).toBe(status)
    expect(reasons).toEqual(reason ? [expect.stringContaining(reason)] : [])
    expect(refer[0] ?? null).toEqual(referral && expect.stringContaining(referral))
    expect(CorrectiveEngine.isLocked(prog)).toBe(locked)
  })

  test('a red answer hides the amber ones, but they still count', () => {
    const { reasons, flags } = screened({ sex: 'girl', health: { chest: true, bone: true, preg: true } })
    expect([reasons.length, flags]).toEqual([1, { osteo: true, preg: true }])
  })

  test('children wait for their guardian, the youngest also for company', () => {
    const opened = (age: number, changes: object) => {
      const prog = record({ age })
      Object.assign(prog.safety, changes)
      return !CorrectiveEngine.isLocked(prog)
    }
    expect([opened(17, {}), opened(17, { guardianOk: true })]).toEqual([false, true])
    expect([opened(9, { guardianOk: true }), opened(9, { guardianOk: true, supervisedOk: true })]).toEqual([
      false,
      true,
    ])
    expect(CorrectiveEngine.isLocked(CorrectiveEngine.stop(record()))).toBe(true)
  })

  test('what an age means for a problem', () => {
    const kinds = (cat: string, ...ages: number[]) =>
      ages.map(age => CorrectiveEngine.catAgeNote(cat, age)?.kind)
    expect(kinds('GV', 2, 3)).toEqual(['physio', 'refer'])
    expect(kinds('GX', 7, 8)).toEqual(['physio', 'info'])
    expect(kinds('KY', 9, 10, 17, 18)).toEqual([undefined, 'info', 'info', undefined])
    expect(kinds('KO', 34, 35)).toEqual(['info', undefined])
  })
})

test.each([
  [{ daysPerWeek: 5, age: 9 }, { days: 3 }],
  [{ daysPerWeek: null }, { days: 3, minutes: 30 }],
  [
    { minutes: 'auto', otherProgram: 'gym' },
    { minutes: 20, otherProgram: 'gym' },
  ],
  [{ minutes: 40, age: 12 }, { minutes: 25 }],
  [{ minutes: 10 }, { minutes: 15 }],
  [{ age: 75, floor: null }, { floor: false }],
  [{ age: 74, floor: null }, { floor: true }],
  [{ heightCm: 160, weightKg: 50 }, { bmi: 19.5 }],
  [{ heightCm: 100, weightKg: 50 }, { bmi: null }],
  [{ cats: ['XX', 'LB', 'KY', 'FH'] }, { cats: ['LB', 'KY'] }],
  [{ age: null }, { age: 6 }],
] as [CorrectiveIntake, object][])('the answers %j are read as %j', (intake, expected) => {
  expect(CorrectiveEngine.configFromIntake({ ...ADULT, ...intake })).toMatchObject(expected)
})

describe('exercises that suit the person', () => {
  const FLOOR_OFF = { floor: false }
  const PREGNANT = { sex: 'girl', health: { preg: true } }
  const OSTEO = { health: { bone: true } }
  const WRIST = { injuries: ['wrist'] }
  test.each([
    [FLOOR_OFF, 'C03 C03S, C12 C12S, C13 C13S, C18 C17, C19 C15, C22 C21, C24 C23, C28 C15, C29 C54'],
    [FLOOR_OFF, 'C30 C30S, C31 C30S, C32 C32S, C33 C33S, C47 C30S'],
    [PREGNANT, 'C13 C13S, C22 C21, C24 C23, C28 C15, C29 C54, C31 C30S, C47 C30S, C03 C03, C32 C32'],
    [OSTEO, 'C03 C15, C03S C15, C18 C12S, C47 C30S'],
    [WRIST, 'C03 C03S, C19 C15, C30 C30S'],
    [{ ...FLOOR_OFF, ...OSTEO }, 'C18 C12S'],
    [{ ...WRIST, ...OSTEO }, 'C03 C15'],
    [{}, 'C25 C25N, C26 C25N, C27 C27N, C36 C35, C44 C35, C53 C53, C39 C39'],
    [{ equip: ['band', 'step'] }, 'C25 C25, C26 C26, C27 C27, C36 C36, C44 C44'],
  ])('%j: %s', (intake, pairs) => {
    const { cfg } = record(intake)
    const found = pairs.split(', ').map(pair => {
      const asked = pair.split(' ')[0]!
      return `${asked} ${CorrectiveEngine.resolveEx(asked, cfg, CorrectiveEngine.ageProfile(cfg.age)!)}`
    })
    expect(found.join(', ')).toBe(pairs)
  })

  test('what is no exercise has no substitute', () => {
    const { cfg } = record()
    const profile = CorrectiveEngine.ageProfile(30)!
    expect(['C09', 'toString'].map(id => CorrectiveEngine.resolveEx(id, cfg, profile))).toEqual([null, null])
  })
})

test.each([
  [30, 'C23', 'act', 1, {}, '۲ نوبت × ۱۰ تکرار', 120],
  [30, 'C23', 'act', 2, {}, '۳ نوبت × ۱۳ تکرار', 226],
  [30, 'C23', 'act', 3, { ease: true, setDelta: -1 }, '۱۰ تکرار', 50],
  [30, 'C41', 'int', 3, {}, '۳ نوبت × ۱۳ تکرار (هر طرف)', 382],
  [30, 'C21', 'act', 1, {}, '۸ بار × ۶ ثانیه نگه‌داشتن', 98],
  [30, 'C21', 'act', 3, { ease: true }, '۸ بار × ۶ ثانیه نگه‌داشتن', 98],
  [30, 'C49', 'int', 4, {}, '۲ بار × ۶۰ ثانیه نگه‌داشتن', 160],
  [30, 'C49', 'int', 3, { ease: true, holdDelta: -5 }, '۲ بار × ۵۰ ثانیه نگه‌داشتن', 140],
  [30, 'C32', 'act', 3, {}, '۳ بار × ۳۰ ثانیه نگه‌داشتن (هر طرف)', 370],
  [30, 'C32', 'act', 4, { setDelta: -1, holdDelta: -5 }, '۲ بار × ۳۰ ثانیه نگه‌داشتن (هر طرف)', 250],
  [30, 'C32', 'act', 1, { setDelta: -2 }, '۱ بار × ۲۰ ثانیه نگه‌داشتن (هر طرف)', 110],
  [30, 'C60', 'warm', 1, {}, '۱۰ دقیقه', 600],
  [8, 'C23', 'act', 1, {}, '۷ تکرار', 38],
  [8, 'C21', 'act', 1, {}, '۶ بار × ۴ ثانیه نگه‌داشتن', 64],
  [8, 'C01', 'warm', 1, {}, '۴۵ ثانیه', 45],
  [8, 'C03', 'warm', 1, {}, '۶ تکرار', 34],
  [8, 'C07', 'warm', 1, {}, '۵ تکرار (هر طرف)', 50],
  [72, 'C10', 'mob', 1, {}, '۲ بار × ۴۵ ثانیه نگه‌داشتن (هر طرف)', 230],
  [72, 'C23', 'act', 1, {}, '۸ تکرار', 50],
] as [number, ExerciseId, Role, number, object, string, number][])(
  'at %i: %s (%s), week %i, %j: %s',
  (age, id, role, week, modifiers, text, seconds) => {
    const profile = CorrectiveEngine.ageProfile(age)!
    const dose = CorrectiveEngine.dose(id, role, profile, week, modifiers)
    expect([CorrectiveEngine.doseText(dose), CorrectiveEngine.itemSeconds(dose, profile)]).toEqual([
      text,
      seconds,
    ])
  },
)

describe('sessions', () => {
  /** What is done, block by block: exercises with their sets or holds. */
  const blocks = ({ warmup, mobility, main, integrate, items }: CorrectiveSession) =>
    [warmup, mobility, main, integrate, items]
      .flatMap(block =>
        block ? [block.map(({ id, unit, sets, reps }) => `${id}×${unit === 'reps' ? sets : reps}`)] : [],
      )
      .map(block => block.join(' '))
  const build = (day: number, intake: CorrectiveIntake, options = {}) =>
    CorrectiveEngine.buildSession(day, record(intake), options)
  const TWO: CorrectiveIntake = { cats: ['KY', 'LB'], minutes: 30 }

  test('two problems, with the steps that make them fit', () => {
    const session = build(9, TWO)
    expect(blocks(session)).toEqual([
      'C01×null C02×1 C03×1',
      'C15×1 C10×2 C17×2',
      'C28×2 C25N×3 C21×10 C29×2 C30×2',
      'C49×2',
    ])
    expect(session).toMatchObject({
      title: 'قوز پشتی + کمردرد',
      estMin: 29,
      sessionNo: 4,
      sessions: 12,
      week: 2,
    })
    expect(session.integrate).toMatchObject([{ challenge: 'K4', chLevel: 1, stim: 'live', pace: 1900 }])
    expect(session.main!.map(item => item.slot)).toEqual(['KY:a0', 'KY:a1', 'KY:a2', 'LB:a0', 'LB:a1'])
  })

  test('more pain than before the last session: fewer sets, holds as in the first week, nothing added', () => {
    const session = build(9, TWO, { checkin: 'worse' })
    expect(blocks(session).slice(2)).toEqual(['C28×1 C25N×1 C21×8 C29×1 C30×1', 'C49×2 C54×1'])
    expect([session.integrate![0]!.hold, session.main![2]!.hold, session.estMin]).toEqual([40, 6, 21])
    expect(session.why.join()).toContain('درد امروز بیشتر')
    expect(build(9, TWO, { checkin: 'better' })).toEqual(build(9, TWO))
  })

  test.each([
    ['a hard session has made it short already', { setDelta: -1 }],
    ['easy sessions have let it take more than its time', { setDelta: 1, holdDelta: 10 }],
  ])('a lighter day is never longer than the usual one, also where %s', (_, flags) => {
    for (const first of CAT_ORDER)
      for (const second of CAT_ORDER) {
        const prog = record({ cats: [...new Set([first, second])] }, { flags })
        const minutes = (checkin?: 'worse') => CorrectiveEngine.buildSession(16, prog, { checkin }).estMin!
        expect(minutes('worse'), `${first} ${second}`).toBeLessThanOrEqual(minutes())
      }
  })

  test('older people keep their balance exercise when time is short', () => {
    const session = build(23, { ...TWO, age: 72, minutes: 20 })
    expect(blocks(session)).toEqual(['C01×null C02×1 C03×1', 'C15×1', 'C28×1 C25N×1 C23×1', 'C49×2 C40×3'])
    expect(session.integrate![1]).toMatchObject({ slot: 'older:bal', cat: 'age', secondary: false })
    expect(session.estMin).toBe(16)
  })

  test('much time is filled with sets', () => {
    const session = build(9, { cats: ['GV'], minutes: 45, daysPerWeek: 4 })
    expect(blocks(session)[2]).toBe('C33×4 C35×4 C43×3')
  })

  test('an exercise that would come twice is left out', () => {
    const session = build(9, { floor: false })
    expect(blocks(session)[0]).toContain('C03S')
    expect(session.main!.map(({ id, slot }) => `${id} ${slot}`)).toEqual(['C25N KY:a1', 'C21 KY:a2'])
  })

  test('the short session of a child', () => {
    const session = build(3, { cats: ['LB'], age: 8 })
    expect(session.items!.map(item => item.doseText)).toEqual(['۵ دقیقه', '۸ تکرار', '۶ تکرار'])
    expect(session).toMatchObject({ kind: 'micro', estMin: 6 })
    expect(build(3, { micro: false })).toMatchObject({ kind: 'rest', title: 'استراحت' })
    expect(build(2, { age: 8 }).warmup![0]!.cue).toBe(`${EX.C01.kid} ${EX.C01.cue}`)
  })

  test('short sessions stay as light as in the first week', () => {
    const held = (day: number) => build(day, { cats: ['FH'] }).items!.map(({ id, hold }) => `${id} ${hold}`)
    expect([held(3)[0], held(24)[0]]).toEqual(['C21 6', 'C21 6'])
  })

  test('mental tasks wait until the exercises are known, and stop when something is wrong', () => {
    const tasks = (day: number, changes: Partial<CorrectiveRecord>, intake: CorrectiveIntake = {}) =>
      CorrectiveEngine.buildSession(day, record(intake, changes)).integrate!.flatMap(
        item => item.challenge ?? [],
      )
    expect([tasks(6, {}), tasks(9, {}), tasks(2, { level: 'intermediate' })]).toEqual([[], ['K4'], ['K4']])
    expect(tasks(9, { flags: { painHigh: 1 } })).toEqual([])
    expect(tasks(9, { cogOff: { C49: true } })).toEqual([])
    expect(tasks(9, {}, { cog: false })).toEqual([])
    expect(tasks(9, { cycle: 2 })).toEqual(['K3'])
  })

  test('the last week of a further cycle is lighter and says so first', () => {
    const day = (number: number, cycle: number) =>
      CorrectiveEngine.buildSession(number, record({ daysPerWeek: 5 }, { level: 'advanced', cycle }))
    expect([day(21, 2), day(23, 1), day(30, 2)].map(session => session.lightWeek)).toEqual([
      undefined,
      undefined,
      undefined,
    ])
    const light = day(23, 2)
    expect([light.lightWeek, light.why[0]]).toEqual([true, expect.stringContaining('هفته سبک دوره')])
    expect(light.main![0]!.sets).toBe(day(23, 1).main![0]!.sets - 1)
    // Where two problems leave time for two sets anyway, too.
    const two = (cycle: number) =>
      CorrectiveEngine.buildSession(23, record(TWO, { level: 'advanced', cycle })).main![0]!.doseText
    expect([two(1), two(2)]).toEqual(['۲ نوبت × ۱۵ تکرار', '۲ نوبت × ۱۰ تکرار'])
  })

  test('the reasons name what the person told', () => {
    const why = (intake: CorrectiveIntake) => build(9, intake).why.join('\n')
    expect(why({ age: 12 })).toContain('دوره جهش رشد')
    expect(why({ age: 8 })).toContain('کشش ۱۵ ثانیه، حجم کم و بازی‌گونه، با حضور بزرگسال.')
    expect(why({ sex: 'girl', health: { bone: true, preg: true } })).toMatch(/پوکی استخوان.*\n.*بارداری/)
    expect(why({ otherProgram: 'tp', floor: false })).toMatch(
      /بدون نشستن روی زمین(.*\n){2}.*برنامه وزن بدن نیز/,
    )
  })

  test('every problem has a whole session at every level', () => {
    for (const cat of CAT_ORDER)
      for (const level of CorrectiveEngine.LEVEL_ORDER) {
        const session = CorrectiveEngine.buildSession(16, record({ cats: [cat] }, { level }))
        expect(blocks(session).every(block => block)).toBe(true)
      }
  })
})

test('the plan tells problems, days, doses and its sources', () => {
  const plan = (cats: CategoryId[], micro: boolean) => CorrectiveEngine.planSummary(record({ cats, micro }))
  const posture = plan(['KY', 'LB'], true)
  expect(posture).toMatchObject({ cats: ['قوز پشتی', 'کمردرد'], days: 3, minutes: 30 })
  expect([posture.rules.length, posture.refs.length]).toEqual([6, 11])
  expect(posture.rules[0]).toBe('مشکل اصلی: <b>قوز پشتی</b> • مشکل دوم: <b>کمردرد</b> (حرکات کمتر).')
  const pain = plan(['LB'], false)
  expect(pain.rules).toHaveLength(5)
  expect(pain.rules[1]).not.toContain('اختیاری')
  // What a stored record holds becomes markup here.
  const cfg = { ...record().cfg, days: '<img src=x>' as unknown as number }
  expect(CorrectiveEngine.planSummary({ cfg }).rules.join()).not.toContain('<img')
  expect(CorrectiveEngine.newProgress(ADULT, NOW)).toMatchObject({
    level: 'beginner',
    flags: {},
    tests: { d1: null },
  })
})
