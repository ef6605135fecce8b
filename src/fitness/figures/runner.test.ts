import { expect, test } from 'vitest'
import { running } from './runner.ts'

test('a foot on the ground stands still while the body goes on, and no foot goes into the ground', () => {
  const stride = 80
  let standing = 0
  for (let distance = 0; distance < 2 * stride; distance++) {
    const [now, next] = [running(distance, stride), running(distance + 1, stride)]
    for (const side of [0, 1] as const) {
      const [[x, y], [laterX, laterY]] = [now.legs[side].end, next.legs[side].end]
      expect(y).toBeLessThanOrEqual(-4)
      if (y < -4.5 || laterY < -4.5) continue
      standing++
      expect(laterX + 1 - x).toBeCloseTo(0)
    }
  }
  expect(standing).toBeGreaterThan(stride / 2)
})
