import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import type { State } from '../../../frame/state.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { accessibilityFaults, cutOffTexts } from '../../../testing/accessibility.ts'
import { stored } from '../../../testing/app.ts'
import { tapTwice } from '../../../testing/double-tap.ts'
import { afterIntake, button, message, title } from '../../frame/programme-page.fixture.ts'
import type { HomeRecord } from '../engine/progress-record.ts'

declare const ops: Ops & { state: State }

const ANSWERS = {
  age: 30,
  sex: 'boy',
  goals: ['fitness'],
  daysPerWeek: 3,
  minutes: 'auto',
  trainingAge: 'none',
  fitnessSelf: 'mid',
  health: {},
  injuries: [],
  noJumping: false,
  literacy: true,
}

const progress = (page: Page) => stored(page, KEYS.homeProgress) as Promise<HomeRecord>
const seconds = (page: Page) => page.locator('#tpTimer b').textContent()

/** Does whatever the step on the screen asks for, until only the form is left. */
async function play(page: Page) {
  const form = page.getByRole('heading', { name: /جلسه به پایان رسید/ })
  for (let step = 0; !(await form.isVisible()); step++) {
    expect(step, 'a session comes to an end').toBeLessThan(200)
    if (await page.locator('#tpTimer').isVisible()) await page.clock.runFor(1000 * Number(await left(page)))
    else if (await page.getByText('تعداد موارد به‌خاطرآورده').isVisible()) {
      await page.locator('.tp-chip').last().tap()
      await button(page, 'ادامه').tap()
    } else await page.locator('.p2-foot .btn-primary').tap()
  }
}
const left = (page: Page) => page.evaluate(() => ops.state.tpPlay!.remain)

/** The same without looking at each step. */
const rush = (page: Page) =>
  page.evaluate(() => {
    ops.state.tpPlay!.startedAt -= 1_800_000
    while (ops.tpCur().kind !== 'post') ops.tpNext()
  })

const nextDay = (page: Page, days = 1) => page.clock.fastForward(days * 24 * 3600_000)

async function firstTest(page: Page) {
  const next = page.locator('#tpTNext')
  await button(page, /روز ۱ • آزمون/).tap()
  expect(await next.isDisabled()).toBe(true)
  await button(page, 'بله، همراه دارم').tap()
  await button(page, 'شنای روی زانو').tap()
  await next.tap()
  // Somebody who is interrupted finds the test as it was left.
  await page.evaluate(() => ops.tpGo!('tp-home'))
  await button(page, /روز ۱ • آزمون/).tap()
  expect(await title(page)).toBe('اسکوات ۳۰ ثانیه')
  await button(page, 'شروع ۳۰ ثانیه').tap()
  await page.clock.runFor(31_000)
  expect(await seconds(page)).toBe('۰')
  await page.getByLabel('تعداد اسکوات کامل').fill('12.5')
  expect(await next.isDisabled(), 'half a squat').toBe(true)
  await page.getByLabel('تعداد اسکوات کامل').fill('۱۸')
  await next.tap()
  await page.getByLabel('تعداد').fill('۱۲')
  await next.tap()
  // A clock that was left alone is not the time of a plank.
  await button(page, 'شروع').tap()
  await page.evaluate(() => ops.goHome())
  await page.clock.runFor(300_000)
  await page.evaluate(() => ops.enterTP())
  await button(page, /روز ۱ • آزمون/).tap()
  await button(page, 'شروع').tap()
  await page.clock.runFor(41_900)
  await button(page, /توقف/).tap()
  await next.tap()
  for (const leg of [20_000, 25_000]) {
    await button(page, 'شروع').tap()
    await page.clock.runFor(leg)
    await button(page, /توقف/).tap()
  }
  await next.tap()
  await page.getByLabel('آخرین عدد درست گفته‌شده').fill('۶۱')
  await next.tap()
  await page.getByLabel('تعداد اسکوات کامل (همراه)').fill('۱۴')
  await page.getByLabel('آخرین عدد درست').fill('۷۱')
  await next.tap()
  expect(await title(page)).toBe('نتیجه آزمون آغازین ثبت شد.')
}

