import { expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import type { State } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { openApp, stored } from '../../testing/app.ts'
import { OMID, profileRecord } from '../../testing/records.ts'

declare const ops: Ops & { state: State }

test.each([
  ['fitness tests', '/'],
  ['cognitive tests', '/cognitive'],
  ['questionnaires', '/psychological'],
])('before the %s a wrong tap costs nothing, and a birth date is corrected in one round', async (_, path) => {
  const profile = profileRecord(OMID)
  const { page } = await openApp({ path, records: { [KEYS.profile]: profile } })
  if (path === '/')
    await page.evaluate(async () => {
      await ops.sectionsReady
      ops.state.ftIntroDone = true
      ops.enterFitness()
    })
  else if (!(await page.locator('.zl-change').isVisible())) await page.locator('.u2s-main .btn-primary').tap()
  const sex = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  const main = page.locator('.u2s-main .btn-primary, .p2-foot .btn-primary')

  await sex('دختر')
  expect(await stored(page, KEYS.profile)).not.toHaveProperty('weightKg')
  await sex('پسر')
  expect(await stored(page, KEYS.profile)).toMatchObject(profile)

  await page.getByRole('button', { name: 'تغییر', exact: true }).tap()
  for (const [part, value] of [
    ['روز', '3'],
    ['ماه', '2'],
    ['سال', '1389'],
  ] as const)
    await page.getByLabel(`${part} تولد`).selectOption(value)
  expect(await main.isDisabled(), 'nobody goes on with the old date').toBe(true)
  expect(await stored(page, KEYS.profile)).toMatchObject(profile)
  await page.getByRole('button', { name: 'تأیید تاریخ' }).tap()
  expect(await stored(page, KEYS.profile)).toMatchObject({ birth: { jy: 1389, jm: 2, jd: 3 } })
  expect(await main.isDisabled()).toBe(false)
})
