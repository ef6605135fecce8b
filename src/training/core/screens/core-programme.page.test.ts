/*
 * Plays through the core programme in a browser page: level tests, a session, the safety
 * questions, the stop screen and accessibility. Each test starts from a finished intake, then taps
 * as a person would or calls ops inside the page to get ahead faster. Results are checked in what
 * the screen says and in the record in storage. Timed parts mostly move the page's clock by hand,
 * so a plank of 95 seconds takes no such wait.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../../frame/ops.ts'
import type { State } from '../../../frame/state.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { accessibilityFaults } from '../../../testing/accessibility.ts'
import { stored } from '../../../testing/app.ts'
import { completeScreen } from '../../../testing/complete-screen.ts'
import { tapTwice } from '../../../testing/double-tap.ts'
import { SARA } from '../../../testing/records.ts'
import { afterIntake, button, main, message, title, told } from '../../frame/programme-page.fixture.ts'
import type { CoreRecord, SessionEntry } from '../engine/progress-record.ts'
import type { CoreStep, ItemStep } from './core-player.ts'

/**
 * Exists only inside the page, so it can be used in callbacks given to page.evaluate and nowhere
 * else here.
 */
declare const ops: Ops & { state: State }

/**
 * No health complaint and no pain, so a test that needs one adds just that, as the hernia does
 * further down.
 */
const ANSWERS = {
  goal: 'strength',
  daysPerWeek: 4,
  minutes: 'auto',
  trainingAge: 'lt6m',
  activeDays: 2,
  fitnessSelf: 'mid',
  plankSelf: 'knee',
  floor: true,
  noJumping: false,
  cog: true,
  health: {},
  pain: [],
}
/**
 * Born in 2018 and so under age, which brings in the questions for a guardian.
 */
const CHILD = { ...SARA, birth: { jy: 1397, jm: 6, jd: 12, iso: '2018-09-03' } }

/**
 * Reads storage and not the state of the app, so it shows only what has really been saved.
 */
const progress = (page: Page) => stored(page, KEYS.coreProgress) as Promise<CoreRecord>
const seconds = (page: Page) => page.locator('#abTimer b').textContent()
/**
 * What comes back is a copy made at that moment; ask again after each step, and do not expect
 * changes to it to reach the page.
 */
const player = (page: Page) => page.evaluate(() => ops.state.abPlay!)

/** Goes on to the first exercise of the circuit that can be made easier, as somebody who has done all before it. */
const toHardExercise = (page: Page) =>
  page.evaluate(() => {
    // Compared with undefined because the first place in the circuit is 0. Rests and the intervals
    // at the end have no slot and are passed over.
    const isHard = ({ slot, it }: Partial<ItemStep>) => slot !== undefined && it!.easier
    // Ends only if such an exercise still lies ahead in the session.
    while (!isHard(ops.abCur() as ItemStep)) ops.abNext()
    return ops.abCur() as ItemStep
  })

