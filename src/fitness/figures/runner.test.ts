/*
 * Runs the figure on by one unit at a time and compares its ankles before and after.
 */
import { expect, test } from 'vitest'
import { running } from './runner.ts'

test('a foot on the ground stands still while the body goes on, and no foot goes into the ground', () => {
  const stride = 75
  let standing = 0
  for (let distance = 0; distance < 2 * stride; distance++) {
    const [now, next] = [running(distance, stride), running(distance + 1, stride)]
    for (const side of ['ln', 'lf'] as const) {
      const [[x, y], [laterX, laterY]] = [now.ik![side]!, next.ik![side]!]
      expect(y).toBeLessThanOrEqual(-3)
      if (y < -3.2 || laterY < -3.2) continue
      standing++
      // Ankles are measured from the body, so a standing one falls back one unit.
      expect(laterX + 1 - x).toBeCloseTo(0)
    }
  }
  // Without this, skipping every pair would pass.
  expect(standing).toBeGreaterThan(stride / 2)
})
