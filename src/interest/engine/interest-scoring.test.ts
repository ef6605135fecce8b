/*
 * Pins the interest scoring to worked results for one made-up person, then tries its limits. The
 * ranking and the report section go through the same matching, so both are checked against the
 * same answers. The figures depend on the real sports catalogue: a change to a sport's movements
 * or styles can move them.
 */
import { describe, expect, test } from 'vitest'
import { SPORTS } from '../../scoring/sports.ts'
import { ITEM_KEYS, PAIR_SCREENS } from '../data/interest-questions.ts'
import {
  computeScores,
  interestModule,
  pickResult,
  rpInterestModel,
  sportTarget,
  styleTarget,
} from './interest-scoring.ts'

// biome-ignore format: table
const answers = {
  speed: 80, agility: 70, balance: 40, flexibility: 30, strength: 60, jump: 90,
  endurance: 50, throw: 20, footSkill: 10, toolSkill: 30, swim: 0, reaction: 60,
  groupLove: 70, individualLove: 30, indoorLove: 60, outdoorLove: 40, contactLove: 20, noncontactLove: 80,
}
const module = interestModule(answers, SPORTS, rpInterestModel())!

test('ranks the sports by their share of the best possible match', () => {
  const { top, pick, rest } = pickResult(answers)
  expect(top.map(sport => [sport.id, sport.pct])).toEqual([
    ['SP-010', 55],
    ['SP-039', 46],
    ['SP-016', 41],
    ['SP-018', 41],
    ['SP-054', 35],
    ['SP-051', 34],
    ['SP-004', 32],
    ['SP-047', 30],
    ['SP-028', 30],
    ['SP-005', 29],
  ])
  // Equal percentages, such as the two of 41, still have a fixed order, since sorting uses the
  // unrounded z first.
  expect([pick, ...rest]).toEqual(top)
  // The scales have different middles: a fit of 0 is 50 on `legacyPct` but 0 on `pct`. Here a fit
  // of about 0.06 gives 50 + 3 = 53.
  expect(module.all.find(row => row.id === 'SP-030')).toMatchObject({ pct: 6, legacyPct: 53 })
})

test('gives the reasons for a sport, the strongest first', () => {
  const volleyball = module.all.find(row => row.id === 'SP-039')!
  // The answers have a mean of 45 and a standard deviation of 26.9; divided by the reference of
  // 28.9 that is 0.933. The fit is 0.5 · 0.55 · 0.933 + 0.5 · 0.4 = 0.457, hence 73.
  expect(volleyball).toMatchObject({ legacyPct: 73, profileR: 0.55, differentiation: 0.933 })
  // For contact, the answers 20 and 80 put the person at 20 and the sport is at 0: (-30 · -50) /
  // 2500 = 0.6, and 25 · 0.6 / 3 axes = 5.00.
  expect(volleyball.drivers.map(({ key, contrib, label }) => [key, contrib.toFixed(2), label])).toEqual([
    ['jump', '6.06', 'علاقه به توان پرش'],
    ['contact', '5.00', 'ترجیح «ورزش غیربرخوردی»'],
    ['category', '3.33', 'ترجیح «ورزش گروهی»'],
    ['reaction', '2.02', 'علاقه به واکنش و گرفتن توپ'],
    ['env', '1.67', 'ترجیح «فضای بسته»'],
    ['agility', '0.99', 'علاقه به چابکی'],
    ['strength', '0.59', 'علاقه به قدرت بدنی'],
    ['throw', '-0.99', 'علاقه اندک به مهارت پرتاب (با دست)'],
    ['speed', '-1.94', 'علاقه به سرعت (کم‌کاربرد در این رشته)'],
  ])
})

describe('extremes', () => {
  test.each([
    ['no answers', {}],
    ['the same answer everywhere', Object.fromEntries(ITEM_KEYS.map(key => [key, 100]))],
    ['damaged answers', { speed: '90', jump: Number.NaN, groupLove: null }],
  ])('%s match no sport, and the ids decide', (_, flat) => {
    const scores = computeScores(flat)
    // With all scores tied the id decides, so this also requires the catalogue to be listed by
    // ascending id.
    expect(scores.map(sport => sport.id)).toEqual(SPORTS.map(sport => sport.id))
    expect(scores.every(sport => sport.pct === 0)).toBe(true)
  })

  test('a person with exactly the profile of a sport matches it fully', () => {
    for (const sport of SPORTS) {
      const own: Record<string, number> = {}
      for (const key of ITEM_KEYS) own[key] = sportTarget(sport, key)
      for (const axis of PAIR_SCREENS) {
        own[axis.keyA] = styleTarget(sport, axis.attr)
        // Mirrors side A, so that the person's place on the pair equals the sport's target.
        own[axis.keyB] = 100 - styleTarget(sport, axis.attr)
      }
      // One answer of 100 among eleven of 0 has a standard deviation of 27.6, so `d` is 0.957 and
      // damps even a perfect correlation.
      const { pct } = computeScores(own).find(row => row.id === sport.id)!
      // Distance running rests on a single movement, which spreads the answers too little.
      expect([sport.id, pct]).toEqual([sport.id, sport.id === 'SP-017' ? 98 : 100])
    }
  })

  test('nothing to compare', () => {
    expect(interestModule(null, SPORTS, rpInterestModel())).toBeNull()
    // An empty catalogue still gives a section, with 0 in place of a mean; missing answers give
    // none.
    expect(interestModule(answers, [], rpInterestModel())).toMatchObject({ all: [], general: 0 })
  })
})
