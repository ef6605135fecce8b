/*
 * Opens the main page and a section page as two tabs of one browser context, changes the profile
 * in the first, and expects the second to follow without being reloaded. The section must then
 * still start, with no errors collected.
 */
import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { openApp } from '../testing/app.ts'
import { OMID, profileRecord, SARA } from '../testing/records.ts'

declare const ops: Ops

test.each([
  ['cognitive', '#stage'],
  ['psychological', '#quiz'],
])('the %s page is about whoever another tab puts into the profile', async (path, begun) => {
  const records = { [KEYS.profile]: profileRecord(SARA) }
  const { page: main, context, server, errors } = await openApp({ records })
  const page = await context.newPage()
  await page.goto(`${server.url}/${path}`)
  const chosen = () => page.locator('.zl-seg').first().locator('[aria-pressed=true]').textContent()
  expect(await chosen()).toBe('دختر')
  await main.evaluate(person => ops.profUpdate(person), { gender: OMID.gender, birth: OMID.birth })
  // The change reaches the other tab with a delay, so the check repeats until it holds.
  await expect.poll(chosen).toBe('پسر')
  // And nothing keeps them from beginning.
  const go = page.locator('.u2s-main .btn-primary')
  // The cognitive page takes one more tap before its stage opens.
  if (path === 'cognitive') await go.tap()
  await go.tap()
  await page.locator(`${begun}:not([hidden])`).waitFor()
  expect(errors).toEqual([])
})
