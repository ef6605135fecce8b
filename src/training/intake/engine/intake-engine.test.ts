import { expect, test } from 'vitest'
import type { ProgrammeKey } from '../../frame/programme.ts'
import { completeDraft, sharedAfter, storeAnswer } from './answers.ts'
import type { IntakeDraft, SharedAnswers } from './draft.ts'
import { answeredCard, answeredExtra, cardItems, type HealthCard, pendingExtra } from './health-card.ts'
import { healthOf } from './health-mapping.ts'
import { allPages, pageList } from './page-list.ts'
import { answerIndex, questionOf } from './questions.ts'

const man = (more: Partial<IntakeDraft> = {}): IntakeDraft => ({ age: 33, sex: 'boy', ...more })
const woman = (more: Partial<IntakeDraft> = {}): IntakeDraft => ({ age: 70, sex: 'girl', ...more })
const girl = (more: Partial<IntakeDraft> = {}): IntakeDraft => ({ age: 14, sex: 'girl', ...more })
const child = (more: Partial<IntakeDraft> = {}): IntakeDraft => ({ age: 9, sex: 'boy', ...more })

const healthy = answeredCard(null, woman(), [], [])
/** With every item that only one programme asks. */
const complete = (['gy', 'cx', 'ab'] as const).reduce<HealthCard>((card, key) => {
  const draft = man({ cats: ['LB', 'KO'] })
  return answeredExtra(card, key, pendingExtra(key, draft, card), [])
}, healthy)

test.each<[ProgrammeKey, IntakeDraft, HealthCard | null, SharedAnswers | null, string]>([
  ['tp', man(), null, null, 'hc goal days exp fit jump other'],
  ['tp', man(), healthy, { trainingAge: 'none', fitnessSelf: 'mid', noJumping: false }, 'goal days other'],
  ['tp', child(), healthy, null, 'goal days fit jump other literacy'],
  ['tp', man({ sex: null }), healthy, null, 'who goal days exp fit jump other'],
  ['gy', child(), null, null, 'young'],
  ['gy', man({ trainingAge: 'none' }), healthy, null, 'hx goal equip days exp coach jump mode'],
  [
    'gy',
    man({ trainingAge: 'gt2y', trainMode: 'sport' }),
    complete,
    null,
    'goal equip days exp recent fit coach jump mode sport',
  ],
  ['gy', girl(), complete, null, 'goal equip days exp jump mode'],
  ['cx', man(), healthy, { floor: true }, 'prob probPain days'],
  ['cx', man({ cats: ['LB', 'KY'] }), healthy, null, 'prob probPain pain:LB cq:kyRigid hx days floor'],
  ['cx', man({ cats: ['SC', 'gone'] }), complete, null, 'prob probPain cq:scAdams cq:scDx days floor'],
  // A problem of the shoulder brings a question that the other problems did not.
  ['cx', man({ cats: ['SP'] }), complete, null, 'prob probPain pain:SP hx days floor'],
  ['ab', woman(), complete, { fitnessSelf: 'low' }, 'exp days jump floor'],
])('%s asks %j only what is not known yet', (key, draft, card, shared, pages) => {
  expect(pageList(key, draft, { card, shared }).join(' ')).toBe(pages)
})

test('the number of days follows age and programme', () => {
  const most = (key: ProgrammeKey, draft: IntakeDraft) => questionOf(key, 'days', draft).options.at(-1)!.value
  expect([most('tp', child()), most('tp', woman())]).toEqual([5, 6])
  expect([child({ age: 11 }), girl(), man(), woman()].map(draft => most('gy', draft))).toEqual([3, 4, 6, 5])
  expect([child(), man(), woman()].map(draft => most('cx', draft))).toEqual([3, 5, 3])
  expect([child(), man(), woman()].map(draft => most('ab', draft))).toEqual([3, 6, 3])
})

test('an answer shows as chosen only when it was given', () => {
  const chosen = (draft: IntakeDraft) => answerIndex(questionOf('ab', 'jump', draft))
  expect([{}, { noJumping: null }, { noJumping: false }, { noJumping: true }].map(chosen)).toEqual([
    -1, -1, 0, 1,
  ])
  // A child reads other words, and the programme gets the same answer.
  const goal = questionOf('tp', 'goal', girl({ age: 12 })).options[1]!
  expect(goal.label).toBe('افزایش قدرت (سلامت عضله و استخوان)')
  expect(goal.value).toBe('بدنسازی و افزایش حجم عضلانی')
})

test('people see the items of the card that concern them', () => {
  expect([child(), girl(), man(), woman()].map(draft => cardItems(draft).length)).toEqual([7, 8, 8, 9])
  // Items that no longer concern the person keep their answers, but count no more.
  const pregnant = answeredCard(null, woman({ age: 30 }), ['preg'], ['knee'])
  const corrected = answeredCard(pregnant, man(), [], [])
  expect(corrected.items).toMatchObject({ preg: true, bone: false })
  expect(corrected.pain).toEqual([])
  expect(healthOf('ab', man(), corrected).health).not.toHaveProperty('preg')
})

const yes = (flags: object | undefined): string =>
  Object.entries(flags ?? {})
    .flatMap(([flag, on]) => (on === true ? flag : []))
    .join(' ')

