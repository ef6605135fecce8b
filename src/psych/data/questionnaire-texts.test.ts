/*
 * Guards the wording of all questionnaires at once: distinct texts, a common sentence shape and
 * the intended differences between two child forms.
 */
import { expect, test } from 'vitest'
import { PsychEngine } from '../engine/psych-engine.ts'
import { PsychSportFit } from '../engine/psych-sport-fit-worded.ts'

const { V2, CH } = PsychSportFit

test('every question of every form has a wording of its own', () => {
  const forms: [name: string, texts: (string | null)[], size: number][] = [
    ['12+', V2.ITEMS.map(item => item.text), 34],
    ...CH.GROUPS.map(form => [form.id, form.items.map(item => item.text), 21] as [string, string[], number]),
    ['self', PsychEngine.FORMS.self.order.map(id => PsychEngine.ITEM[id]!.self), 50],
    ['parent', PsychEngine.FORMS.parent.order.map(id => PsychEngine.ITEM[id]!.parent), 36],
  ]
  for (const [name, texts, size] of forms) {
    // A Set drops repeats, so one duplicated wording in the self form gives 49 instead of 50. The
    // name is compared along with the size so that a failure shows which form broke.
    expect([name, new Set(texts).size]).toEqual([name, size])
    // Requires a first character from the Arabic block and a closing full stop without a space
    // before it.
    for (const text of texts) expect(text).toMatch(/^[\u0600-\u06ff].*[^ ]\.$/)
  }
})

test('children of four and five are described with help where older ones manage alone', () => {
  const [young, older] = CH.GROUPS.map(form => form.items)
  // Pairs items by position, so both forms must keep the same order.
  const different = young!.filter((item, i) => item.text !== older![i]!.text).map(item => item.id)
  expect(different).toEqual(['B1', 'A2', 'E1', 'E2', 'E3', 'C1'])
  expect(CH.GROUPS.every(form => form.intro.length > 250)).toBe(true)
})