test('the first tests suggest another level, which keeps them', async () => {
  const { page, errors } = await afterIntake('ab', ANSWERS)
  expect(await title(page)).toBe('برنامه شکم و مرکز بدن آماده است.')
  await main(page).tap()
  await button(page, 'روز ۱ • آزمون').tap()
  await main(page).tap()

  await button(page, 'شروع زمان').tap()
  // The part of a second that is not over does not count: 95.8 seconds show as 95 and are stored
  // as 95.
  await page.clock.runFor(95_800)
  expect(await seconds(page)).toBe('۹۵')
  expect(await main(page).isDisabled(), 'the clock runs').toBe(true)
  await button(page, 'توقف').tap()
  await main(page).tap()
  // Chosen before the clock starts; the result is then shown with the knee variant and stored with
  // it.
  await button(page, 'روی زانو').tap()
  await button(page, 'شروع زمان').tap()
  await page.clock.runFor(70_000)
  await button(page, 'توقف').tap()
  await main(page).tap()

  await button(page, 'شروع ۶۰ ثانیه').tap()
  // The countdown ends by itself and records nothing, which is why the repetitions are typed
  // afterwards.
  await page.clock.runFor(60_000)
  expect(await seconds(page), 'ready for another try').toBe('۶۰')
  const crunches = page.getByLabel('تعداد تکرار کامل')
  await crunches.fill('۲۵٫۵')
  expect(await main(page).isDisabled(), 'half a repetition').toBe(true)
  await crunches.fill('۴۰')
  await main(page).tap()
  await button(page, 'نمی‌توانم انجام دهم').tap()
  const waist = page.getByLabel('دور کمر')
  // Just under the lower limit of 30. It is typed in Latin digits and the next value in Persian
  // ones, as the field takes both.
  await waist.fill('29')
  expect(await main(page).isDisabled(), 'no waist').toBe(true)
  await waist.fill('۸۵٫۵')
  await main(page).tap()
  await button(page, 'نمی‌توانم انجام دهم').tap()

  expect(await title(page)).toBe('آزمون آغازین ثبت شد.')
  expect(await page.locator('.tp-panel').textContent()).toMatch(/۷۰ ثانیه \(زانو\).*۸۵٫۵ سانتی‌متر/s)
  // Only the named values are compared, so the skipped tests are not mentioned here.
  expect((await progress(page)).tests.d1).toMatchObject({
    vals: { T1: 95, T2: 70, T3: 40, T5: 85.5 },
    variants: { T2: 'knee' },
  })
  await button(page, 'انتقال به سطح متوسط').tap()
  expect(await message(page)).toBe('سطح متوسط آغاز شد؛ نتیجه آزمون روز ۱ حفظ شد.')
  expect(await progress(page)).toMatchObject({ level: 'intermediate', lastDoneDay: 1 })
  // The tests count for the new level too, so day 1 need not be repeated.
  expect(await button(page, 'شروع روز ۲').isVisible()).toBe(true)
  expect(errors).toEqual([])
})

