import { expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { accessibilityFaults } from '../../testing/accessibility.ts'
import { openApp, stored } from '../../testing/app.ts'
import { backKey } from '../../testing/back-key.ts'
import { tapTwice } from '../../testing/double-tap.ts'
import { SARA, sampleRecords } from '../../testing/records.ts'

const open = '✓ درخواست ثبت شده'

test('a request to the centre: what is wrong with it, what arrives, and where it shows', async () => {
  const { page, server, errors } = await openApp({ records: sampleRecords(SARA, ['interest']) })
  await page.evaluate(() => {
    window.ops.state.screen = 'result'
    window.ops.render()
    window.ops.ZeluCenter!.open('home')
  })
  expect(await accessibilityFaults(page, '.zlc')).toEqual([])
  expect(await page.locator('.zlc-contact').count(), 'the operator has set no address').toBe(0)
  await page.getByRole('button', { name: 'استعدادیابی و استعدادپروری ورزشی حرفه‌ای' }).last().click()
  await page.locator('.zlc-sheet .btn-primary').click()

  const field = (name: string) => page.locator(`.zlc-form [name="${name}"]`)
  const submit = () => page.getByRole('button', { name: 'ثبت درخواست' }).click()
  const error = page.locator('.zlc-error')
  expect(await accessibilityFaults(page, '.zlc-form')).toEqual([])
  await field('contact').fill('0812 345 6789')
  await submit()
  await error.getByText('شماره تماس معتبر نیست').waitFor()
  await server.rule({
    method: 'POST',
    path: '/api/center/request',
    status: 429,
    body: { message: 'فردا' },
    times: 1,
  })
  await field('contact').fill('+98 ۹۱۲-۳۴۵ ۶۷۸۹')
  await submit()
  await error.getByText('فردا').waitFor()
  await submit()
  await page.getByText('درخواست شما ثبت شد', { exact: true }).waitFor()
  const sent = (await server.requests('/api/center/request')).at(-1)!.body
  expect(sent).toMatchObject({ service: 'talent', contact: '+989123456789', source: 'home' })

  await page.getByRole('button', { name: 'بازگشت' }).last().click()
  expect(await page.locator('.zlc-talent').innerText()).toContain(open)
  expect(await page.locator('.zlc-card').innerText()).toContain(open)
  expect(errors).toEqual([])
})

test('double taps lead to the form and do not send it', async () => {
  // On this phone the form has its button where the sheet had its own.
  const viewport = { width: 390, height: 760 }
  const { page, server } = await openApp({ viewport, records: sampleRecords(SARA, ['interest']) })
  await page.evaluate(() => window.ops.ZeluCenter!.open())
  await page.locator('.zlc-corrective').click({ trial: true })
  await tapTwice(page.locator('.zlc-corrective'))
  const action = page.locator('.zlc-sheet .btn-primary')
  await action.click({ trial: true })
  await tapTwice(action)
  await page.locator('.zlc-form button').click({ trial: true })
  expect(await server.requests('/api/center/request')).toEqual([])
})

test('a late list of open requests neither empties a form nor forgets what was sent meanwhile', async () => {
  const { page, server } = await openApp({ records: sampleRecords(SARA, ['interest']) })
  const late = (requests: object[]) =>
    server.rule({
      method: 'GET',
      path: '/api/center/mine',
      body: { ok: true, requests },
      delay: 3000,
      times: 1,
    })
  const openForm = () => page.evaluate(() => window.ops.ZeluCenter!.detail('massage'))
  const answered = () =>
    page.waitForResponse(response => response.url().endsWith('/mine')).then(response => response.finished())
  await expect.poll(async () => (await server.requests('/api/center/mine')).length).toBe(1)

  await late([{ id: 7, service: 'yoga', status: 'new' }])
  let list = answered()
  await openForm()
  const note = page.locator('.zlc-form [name="note"]')
  await note.fill('هشت ساله')
  await list
  await expect.poll(() => stored(page, KEYS.centre)).toMatchObject({ open: { yoga: 7 } })
  expect(await note.inputValue()).toBe('هشت ساله')

  await page.evaluate(() => window.ops.ZeluPage.close())
  await late([])
  list = answered()
  await openForm()
  await page.getByRole('button', { name: 'ثبت درخواست' }).click()
  const thanks = page.getByText('درخواست شما ثبت شد', { exact: true })
  await thanks.waitFor()
  await list
  await page.waitForTimeout(100)
  expect(await thanks.count()).toBe(1)
  expect(await stored(page, KEYS.centre)).toMatchObject({ open: { massage: expect.any(Number) } })
})

test('Back steps out of the centre one layer at a time, on the main page and below a result', async () => {
  const key = await backKey()
  const { page, server } = await openApp({
    browser: key.browser,
    records: sampleRecords(SARA, ['interest', 'psy']),
  })
  const layers = () =>
    key.read<string>(
      page,
      `[location.pathname.length > 1 && 'result', ...document.querySelectorAll('.zlx-page h1, .zlc-sheet h2, .zl-exit h2')]
        .filter(Boolean).map(e => e.textContent ?? e).join(' | ')`,
    )
  const back = async (then: string) => {
    await key.press()
    await expect.poll(layers).toBe(then)
  }
  const massage = 'ماساژ کودک و بزرگسال'
  await page.locator('.zlc-tile').tap()
  await page.locator('.zlc-massage').tap()
  await back('خدمات مرکز')
  await page.locator('.zlc-massage').tap()
  await page.locator('.zlc-sheet .btn-primary').tap()
  expect(await layers()).toBe(`خدمات مرکز | ${massage}`)
  await back('خدمات مرکز')
  await back('')
  await back('آیا از زلو خارج می‌شوید؟')

  await page.goto(`${server.url}/psychological?view=results`)
  await page.locator('.zlc-card').getByRole('button', { name: 'همه خدمات مرکز' }).tap()
  await page.locator('.zlc-massage').tap()
  await page.locator('.zlc-sheet .btn-primary').tap()
  await back('result | خدمات مرکز')
  await back('result')
})

test('below a cognitive result the centre opens over the page', async () => {
  const { page } = await openApp({
    path: '/cognitive?view=results',
    records: sampleRecords(SARA, ['cog']),
  })
  await page.evaluate(() => {
    for (const name of ['center-phone', 'center-tel'])
      document.querySelector(`meta[name="${name}"]`)!.setAttribute('content', '021')
    ;(window as unknown as Pick<Required<Ops>, 'ZeluCenter'>).ZeluCenter.open()
  })
  await page.locator('.zlc-contact a').waitFor()
  expect(await page.locator('.zlc-contact dt').allInnerTexts()).toEqual(['تلفن'])
})
