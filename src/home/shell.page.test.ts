/*
 * Drives the running app in a phone-sized page and checks the Back button, the login lock, home
 * and hubs, the exit question, a slider and the keyboard focus. Each test opens its own app
 * through open, with the stored records it needs, and mostly sets the screen through show instead
 * of tapping its way there. Code inside page.evaluate runs in the browser: it finds ops there, and
 * gets values of the test only as arguments.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { SECTIONS } from '../frame/sections.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { accessibilityFaults } from '../testing/accessibility.ts'
import { openApp } from '../testing/app.ts'
import { profileRecord, SARA, sampleRecords } from '../testing/records.ts'

/** The page's own `ops`, with what a test puts there. */
declare const ops: Ops & Record<string, unknown>

async function open(records: Record<string, unknown> = {}, height = 844) {
  const app = await openApp({ records, viewport: { width: 390, height } })
  return app
}

/**
 * Sets the screen directly and draws it, past the operations that normally lead there and whatever
 * else they do.
 */
const show = (page: Page, screen: string) =>
  page.evaluate(id => {
    ops.state.screen = id
    ops.render()
  }, screen)

const screenOf = (page: Page) => page.evaluate(() => ops.state.screen)

/** Presses the phone's Back button and waits until the app has answered. */
async function back(page: Page): Promise<void> {
  // A Back press that the app answers itself loads no document, so waiting for the commit is
  // enough.
  await page.goBack({ waitUntil: 'commit' })
  // The promise resolves with the next animation frame, so the checks that follow see the page
  // after the app's handler has run.
  await page.evaluate(() => new Promise(requestAnimationFrame))
}

// The steps build on each other: what one of them leaves open is what the next Back press has to
// deal with.
test('phone Back goes one step back, whatever is open', async () => {
  const { page } = await open()
  const dialog = page.getByRole('alertdialog')

  await back(page)
  expect(await dialog.textContent(), 'home asks').toContain('آیا از زلو خارج می‌شوید؟')
  await back(page)
  expect(await dialog.count(), 'and a second press takes the question back').toBe(0)
  // The reload starts the app's handling of Back afresh; the splash has to be gone before the next
  // press.
  await page.reload()
  await page.locator('#zlSplash').waitFor({ state: 'detached' })
  await back(page)
  expect(await dialog.count(), 'also after a reload').toBe(1)
  await dialog.getByRole('button', { name: 'خیر' }).tap()
  expect(await dialog.count()).toBe(0)

  // Camera, before anything else.
  await page.evaluate(() => {
    // Two layers lie open at once, so that the order in which Back closes them shows: the first
    // press may take only .ta-live.
    document.body.insertAdjacentHTML('beforeend', '<div class="ta-live"></div><div class="ti-shade"></div>')
    // Replaces the app's operation, so the layer goes only if Back really calls taLiveClose. The
    // shade goes by a click on it instead.
    ops.taLiveClose = () => document.querySelector('.ta-live')!.remove()
    document
      .querySelector('.ti-shade')!
      .addEventListener('click', event => (event.target as Element).remove())
  })
  await back(page)
  expect(await page.locator('.ta-live').count()).toBe(0)
  expect(await page.locator('.ti-shade').count()).toBe(1)

  // Stacked pages: what lies over them, then they themselves, also on home.
  await page.evaluate(() => {
    // The shade of the step before is still open. The first press must remove it and leave the
    // depth at 2; two more bring it to 0, without the exit question of home.
    for (const title of ['زیر', 'رو']) ops.ZeluPage.open({ title })
  })
  const depth = () => page.evaluate(() => ops.ZeluPage.depth())
  await back(page)
  expect(await page.locator('.ti-shade').count()).toBe(0)
  expect(await depth()).toBe(2)
  await back(page)
  await back(page)
  expect([await depth(), await dialog.count()]).toEqual([0, 0])

  // Any other screen: a question counts as no, a message stays, then the way out of the screen.
  await show(page, 'u2-rec')
  // Back answers this question with no: the dialog goes, and the screen under it stays the same.
  await page.evaluate(() => ops.u2Modal({ title: 'پایان؟', text: '', no: 'خیر' }))
  await back(page)
  expect([await dialog.count(), await screenOf(page)]).toEqual([0, 'u2-rec'])
  // The app shows an alert as a dialog within the page. Back leaves it there, so it must be closed
  // by its own button before the next press can leave the screen.
  await page.evaluate(() => alert('پیام'))
  await back(page)
  expect([await dialog.count(), await screenOf(page)]).toEqual([1, 'u2-rec'])
  await dialog.getByRole('button').tap()
  // The back button on the records page leads to gy-hub, and Back takes the same way. On gy-hub
  // there is none to follow, so the next press ends on home.
  await back(page)
  expect(await screenOf(page), 'the back button of the screen').toBe('gy-hub')
  await back(page)
  expect(await screenOf(page), 'none there').toBe('home')
  await show(page, 'u2-rec')
  // With its button disabled, the same screen must lead to home and no longer to gy-hub.
  await page.evaluate(() => {
    document.querySelector<HTMLButtonElement>('.back-btn')!.disabled = true
  })
  await back(page)
  expect(await screenOf(page), 'one that cannot be pressed').toBe('home')
})

