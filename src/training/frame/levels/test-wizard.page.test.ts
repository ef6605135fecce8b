import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import { PROGRAMME_KEYS } from '../programme.ts'
import { inWorkout } from '../programme-page.fixture.ts'

declare const ops: Ops

const START = '.tp-test-clock button'
const ASKED = '.tp-chip, .tp-field, .tp-step, .zl-slider, .tp-tick'
const WAYS_ON = '.p2-foot button'

test.each(PROGRAMME_KEYS)('nobody looks for what a test asks on a small phone in %s', async key => {
  const { page, errors } = await inWorkout(key, 2, { viewport: { width: 360, height: 640 }, clock: true })
  const inView = (selector: string) =>
    page.locator(selector).evaluateAll(found =>
      found.map(element => {
        const { left, top, width, height, bottom } = element.getBoundingClientRect()
        const above = document.elementFromPoint(left + width / 2, top + height / 2)
        return top >= 0 && bottom <= innerHeight && element.contains(above)
      }),
    )
  const step = async () => {
    await page.evaluate(programme => ops[`${programme}TestStep`](1), key)
    // Buttons that have just come take no tap for a moment.
    await page.waitForTimeout(500)
  }

  await page.evaluate(programme => {
    ops[`${programme}OpenDay`](1)
    if (programme === 'tp') ops.tpTSetHelper(true)
  }, key)
  await step()
  let tests = 0
  for (; await page.locator('.tp-test').isVisible(); tests++) {
    const name = await page.locator('h1').innerText()
    const start = page.locator(START)
    if (await start.isVisible()) {
      expect(await inView(START), `start of ${name}`).toEqual([true])
      await start.click()
      await page.clock.runFor(61_000)
      // A stopwatch runs until somebody stops it.
      if (await page.locator(`${START}.btn-primary`).isVisible()) await start.click()
      await expect.poll(() => inView(ASKED), { message: name }).not.toContain(false)
    } else if ((await inView(ASKED)).includes(false))
      expect(await inView(WAYS_ON), `${name} can be passed by`).not.toContain(true)
    await step()
  }
  expect(tests).toBeGreaterThan(1)
  expect(errors).toEqual([])
})
