/*
 * Drives the app in a real page and closes it in the middle of a workout or test, by a reload or
 * by leaving for another address, to see what comes back. The way out runs through `keepSessions`
 * into the tab's `sessionStorage`, the way in through `goOnTraining` or a programme's entry. The
 * first three groups of tests compare the place before and after. The last one plants altered
 * texts in both stores and expects the session to be dropped unless it still fits its record.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import type { State } from '../../../frame/state.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { PROGRAMME_KEYS } from '../programme.ts'
import { button, inWorkout, title } from '../programme-page.fixture.ts'

declare const ops: Ops & { state: State }

/**
 * `evaluate` waits for the promise that it returns, so reading `ops.sectionsReady` is enough to
 * wait for the sections.
 */
const sectionsReady = async (page: Page) => {
  await page.waitForFunction(() => !document.getElementById('zlSplash'))
  await page.evaluate(() => ops.sectionsReady)
}

async function reload(page: Page) {
  await page.reload()
  await sectionsReady(page)
}

test('the sets of a workout at the gym are still there when the phone has closed the page', async () => {
  const { page, errors, server } = await inWorkout('gy')
  // Walks on from step to step because a session need not begin with a set; the fields filled in
  // below exist on a set.
  await page.evaluate(() => {
    while (ops.gyCur().kind !== 'set') ops.gyNext()
  })
  const exercise = await title(page)
  await page.locator('#gy-kg').fill('42.5')
  await page.locator('#gy-reps').fill('9')
  await button(page, 'ثبت نوبت').tap()
  expect(await title(page)).toBe('استراحت')

  // The stored player carries `READY`, so `remain` is 0 and `PlayMount` fills it from the rest's
  // full `sec2`.
  await reload(page)
  expect(await title(page), 'the rest begins anew').toBe('استراحت')
  await button(page, 'رد شدن از استراحت').tap()
  // Typing takes no step, so the 7 depends on what is written when the page is left.
  await page.locator('#gy-reps').fill('7')
  // Another page in the same tab, and back to the app.
  await page.goto(`${server.url}/cognitive`)
  await page.goto(server.url)
  await sectionsReady(page)
  expect(await title(page)).toBe(exercise)
  expect(await page.locator('#gy-reps').inputValue(), 'what was typed').toBe('۷')
  // Exactly one entry: 42.5 × 9 was logged, while the 7 is still a draft.
  expect(await page.locator('.gy-done-sets li').allTextContents()).toEqual([
    expect.stringContaining('۴۲٫۵×۹'),
  ])
  await button(page, 'ثبت نوبت').tap()

  // The exit asks, the form is sent off, and then nothing is left to go on with.
  await button(page, 'پایان زودهنگام').tap()
  // `Exit` puts the player on its last step with `complete: false`. `isOver` then holds, so the
  // reload leads back to the form.
  await button(page, 'پایان جلسه').tap()
  await reload(page)
  await button(page, 'اتمام').tap()
  const { sessions, ex } = await page.evaluate(() => ops.gyProg() as unknown as Record<string, object>)
  // Arrays must match in length too, so a form saved twice would fail here.
  expect(sessions).toMatchObject([{ day: 2, complete: false }])
  expect(Object.values(ex!).flat(), 'the loads learn of the sets').not.toEqual([])
  await reload(page)
  expect(await page.evaluate(() => ops.state.screen)).toBe('home')
  expect(errors).toEqual([])
})

test.each(['tp', 'cx', 'ab'] as const)('a session of %s goes on at its step', async key => {
  const { page, errors } = await inWorkout(key)
  const place = () =>
    page.evaluate(programme => {
      // `phase`, `remain` and `startedAt` are left out since clocks may differ. `steps` is worth
      // comparing: the store holds their number alone, and `BuildSteps` makes them again from `S`.
      const { i, S, ans, steps } = ops.state[`${programme}Play`]!
      return { screen: ops.state.screen, i, S, ans, steps }
    }, key)
  await page.evaluate(programme => {
    // `Next` may pass over steps, so five calls can lead further than index 5; the place is
    // therefore read afterwards.
    for (let step = 0; step < 5; step++) ops[`${programme}Next`]()
  }, key)
  const before = await place()
  const [shown] = [await title(page)]
  await reload(page)
  expect(await place()).toEqual(before)
  expect(await title(page)).toBe(shown)
  expect(errors).toEqual([])
})

