import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import type { State } from '../../../frame/state.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { accessibilityFaults, cutOffTexts } from '../../../testing/accessibility.ts'
import { stored } from '../../../testing/app.ts'
import { completeScreen } from '../../../testing/complete-screen.ts'
import { SARA } from '../../../testing/records.ts'
import { afterIntake, button, message, title } from '../../frame/programme-page.fixture.ts'
import type { CorrectiveRecord } from '../engine/progress-record.ts'

declare const ops: Ops & { state: State }
declare const said: string[]

const CHILD = { ...SARA, birth: { jy: 1396, jm: 6, jd: 12, iso: '2017-09-03' } }

const progress = (page: Page) => stored(page, KEYS.correctiveProgress) as Promise<CorrectiveRecord>
const next = (page: Page) => page.locator('#cxTNext')

/** Moves a slider up by the keyboard, from where it stands. */
async function slide(page: Page, steps: number) {
  await page.getByRole('slider').last().focus()
  for (let i = 0; i < steps; i++) await page.keyboard.press('ArrowLeft')
}

/** Passes over the exercises that are left. */
const rush = (page: Page) =>
  page.evaluate(() => {
    while (ops.state.screen === 'cx-play') ops.cxNext()
  })

test('somebody whose back hurts measures it, trains, and gets lighter sessions when it hurts', {
  timeout: 180_000,
}, async () => {
  const { page, errors } = await afterIntake('cx', { cats: ['LB', 'KY'], pain: { LB: 4 }, floor: true })
  await page.evaluate(() => {
    Object.assign(window, { said: [] })
    ops.cxSpeak = words => void said.push(words)
  })
  await button(page, 'ادامه').tap()

  await button(page, 'روز ۱ • آزمون').tap()
  await next(page).tap()
  expect(await title(page)).toBe('میانگین درد در هفته گذشته')
  expect(await next(page).isDisabled()).toBe(true)
  await slide(page, 1)
  await next(page).tap()
  await button(page, 'نمی‌توانم انجام دهم').tap()
  // Counted for half a minute, in whole numbers only.
  expect(await title(page)).toBe('نشستن و برخاستن در ۳۰ ثانیه')
  await button(page, 'شروع ۳۰ ثانیه').tap()
  await page.clock.runFor(30_000)
  expect(await page.evaluate(() => said.splice(0))).toContain('تمام')
  await page.locator('#cxTValue').fill('12.5')
  expect(await next(page).isDisabled()).toBe(true)
  await page.locator('#cxTValue').fill('۱۲')
  await next(page).tap()
  // In steps of half a centimetre.
  await button(page, 'بیشتر').tap()
  await button(page, 'بیشتر').tap()
  await button(page, 'بیشتر').tap()
  await next(page).tap()
  await button(page, 'نمی‌توانم انجام دهم').tap()
  expect(await title(page)).toBe('آزمون آغازین ثبت شد.')
  expect((await progress(page)).tests.d1?.vals).toEqual({ T_PAIN: 6, T_STS30: 12, T_OWD: 1.5 })
  await button(page, 'بازگشت به برنامه').tap()

  // A stretch of both sides, by the clock alone.
  await button(page, 'شروع روز ۲').tap()
  await button(page, 'شروع جلسه').tap()
  const stretch = await page.evaluate(() => {
    const player = ops.state.cxPlay!
    const items = player.steps.map(step => (step.kind === 'item' ? step.it : null))
    player.i = items.findIndex(it => it?.unit === 'hold' && it.ps && it.reps === 2)
    ops.render()
    const { hold, rest } = items[player.i]!
    return { i: player.i, seconds: 3 + 4 * hold! + 2 * rest + 5 }
  })
  await button(page, 'شروع').tap()
  await page.clock.runFor(1000 * (stretch.seconds - 1))
  expect(await page.locator('.tp-timer small').textContent()).toBe('نگه دارید • بار ۲ از ۲ • سمت دوم')
  await page.clock.runFor(1000)
  const hold = ['نگه دارید', 'رها کنید', 'نگه دارید']
  expect(await page.evaluate(() => said)).toEqual(['شروع', ...hold.slice(1), 'سمت دوم', ...hold, 'تمام'])
  expect(await page.evaluate(() => ops.state.cxPlay!.i)).toBe(stretch.i + 1)

  // The second set hurts: the rest of the exercise is left out.
  await page.evaluate(() => {
    const player = ops.state.cxPlay!
    player.i = player.steps.findIndex(step => step.kind === 'item' && step.setNo === 2)
    ops.render()
  })
  const exercise = () =>
    page.evaluate(() => {
      const step = ops.cxCur()
      return step.kind === 'item' ? step.it.id : step.kind
    })
  const painful = await exercise()
  await button(page, 'این حرکت دردناک است').tap()
  expect(await exercise()).not.toBe(painful)
  await rush(page)
  expect(await page.getByText('حرکات ردشده به دلیل درد').isVisible()).toBe(true)
  // Back by mistake; the programme leads to the form again.
  await page.goBack()
  await page.evaluate(() => ops.enterCX!())
  await button(page, 'اتمام').tap()
  expect(await message(page)).toContain('جلسه بعد دشوارتر نمی‌شود')
  const [first] = (await progress(page)).sessions
  expect(first).toMatchObject({ day: 2, kind: 'train', pain: 4, srpe: 5 })
  expect(first!.items).not.toContain(painful)

  await button(page, 'روز ۳ • تمرین کوتاه').tap()
  await button(page, 'امروز انجام نمی‌دهم').tap()

  // Whoever is in pain says how it is before the next session; worse makes it lighter.
  await button(page, 'شروع روز ۴').tap()
  expect(await button(page, 'شروع جلسه').isDisabled()).toBe(true)
  await slide(page, 1)
  expect(await page.locator('.tp-lines').first().textContent()).toContain('سبک‌تر')
  await button(page, 'شروع جلسه').tap()
  await rush(page)
  await button(page, /آیا دچار درد شدید/).tap()
  await page.getByRole('slider', { name: 'شدت درد' }).fill('8')
  expect(await page.locator('#cxPainLive').textContent()).toBe('بسیار زیاد')
  await button(page, 'اتمام').tap()

  // So much pain closes the programme, and says whom to see.
  expect(await page.getByText('تا معاینه پزشک یا فیزیوتراپیست متوقف شد').isVisible()).toBe(true)
  await button(page, 'بازگشت').tap()
  await page.evaluate(() => ops.enterCX!())
  expect(await title(page)).toBe('تمرین را بی‌درنگ متوقف کنید.')
  await page.locator('#cxResume').check()
  await button(page, 'ادامه برنامه').tap()
  expect(await progress(page)).toMatchObject({ stopped: false, flags: { setDelta: -1, painHigh: 2 } })
  await completeScreen(page)
  expect(await button(page, 'روز ۵ • تمرین کوتاه').isVisible()).toBe(true)

  // The end of the level: the pain has grown.
  await page.evaluate(() => ops.cxOpenDay(30))
  await page.evaluate(() => {
    Object.assign(ops.state.cxT!, { raw: { T_PAIN: 8, T_OWD: 1 }, step: 99 })
    ops.render()
  })
  expect(await page.locator('.tp-table').textContent()).toMatch(/افت ▼.*بدون تغییر/)
  // A tap right after the last one would count as its second half.
  await page.waitForTimeout(400)
  await button(page, 'بررسی فعال‌شدن سطح متوسط').tap()
  expect(await page.locator('.tp-banner.warn').textContent()).toContain('پیش از ادامه با متخصص')
  await button(page, 'شروع سطح متوسط').tap()
  await button(page, 'شروع سطح متوسط').tap()
  expect(await progress(page)).toMatchObject({ level: 'intermediate', lastDoneDay: 0 })
  expect(errors).toEqual([])
})

