// Two accessories in turn: one rests while the other works.
import type { LiftItem } from './items.ts'

const LETTERS = 'ABCDEF'

const shareMuscle = (a: LiftItem, b: LiftItem): boolean =>
  Object.entries(a.muscles).some(
    ([muscle, weight]) => weight === 1 && b.muscles[muscle as keyof typeof b.muscles] === 1,
  )

/** Pairs the accessories of a session in their order, and moves each partner behind its first. */
export function makeSupersets(items: LiftItem[]): LiftItem[] {
  const accessories = items.filter(({ role, unit, power }) => role === 'acc' && unit !== 'min' && !power)
  const partners = new Map<LiftItem, LiftItem>()
  for (let i = 0; i + 1 < accessories.length; i += 2) {
    const [first, second] = [accessories[i]!, accessories[i + 1]!]
    if (!shareMuscle(first, second)) partners.set(first, second)
  }
  ;[...partners].forEach(([first, second], i) => {
    first.superset = second.superset = LETTERS[i]
    first.supersetLead = true
    second.supersetLead = false
  })
  const seconds = new Set(partners.values())
  return items.filter(item => !seconds.has(item)).flatMap(item => [item, partners.get(item) ?? []].flat())
}

/** Frees items whose partner is gone, and letters the other pairs anew. */
export function cleanSupersets(items: readonly LiftItem[]): void {
  const letters = [...new Set(items.flatMap(({ superset }) => superset ?? []))]
  const whole = letters.filter(letter => items.filter(({ superset }) => superset === letter).length === 2)
  for (const item of items) {
    const place = whole.indexOf(item.superset ?? '')
    if (place >= 0) item.superset = LETTERS[place]
    else if (item.superset) item.superset = item.supersetLead = undefined
  }
}