test.each(PROGRAMME_KEYS)('what was measured in a half-done test of %s is not lost', async key => {
  const { page, errors } = await inWorkout(key, 1)
  const place = () =>
    page.evaluate(programme => {
      const { day, step, raw } = ops.state[`${programme}T`]!
      return { screen: ops.state.screen, day, step, raw }
    }, key)
  await page.evaluate(programme => {
    ops[`${programme}OpenDay`](1)
    ops[`${programme}TestStep`]!(1)
    ops.state[`${programme}T`]!.raw.measured = [12.5, null]
  }, key)
  const [before, shown] = [await place(), await title(page)]
  // Makes sure the test was really reached, as two equally wrong places would also compare equal.
  expect(before).toMatchObject({ screen: `${key}-test`, step: 1 })
  await reload(page)
  expect(await place()).toEqual(before)
  expect(await title(page)).toBe(shown)
  // Whoever has left it for the month is not sent back.
  await page.evaluate(programme => ops[`${programme}Go`]!('home'), key)
  await reload(page)
  expect(await page.evaluate(() => ops.state.screen)).toBe('home')
  expect(errors).toEqual([])
})

/**
 * A session set back by this much is past the one-hour allowance in `goesOn`, which leaves the
 * decision to `sameDate`.
 */
const DAY = 86_400_000
type Texts = Record<string, Record<string, unknown>>

/** What becomes of the stored session, or of the record that it belongs to, before the page opens again. */
const UNFIT: Record<string, (session: Record<string, unknown>, record: Record<string, unknown>) => unknown> =
  {
    'from yesterday': session => Object.assign(session, { at: Date.now() - DAY }),
    'of a replaced record': (_, record) => Object.assign(record, { startedAt: '2026-01-01T08:00:00Z' }),
    'done on another device': (_, record) => Object.assign(record, { lastDoneDay: 2 }),
    'with other steps': session => Object.assign(session, { steps: 3 }),
    'with unknown exercises': session =>
      Object.assign(session, JSON.parse(JSON.stringify(session).replace(/"id":"G/g, '"id":"X'))),
    'without a session': session => Object.assign(session, { S: null }),
    'beyond its end': session => Object.assign(session, { i: 'x' }),
  }

test('a session that no longer fits is dropped', async () => {
  const { page, errors, server } = await inWorkout('gy')
  const { workout, gymProgress } = KEYS
  // A page of the same origin without the app: both stores can be reached, and no `keepSessions`
  // runs there.
  const close = () => page.goto(`${server.url}/zelu.webmanifest`)
  await close()
  const texts = await page.evaluate(
    ([session, record]) => [sessionStorage.getItem(session)!, localStorage.getItem(record)!] as const,
    [workout, gymProgress] as const,
  )
  const open = async (session: string, record: string, address = '') => {
    // The app has to be gone before the texts are planted, or its own `pagehide` would write over
    // them.
    await close()
    await page.evaluate(
      ([names, values]) => {
        sessionStorage.setItem(names[0], values[0])
        localStorage.setItem(names[1], values[1])
      },
      [
        [workout, gymProgress],
        [session, record],
      ] as const,
    )
    await page.goto(server.url + address)
    await sectionsReady(page)
    const screen = await page.evaluate(() => ops.state.screen)
    await page.evaluate(() => ops.enterGym!())
    // First the screen that the app opened with, then the one that entering the gym leads to,
    // where `takeBack` gets its chance.
    return [screen, await page.evaluate(() => ops.state.screen)]
  }
  for (const [name, change] of Object.entries(UNFIT)) {
    // Parsed anew for each case, because the changes alter the objects in place.
    const [sessions, record] = texts.map(text => JSON.parse(text)) as [Texts, Texts]
    // The cases fail at different checks: date, record, day and a missing `S` in `goesOn`; 3 steps
    // or an `i` of 'x' in `revive`; unknown ids while `canBePlayed` tries the steps.
    change(sessions.gy!, record)
    expect(await open(JSON.stringify(sessions), JSON.stringify(record)), name).toEqual(['home', 'gy-home'])
  }
  expect(await open('{"gy":{"S', texts[1]), 'half a text').toEqual(['home', 'gy-home'])
  // The address opens another section, so the session stays in `interrupted` until the gym is
  // entered.
  expect(await open(...texts, '/?view=talent'), 'one that fits waits in its programme').toEqual([
    'ty-hub',
    'gy-play',
  ])
  // The session text is the one that fitted above; the record alone turns it away.
  const stopped = JSON.stringify({ ...JSON.parse(texts[1]), stopped: true })
  expect(await open(texts[0], stopped), 'stopped on another device').toEqual(['home', 'gy-stop'])
  expect(errors).toEqual([])
})
