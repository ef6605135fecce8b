import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import type { State } from '../../../frame/state.ts'
import { PROGRAMME_KEYS } from '../programme.ts'
import { inWorkout } from '../programme-page.fixture.ts'

declare const ops: Ops & { state: State }

test.each(PROGRAMME_KEYS)('nobody in pain scrolls on a small phone in %s', async key => {
  const { page, errors } = await inWorkout(key, 10, { viewport: { width: 360, height: 640 } })
  const seen = await page.evaluate(async programme => {
    const player = ops.state[`${programme}Play`]!
    const inView = (button: Element | null | undefined) => {
      const { left, top, width, height, bottom } = button!.getBoundingClientRect()
      const above = document.elementFromPoint(left + width / 2, top + height / 2)
      return top >= 0 && bottom <= innerHeight && button!.contains(above)
    }
    const hidden: string[] = []
    let tasks = 0
    const look = async () => {
      // Buttons of a page that has just come are still covered, so that no double tap reaches them.
      await new Promise(done => setTimeout(done, 500))
      if (document.querySelector('.tp-brain')) tasks++
      const pain = [...document.querySelectorAll('button')].filter(({ textContent }) =>
        /دردناک/.test(textContent!),
      )
      const expected = ['cx', 'ab'].includes(programme) && player.steps[player.i]!.kind !== 'rest' ? 1 : 0
      const buttons = [document.querySelector('.tp-sos'), ...pain]
      if (pain.length !== expected || !buttons.every(inView)) hidden.push(`${player.i} ${player.phase}`)
    }
    // One of each kind is enough: exercises with and without a task or a clock, and a rest.
    const kinds = new Set<string>()
    while (player.i < player.steps.length - 1) {
      const step = player.steps[player.i]!
      const it = 'it' in step ? (step.it as { unit: string; challenge?: string | null }) : null
      const kind = `${step.kind} ${it?.unit} ${!!it?.challenge}`
      if (step.kind !== 'recall' && !kinds.has(kind)) {
        kinds.add(kind)
        await look()
        if (it) {
          ops[`${programme}Begin`]()
          await look()
        }
      }
      ops[`${programme}Next`]()
    }
    return { hidden, kinds: kinds.size, tasks }
  }, key)
  expect(seen.hidden).toEqual([])
  expect(seen.kinds).toBeGreaterThan(2)
  if (key !== 'gy') expect(seen.tasks, 'also with a mental task').toBeGreaterThan(0)
  expect(errors).toEqual([])
})
