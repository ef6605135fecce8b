/*
 * Fills in the sport form and opens the privacy sheet in a browser, and checks what is stored and
 * what reaches the server. The sport test runs through a full store, a lost line and missing
 * consent in turn, each step building on the state that the one before left.
 */
import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { openApp, stored } from '../testing/app.ts'

declare const ops: Ops

test('a sport that is practised is stored and sent, with consent only', async () => {
  const { page, server } = await openApp()
  await page.evaluate(() => ops.openTrial())
  const save = page.getByRole('button', { name: 'ذخیره' })
  await page.getByLabel('رشته ورزشی').selectOption('فوتبال')
  // Hours and duration have defaults, but the liking is still 0, so the form is not complete.
  expect(await save.isDisabled()).toBe(true)
  await page.getByRole('button', { name: '۳ تا ۵ ساعت' }).tap()
  await page.getByRole('slider').press('ArrowUp')
  await page.context().setOffline(true)

  // Makes the next write of the sport records fail as a full store would. The replacement puts the
  // real `setItem` back before it throws, so the second tap on save succeeds.
  await page.evaluate(full => {
    const { setItem } = Storage.prototype
    Storage.prototype.setItem = function (key, text) {
      if (key !== full) return setItem.call(this, key, text)
      Storage.prototype.setItem = setItem
      throw new DOMException('full', 'QuotaExceededError')
    }
  }, KEYS.trials)
  await save.tap()
  await page.getByRole('alert').getByRole('button').tap()
  expect(await page.getByLabel('رشته ورزشی').inputValue(), 'a full store leaves the form open').toBe('SP-033')
  // Nothing may be queued for a record that was not stored.
  expect(await stored(page, KEYS.outbox)).toBeNull()
  await save.tap()
  const trial = { sportId: 'SP-033', weeklyHours: '3-5', since: '<1', enjoyment: 4 }
  expect(await stored(page, KEYS.trials)).toMatchObject([trial])
  expect(await stored(page, KEYS.outbox)).toHaveLength(1)
  await page.context().setOffline(false)
  await expect
    .poll(() => server.requests('/api/trials'))
    .toMatchObject([{ body: { sport_id: 'SP-033', enjoyment: 4 } }])
  // An emptied outbox is removed from the store, hence null and not an empty list.
  await expect.poll(() => stored(page, KEYS.outbox)).toBeNull()

  // Sport and liking are both chosen below, so the missing consent alone keeps the button
  // disabled.
  await page.evaluate(key => localStorage.removeItem(key), KEYS.consent)
  await page.evaluate(() => ops.openTrial())
  await page.getByText('والدین باید').waitFor()
  await page.getByLabel('رشته ورزشی').selectOption('شنا')
  await page.getByRole('slider').press('ArrowUp')
  expect(await save.isDisabled()).toBe(true)
})

test('the privacy sheet shows the id that goes with every upload', async () => {
  const { page } = await openApp()
  await page.evaluate(() => ops.privacyCenter())
  // The second call must replace the first sheet: with two dialogs the locator below would match
  // both and fail.
  await page.evaluate(() => ops.privacyCenter())
  const sheet = page.getByRole('dialog')
  const id = await sheet.locator('code').textContent()
  expect(id).toMatch(/^[0-9a-f]{32}$/)
  expect(await stored(page, KEYS.profile)).toMatchObject({ childId: id })
  await sheet.getByRole('button', { name: 'رونوشت' }).tap()
  await sheet.getByRole('button', { name: 'رونوشت شد' }).waitFor()
  // This point lies on the background above the sheet, where a tap closes it.
  await page.touchscreen.tap(195, 30)
  expect(await sheet.count()).toBe(0)
})
