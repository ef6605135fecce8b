import { expect, test } from 'vitest'
import { openApp } from '../../testing/app.ts'
import { backKey } from '../../testing/back-key.ts'
import { profileRecord, SARA } from '../../testing/records.ts'
import { KEYS } from '../stored-keys.ts'

test('Back pressed again and again without a touch in between never leaves the app', async () => {
  const key = await backKey()
  const { page } = await openApp({
    browser: key.browser,
    records: { [KEYS.profile]: profileRecord(SARA) },
  })
  const tap = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).tap()
  /** Screen, progress of the test, and the card that asks something. */
  const look = () =>
    key.read<string>(
      page,
      `[ops.state.screen, document.querySelector('.quiz-progress p')?.textContent.match(/\\((.*)\\)/)[1],
        document.querySelector('[role=alertdialog] h2')?.textContent].filter(Boolean).join(' | ')`,
    )
  const back = async (then: string) => {
    await key.press()
    await expect.poll(look).toBe(then)
  }

  await tap('استعدادیابی')
  await tap(/هوش حرکتی/)
  await tap('شروع کنید')
  await tap('مرحله بعد')
  await tap('مرحله بعد')

  const question = 'quiz | ۳/۱۲'
  const asked = `${question} | آیا از آزمون‌ها خارج می‌شوید؟`
  const leaving = 'home | آیا از زلو خارج می‌شوید؟'
  await back(asked)
  await back(question)
  await back(asked)
  await tap('خروج')
  expect(await look()).toBe('dv-welcome')
  await back('ty-hub')
  await back('home')
  for (let i = 0; i < 3; i++) {
    await back(leaving)
    await back('home')
  }
  await back(leaving)
  await tap('خروج')
  await key.press()
  await expect.poll(() => page.url()).toBe('about:blank')
})