test('a circuit in which one exercise is too hard and one hurts', async () => {
  const { page, errors } = await afterIntake('ab', ANSWERS)
  await main(page).tap()
  await page.evaluate(() => {
    // Marks day 1 as done without playing the tests. The record must be saved and the screen drawn
    // again before the button for day 2 can be tapped.
    Object.assign(ops.abProg()!, { lastDoneDay: 1, doneDays: { 1: 'done' } })
    ops.abSaveProg()
    ops.render()
  })
  await button(page, 'شروع روز ۲').tap()
  const rounds = () => page.getByRole('heading', { name: /مدار اصلی/ }).textContent()
  expect(await rounds()).toContain('۲ دور')
  // The lighter version takes the circuit from two rounds to one. It is unticked again because the
  // checks below need both rounds.
  await page.getByLabel(/نسخه سبک‌تر/).check()
  expect(await rounds()).toContain('۱ دور')
  await page.getByLabel(/نسخه سبک‌تر/).uncheck()
  await button(page, 'شروع جلسه').tap()

  const hard = await toHardExercise(page)
  await button(page, 'ساده‌تر شود').tap()
  // The same place comes once in each of the two rounds, so two steps are expected, both made from
  // the same harder exercise.
  const easier = ((await player(page)).steps as ItemStep[]).filter(({ slot }) => slot === hard.slot)
  expect(easier.map(({ it }) => it.fromHarder)).toEqual([hard.it.id, hard.it.id])
  expect(await title(page)).toBe(easier[0]!.it.name)

  // Its clock: three seconds to get ready, the work, and a rest that ends by itself.
  await page.evaluate(() => {
    const timed = (step: CoreStep) => step.kind === 'item' && step.it.unit === 'sec' && !step.it.ps
    while (!timed(ops.abCur())) ops.abNext()
  })
  const { it } = await page.evaluate(() => ops.abCur() as ItemStep)
  await button(page, 'شروع').tap()
  expect(await seconds(page)).toBe('۳')
  await page.clock.runFor(3000)
  // The clock shows Persian digits, so the planned seconds are written the same way before
  // comparing.
  expect(await seconds(page)).toBe(it.sec!.toLocaleString('fa'))
  // Exactly the planned time, after which the rest must begin without a tap.
  await page.clock.runFor(1000 * it.sec!)
  expect(await title(page)).toBe('استراحت')
  // The length of the rest is read from the player while it stands at the start of the rest.
  await page.clock.runFor(1000 * (await player(page)).remain)
  expect((await player(page)).phase).toBe('ready')

  const painful = await page.evaluate(() => {
    // Moves on only if the present step is not part of the circuit, so the exercise marked as
    // painful is the first one met from here.
    while (!('slot' in ops.abCur())) ops.abNext()
    return ops.abCur() as ItemStep
  })
  await button(page, 'دردناک است').tap()
  const played = await page.evaluate(() => {
    const names: string[] = []
    // Goes on until the session gives way to another screen, collecting what would still have been
    // played.
    while (ops.state.screen === 'ab-play') {
      const step = ops.abCur()
      // Rests and the last step carry no exercise, so only items have a name to collect.
      if (step.kind === 'item') names.push(step.it.id)
      ops.abNext()
    }
    return names
  })
  expect(played, 'left out of the later rounds too').not.toContain(painful.it.id)

  // Back leaves the form; the programme leads to it again.
  await page.goBack()
  await page.evaluate(() => ops.enterAB!())
  expect(await page.getByText(/ساده‌تر شد:/).textContent()).toContain(hard.it.name)
  await button(page, 'اتمام').tap()
  const after = await progress(page)
  // The form is sent untouched, so pain and srpe are the values it holds by itself. The painful
  // exercise does not count as skipped.
  expect(after.sessions).toMatchObject([{ day: 2, easier: [hard.it.id], skipped: [], pain: 4, srpe: 5 }])
  expect((after.sessions[0] as SessionEntry).items).not.toContain(painful.it.id)
  // One step down for the whole family of the exercise, from no adjustment to -1.
  expect(after.adj[hard.it.fam!], 'easier from now on').toBe(-1)
  expect(await message(page)).toContain('از جلسه بعد، نسخه آسان‌تر')
  expect(errors).toEqual([])
})

test('a double tap neither ends an exercise that it has begun nor sends the form unseen', async () => {
  const { page } = await afterIntake('ab', ANSWERS)
  await main(page).tap()
  const pressTwice = async (name: string) => {
    // Keeps the pair of taps apart from the press before it.
    await page.waitForTimeout(400)
    await tapTwice(button(page, name))
  }
  await page.evaluate(() => {
    ops.abStartPlay(2)
    // An exercise counted in repetitions is ended by a tap, so a second tap right after the start
    // could end it at once. That makes it the right kind for this check.
    const counted = (step: CoreStep) => step.kind === 'item' && step.it.unit === 'reps'
    while (!counted(ops.abCur())) ops.abNext()
  })
  await pressTwice('شروع')
  expect((await player(page)).phase).toBe('active')
  await page.evaluate(() => {
    const { steps } = ops.state.abPlay!
    // The step before the last is the final one to be played; skipping it opens the form. The
    // steps are compared as objects, which works only inside the page and not on copies.
    while (ops.abCur() !== steps.at(-2)) ops.abNext()
  })
  await pressTwice('رد شدن از این حرکت')
  expect(await title(page)).toContain('ارزیابی شما چیست؟')
  // Nothing was stored, so the second tap did not send the form that had just appeared.
  expect((await progress(page)).sessions).toEqual([])
})

