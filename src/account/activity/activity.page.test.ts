/*
 * Posts from the running app are read back from the test server to see which kinds went out and
 * what they held. A login event stands for a look at the app, so no test has to wait for the
 * timer.
 */
import { expect, test } from 'vitest'
import { SECTIONS } from '../../frame/sections.ts'
import { openApp } from '../../testing/app.ts'
import { SARA, sampleRecords } from '../../testing/records.ts'

test('the server learns the rankings that the app computed, and nothing without consent', async () => {
  const { page, server } = await openApp({ records: sampleRecords(SARA, SECTIONS) })
  const look = () => page.evaluate(() => document.dispatchEvent(new Event('zelu:login')))
  const sent = async () => {
    const requests = await server.requests('/api/auth/audience')
    return requests.map(({ body }) => body as { kind: string; data: Record<string, { top: object[] }> })
  }
  await look()
  // The records are the same as at the first look, so this one must not send either kind again.
  await look()
  await expect
    .poll(async () => (await sent()).map(({ kind }) => kind))
    .toEqual(['assessments', 'report:computed'])
  const [assessments] = await sent()
  expect(Object.keys(assessments!.data).sort()).toEqual([...SECTIONS].sort())
  expect(assessments!.data.body!.top).toHaveLength(10)

  await page.evaluate(() => localStorage.setItem('tarnovel_consent_v1', '{"given":true,"version":"c1"}'))
  await page.evaluate(() => window.ops.enterReport())
  await page.locator('.rp-screen').waitFor()
  // The count must stay at the two requests from before the stored consent was replaced.
  await look()
  expect(await sent()).toHaveLength(2)
})