test('somebody trains for a month at home', { timeout: 240_000 }, async () => {
  const { page, server, errors } = await afterIntake('tp', ANSWERS)
  expect(await title(page)).toBe('برنامه شما آماده است.')
  await button(page, 'ادامه').tap()

  await firstTest(page)
  expect((await progress(page)).tests.d1).toMatchObject({ T1: 18, T2: 12, T3: 41, T4: [20, 25], T5: 13 })
  await button(page, 'شروع تمرین').tap()
  await play(page)
  await button(page, 'اتمام').tap()
  expect(await message(page)).toBe('روز ۱ ثبت شد.')

  // Sources that a text names are not shown.
  await page.evaluate(() => {
    ops.state.tpToast = 'هر هفته سه جلسه (WHO 2020؛ ACSM 2021) کافی است.'
    ops.render()
  })
  expect(await message(page)).toBe('هر هفته سه جلسه کافی است.')

  // One session is played as people do it, with a knee that hurts.
  await nextDay(page)
  await page.evaluate(() => ops.enterTP())
  await button(page, 'شروع روز ۲').tap()
  await button(page, 'شروع جلسه').tap()
  await play(page)
  await button(page, /آیا دچار درد شدید/).tap()
  await button(page, 'زانو').tap()
  await button(page, 'اتمام').tap()
  expect(await message(page)).toContain('حرکات ناحیه زانو از این پس با نسخه ساده‌تر')
  expect((await progress(page)).sessions.at(-1)).toMatchObject({
    day: 2,
    pain: ['knee'],
    effort: 5,
    recall: 3,
  })

  // The hub names the day that the programme opens on: the rest of day 3 has gone by.
  await nextDay(page, 2)
  expect(await page.evaluate(() => ops.gyTPStatus!().text)).toContain('روز ۴ ')

  // A week without training moves the calendar back, and says so.
  await nextDay(page, 10)
  await page.evaluate(() => ops.enterTP())
  expect(await page.locator('.tp-banner.warn').textContent()).toContain('وقفه')

  const days = async (until: number) => {
    for (;;) {
      const day = ((await progress(page)).lastDoneDay ?? 0) + 1
      if (day >= until) return
      await button(page, new RegExp(`روز ${day.toLocaleString('fa')}( |$)`)).tap()
      if (await page.getByText('امروز روز استراحت است').isVisible())
        await button(page, 'امروز: استراحت').tap()
      else {
        await button(page, 'شروع جلسه').tap()
        await rush(page)
        await button(page, 'اتمام').tap()
      }
      await nextDay(page)
    }
  }
  await days(9)

  // The store is full: nothing claims to be saved, and nothing is lost as long as the page is open.
  await page.evaluate(() => {
    const { setItem } = Storage.prototype
    Storage.prototype.setItem = () => {
      throw new Error('full')
    }
    Object.assign(window, { room: () => Object.assign(Storage.prototype, { setItem }) })
  })
  await button(page, 'شروع روز ۹').tap()
  await button(page, 'شروع جلسه').tap()
  await rush(page)
  await button(page, 'اتمام').tap()
  expect(await page.getByRole('alert').textContent()).toContain('اطلاعات ذخیره نشد')
  await page.getByRole('alert').getByRole('button').tap()
  expect(await page.getByText('روز ۹ ثبت شد').count()).toBe(0)
  expect((await progress(page)).lastDoneDay).toBe(8)
  await page.evaluate(() => ops.goHome())
  await page.evaluate(() => ops.u2OpenRecords('tp'))
  await page.evaluate(() => (window as unknown as { room(): void }).room())
  await button(page, 'رفتن به برنامه').tap()
  expect((await progress(page)).sessions.at(-1)?.day, 'the next save brings it').toBe(9)
  await nextDay(page)

  await days(30)
  await button(page, 'روز ۳۰ • آزمون').tap()
  await button(page, 'خیر، تنها هستم').tap()
  expect(await title(page), 'the push-up of the first day is known').toBe('اسکوات ۳۰ ثانیه')
  // A sore knee has a way on without a number.
  await button(page, 'نمی‌توانم انجام دهم').tap()
  expect(await title(page)).toBe('شنای روی زانو ۳۰ ثانیه')
  await page.evaluate(() => {
    Object.assign(ops.state.tpT!.raw, { T1: 24, T2: 16, T3: 55, T4: [30, 30], T5last: 52 })
    ops.state.tpT!.step = 7
    ops.render()
  })
  expect(await title(page)).toBe('دوره ۳۰ روزه به پایان رسید.')
  await button(page, /بررسی فعال‌شدن سطح متوسط/).tap()
  await button(page, 'شروع سطح متوسط').tap()
  await button(page, 'شروع سطح متوسط').tap()
  expect(await progress(page)).toMatchObject({
    level: 'intermediate',
    lastDoneDay: 0,
    excludedRegions: ['knee'],
  })
  await button(page, /تکمیل‌شده • مشاهده/).tap()
  expect(await title(page)).toBe('سطح مقدماتی (تکمیل‌شده)')
  await button(page, 'رکوردها').tap()
  expect(await page.locator('.tp-table').first().textContent()).toContain('۲۴')

  expect(errors).toEqual([])
  const sent = await server.requests()
  expect(sent.length).toBeGreaterThan(0)
})

