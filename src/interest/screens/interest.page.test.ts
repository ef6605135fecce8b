import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import type { State } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { accessibilityFaults } from '../../testing/accessibility.ts'
import { openApp, stored } from '../../testing/app.ts'
import { completeScreen } from '../../testing/complete-screen.ts'
import { profileRecord, SARA } from '../../testing/records.ts'
import { ITEM_KEYS } from '../data/interest-questions.ts'

declare const ops: Ops & { state: State }

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
const next = (page: Page) => button(page, /^(مرحله بعد|مشاهده نتیجه)$/)

/** Taps a control where the liking lies: from left to right on the slider, from bottom to top on a heart. */
async function choose(control: Locator, liking: number) {
  const upright = (await control.getAttribute('aria-orientation')) === 'vertical'
  // A clip that turns out to be missing gives its room to the hearts, which may move them away from the finger.
  await expect
    .poll(async () => {
      const { x, y, width, height } = (await control.boundingBox())!
      const [along, down] = upright ? [0.5, 1 - liking / 100] : [liking / 100, 0.5]
      await control.page().touchscreen.tap(x + along * width, y + down * height)
      return control.getAttribute('aria-valuenow')
    })
    .toBe(String(liking))
}

test('a new person says who they are, takes the test and sees the sports that suit them', async () => {
  const { page, server, errors } = await openApp()
  await button(page, 'استعدادیابی').tap()
  await button(page, /هوش حرکتی/).tap()
  await button(page, 'شروع کنید').tap()

  const message = page.locator('#profBirthMsg')
  const goOn = button(page, 'ادامه')
  await goOn.tap()
  expect(await message.textContent()).toBe('نام را وارد کنید.')
  await page.getByLabel('نام').fill('  آناهیتا ')
  await goOn.tap()
  expect(await message.textContent()).toBe('تاریخ تولد را به‌طور کامل انتخاب کنید.')
  await page.getByLabel('روز تولد').selectOption('31')
  await page.getByLabel('ماه تولد').selectOption('مهر')
  await page.getByLabel('سال تولد').selectOption('1396')
  expect(await message.textContent()).toContain('فقط ۳۰ روز')
  await page.getByLabel('روز تولد').selectOption('30')
  await goOn.tap()
  expect(await message.textContent()).toBe('جنسیت را انتخاب کنید.')
  expect(await stored(page, KEYS.profile), 'nothing is saved before all is there').toBeNull()
  await button(page, 'دختر').tap()
  expect(await message.textContent()).toBe('')
  await goOn.tap()

  const likings = [80, 70, 40, 30, 60, 90, 50, 20, 10, 30, 0, 60]
  for (const liking of likings) {
    await choose(page.locator('#sliderRow'), liking)
    await next(page).tap()
  }
  for (const [side, liking] of [
    ['A', 70],
    ['A', 60],
    ['B', 80],
  ] as const) {
    await choose(page.locator(`#heart${side}`), liking)
    await next(page).tap()
  }
  await next(page).tap()

  await completeScreen(page)
  expect(await page.locator('.sport-row').allTextContents()).toHaveLength(10)
  expect(await page.locator('.sport-row').first().textContent()).toMatch(/تنیس.*۵۵٪/s)
  const { answers, ...record } = (await stored(page, KEYS.interest)) as { answers: Record<string, number> }
  expect(ITEM_KEYS.map(key => answers[key])).toEqual(likings)
  expect(answers).toMatchObject({ groupLove: 70, outdoorLove: 40, contactLove: 20, noncompetitiveLove: 50 })
  expect(record).toMatchObject({
    v: 1,
    gender: 'girl',
    assessmentPerson: { birth: '2017-10-22', sex: 'girl' },
  })
  expect(await stored(page, KEYS.profile)).toMatchObject({ name: 'آناهیتا', heightKnown: false })
  await expect
    .poll(() => server.requests('/api/records'))
    .toMatchObject([{ body: { answers, gender: 'girl' } }])

  await button(page, 'آزمون بعدی: پیکرسنجی').tap()
  await page.getByRole('heading', { name: /بدن|پیکرسنجی/ }).waitFor()

  const ways = [
    () => page.evaluate(() => [Object.assign(ops.state, { screen: 'result' }), ops.render()]),
    () =>
      button(page, 'استعدادیابی')
        .tap()
        .then(() => button(page, /هوش حرکتی/).tap()),
  ]
  for (const open of ways) {
    await page.reload()
    await page.evaluate(() => ops.sectionsReady)
    await open()
    expect(await page.locator('.sport-row').first().textContent()).toMatch(/تنیس.*۵۵٪/s)
  }
  expect(errors).toEqual([])
})

