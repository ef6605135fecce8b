/*
 * Drives the running app in a browser through Playwright and checks how pages stack, how a double
 * tap is taken, how sections reach the settings page and how long a notice stays. Each test opens
 * an app of its own. The callbacks given to `evaluate` run inside the page, so there `ops` is the
 * app's global object, and values from the test have to be passed as arguments.
 */
import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { accessibilityFaults } from '../testing/accessibility.ts'
import { openApp } from '../testing/app.ts'
import { tapTwice } from '../testing/double-tap.ts'

/** The page's own `ops`, with what a test puts there. */
declare const ops: Ops & Record<string, unknown>

test('pages lie on one another and give the focus back', async () => {
  const { page } = await openApp()
  const focused = () => page.evaluate(() => document.activeElement?.getAttribute('aria-label'))
  const depth = () => page.evaluate(() => ops.ZeluPage.depth())
  const settings = page.getByRole('button', { name: 'تنظیمات و پشتیبانی' })
  await settings.press('Enter')
  expect(await accessibilityFaults(page)).toEqual([])

  await page.evaluate(() => {
    const closed: string[] = []
    Object.assign(ops, { closed })
    const onClose = (title: string) => () => {
      closed.push(title)
      throw new Error('a page that fails must close all the same')
    }
    for (const title of ['یک', 'دو <b>', 'سه']) ops.ZeluPage.open({ title, onClose: onClose(title) })
  })
  expect(await page.getByRole('heading', { name: 'دو <b>' }).count(), 'titles are text').toBe(1)
  await page.locator('.zlx-body').last().click()
  // The settings page and the three opened here make four; Escape then takes off just the top one.
  expect(await depth(), 'a tap on the page keeps it').toBe(4)
  await page.keyboard.press('Escape')
  expect(await depth()).toBe(3)
  await page.evaluate(() => {
    // The screen beneath gets new buttons.
    ops.render()
    ops.ZeluPage.closeAll()
  })
  // Topmost first: Escape closed the third page, `closeAll` the others, though each `onClose`
  // throws.
  expect(await page.evaluate(() => ops.closed)).toEqual(['سه', 'دو <b>', 'یک'])
  expect([await depth(), await focused()]).toEqual([0, 'تنظیمات و پشتیبانی'])
  await page.evaluate(() => ops.ZeluPage.close())
  expect(await depth()).toBe(0)
})

test('the second half of a double tap presses nothing that a page brings or uncovers', async () => {
  const { page } = await openApp()
  // The page has its way back where home has the button of the settings.
  for (const [name, depth] of [
    ['تنظیمات و پشتیبانی', 1],
    ['بازگشت', 0],
  ] as const) {
    // The second tap lands on the button that takes the place of the first: it would go back at
    // once, or open the settings again.
    await tapTwice(page.getByRole('button', { name, exact: true }))
    expect(await page.evaluate(() => ops.ZeluPage.depth()), name).toBe(depth)
  }
})

test('modules put their sections on the settings page', async () => {
  const { page } = await openApp()
  await page.evaluate(() => {
    const { ZeluSettings } = ops
    const section = (id: string, order: number, text: string) =>
      ZeluSettings.add({
        id,
        order,
        // The icon serves as prototype, so the object passes for `Markup` while its own `text`
        // hides the icon's.
        html: () =>
          Object.assign(Object.create(ZeluSettings.icon as object), { text: `<button>${text}</button>` }),
        bind: block => block.querySelector('button')!.append('!'),
      })
    section('notify', 10, 'قدیمی')
    section('second', 20, 'دوم')
    section('notify', 10, 'اول')
    // With no page open this finds no body and returns. The render after `open` draws the sections
    // anew, so each ends in one "!" and not two.
    ZeluSettings.render()
    ZeluSettings.open()
    ZeluSettings.render()
  })
  expect(await page.locator('.zlt section').allTextContents()).toEqual(['اول!', 'دوم!'])
  await page.getByRole('button', { name: 'حریم خصوصی' }).tap()
  const sheet = page.locator('#zlPrivacy')
  await sheet.waitFor()
  expect(await page.locator('.zlx-page').count()).toBe(0)
  await page.goBack()
  await expect.poll(() => sheet.count()).toBe(0)
  expect(await page.getByRole('alertdialog').count(), 'Back closes the sheet, not the app').toBe(0)
})

test('a newer notice stays for its whole time', async () => {
  const { page } = await openApp({ clock: true })
  await page.clock.pauseAt(Date.now() + 60_000)
  const toasts = page.locator('.zlx-toast')
  const tell = (text: string) => page.evaluate(message => ops.ZeluNet.toast(message), text)
  await tell('اول')
  await page.clock.runFor(3000)
  await tell('دوم')
  // Now at 8000 ms: the first notice's timer was due at 5200, the second's is due at 3000 + 5200 =
  // 8200.
  await page.clock.runFor(5000)
  expect(await toasts.allInnerTexts()).toEqual([expect.stringContaining('دوم')])
  await page.clock.runFor(300)
  expect(await toasts.count()).toBe(0)
})