test('under the login card Back leaves, and works again after the sign-in', async () => {
  const { page } = await open()
  const lock = (on: boolean) =>
    page.evaluate(is => document.documentElement.classList.toggle('zelu-locked', is), on)
  // The class has to be there before show, as the test wants to see that a locked page draws
  // nothing.
  await lock(true)
  await show(page, 'ty-hub')
  expect(await page.locator('.u2-plate').count(), 'nothing is drawn').toBe(0)
  // The helper back would wait for a frame of the page that is being left; here the wait is for
  // the address that follows.
  await page.evaluate(() => history.back())
  await page.waitForURL('about:blank')

  await page.goForward()
  await page.locator('#zlSplash').waitFor({ state: 'detached' })
  await show(page, 'ty-hub')
  await back(page)
  expect(await screenOf(page)).toBe('home')
})

/**
 * Two programmes get this record, home and corrective, which is where the count of 2 on the
 * records page comes from.
 */
const PROGRESS = { level: 'beginner', lastDoneDay: 4, doneDays: {} }
const FULL = {
  ...sampleRecords(SARA, SECTIONS),
  [KEYS.homeProgress]: PROGRESS,
  [KEYS.correctiveProgress]: PROGRESS,
}
/**
 * The tag in the name tests escaping: were it taken as markup, textContent would lack the
 * characters <b> and differ from this string.
 */
const LONG_NAME = 'فاطمه‌زهرا <b>حسینیه'

test('home and hubs tell how far the person is and are usable by everyone', async () => {
  // Every screen shown through look is also checked for accessibility, so a call whose text nobody
  // reads is still a test.
  const look = async (page: Page, screen: string) => {
    await show(page, screen)
    expect(await accessibilityFaults(page)).toEqual([])
    return page.locator('#app').innerText()
  }

  // Nothing is stored and the phone is only 640 high instead of 844: the emptiest texts, and the
  // least room for home.
  const short = await open({}, 640)
  let page = short.page
  expect(await look(page, 'home')).toMatch(/خوش آمدید\s+شروع مسیر.*شروع ارزیابی‌ها.*۰ نتیجه آماده/s)
  expect(
    await page.locator('#app').evaluate(app => app.scrollHeight <= app.clientHeight),
    'home fits a short phone',
  ).toBe(true)
  expect(await look(page, 'ty-hub')).toMatch(/۰ بخش از ۵.*شروع آزمون.*پس از تکمیل ۲ بخش/s)
  await look(page, 'gy-hub')
  // With no programme begun there are no records to see, so the way to them is closed. The second
  // half of the test taps the same button.
  expect(await page.getByRole('button', { name: /رکوردهای من/ }).isDisabled()).toBe(true)
  await look(page, 'u2-rec')
  await look(page, 'gy-welcome')
  await short.close()

  const profile = { ...profileRecord(SARA), name: LONG_NAME }
  page = (await open({ ...FULL, [KEYS.profile]: profile })).page
  expect(await look(page, 'home')).toMatch(/ادامه مسیر.*ادامه ارزیابی‌ها.*۵ نتیجه آماده/s)
  expect(await page.locator('[data-no-i18n]').first().textContent()).toBe(LONG_NAME)
  expect(await look(page, 'ty-hub')).toMatch(/۵ بخش از ۵.*۵ نتیجه آماده است/s)
  await look(page, 'gy-hub')
  await page.getByRole('button', { name: /رکوردهای من/ }).tap()
  expect(await look(page, 'u2-rec')).toContain('۲ برنامهٔ فعال')
  await page.evaluate(() => ops.u2Modal({ title: 'پایان؟', text: 'پایان؟', no: 'خیر' }))
  await look(page, 'home')
})

