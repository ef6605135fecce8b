import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import { ops } from '../../../frame/ops.ts'
import type { ExerciseId } from '../data/cues.ts'
import { newProgress } from '../engine/progress-record.ts'
import type { LiftItem } from '../engine/session/items.ts'
import type { GymSession } from '../engine/session/session.ts'
import './gym-words.ts'
import { sessionSteps } from './session-steps.ts'
import { keepSwap } from './swap-exercise.ts'

const item = (id: string, more: Partial<LiftItem>) =>
  ({ id, name: id, sets: 2, rest: 90, ...more }) as LiftItem
const written = (...items: LiftItem[]) =>
  sessionSteps({ items } as unknown as GymSession).map(step =>
    step.kind === 'rest' ? `${step.sec2}>${step.next?.id ?? ''}` : 'it' in step ? step.it.id : step.kind,
  )

test('every set is a step, with the rests that lead to the next one', () => {
  const [a, b] = [item('A', { sets: 3 }), item('B', {})]
  expect(written(a, b)).toEqual('A 90>A A 90>A A 90>B B 90>B B post'.split(' '))
  const pair = [item('A', { sets: 3, superset: 'A' }), item('B', { rest: 60, superset: 'A' })]
  expect(written(...pair)).toEqual('A B 60>A A B 60>A A 60> post'.split(' '))
  expect(written(...pair, item('C', { minutes: 10 })).slice(-3)).toEqual(['60>C', 'C', 'post'])
})

test('a kept swap can be changed and taken back', () => {
  const record = newProgress(null, '2026-12-01T09:00:00Z')
  const choose = (planned: ExerciseId, chosen: ExerciseId) => {
    keepSwap(record, planned, chosen)
    return record.swaps
  }
  expect(choose('G20', 'G21')).toEqual({ G20: 'G21' })
  // From now on the session has G21 in the place of G20.
  expect(choose('G21', 'G22')).toEqual({ G20: 'G22' })
  expect(choose('G22', 'G20')).toEqual({})
})

const words = (name: 'gyDoseFa' | 'gyLoadFa', it: object) => (ops as Ops)[name](it as LiftItem)

test.each([
  [{ minutes: 5 }, '۵ دقیقه'],
  [{ dose: 30, perSide: true }, '۳۰ ثانیه (هر طرف)'],
  [{ reps: [8, 12] }, '۸ تا ۱۲ تکرار'],
  [{ reps: [5, 5], perSide: true }, '۵ تکرار (هر طرف)'],
])('dose %j', (it, text) => expect(words('gyDoseFa', it)).toBe(text))

test.each([
  [{ power: true, kg: 4 }, 'توپ یا وزنه حدود ۴ کیلوگرم • با بیشترین سرعت'],
  [{ power: true, kg: null }, 'با بیشترین سرعت'],
  [{ powerTempo: true, kg: 27.5, load: 'bb' }, '۲۷٫۵ کیلوگرم (حدود ۵۰٪) • بالا بردن سریع'],
  [{ load: 'bw', kg: null }, 'وزن بدن'],
  [{ load: 'bwplus', kg: 5 }, '+۵ کیلوگرم'],
  [{ load: 'bwplus', kg: 0 }, 'وزن بدن (یا با دستگاه کمکی)'],
  [{ load: 'db2', kg: 12 }, '۱۲ کیلوگرم هر دمبل'],
  [{ load: 'mach', kg: null }, 'وزنه را خودتان تعیین کنید'],
])('load %j', (it, text) => expect(words('gyLoadFa', it)).toBe(text))
