import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import type { State } from '../../../frame/state.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { accessibilityFaults } from '../../../testing/accessibility.ts'
import { stored } from '../../../testing/app.ts'
import { completeScreen } from '../../../testing/complete-screen.ts'
import { tapTwice } from '../../../testing/double-tap.ts'
import { afterIntake, button, main, title, told } from '../../frame/programme-page.fixture.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import type { GymStep, SetStep } from './gym-player.ts'

declare const ops: Ops & { state: State }

const ANSWERS = {
  goals: ['muscle'],
  daysPerWeek: 4,
  minutes: 'auto',
  trainingAge: '6m2y',
  recentTraining: true,
  fitnessSelf: 'good',
  access: 'full',
  coach: false,
  trainMode: 'general',
  noJumping: false,
  health: {},
  injuries: [],
}

const progress = (page: Page) => stored(page, KEYS.gymProgress) as Promise<GymRecord>
const player = (page: Page) => page.evaluate(() => ops.state.gyPlay!)

/** Goes to the first set of an exercise, as somebody does who has done everything before it. */
const goTo = (page: Page, id: string) =>
  page.evaluate(wanted => {
    const isIt = (step: GymStep) => step.kind === 'set' && step.it.id === wanted
    while (!isIt(ops.gyCur())) ops.gyNext()
  }, id)

const restIsOver = async (page: Page) => page.clock.runFor(1000 * ((await player(page)).remain + 1))