test('nobody slips past what a doctor and the parents have to say', async () => {
  // Two barriers at once: the hernia asks for a doctor, and the age asks for a guardian.
  const { page, errors } = await afterIntake('ab', { ...ANSWERS, health: { hernia: true } }, CHILD)
  expect(await title(page)).toBe('پیش از شروع، با پزشک مشورت کنید.')
  expect(await page.locator('.tp-banner.warn').first().textContent()).toContain('به دلیل «فتق درمان‌نشده')
  await main(page).tap()
  expect(await told(page)).toContain('تأیید سرپرست لازم است')
  await page.getByLabel(/سرپرست کاربر هستم/).check()
  // Choosing a level draws the page again, and a tick given before must survive that.
  await button(page, 'متوسط').tap()
  expect(await page.getByLabel(/سرپرست کاربر هستم/).isChecked(), 'after a start level was chosen').toBe(true)
  // Each press names only the next missing confirmation: first the guardian, then the doctor, then
  // an adult who stays present.
  await main(page).tap()
  expect(await told(page)).toContain('تأیید اجازه پزشک لازم است')

  // Going straight to a screen by name must not get round the questions either.
  for (const screen of ['home', 'day', 'test', 'level', 'unlock', 'play']) {
    await page.evaluate(name => ops.abGo!(`ab-${name}`), screen)
    expect(await title(page), screen).toBe('پیش از شروع، با پزشک مشورت کنید.')
  }
  await page.getByLabel(/پزشک معاینه کرده/).check()
  await main(page).tap()
  expect(await told(page)).toContain('حضور بزرگسال')
  await page.getByLabel(/یک بزرگسال همراه/).check()
  await main(page).tap()
  await completeScreen(page)
  expect(await button(page, 'روز ۱ • آزمون').isVisible()).toBe(true)
  expect(await progress(page)).toMatchObject({ level: 'intermediate', safety: { cleared: true } })

  // Another tab stops the programme while this one is in a session.
  await page.evaluate(key => {
    // The session has to be running before storage changes, and abNext then has to notice the
    // stop. The rest of the record is written back as it was.
    ops.abStartPlay(2)
    const record = JSON.parse(localStorage.getItem(key)!)
    localStorage.setItem(key, JSON.stringify({ ...record, stopped: true }))
    ops.abNext()
  }, KEYS.coreProgress)
  expect(await title(page)).toBe('تمرین را بی‌درنگ متوقف کنید.')
  // Pressed without the tick first, to see that it is refused.
  await button(page, 'ادامه برنامه').tap()
  expect(await told(page)).toContain('گزینه تأیید را انتخاب کنید')
  await page.getByLabel(/حال من مساعد است/).check()
  await button(page, 'ادامه برنامه').tap()
  expect(await progress(page)).toMatchObject({ stopped: false, flags: { painHigh: 2 } })
  expect(errors).toEqual([])
})

test('everybody can use the screens', async () => {
  const { page } = await afterIntake('ab', ANSWERS)
  await page.clock.resume()
  // The order matters: the clock and the rest need the session that the entry before them starts.
  // These functions run inside the page, so they can use ops but no variable of the test.
  const screens: [string, () => void][] = [
    ['safety', () => ops.render()],
    ['month', () => ops.abConfirmSafety()],
    ['first test', () => ops.abOpenDay(1)],
    ['plank', () => ops.abTestStep(1)],
    ['day', () => ops.abOpenDay(2)],
    ['exercise', () => ops.abStartPlay(2)],
    ['clock', () => ops.abBegin()],
    [
      'rest',
      () => {
        while (ops.abCur().kind !== 'rest') ops.abNext()
      },
    ],
    ['form', () => ops.abGo!('ab-post')],
    ['records', () => ops.abGo!('ab-records')],
    ['stop', () => ops.abGo!('ab-stop')],
  ]
  for (const [name, open] of screens) {
    await page.evaluate(open)
    // The name of the screen is given so that a failure tells where the fault was found.
    expect(await accessibilityFaults(page), name).toEqual([])
  }
})
