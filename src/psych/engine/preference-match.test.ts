/*
 * Checks the match arithmetic behind two questionnaires by computing it a second, slower way. The
 * reference adds up whole columns of answers at once, while here the same 2,000 people go singly
 * through `score` and `components`. Both sides start `lcg` from the same seed and must draw in the
 * same order, or their moments cannot agree.
 */
import { expect, test } from 'vitest'
import { lcg } from '../../lib/random.ts'
import { CH } from './child-questionnaire.ts'
import { V2 } from './questionnaire-12-plus.ts'
import { CS } from './scale.ts'

type Values = Record<string, number>

/**
 * A mean answer from 1 to 5 becomes a level from 0 to 1, so 4 gives 0.75.
 */
const levelsOf = (scales: Record<string, { mean: number | null }>): Values =>
  Object.fromEntries(Object.entries(scales).map(([id, { mean }]) => [id, (mean! - 1) / 4]))

const child = CH.GROUPS[0]!
const cases = [
  {
    name: 'sports',
    seed: 20261128,
    items: V2.FORM.order,
    targets: V2.SPORTS,
    reference: () => V2._reference(),
    parts(answers: Values) {
      const { scales, preferences } = V2.score(answers)
      return V2.components(levelsOf(scales), preferences)
    },
  },
  {
    name: 'families of play',
    seed: 20261129,
    items: child.items.map(item => item.id),
    targets: CH.FAMILIES,
    reference: () => CH._reference(child.id)!,
    parts(answers: Values) {
      const { scales, preferences } = CH.score(child.id, answers)!
      return CH.components(child, levelsOf(scales), preferences)!
    },
  },
]

test.each(cases)('the reference of $name is what 2,000 random respondents score one by one', one => {
  const random = lcg(one.seed)
  const rows = Array.from({ length: 2000 }, () => {
    // Q0 gets its 5 without a draw, because the reference draws only for items that have no
    // expected answer; one extra draw would shift those after it.
    const answers = Object.fromEntries(
      one.items.map(id => [id, id === 'Q0' ? 5 : 1 + Math.floor(5 * random())]),
    )
    return Object.fromEntries(one.parts(answers).map(({ total }, i) => [one.targets[i]!.id, total]))
  })
  const { mom } = one.reference()
  const expected = CS.moments(
    rows,
    one.targets.map(({ id }) => id),
  )
  for (const id of Object.keys(expected.mu)) {
    expect(mom.mu[id]).toBeCloseTo(expected.mu[id]!, 12)
    expect(mom.sd[id]).toBeCloseTo(expected.sd[id]!, 12)
    expect(mom.beta![id]).toBeCloseTo(expected.beta[id]!, 9)
  }
})