test('nobody with a warning sign gets to the exercises before a doctor has agreed', async () => {
  const { page } = await afterIntake('cx', { cats: ['LB'], health: { cauda: true }, floor: true })
  const closed = async () => {
    expect(await title(page)).toBe('پیش از شروع، با پزشک مشورت کنید.')
    expect(await page.getByRole('alert').textContent()).toContain('همین امروز به اورژانس یا پزشک مراجعه کنید')
  }
  await closed()
  await button(page, 'ادامه').tap()
  await page.getByText('تأیید اجازه پزشک یا متخصص لازم است').waitFor()
  await button(page, 'تأیید').tap()
  const ways: (() => void)[] = [
    () => ops.enterCX!(),
    () => ops.cxGo!('cx-home'),
    () => ops.cxStartPlay(2),
    () => ops.u2OpenRecords('cx'),
    // Somebody who felt unwell confirms to be well again, and no more than that.
    () => ops.cxGo!('cx-stop'),
  ]
  for (const way of ways) {
    await page.evaluate(way)
    if (await button(page, 'رفتن به برنامه').isVisible()) await button(page, 'رفتن به برنامه').tap()
    if (await page.locator('#cxResume').isVisible()) {
      await page.locator('#cxResume').check()
      await button(page, 'ادامه برنامه').tap()
    }
    await closed()
  }
  await page.locator('#cxClr').check()
  await button(page, 'ادامه').tap()
  await completeScreen(page)
  expect(await button(page, 'روز ۱ • آزمون').isVisible()).toBe(true)
})

