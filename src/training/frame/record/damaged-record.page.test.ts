import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import type { State } from '../../../frame/state.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { inWorkout } from '../programme-page.fixture.ts'

declare const ops: Ops & { state: State }

const PROGRAMMES = {
  tp: { progress: KEYS.homeProgress, intake: KEYS.homeIntake, enter: 'enterTP' },
  gy: { progress: KEYS.gymProgress, intake: KEYS.gymIntake, enter: 'enterGym' },
  cx: { progress: KEYS.correctiveProgress, intake: KEYS.correctiveIntake, enter: 'enterCX' },
  ab: { progress: KEYS.coreProgress, intake: KEYS.coreIntake, enter: 'enterAB' },
} as const

/** Places in the record and in the answers, and what may stand there. */
const PLACES = {
  progress: [
    ...['cfg', 'cfg.goals', 'cfg.goals.0', 'cfg.cats.0', 'cfg.days', 'cfg.pain', 'cfg.injuries'],
    ...['safety.reasons', 'safety.refer', 'flags', 'doneDays.1', 'lastDoneDay'],
    ...['sessions.0', 'tests.d1', 'archive.beginner', 'cycle'],
  ],
  intake: ['goals', 'injuries', 'injuries.0', 'health', 'cats', 'equip', 'fitnessSelf'],
}
const DAMAGES = [null, 'constructor', 5, [], [[['x']]], { a: null }]

test.each(['tp', 'gy', 'cx', 'ab'] as const)('a damaged record of %s blanks no screen', async key => {
  const { page } = await inWorkout(key)
  const found = await page.evaluate(
    ([programme, { progress, intake, enter }, places, damages]) => {
      // Screens are only written here, not put on the page.
      ops.render = () => {}
      const draw = (screen: string) => {
        ops.state.screen = `${programme}-${screen}`
        return ops[`${programme}RenderScreen`]!().text
      }
      const texts = { progress: localStorage.getItem(progress)!, intake: localStorage.getItem(intake)! }
      const whole = JSON.parse(texts.progress)
      const test = { d1: { vals: {}, lifts: {} }, d30: null }
      Object.assign(whole, { tests: test, sessions: [{ day: 1 }, { day: 2, pain: [], items: [] }] })
      whole.archive = { beginner: { tests: test, doneDays: { 1: 'done' }, lastDoneDay: 30, sessions: 1 } }
      texts.progress = JSON.stringify(whole)

      const faults: string[] = []
      let tried = 0
      for (const part of ['progress', 'intake'] as const)
        for (const place of places[part])
          for (const damage of damages) {
            const record = JSON.parse(texts[part])
            const path = place.split('.')
            const last = path.pop()!
            const inner = path.reduce((value, name) => value?.[name], record)
            if (!inner || !(last in inner)) continue
            inner[last] = damage
            const stored = { ...texts, [part]: JSON.stringify(record) }
            localStorage.setItem(progress, stored.progress)
            localStorage.setItem(intake, stored.intake)
            tried++
            try {
              ops[enter]!()
              const screens = ['home', 'day', 'safety', 'records', 'level', 'test'].map(draw)
              ops[`${programme}StartPlay`](2)
              screens.push(draw('play'), draw('post'))
              ops[`${programme}SavePost`]()
              const odd = screens.join('').match(/.{20}(undefined|NaN|\[object)/)
              if (odd) throw new Error(odd[0])
              if (!ops[`${programme}Prog`]()!.sessions.length) throw new Error('the sessions are gone')
            } catch (error) {
              faults.push(`${part}.${place} = ${JSON.stringify(damage)}: ${(error as Error).message}`)
            }
          }
      return { faults, tried }
    },
    [key, PROGRAMMES[key], PLACES, DAMAGES] as const,
  )
  expect(found.faults).toEqual([])
  expect(found.tried).toBeGreaterThan(60)
})