test('a strength test, a session with a swap, a failed set and pain, and the day after', async () => {
  const { page, errors } = await afterIntake('gy', ANSWERS)
  expect(await title(page)).toBe('برنامه باشگاه شما آماده است.')
  await main(page).tap()

  await button(page, 'روز ۱ • آزمون').tap()
  await page.getByLabel('وزن امروز').fill('-4')
  await main(page).tap()
  expect(await told(page)).toContain('وزن بدن و دور کمر باید عدد مثبت باشند')
  await page.getByLabel('وزن امروز').fill('۷۰٫۵')
  await main(page).tap()
  expect(await title(page)).toBe('اسکوات با هالتر')
  await page.getByLabel('کیلوگرم').fill('80')
  await page.getByLabel('تکرار کامل').fill('7.5')
  expect(await main(page).isDisabled(), 'half a repetition').toBe(true)
  await page.getByLabel('تکرار کامل').fill('۵')
  // On a short phone the page scrolls; the next lift begins at its top all the same.
  await page.setViewportSize({ width: 360, height: 560 })
  await page.locator('#app').evaluate(app => app.scrollTo(0, 9999))
  await main(page).tap()
  expect(await page.locator('#app').evaluate(app => app.scrollTop)).toBe(0)
  await page.setViewportSize({ width: 390, height: 844 })
  await page.getByLabel('کیلوگرم').fill('60')
  await page.getByLabel('تکرار کامل').fill('5')
  await main(page).tap()
  while (await button(page, 'این حرکت را نمی‌توانم').isVisible())
    await button(page, 'این حرکت را نمی‌توانم').tap()
  expect(await title(page)).toBe('آزمون آغازین ثبت شد.')
  expect((await progress(page)).tests.d1).toMatchObject({
    bodyKg: 70.5,
    lifts: { G01: { kg: 80, reps: 5, rir: 1 }, G20: { kg: 60, reps: 5 } },
  })
  expect(Object.keys((await progress(page)).tests.d1!.lifts)).toHaveLength(2)
  await main(page).tap()

  await button(page, 'شروع روز ۲').tap()
  await button(page, 'شروع جلسه').tap()
  await goTo(page, 'G20')
  const planned = await page.evaluate(() => (ops.gyCur() as SetStep).it)
  const stop = (await page.locator('.tp-sos').boundingBox())!
  expect(stop.y + stop.height, 'the stop button is in view').toBeLessThan(844)
  // The set went as planned: one tap, and the next one is there when the rest is over.
  await main(page).tap()
  expect(await title(page)).toBe('استراحت')
  await button(page, '+۳۰ ثانیه').tap()
  expect((await player(page)).remain).toBe(planned.rest + 30)
  await restIsOver(page)
  expect(await page.getByLabel('تکرار انجام‌شده', { exact: true }).inputValue()).toBe(
    planned.repsTarget!.toLocaleString('fa'),
  )
  // It failed: one tap for what was different, one to log it.
  await page.getByRole('slider').focus()
  await page.getByRole('slider').press('Home')
  await button(page, 'کاهش تکرار').tap()
  await main(page).tap()
  expect((await player(page)).logs.G20).toEqual([
    { kg: planned.kg, reps: planned.repsTarget, rir: planned.rir },
    { kg: planned.kg, reps: planned.repsTarget! - 1, rir: 0 },
  ])
  await button(page, 'رد شدن از استراحت').tap()
  const lighter = (await player(page)).cur.kg!
  expect(lighter, 'the next set is lighter').toBeLessThan(planned.kg!)

  // The bench is taken, and will be next time.
  await button(page, 'تعویض حرکت').tap()
  await page.getByLabel('از این پس همواره').check()
  await page.locator('.gy-swap .btn-secondary').first().tap()
  const [other] = planned.alts
  expect(await title(page)).toBe(other!.name)
  await main(page).tap()
  expect(await told(page)).toContain('وزن معتبر حرکت را وارد کنید.')
  await page.getByRole('textbox', { name: 'کیلوگرم' }).fill('۲۲')
  await main(page).tap()
  expect((await player(page)).logs[other!.id]).toMatchObject([{ kg: 22, reps: planned.repsTarget }])
  expect((await progress(page)).swaps).toEqual({ G20: other!.id })
  await button(page, 'رد شدن از استراحت').tap()
  expect(await title(page), 'the other sets stay swapped').toBe(other!.name)
  expect(await page.locator('.gy-done-sets').textContent(), 'counted as the page counts').toContain(
    'نوبت ۳: ۲۲×',
  )

  // Cut short by a shoulder that hurts; Back leaves the form, and the programme leads to it again.
  await page.goBack()
  await button(page, 'پایان جلسه').tap()
  await button(page, /آیا دچار درد شدید/).tap()
  await button(page, 'شانه').tap()
  await page.goBack()
  await page.evaluate(() => ops.enterGym())
  expect(await button(page, 'شانه').getAttribute('aria-pressed')).toBe('true')
  await button(page, 'اتمام').tap()
  expect(await page.locator('.tp-banner.good').textContent()).toContain(
    'جلسه ناتمام و نوبت‌های انجام‌شده ذخیره شد',
  )
  const after = await progress(page)
  expect(after.sessions).toMatchObject([{ day: 2, complete: false, pain: ['shoulder'], srpe: 5 }])
  expect(after.lastDoneDay, 'the day is not over').toBe(1)

  expect(after.ex[other!.id]).toMatchObject({ lastKg: 22 })

  // The day after: the same day again, easy on the shoulder, and this time to its end.
  await page.clock.fastForward(24 * 3600_000)
  await page.evaluate(() => ops.enterGym())
  await button(page, 'شروع روز ۲').tap()
  const rows = await page.locator('.tp-rows').allTextContents()
  expect(rows.join()).not.toContain(planned.name)
  await button(page, 'شروع جلسه').tap()
  expect((await player(page)).S.why.join()).toContain('شانه')
  await page.evaluate(() => {
    while (ops.gyCur().kind !== 'post')
      if (ops.gyCur().kind === 'set') ops.gySkipExercise()
      else ops.gyNext()
  })
  await button(page, 'اتمام').tap()
  expect(await page.locator('.tp-banner.good').textContent()).toBe('روز ۲ ثبت شد.')
  expect(await button(page, 'شروع روز ۳').isVisible()).toBe(true)
  expect(errors).toEqual([])
})

