import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import type { State } from '../../../frame/state.ts'
import { openApp } from '../../../testing/app.ts'
import type { ProgrammeKey } from '../programme.ts'
import { button, inWorkout } from '../programme-page.fixture.ts'

declare const ops: Ops & { state: State }

const ENTER = { tp: 'enterTP', gy: 'enterGym', cx: 'enterCX', ab: 'enterAB' } as const

const sync = (page: Page) => page.evaluate(() => ops.ZELU_AUTH.sync())

let weight = 70

/** The screen that a programme opens on, after the phone has heard what is new in the account. */
async function opensOn(page: Page, key: ProgrammeKey): Promise<string> {
  // Whoever sends something on top of an older copy gets the present one.
  await page.evaluate(weightKg => ops.profUpdate({ weightKg }), weight++)
  await sync(page)
  return page.evaluate(async enter => {
    await ops.sectionsReady
    ops[enter]!()
    return ops.state.screen
  }, ENTER[key])
}

const startAndFinish = (page: Page, key: ProgrammeKey, day: number) =>
  page.evaluate(
    ([key, day]) => {
      ops[`${key}StartPlay`](day)
      ops[`${key}SavePost`]()
    },
    [key, day] as const,
  )

test.each(['tp', 'gy', 'cx', 'ab'] as const)(
  'whoever feels unwell in %s has stopped on both phones, until they go on on one of them',
  async key => {
    const first = await inWorkout(key)
    await sync(first.page)
    const second = await openApp({ server: first.server, records: {} })
    await second.page.waitForFunction(() => window.ops?.state?.profile.name)
    expect(await opensOn(second.page, key)).toBe(`${key}-home`)

    // The other phone hears of it only after a session was finished there.
    await second.context.setOffline(true)
    await first.page.evaluate(key => ops[`${key}Go`]!(`${key}-stop`), key)
    await sync(first.page)
    await startAndFinish(second.page, key, 2)
    expect(await second.page.evaluate(() => ops.state.screen)).toBe(`${key}-home`)
    await second.context.setOffline(false)
    for (const { page } of [second, first, second]) expect(await opensOn(page, key)).toBe(`${key}-stop`)
    const read = () => first.page.evaluate(key => ops[`${key}Prog`]()!, key)
    expect(await read()).toMatchObject({ lastDoneDay: 2, sessions: [{ day: 2 }] })

    // A record that was written before the news has come arrives later, and still tells of the stop.
    await first.context.setOffline(true)
    await second.page.locator(`#${key}Resume`).check()
    await button(second.page, 'ادامه برنامه').tap()
    await sync(second.page)
    await first.page.evaluate(key => {
      ops[`${key}Prog`]()!.startedAt += ' '
      ops[`${key}SaveProg`]()
    }, key)
    await first.context.setOffline(false)
    for (const { page } of [first, second, first]) expect(await opensOn(page, key)).toBe(`${key}-home`)
    expect(await read()).toMatchObject({ stopped: false, startedAt: expect.stringMatching(/ $/) })
    expect([...first.errors, ...second.errors]).toEqual([])
  },
)
