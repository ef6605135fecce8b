import { expect, test } from 'vitest'
import { SECTIONS } from '../frame/sections.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { openApp, stored } from '../testing/app.ts'
import { PHONE } from '../testing/device.ts'
import { SARA, sampleRecords } from '../testing/records.ts'

test('home leads to the report until it has been seen, then to the training of today', async () => {
  const yesterday = new Date(Date.now() - 864e5).toISOString()
  const programmes = {
    [KEYS.gymProgress]: { level: 'beginner', doneDays: {}, lastSessionDate: yesterday },
    [KEYS.correctiveProgress]: '{damaged',
  }
  // Somebody else has seen theirs on this phone.
  const seen = { [KEYS.next]: { report: true, person: '09121111111' } }
  const { page } = await openApp({ records: { ...sampleRecords(SARA, SECTIONS), ...programmes, ...seen } })
  const card = page.locator('.zln-next')
  await card.getByRole('button', { name: 'مشاهده کارنامه' }).tap()
  await page.locator('.rp-hero').first().waitFor()
  await expect.poll(() => stored(page, KEYS.next)).toMatchObject({ person: PHONE })
  await page.evaluate(() => window.ops.goHome())
  await card.getByRole('button', { name: 'ادامه تمرین' }).tap()
  await page.locator('.u2-dh-grid').waitFor()
  await page.evaluate(key => {
    localStorage.setItem(key, JSON.stringify({ doneDays: {}, lastSessionDate: new Date().toISOString() }))
    window.ops.goHome()
  }, KEYS.homeProgress)
  expect(await card.getAttribute('data-kind')).toBe('rest')
  expect(await card.getByRole('button').count()).toBe(0)

  // The app was left open over night.
  await page.clock.setFixedTime(Date.now() + 864e5)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  expect(await card.getAttribute('data-kind')).toBe('train')
})