test('training for a sport is chosen in a tap and shapes the plan', async () => {
  const { page, errors } = await afterIntake('gy', ANSWERS)
  await main(page).tap()
  await button(page, /نوع تمرین: آمادگی جسمانی عمومی/).tap()
  await button(page, 'تمرین اختصاصی رشته').tap()
  await page.getByLabel('انتخاب رشته').selectOption({ label: 'فوتبال' })
  await button(page, 'ذخیره').tap()
  await completeScreen(page)
  expect(await button(page, /نوع تمرین: اختصاصی فوتبال/).isVisible()).toBe(true)
  expect((await progress(page)).cfg).toMatchObject({ trainMode: 'sport', sport: { name: 'فوتبال' } })
  expect(await stored(page, KEYS.gymIntake)).toMatchObject({ trainMode: 'sport', sport: { name: 'فوتبال' } })
  await button(page, /نوع تمرین/).tap()
  await button(page, 'آمادگی جسمانی عمومی').tap()
  expect(await stored(page, KEYS.gymIntake)).toMatchObject({ trainMode: 'general', sport: null })

  // What is no record leads to the beginning, not to a broken page.
  await page.evaluate(key => localStorage.setItem(key, '{"cfg":7}'), KEYS.gymProgress)
  for (const screen of ['home', 'day', 'test', 'safety', 'level', 'unlock', 'sport']) {
    await page.evaluate(name => ops.gyGo!(`gy-${name}`), screen)
    expect(await title(page), screen).toBe('تمرین با وزنه در طول عمر، متناسب با شما')
  }
  expect(errors).toEqual([])
})

test('a mistyped load is put right during the rest, which then goes on', async () => {
  const { page, errors } = await afterIntake('gy', { ...ANSWERS, trainingAge: 'none' })
  await main(page).tap()
  await page.evaluate(() => ops.gyStartPlay(2))
  await goTo(page, 'G22')
  const load = page.getByRole('textbox', { name: 'کیلوگرم' })
  await load.fill('۳۰۰')
  await main(page).tap()
  await page.clock.runFor(20_000)
  const { remain } = await player(page)
  await button(page, /نوبت ۱: ۳۰۰×۱۰/).tap()
  expect(await load.inputValue()).toBe('۳۰۰')
  await load.fill('۳۰')
  await main(page).tap()
  expect(await title(page)).toBe('استراحت')
  expect(await player(page)).toMatchObject({ remain, logs: { G22: [{ kg: 30, reps: 10, rir: 4 }] } })
  await restIsOver(page)
  expect(await load.inputValue(), 'the next set follows what was lifted').toBe('۳۰')
  expect(errors).toEqual([])
})

test('a double tap in a superset logs one set, not the partner too', async () => {
  const { page } = await afterIntake('gy', {
    ...ANSWERS,
    goals: ['fatloss'],
    daysPerWeek: 6,
    minutes: 45,
    trainingAge: 'none',
  })
  await main(page).tap()
  await page.evaluate(() => {
    ops.gyStartPlay(2)
    const inPair = (step: GymStep) => step.kind === 'set' && step.it.superset
    while (!inPair(ops.gyCur())) ops.gyNext()
  })
  const lift = () => page.evaluate(() => Object.assign(ops.state.gyPlay!.cur, { kg: 10 }))
  const first = await title(page)
  await lift()
  await tapTwice(main(page))
  expect(await title(page), 'no rest between the two').not.toBe(first)
  expect(Object.values((await player(page)).logs)).toHaveLength(1)
  expect(await page.getByRole('alertdialog').count(), 'nobody asks for the load of the partner').toBe(0)
  await lift()
  await main(page).tap()
  expect(await title(page)).toBe('استراحت')
})

test('everybody can use the screens', async () => {
  const { page } = await afterIntake('gy', ANSWERS)
  await page.clock.resume()
  const screens: [string, () => void][] = [
    ['safety', () => ops.render()],
    ['month', () => ops.gyConfirmSafety()],
    ['first test', () => ops.gyOpenDay(1)],
    ['lift', () => ops.gyTestStep(1)],
    ['day', () => ops.gyOpenDay(2)],
    ['warm-up', () => ops.gyStartPlay(2)],
    [
      'set',
      () => {
        while (ops.gyCur().kind !== 'set') ops.gyNext()
      },
    ],
    ['swap', () => ops.gyOpenSwap()],
    ['rest', () => ops.gyNext()],
    ['records', () => ops.gyGo!('gy-records')],
    ['sport', () => ops.gyScreenMode('sport') ?? ops.gyGo!('gy-sport')],
    ['stop', () => ops.gyGo!('gy-stop')],
  ]
  for (const [name, open] of screens) {
    await page.evaluate(open)
    expect(await accessibilityFaults(page), name).toEqual([])
  }
})