const PREGNANT = { health: { h_pregnant: true, h_other: true } }

test.each<[string, IntakeDraft, string[], [tp: string, gy: string, cx: string, ab: string]]>([
  ['heart', man(), ['heart'], ['h_heart', 'h_heart', 'heart', 'heart bp']],
  ['heart under 18', girl(), ['heart'], ['h_heart', 'h_heart', 'heart', 'heart']],
  ['a doctor’s ban', man(), ['doctor'], ['h_doctor', 'h_doctor', 'heart', 'heart']],
  ['numb limbs', man(), ['neuro'], ['h_doctor', 'h_doctor', 'neuro', 'heart']],
  ['weak bones', woman(), ['bone'], ['h_chronic', 'h_chronic', 'bone', 'bone']],
  ['weak bones as a child', girl(), ['bone'], ['', '', '', '']],
  ['pregnancy', woman({ age: 30 }), ['preg'], ['h_pregnant', 'h_pregnant', 'heart preg', 'preg']],
  ['pregnancy under 18', girl(), ['preg'], ['h_pregnant', 'h_doctor', 'heart', 'preg']],
  ['a corrected sex', man(PREGNANT), ['preg'], ['h_other', 'h_other', '', '']],
  [
    'dizziness and medicine',
    man(),
    ['faint', 'meds'],
    ['h_faint h_meds', 'h_faint h_meds', 'dizzy', 'dizzy'],
  ],
])('%s reaches every programme', (_, draft, items, flags) => {
  const card = { ...healthy, items: Object.fromEntries(items.map(item => [item, true])) }
  expect((['tp', 'gy', 'cx', 'ab'] as const).map(key => yes(healthOf(key, draft, card).health))).toEqual(
    flags,
  )
})

test('pain and operations reach every programme in its own words', () => {
  const card = answeredExtra(
    answeredCard(null, man(), [], ['wrist', 'elbow', 'hip']),
    'gy',
    [{ key: 'surgery' }],
    ['surgery'],
  )
  expect(healthOf('tp', man(), card)).toMatchObject({
    health: { h_injury: true },
    injuries: ['مچ دست', 'آرنج', 'لگن و ران'],
  })
  expect(healthOf('gy', man(), card)).toMatchObject({
    health: { h_hernia: true },
    injuries: ['مچ دست', 'آرنج', 'لگن و ران'],
  })
  expect(healthOf('cx', man({ cats: ['LB'] }), card)).toMatchObject({
    health: { surgery: true },
    wrist: true,
    injuries: ['wrist', 'elbow', 'hip'],
  })
  expect(healthOf('ab', man(), card)).toMatchObject({
    health: { surgery: true },
    pain: ['wrist', 'elbow', 'hip'],
  })
  // Answered once, asked nowhere else.
  expect(pendingExtra('ab', man(), card).map(item => item.key)).toEqual(['hernia', 'radiate'])
})

test('answers change what belongs to them', () => {
  const draft = man({ recentTraining: true, sportHint: 'SP-005' })
  const answer = (page: Parameters<typeof storeAnswer>[2], value: string | boolean, talent = '') =>
    storeAnswer('gy', draft, page, value, () => talent)
  answer('exp', 'none')
  expect(draft.recentTraining).toBeNull()
  answer('mode', 'sport')
  expect(draft.currentSport).toBe('SP-005')
  answer('mode', 'general')
  expect(draft.currentSport).toBe('')
  answer('mode', 'sport', 'SP-001')
  expect(draft.currentSport).toBe('SP-001')

  const home = man({ currentSport: 'SP-007' })
  storeAnswer('tp', home, 'other', '4', () => '')
  expect(home).toMatchObject({ sessionsWeek: 4, currentSport: 'SP-007' })
  storeAnswer('tp', home, 'other', '0', () => '')
  expect(home).toMatchObject({ sessionsWeek: 0, currentSport: '' })
})

test('what was never asked gets a default, and no default counts as an answer', () => {
  const finish = (key: ProgrammeKey, draft: IntakeDraft) => {
    const shared = sharedAfter({ floor: true }, allPages(key, draft, complete), draft)
    completeDraft(key, draft)
    return { shared, draft }
  }
  const home = finish('tp', child({ fitnessSelf: 'good', noJumping: false, literacy: false }))
  expect(home.shared).toEqual({ floor: true, fitnessSelf: 'good', noJumping: false })
  expect(home.draft).toMatchObject({
    trainingAge: 'none',
    literacy: false,
    space: '2m',
    minutes: 'auto',
    filledBy: 'guardian',
  })
  const gym = finish(
    'gy',
    girl({ trainingAge: 'lt6m', recentTraining: true, coach: false, currentSport: 'SP-001' }),
  )
  expect(gym.shared).toEqual({ floor: true, trainingAge: 'lt6m' })
  expect(gym.draft).toMatchObject({ fitnessSelf: 'mid', coach: true, recentTraining: true, currentSport: '' })
  expect(finish('ab', man({ cog: false })).draft).toMatchObject({
    goal: 'strength',
    cog: false,
    filledBy: 'self',
  })
})
