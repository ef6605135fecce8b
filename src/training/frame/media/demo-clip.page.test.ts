import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import { openApp } from '../../../testing/app.ts'

declare const ops: Ops

const CLIP = '**/videos/exercises/squat.mp4'
const card = (page: Page) => page.locator('#box .zl-vid-err')

async function mount(page: Page) {
  await page.evaluate(async () => {
    await ops.sectionsReady
    document
      .getElementById('app')!
      .insertAdjacentHTML('afterbegin', '<div id="box" aria-hidden="true"></div>')
    ops.zlMountDemoVideo(document.getElementById('box'), 'videos/exercises/squat.mp4')
  })
}

test('a clip that does not come says so, and comes by itself with the network', async () => {
  const { page, context } = await openApp()
  let asked = 0
  await page.route(CLIP, route => {
    asked++
    return route.abort()
  })
  await page.evaluate(() => ops.sectionsReady)
  await context.setOffline(true)
  await mount(page)
  expect(await card(page).textContent()).toContain('اتصال اینترنت برقرار نیست')
  expect(asked, 'nothing is asked for without a network').toBe(0)
  await context.setOffline(false)
  await expect.poll(() => asked).toBeGreaterThan(0)
  await card(page).waitFor()
  const before = asked
  await page.getByRole('button', { name: 'تلاش دوباره' }).tap()
  await expect.poll(() => asked).toBeGreaterThan(before)
})

test('a clip without a picture after eight seconds gives way', async () => {
  const { page } = await openApp()
  await page.route(CLIP, () => {})
  await page.clock.install({ time: '2026-12-01' })
  await page.evaluate(() => ops.sectionsReady)
  await page.clock.pauseAt('2026-12-02')
  await mount(page)
  await page.clock.runFor(7900)
  expect(await card(page).count()).toBe(0)
  await page.clock.runFor(200)
  expect(await card(page).count()).toBe(1)
})