test('a session goes on after a locked phone, a redraw and a Back by mistake', async () => {
  const { page, errors } = await afterIntake('tp', ANSWERS)
  await button(page, 'ادامه').tap()
  await page.evaluate(() => {
    ops.tpSkipIntro()
    ops.tpStartPlay(2)
  })
  await page.waitForTimeout(400)
  await tapTwice(button(page, /رد شدن از این حرکت/))
  expect(await page.evaluate(() => ops.state.tpPlay!.i), 'a double tap passes one exercise').toBe(1)
  const dose = await page.evaluate(() => {
    const player = ops.state.tpPlay!
    const items = player.steps.map(step => (step.kind === 'item' ? step.it : null))
    player.i = items.findIndex(it => it?.unit === 'sec' && !it.per_side && it.dose >= 30)
    ops.render()
    return items[player.i]!.dose
  })
  const shown = (n: number) => n.toLocaleString('fa')
  await button(page, 'شروع').tap()
  await page.clock.runFor(3000)
  expect(await seconds(page)).toBe(shown(dose))
  await page.clock.runFor(2000)
  await page.evaluate(() => {
    ops.render()
    ops.render()
  })
  await page.clock.runFor(2000)
  expect(await seconds(page), 'redraws set no second clock').toBe(shown(dose - 4))
  await page.clock.fastForward(10_000)
  expect(await seconds(page), 'a locked phone').toBe(shown(dose - 14))

  await page.goBack()
  await button(page, 'ادامه جلسه').tap()
  await page.clock.runFor(1000)
  expect(await seconds(page)).toBe(shown(dose - 15))
  await page.clock.fastForward(3600_000)
  expect(await page.evaluate(() => ops.state.tpPlay!.phase), 'the exercise is over, the next one waits').toBe(
    'ready',
  )

  // Ended early: the form opens, Back leaves it, and the programme leads to it again.
  await page.goBack()
  await button(page, 'پایان جلسه').tap()
  await button(page, /آیا دچار درد شدید/).tap()
  await button(page, 'شانه').tap()
  await page.goBack()
  await page.evaluate(() => ops.enterTP())
  expect(await button(page, 'شانه').getAttribute('aria-pressed')).toBe('true')
  await button(page, 'اتمام').tap()
  expect((await progress(page)).sessions.at(-1)).toMatchObject({
    day: 2,
    complete: false,
    pain: ['shoulder'],
  })

  // A rest day is recorded by the button of its last page, so this waits as well.
  await page.evaluate(() => {
    ops.tpStartPlay(3)
    while (ops.tpCur().kind !== 'restdone') ops.tpNext()
    ops.goHome()
    ops.enterTP()
  })
  await button(page, 'بازگشت به برنامه').tap()
  expect((await progress(page)).doneDays[3]).toBe('done')

  // The account has brought a newer record: it counts, and nothing writes an older one over it.
  await page.evaluate(key => {
    const newer = JSON.parse(localStorage.getItem(key)!)
    newer.lastDoneDay = 7
    localStorage.setItem(key, JSON.stringify(newer))
    ops.render()
  }, KEYS.homeProgress)
  expect(await button(page, /روز ۸/).isVisible()).toBe(true)
  expect((await progress(page)).lastDoneDay).toBe(7)
  expect(errors).toEqual([])
})

test('nobody who feels unwell goes on without a doctor', async () => {
  const { page } = await afterIntake('tp', ANSWERS)
  await button(page, 'ادامه').tap()
  await page.evaluate(() => ops.tpStartPlay(2))
  await button(page, 'توقف').tap()
  await button(page, 'ادامه برنامه').tap()
  await button(page, 'تأیید').tap()
  await button(page, 'بازگشت به صفحه اصلی').tap()
  await page.evaluate(() => ops.enterTP())
  expect(await title(page)).toBe('تمرین را بی‌درنگ متوقف کنید.')
  expect(await progress(page)).toMatchObject({ stopped: true, safety: { cleared: false } })
  await page.locator('#tpResume').check()
  await button(page, 'ادامه برنامه').tap()
  expect(await progress(page)).toMatchObject({ stopped: false, safety: { cleared: true } })
})

test.each(['100%', '200%'])('everybody can use the screens, with type at %s', async size => {
  const { page } = await afterIntake('tp', ANSWERS)
  await page.clock.resume()
  await page.setViewportSize({ width: 360, height: 640 })
  await page.evaluate(value => {
    document.documentElement.style.fontSize = value
  }, size)
  const toStep = (kind: string) => () =>
    page.evaluate(name => {
      const player = ops.state.tpPlay!
      player.i = player.steps.findIndex(step => step.kind === name)
      ops.render()
    }, kind)
  const screens: Record<string, () => unknown> = {
    safety: () => ops.render(),
    month: () => ops.tpGo!('tp-home'),
    'first test': () => ops.tpOpenDay(1),
    squats: () => ops.tpTestStep(1),
    day: () => ops.tpOpenDay(2),
    'rest day': () => ops.tpOpenDay(3),
    exercise: () => ops.tpStartPlay(2),
    'running exercise': () => ops.tpBegin(),
    rest: toStep('rest'),
    rating: toStep('post'),
    records: () => ops.tpGo!('tp-records'),
    sports: () => ops.tpOpenSport(),
    stop: () => ops.tpGo!('tp-stop'),
  }
  const faults: Record<string, string[]> = {}
  for (const [name, open] of Object.entries(screens)) {
    if (name === 'rest' || name === 'rating') await open()
    else await page.evaluate(open)
    const found = [...(await cutOffTexts(page)), ...(await accessibilityFaults(page))]
    if (found.length) faults[name] = found
  }
  expect(faults).toEqual({})
})
