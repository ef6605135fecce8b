/*
 * Pins the trail forms and the card-sort material to known results. The trail cases rely on the
 * fixed seed inside tmtForms, so exact coordinates can be listed; the card cases pass their own
 * random source to bcstRules and bcstDeck and check properties of the outcome.
 */
import { expect, test } from 'vitest'
import { mulberry32 } from '../../lib/random.ts'
import { BCST_KEYS, bcstDeck, bcstMatch, bcstRules } from './card-sort.ts'
import { tmtForms, trailLetters } from './trail-forms.ts'

test('the trail forms are the same for everyone', () => {
  const [a, b] = tmtForms(false, false)
  expect([a!.points[0], a!.points[1], a!.points[25]]).toEqual([
    [104, 251],
    [52, 277],
    [224, 59],
  ])
  // Part B is part A mirrored across a field 800 wide, so its first circle lies at 800 - 104 = 696
  // and the distances between circles stay the same.
  expect(b!.points).toEqual(a!.points.map(([x, y]) => [800 - x, y]))
  expect(b!.labels.slice(0, 4)).toEqual(['۱', 'الف', '۲', 'ب'])
  // Index 24 is even and gets the number (24 >> 1) + 1 = 13; index 25 gets the letter at 25 >> 1 =
  // 12, the last of the 13.
  expect(b!.labels.slice(-2)).toEqual(['۱۳', 'ز'])
  for (const [x, y] of a!.points) expect(x >= 50 && x <= 750 && y >= 50 && y <= 550).toBe(true)

  const practice = tmtForms(true, false)[0]!
  expect(practice.points).toEqual([
    [187, 498],
    [103, 136],
    [175, 194],
    [268, 345],
    [476, 322],
    [650, 200],
  ])
  expect(practice.labels).toEqual(['۱', '۲', '۳', '۴', '۵', '۶'])
})

test('young children alternate by colour on the same circles', () => {
  const [a, b] = tmtForms(false, true)
  expect(a).toEqual(tmtForms(false, false)[0])
  expect(b!.variant).toBe('colors')
  expect(b!.labels.slice(0, 4)).toEqual(['۱', '۱', '۲', '۲'])
  expect(b!.colors.slice(0, 3)).toEqual(['pink', 'yellow', 'pink'])
})

test.each([
  [undefined, 'الف', 'ز'],
  [{ en: true }, 'A', 'M'],
  [{ ar: true }, 'أ', 'ش'],
])('the letters follow the display language %o', (language, first, last) => {
  const letters = trailLetters(language)
  expect([letters.length, letters[0], letters[12]]).toEqual([13, first, last])
})

test('the sorting rules never repeat in a row', () => {
  for (let seed = 0; seed < 50; seed++) {
    const rules = bcstRules(mulberry32(seed))
    expect([...rules].sort().join()).toBe('color,color,color,number,number,number,shape,shape,shape')
    // Past the last rule the lookup gives undefined, which equals no rule, so the end needs no
    // special case.
    expect(rules.some((rule, i) => rule === rules[i + 1])).toBe(false)
  }
  const fallback = ['color', 'shape', 'number']
  expect(bcstRules(() => 0)).toEqual([...fallback, ...fallback, ...fallback])
})

test('the deck holds every card twice, shuffled', () => {
  const names = bcstDeck(mulberry32(1)).map(card => Object.values(card).join())
  expect(names.length).toBe(128)
  expect(new Set(names).size).toBe(64)
  // Two different positions mean at least two copies; with 64 distinct names among 128 cards that
  // makes exactly two of each.
  for (const name of names) expect(names.indexOf(name)).not.toBe(names.lastIndexOf(name))
  expect(names).not.toEqual(bcstDeck(mulberry32(2)).map(card => Object.values(card).join()))
})

test('a card matches a pile in one respect at a time', () => {
  const card = { color: 'red', shape: 'star', number: 3 } as const
  expect(BCST_KEYS.map((_, pile) => bcstMatch(card, pile, 'color'))).toEqual([true, false, false, false])
  expect(BCST_KEYS.map((_, pile) => bcstMatch(card, pile, 'shape'))).toEqual([false, true, false, false])
  expect(BCST_KEYS.map((_, pile) => bcstMatch(card, pile, 'number'))).toEqual([false, false, true, false])
})
