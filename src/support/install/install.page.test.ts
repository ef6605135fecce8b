import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accessibilityFaults } from '../../testing/accessibility.ts'
import { openApp, stored } from '../../testing/app.ts'
import { OMID, sampleRecords } from '../../testing/records.ts'

const DAY = 86_400_000
const ANDROID = 'Mozilla/5.0 (Linux; Android 14) Chrome/156.0 Mobile Safari/537.36'
const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) CriOS/156.0 Mobile/15E148 Safari/604.1'

/** The browser offers to install the app; `answer` is what the person will say. */
const offer = (page: Page, answer: 'accepted' | 'dismissed') =>
  page.evaluate(outcome => {
    const event = Object.assign(new Event('beforeinstallprompt', { cancelable: true }), {
      prompt: async () => {},
      userChoice: Promise.resolve({ outcome }),
    })
    window.dispatchEvent(event)
    return event.defaultPrevented
  }, answer)

test('the banner comes when the person knows the app, three times at most', async () => {
  const { page } = await openApp({ context: { userAgent: ANDROID } })
  await page.clock.install()
  const banner = page.locator('.zli-ban')
  /** Comes back to the home screen after so many days. */
  const comeBack = async (days: number) => {
    await page.evaluate(() => {
      window.ops.state.screen = 'ty-hub'
      window.ops.render()
    })
    await page.clock.runFor(2000)
    await page.clock.setSystemTime(Date.now() + days * DAY)
    await page.evaluate(() => window.ops.goHome())
    await page.clock.runFor(6000)
    return banner.count()
  }
  await page.reload()
  await page.evaluate(() => window.ops.sectionsReady)
  expect(await comeBack(0), 'first visit').toBe(0)
  await page.evaluate(() => localStorage.setItem('zelu_install_v1', '{"visits":2}'))
  expect(await comeBack(0), 'second visit').toBe(1)
  await page.getByRole('button', { name: 'فعلاً نه' }).click()
  expect(await banner.count()).toBe(0)
  expect([
    await comeBack(13),
    await comeBack(15),
    await comeBack(40),
    await comeBack(46),
    await comeBack(200),
  ]).toEqual([0, 1, 0, 1, 0])
  expect((await stored(page, 'zelu_install_v1')).shown).toHaveLength(3)
})

test('a browser that can install the app does so from the guide', async () => {
  const { page } = await openApp()
  await page.evaluate(() => window.ops.ZeluSettings.open())
  await page.getByRole('button', { name: 'نصب زلو روی گوشی' }).click()
  expect(await page.locator('.zli-steps li').count(), 'by hand').toBe(3)
  expect(await accessibilityFaults(page, '.zli')).toEqual([])
  const install = page.getByRole('button', { name: 'نصب زلو', exact: true })
  expect(await offer(page, 'dismissed')).toBe(true)
  await install.click()
  await page.locator('.zli-steps').waitFor()
  await offer(page, 'accepted')
  await install.click()
  await expect.poll(() => page.locator('.zlx-page').count()).toBe(0)
  await page.evaluate(() => window.dispatchEvent(new Event('appinstalled')))
  expect(await page.locator('.zlx-toast').innerText()).toContain('زلو نصب شد')
  expect((await stored(page, 'zelu_install_v1')).installed).toBeGreaterThan(0)
})

test('inside the Android app nothing is left to install, and no worker to start', async () => {
  const { page } = await openApp({
    context: { userAgent: `${ANDROID} ZeluApp/1`, serviceWorkers: 'allow' },
  })
  await page.evaluate(() => window.ops.sectionsReady)
  await page.evaluate(() => window.ops.ZeluInstall!.open())
  expect(await page.locator('.zli').innerText()).toContain('زلو روی این گوشی نصب است')
  expect(await page.locator('.zli-steps').count()).toBe(0)
  await page.reload()
  expect(await page.evaluate(async () => (await navigator.serviceWorker.getRegistrations()).length)).toBe(0)
})

test.each([
  [
    'Android',
    'Mozilla/5.0 (Linux; Android 14; wv) Version/4.0 Chrome/156.0 Mobile Safari/537.36 Instagram 350.0',
    'Chrome',
  ],
  [
    'iPhone',
    'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605 Mobile/15E148 Instagram 350.0',
    'Safari',
  ],
])('inside of another app on %s the guide leads to the real browser', async (_, userAgent, browser) => {
  const { page } = await openApp({ context: { userAgent, serviceWorkers: 'allow' } })
  await page.evaluate(() => window.ops.ZeluInstall!.open())
  expect(await page.locator('.zli .note').innerText()).toContain(`در مرورگر ${browser} باز کنید`)
  await page.evaluate(() => navigator.serviceWorker.ready)
})

test('an iPhone gets its own steps, and the line tells when it comes and goes', async () => {
  const { page, context } = await openApp({
    records: sampleRecords(OMID, ['interest']),
    context: { userAgent: IPHONE },
  })
  await page.evaluate(() => window.ops.sectionsReady)
  await page.getByRole('button', { name: 'نشانم بده' }).click()
  expect(await page.locator('.zli').innerText()).toMatch(/اشتراک‌گذاری[\s\S]*Safari باز کنید/)
  expect(await page.locator('.zli-ban').count()).toBe(0)
  await context.setOffline(true)
  await page.getByText('اتصال اینترنت قطع شد').waitFor()
  await context.setOffline(false)
  await page.getByText('اتصال اینترنت دوباره برقرار شد').waitFor()
  expect(await page.locator('.zlx-toast').count()).toBe(1)
})
