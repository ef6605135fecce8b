import { expect, test } from 'vitest'
import { SECTIONS, type SectionKey } from '../frame/sections.ts'
import { type NextStepStatus, nextStep } from './next-step-rules.ts'

const step = (done: number, change: Partial<NextStepStatus> = {}, reportSeen = false) => {
  const mods = Object.fromEntries(SECTIONS.map((key, i) => [key, i < done ? 'done' : 'todo'])) as Record<
    SectionKey,
    string
  >
  const status = { mods, done, partial: null, todo: SECTIONS[done] ?? null, lastTrain: 0 }
  return nextStep({ ...status, training: false, trainedToday: false, ...change }, reportSeen)
}

test('the first rule that applies names the next step', () => {
  const trained = { training: true, trainedToday: true }
  const cases: [ReturnType<typeof step>, string][] = [
    [step(0), 'start interest'],
    [step(4, { partial: 'fit', todo: null, training: true }), 'resume fit'],
    [step(5, trained), 'report'],
    [step(0, { training: true }), 'train'],
    [step(3, trained), 'next psy'],
    [step(3), 'next psy'],
    [step(5, {}, true), 'dev'],
    [step(5, { training: true }, true), 'train'],
    [step(5, trained, true), 'rest'],
    // A rest day, and a doctor's word, come before the plan.
    [step(5, { training: true, pause: 'rest' }, true), 'rest'],
    [step(3, { training: true, pause: 'stopped' }), 'next psy'],
    // Somebody for whom two sections are not made.
    [step(3, { todo: null }), 'report'],
    [step(3, { todo: null }, true), 'dev'],
    [step(1, { todo: null }), 'dev'],
  ]
  for (const [{ kind, mod = '' }, expected] of cases) expect(`${kind} ${mod}`.trim()).toBe(expected)
  expect(step(3)).toMatchObject({
    title: 'گام بعدی: ارزیابی «روان‌سنجی»',
    body: '۳ از ۵ ارزیابی انجام شده است.',
  })
})

test('a section that has to be repeated is not called half finished', () => {
  const mods = Object.fromEntries(SECTIONS.map(key => [key, 'done'])) as Record<SectionKey, string>
  const title = (state: string) => step(4, { mods: { ...mods, cog: state }, partial: 'cog' }).title
  expect(title('partial')).toBe('ارزیابی «توانایی شناختی» نیمه‌تمام مانده است')
  for (const state of ['recorded', 'invalid', 'other'])
    expect(title(state), state).toBe('ارزیابی «توانایی شناختی» نیازمند تکرار است')
})

test('a small child who plays the mind games is not told to start', () => {
  const title = (plays: boolean) => step(3, { todo: null, little: true, plays }, true).title
  expect([title(false), title(true)]).toEqual(['مسیر استعدادپروری را شروع کنید', 'تمرین ذهنی را ادامه دهید'])
})

test('a day without training says why, and praises only what was done', () => {
  const title = (change: Partial<NextStepStatus>) => step(5, { training: true, ...change }, true).title
  expect(title({ trainedToday: true, pause: 'rest' })).toBe('تمرین امروز ثبت شد؛ آفرین!')
  expect(title({ pause: 'rest' })).toBe('امروز روز استراحت است')
  expect(title({ over: true })).toBe('دوره ۳۰ روزه شما کامل شد')
  expect(title({ trainedToday: true, pause: 'stopped' })).toBe('تمرین تا نظر پزشک متوقف است')
})