test('the steps follow the keyboard, keep their answers, and are left only after a question', async () => {
  const { page } = await openApp({
    records: { [KEYS.profile]: profileRecord(SARA) },
    context: { reducedMotion: 'no-preference' },
  })
  await button(page, 'استعدادیابی').tap()
  await button(page, /هوش حرکتی/).tap()
  await button(page, 'شروع کنید').press('Enter')
  await next(page).dblclick()
  expect(await page.locator('.quiz-progress').textContent(), 'no question is skipped').toContain('(۲/۱۲)')
  await button(page, 'مرحله قبل').press('Enter')
  const slider = page.getByRole('slider')
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  await slider.focus()
  await press('End', 'PageDown', 'ArrowLeft')
  expect(await slider.getAttribute('aria-valuenow')).toBe('89')
  expect(await page.locator('#sliderLive').textContent()).toBe('بسیار زیاد')
  await slider.fill('37') // as a screen reader does
  expect(await page.locator('#sliderLive').textContent()).toBe('کم')
  await press('End', 'PageDown', 'ArrowLeft')

  await next(page).press('Enter')
  await press('Home', 'ArrowUp')
  await button(page, 'مرحله قبل').press('Enter')
  expect(await slider.getAttribute('aria-valuenow')).toBe('89')
  expect(await button(page, 'مرحله قبل').isDisabled()).toBe(true)
  await next(page).press('Enter')
  expect(await slider.getAttribute('aria-valuenow')).toBe('1')

  for (let step = 1; step < 12; step++) await next(page).press('Enter')
  const hearts = page.getByRole('slider')
  await press('PageUp', 'PageUp')
  expect(await hearts.evaluateAll(all => all.map(heart => heart.ariaValueText))).toEqual(['۷۰٪', '۳۰٪'])

  await page.goBack()
  await button(page, /ادامه آزمون/).tap()
  expect(await hearts.first().getAttribute('aria-valuenow')).toBe('70')
  await button(page, 'بازگشت یا خروج از آزمون').tap()
  await button(page, 'خروج').tap()
  await button(page, 'شروع کنید').waitFor()
  expect(await stored(page, KEYS.interest)).toBeNull()
})

test('everything can be read and reached, also on a small phone', async () => {
  const records = { [KEYS.profile]: { ...profileRecord(SARA), name: 'محمدامیرحسین رضایی' } }
  const { page } = await openApp({ records, viewport: { width: 360, height: 640 } })
  const screens: [string, () => void][] = [
    ['welcome', () => ops.restart()],
    ['profile form', () => ops.openProfileForm!('assessment')],
    ['profile form with height and birth date', () => [ops.editProfileFromTab(), ops.profEditBirth()]],
    ['sport history', () => ops.openTrial()],
    ['slider', () => ops.startQuiz()],
    ['hearts', () => [Object.assign(ops.state, { index: 12 }), ops.render()]],
    ['result', () => [Object.assign(ops.state, { index: 15 }), ops.nextStep()]],
    ['privacy', () => ops.privacyCenter()],
  ]
  for (const [name, show] of screens) {
    await page.evaluate(show)
    expect(await accessibilityFaults(page), name).toEqual([])
  }
})
