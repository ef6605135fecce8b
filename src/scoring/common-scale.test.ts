/*
 * Checks the scale with small moments that can be worked out by hand, and the simulated peers with
 * fixed and statistical expectations. The peers come from a fixed seed and are drawn once for the
 * tests that share them, so exact values can be expected.
 */
import { describe, expect, test } from 'vitest'
import {
  equi,
  linearMoments,
  M,
  moments,
  momentsOf,
  Phi,
  pct,
  sample,
  sampleColumns,
  scale,
  scaleWith,
} from './common-scale.ts'

// At 2.81 the share is just above 99.5 and rounds to 100; at -1 it is -68 and is clamped to 0.
test.each([
  [0, 0],
  [0.5, 38],
  [1, 68],
  [2, 95],
  [2.81, 100],
  [-1, 0],
  [Number.NaN, null],
  [undefined, null],
])('a fit z of %s is %s %', (z, percent) => {
  expect(pct(z)).toBe(percent)
})

describe('scaleWith', () => {
  // The divisors are √(1·4) = 2 for A and √(4·4) = 4 for B. In the first case both Z are 0.5, so g
  // is 0.5 and A gets 0.5 - 0.5·0.5·0.5 = 0.375. A negative g is taken out whole, not by half.
  const mom = { mu: { A: 0, B: 0 }, sd: { A: 1, B: 4 }, max: 4, beta: { A: 0.5, B: 1.5 } }
  test.each([
    { x: { A: 1, B: 2 }, g: 0.5, z: { A: 0.375, B: 0.125 }, plain: { A: 0.25, B: 0.25 } },
    { x: { A: -1, B: -2 }, g: -0.5, z: { A: -0.25, B: 0.25 }, plain: { A: 0, B: 0 } },
    { x: { A: 2, B: Number.NaN, C: 3 }, g: 1, z: { A: 0.75 }, plain: { A: 0.5 } },
    { x: { B: null }, g: 0, z: {}, plain: {} },
  ])('$x', ({ x, g, z, plain }) => {
    expect(scaleWith(mom, x)).toMatchObject({ g, z })
    expect(scaleWith({ ...mom, beta: undefined }, x).z).toEqual(plain)
  })
})

describe('reference peers', () => {
  const keys = ['a', 'b', 'c']
  const peers = sample(keys, equi(0.4))

  // Every stored percentage rests on these numbers.
  test('never change', () => {
    expect(peers).toHaveLength(M)
    const expected = { 0: [0.86966153, 0.3508587, -0.10420669], 1999: [-0.38822466, 0.57110858, 0.65671641] }
    for (const [peer, values] of Object.entries(expected))
      values.forEach((value, i) => {
        expect(peers[Number(peer)]![keys[i]!]).toBeCloseTo(value, 8)
      })
  })

  test('have the asked correlation, and both paths agree to the last bit', () => {
    const columns = sampleColumns(keys, equi(0.4))
    expect(peers.map(peer => peer.c)).toEqual([...columns.c!])
    const fromRows = moments(peers, keys)
    expect(momentsOf(columns)).toEqual(fromRows)
    let product = 0
    for (const { a, c } of peers) product += a! * c!
    expect(product / M).toBeCloseTo(0.4, 1)
    // A weighted sum of one signal each: the exact moments are what the peers approach.
    const exact = linearMoments({ a: { a: 1 }, b: { b: 1 }, c: { c: 1 } }, equi(0.4))
    // Exactly, every sd is 1 and so is every beta: the covariance with the level and the level's
    // variance are both (1 + 0.4 + 0.4) / 3 = 0.6.
    for (const key of keys) {
      expect(fromRows.sd[key]).toBeCloseTo(exact.sd[key]!, 1)
      expect(fromRows.beta[key]).toBeCloseTo(exact.beta[key]!, 1)
    }
  })

  test('what cannot be compared stands at 0 or is left out', () => {
    expect(sample([])).toEqual(Array(M).fill({}))
    expect(moments([], ['A'])).toEqual({ mu: {}, sd: {}, max: 0, beta: {} })
    const flat = [
      { A: 5, B: 1 },
      { A: 5, B: 3 },
    ]
    // A has no spread among the peers and gets 0; B has mean 2 and sd 1, so 4 gives 2; C has no
    // peer scores and is dropped.
    expect(scale(flat, { A: 9, B: 4, C: 1 }).Z).toEqual({ A: 0, B: 2 })
    // A correlation of 2 makes the second pivot 1 - 4 = -3; raising it keeps the square root from
    // being NaN.
    expect(sample(['a', 'b'], equi(2)).flatMap(Object.values).every(Number.isFinite)).toBe(true)
    expect(linearMoments({ A: {}, B: {} }).beta).toEqual({ A: 1, B: 1 })
  })
})

test('Phi is symmetric', () => {
  expect(Phi(0)).toBeCloseTo(0.5, 7)
  expect(Phi(-1.3)).toBeCloseTo(1 - Phi(1.3), 15)
})