test('an exit asks in a card and happens only after a yes there', async () => {
  const { page } = await open()
  const card = page.getByRole('alertdialog')
  // The exit is asked for twice: the first answer must leave the quiz on the screen, the second
  // must lead to dv-welcome.
  const exit = () => page.evaluate(() => ops.confirmExitQuiz())
  await show(page, 'quiz')
  await exit()
  expect(await card.textContent()).toContain('آیا از آزمون هوش حرکتی خارج می‌شوید؟')
  await card.getByRole('button', { name: 'ادامه آزمون' }).tap()
  expect([await card.count(), await screenOf(page)]).toEqual([0, 'quiz'])
  await exit()
  await card.getByRole('button', { name: 'خروج' }).tap()
  expect(await screenOf(page)).toBe('dv-welcome')
})

test('a slider chooses nothing until it is moved, and keeps the focus over a redraw', async () => {
  const { page } = await open()
  await page.evaluate(() => {
    // Collects each call as value and done flag. The list lives in the page, and its last entry
    // gives the slider its value at the next draw.
    const chosen: unknown[] = []
    Object.assign(ops, {
      chosen,
      // Redraws only when a choice is done, which replaces the slider while it has the focus.
      choose: (value: number, _: string, done: boolean) => {
        chosen.push([value, done])
        if (done) ops.render()
      },
      // Until something is chosen, chosen.at(-1) is undefined, and so is the value. The cast of
      // the name choose only satisfies the type.
      renderTrialForm: () =>
        ops.zlSlider({
          min: 1,
          max: 5,
          value: (chosen.at(-1) as [number] | undefined)?.[0],
          words: ['یک', 'دو', 'سه', 'چهار', 'پنج'],
          fn: 'choose' as 'goHome',
          aria: 'شدت',
        }),
    })
  })
  await show(page, 'trial')
  const slider = page.getByRole('slider', { name: 'شدت' })
  // Tab moves the focus to the slider, which must not count as a choice.
  await page.keyboard.press('Tab')
  expect(await page.evaluate(() => ops.chosen)).toEqual([])
  expect(await page.locator('.untouched').count()).toBe(1)
  // The untouched slider stands in the middle of 1 to 5, so one step up from 3 gives 4 and the
  // fourth word.
  await page.keyboard.press('ArrowUp')
  expect(await slider.getAttribute('aria-valuetext')).toBe('چهار')
  // Nothing focuses the slider again after the redraw. The key reaches it, and 4 becomes 5, only
  // if the new one has taken over the focus.
  await page.keyboard.press('ArrowUp')
  expect(await page.locator('.pe-live').textContent()).toBe('پنج')
})

test('whoever opens a screen by keyboard goes on from its heading', async () => {
  const { page } = await open({ [KEYS.profile]: profileRecord(SARA) })
  await show(page, 'ty-hub')
  // Enter instead of a tap, since the rule is about people at a keyboard. The wait ends once an h1
  // has the focus.
  await page.getByRole('button', { name: 'هوش حرکتی' }).press('Enter')
  await page.waitForFunction(() => document.activeElement?.localName === 'h1')
  expect(await screenOf(page)).toBe('dv-welcome')
})
