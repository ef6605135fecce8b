import { expect, test } from 'vitest'
import { CONFIG } from '../../data/test-parameters.ts'
import { moveBalls, placeBalls } from './moving-balls.ts'
import { arrivalComment, timingComment } from './timing-comments.ts'
import { fitForm } from './trail-field.ts'
import { flankerTrials, goNoGoOrder, mixedTrials } from './trial-lists.ts'

const count = <T>(list: readonly T[], matches: (item: T) => boolean) => list.filter(matches).length

test('the flanker test holds each kind of trial equally often', () => {
  const trials = flankerTrials(24)
  for (const congruent of [true, false])
    for (const direction of ['L', 'R'])
      expect(count(trials, t => t.congruent === congruent && t.direction === direction)).toBe(6)
})

test('Go / No-Go begins with a go and keeps the no-go signals apart', () => {
  for (let i = 0; i < 50; i++) {
    const order = goNoGoOrder(22, 8, 2)
    expect(count(order, signal => signal === 'nogo')).toBe(8)
    expect(order).toHaveLength(30)
    expect(order.join(' ')).toMatch(/^go(?!.*nogo nogo nogo)/)
  }
})

test('a mixed block changes the rule exactly where it says so', () => {
  const trials = mixedTrials(20)
  expect(count(trials, t => t.transition === 'switch')).toBe(10)
  expect(count(trials, t => t.transition === 'repeat')).toBe(9)
  for (const [i, { rule, transition }] of trials.entries())
    if (i) expect(rule === trials[i - 1]!.rule).toBe(transition === 'repeat')
})

test('a trail turns with an upright screen, and its circles stay large enough to touch', () => {
  const upright = fitForm([[800, 300]], CONFIG.C14, [300, 700])
  expect(upright).toMatchObject({ width: 300, height: 400, radius: 15, reach: 22, points: [[150, 400]] })
  const wide = fitForm([[800, 300]], CONFIG.C14, [1600, 1200])
  expect(wide).toMatchObject({ width: 1600, height: 1200, radius: 50, reach: 50, points: [[1600, 600]] })
})

test.each([
  [timingComment(5730, 5200, 0.05, 1000), ['دیرهنگام — ۵٫۷ ثانیه به‌جای ۵٫۲', 'bad', 1000]],
  [timingComment(4000, 5200, 0.05, 1000), ['زودهنگام — ۴٫۰ ثانیه به‌جای ۵٫۲', 'bad', 1000]],
  [timingComment(5300, 5200, 0.05, 1000), ['دقیق', 'good', 1000]],
  [timingComment(null, 5200, 0.05, 1000), ['پاسخی ثبت نشد', 'bad', 1000]],
  [arrivalComment(-40.4), ['۴۰ میلی‌ثانیه زودتر', 'good', 700]],
  [arrivalComment(75), ['۷۵ میلی‌ثانیه دیرتر', 'bad', 700]],
  [arrivalComment(25), ['دقیق', 'good', 700]],
  [arrivalComment(null), ['لمسی ثبت نشد', 'bad', 700]],
])('what a person hears about their timing: %j', (comment, expected) => expect(comment).toEqual(expected))

test('wandering balls stay in their square, apart, and as fast as they were together', () => {
  const [side, radius] = [300, 13.5]
  const balls = placeBalls(12, side, radius, 90)
  const energy = () => balls.reduce((sum, { vx, vy }) => sum + vx * vx + vy * vy, 0)
  const before = energy()
  let [least, most] = [side, 0]
  for (let frame = 0; frame < 2000; frame++) {
    // Now and then a frame comes very late.
    moveBalls(balls, frame % 100 ? 16.7 : 900, side, radius)
    for (const { x, y } of balls) [least, most] = [Math.min(least, x, y), Math.max(most, x, y)]
  }
  expect(least).toBeGreaterThan(0)
  expect(most).toBeLessThan(side)
  expect(energy()).toBeCloseTo(before, 8)
})
