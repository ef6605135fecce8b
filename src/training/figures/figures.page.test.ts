/*
 * Drives the figure modules in a real browser page and judges movement by counting attribute
 * changes under the element `one`. A page is opened with a motion preference, its body is replaced
 * by that element and a tall spacer, and each step then mounts, scrolls or unmounts before
 * counting again. The steps of the first test build on each other, so their order matters.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import { openApp } from '../../testing/app.ts'

declare const ops: Ops

async function open(reducedMotion: 'reduce' | 'no-preference') {
  const app = await openApp({ context: { reducedMotion } })
  await app.page.evaluate(async () => {
    await ops.sectionsReady
    // The tall block gives the page room to scroll `one` out of sight.
    document.body.innerHTML = '<div id="one" style="height: 200px"></div><div style="height: 3000px"></div>'
  })
  return app
}

/** How many pictures an element gets in half a second. */
const redraws = (page: Page) =>
  page.evaluate(async () => {
    let count = 0
    // Changes made in one animation callback arrive together, so this counts pictures and not the
    // lines redrawn in them.
    const watch = new MutationObserver(() => count++)
    watch.observe(document.getElementById('one')!, { attributes: true, subtree: true })
    await new Promise(done => setTimeout(done, 500))
    watch.disconnect()
    return count
  })

test('a figure moves while it is in sight, until it is unmounted', async () => {
  const { page, errors } = await open('no-preference')
  const mount = (id: string) =>
    page.evaluate(key => ops.GymMotion!.mount(document.getElementById('one'), key, 'girl'), id)

  expect(await mount('G01')).toBe(true)
  expect(await mount('G02'), 'the second takes the place of the first').toBe(true)
  const moving = await redraws(page)
  expect(moving).toBeGreaterThan(2)
  // Pictures come more than 33 ms apart, so about 15 fit in 500 ms; a first loop left running
  // would double that.
  expect(moving, 'thirty pictures a second, of one figure').toBeLessThan(18)

  const scroll = (y: number) =>
    page.evaluate(async to => {
      scrollTo(0, to)
      await new Promise(done => setTimeout(done, 300))
    }, y)
  await scroll(2000)
  expect(await redraws(page), 'out of sight').toBe(0)
  await scroll(0)
  expect(await redraws(page), 'in sight again').toBeGreaterThan(2)

  await page.evaluate(() => ops.TPMotion!.unmount())
  expect(await redraws(page), 'another programme ends only its own').toBeGreaterThan(2)
  await page.evaluate(() => ops.GymMotion!.unmount())
  expect(await redraws(page)).toBe(0)
  expect(await page.locator('#one svg').count(), 'the last picture stays').toBe(1)

  // `constructor` exists on every plain object, so only a lookup of own keys refuses it.
  expect(await mount('constructor')).toBe(false)
  expect(await page.locator('#one').innerHTML()).toBe('')
  expect(errors).toEqual([])
})

test('for people who want less motion a still tells the movement', async () => {
  const { page } = await open('reduce')
  expect(await page.evaluate(() => ops.TPMotion!.mount(document.getElementById('one'), 'M14'))).toBe(true)
  expect(await redraws(page)).toBe(0)
  expect(await page.locator('#one [opacity]').count(), 'another moment shows faintly').toBe(1)
})
