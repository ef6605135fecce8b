import { expect, test } from 'vitest'
import { KEYS } from '../frame/stored-keys.ts'
import { openApp } from '../testing/app.ts'
import { backKey } from '../testing/back-key.ts'
import { cognitiveRecord, profileRecord, SARA } from '../testing/records.ts'

test('Back goes up inside a page of its own, and from its results to the hub', async () => {
  const key = await backKey()
  const { page } = await openApp({
    browser: key.browser,
    records: {
      [KEYS.profile]: profileRecord(SARA),
      [KEYS.cognitive]: cognitiveRecord(SARA, { tests: ['C05'] }),
    },
  })
  const tap = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).first().tap()
  const look = () =>
    key.read<string>(
      page,
      `document.body.dataset.screen ?? [document.querySelector('#stage:not([hidden]) .t') ?? document.querySelector('.brand-sub') ?? document.querySelector('.u2s-section')][0]?.textContent`,
    )
  const back = async (then: string) => {
    await key.press()
    await expect.poll(look).toBe(then)
  }

  await tap('استعدادیابی')
  await tap(/^توانایی شناختی/)
  await tap('شروع')
  expect(await look()).toBe('حافظه مربع‌ها (کُرسی)')
  await back('آزمون‌ها')
  await back('ty-hub')
  await tap(/^توانایی شناختی/)
  await tap('مشاهده نتایج')
  expect(await look()).toBe('نتایج توانایی شناختی')
  await back('ty-hub')
})