test('a child trains with a consenting parent beside it, after a specialist has seen its back', async () => {
  const { page } = await afterIntake('cx', { cats: ['SC'], catQ: { scAdams: true }, floor: true }, CHILD)
  const missing = ['سرپرست لازم است', 'پزشک یا متخصص لازم است', 'حضور بزرگسال']
  for (const [i, box] of ['cxGuard', 'cxClr', 'cxSup'].entries()) {
    await button(page, 'ادامه').tap()
    await page.getByText(missing[i]!).waitFor()
    await button(page, 'تأیید').tap()
    await page.locator(`#${box}:focus`).check()
  }
  await button(page, 'ادامه').tap()
  await completeScreen(page)
  expect(await page.getByText('یادآوری ارجاع').isVisible()).toBe(true)
  expect((await progress(page)).safety).toMatchObject({ cleared: true, guardianOk: true, supervisedOk: true })
})

test('a test of balance ends by itself for closed eyes, and a choice leads on', async () => {
  const { page } = await afterIntake('cx', { cats: ['AI', 'LL'], floor: true })
  const test = (name: string) =>
    page.evaluate(name => {
      ops.cxOpenDay(1)
      while (document.querySelector('h1')?.textContent !== name) ops.cxTestStep(1)
    }, name)
  await test('ایستادن روی یک پا با چشمان بسته')
  await button(page, 'شروع زمان').tap()
  await page.clock.runFor(31_000)
  expect(await page.evaluate(() => ops.state.cxT!.raw)).toEqual({ T_SLSEC: 30 })
  await button(page, 'شروع زمان').tap()
  await page.clock.runFor(17_800)
  await button(page, /توقف/).tap()
  expect(await page.locator('#cxTValue').inputValue()).toBe('۱۷')

  await test('فاصله گودی کمر تا دیوار')
  await button(page, 'مشت عبور می‌کند').tap()
  expect(await title(page)).not.toBe('فاصله گودی کمر تا دیوار')
  expect(await page.evaluate(() => ops.state.cxT!.raw)).toEqual({ T_LUMB: 2 })
})

test.each(['100%', '200%'])('everybody can use the screens, with type at %s', async size => {
  const { page } = await afterIntake('cx', {
    cats: ['LL', 'LB'],
    health: { cauda: true, radiate: true },
    floor: true,
  })
  await page.clock.resume()
  await page.setViewportSize({ width: 360, height: 640 })
  await page.evaluate(value => {
    document.documentElement.style.fontSize = value
  }, size)
  const screens: Record<string, () => void> = {
    safety: () => ops.render(),
    home() {
      Object.assign(ops.cxProg()!.safety, { cleared: true })
      ops.cxSaveProg()
      ops.cxGo!('cx-home')
    },
    'test, first page': () => ops.cxOpenDay(1),
    'test, choice': () => ops.cxTestStep(1),
    'test, stopwatch': () => ops.cxTestStep(1),
    'test, rating': () => ops.cxTestStep(1),
    day: () => ops.cxOpenDay(2),
    'day, short session': () => ops.cxOpenDay(3),
    play: () => ops.cxStartPlay(2),
    'play, running': () => ops.cxBegin(),
    'play, minutes': () => {
      Object.assign(ops.state.cxPlay!, { phase: 'active', remain: 60 })
      ops.render()
    },
    post() {
      Object.assign(ops.state.cxPlay!.ans, { painOpen: true })
      ops.cxGo!('cx-post')
    },
    records: () => ops.cxGo!('cx-records'),
    stop: () => ops.cxGo!('cx-stop'),
  }
  const faults: Record<string, string[]> = {}
  for (const [name, open] of Object.entries(screens)) {
    await page.evaluate(open)
    expect(await page.evaluate(() => ops.state.screen)).toBe(`cx-${name.split(',')[0]}`)
    const found = [...(await cutOffTexts(page)), ...(await accessibilityFaults(page))]
    if (found.length) faults[name] = found
  }
  expect(faults).toEqual({})
})
