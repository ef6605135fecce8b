import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { openApp } from '../testing/app.ts'
import { completeScreen } from '../testing/complete-screen.ts'
import { psychRecord, SARA, sampleRecords } from '../testing/records.ts'

declare const ops: Ops

test('the profile page offers a begun section before a new one, and asks before it signs out', async () => {
  const records = { ...sampleRecords(SARA, ['interest']), [KEYS.psych]: psychRecord(SARA, { answered: 5 }) }
  const { page, server } = await openApp({ records })
  await page.evaluate(() => ops.goProfileTab())
  await completeScreen(page)
  expect(await page.locator('.pf-mods small').allInnerTexts()).toEqual([
    expect.stringMatching(/^بیشترین تناسب: \S+/),
    'هنوز انجام نشده',
    'هنوز انجام نشده',
    'ادامه آزمون',
    'هنوز انجام نشده',
  ])
  expect(await page.locator('.p2-primary').innerText()).toBe('آزمون بعدی: روان‌سنجی')

  const signOut = page.getByRole('button', { name: 'خروج از حساب' })
  await signOut.tap()
  await page.getByRole('button', { name: 'انصراف و بازگشت' }).tap()
  expect(await page.evaluate(() => ops.ZELU_AUTH.phone())).toBeTruthy()
  await signOut.tap()
  await page.getByRole('button', { name: 'تأیید' }).tap()
  await expect.poll(() => server.requests('/api/auth/logout')).toHaveLength(1)
})

test('whoever likes everything the same is not told that a sport suits them best', async () => {
  const styles = { groupLove: 50, indoorLove: 50, contactLove: 50, competitiveLove: 50 }
  const tappedOn = { ...SARA, likings: Array(12).fill(50), styles }
  const { page } = await openApp({ records: sampleRecords(tappedOn, ['interest', 'fit']) })
  await page.evaluate(() => ops.goProfileTab())
  await completeScreen(page)
  expect(await page.locator('.pf-mods').innerText()).toMatch(/^هوش حرکتی\s+تکمیل‌شده/)
  expect(await page.evaluate(() => ops.rpModuleDesc('interest', ops.rpBuild()!))).toBe('')
})
