import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { accessibilityFaults } from '../testing/accessibility.ts'
import { openApp, stored } from '../testing/app.ts'
import { PHONE } from '../testing/device.ts'
import { profileRecord, SARA } from '../testing/records.ts'

declare const ops: Ops

const RECORD = 'tarnovel_health_v1'

/** True when nothing of the element is cut off by the window. */
const inSight = (page: Page, selector: string) =>
  page.$eval(selector, e => {
    const { top, bottom, left, right } = e.getBoundingClientRect()
    return top >= 0 && left >= 0 && bottom <= innerHeight && right <= innerWidth
  })

test('a phone number and a code open the app with the records of the account', async () => {
  const childId = 'a'.repeat(32)
  const { page, server, errors } = await openApp({
    signedIn: false,
    records: { tarnovel_profile_v1: { name: 'سارا', childId } },
    viewport: { width: 360, height: 640 },
  })
  await server.setAccount({ [RECORD]: '{"from":"account"}' }, 4)
  const error = page.locator('.login-error')
  const submit = () => page.click('#zelu-otp [type=submit]')

  await expect.poll(() => page.evaluate(() => document.activeElement?.getAttribute('name'))).toBe('phone')
  expect(await accessibilityFaults(page, '#zelu-otp')).toEqual([])
  await submit()
  expect(await error.textContent()).toContain('نامعتبر')
  await page.locator('[name=phone]').pressSequentially('+98 912 000 0000')
  expect(await page.inputValue('[name=phone]')).toBe('989120000000')
  await submit()
  expect(await error.textContent()).toContain('علامت بزنید')

  // The keyboard of a small phone leaves little more than half of the height.
  await page.setViewportSize({ width: 360, height: 360 })
  await page.check('[name=consent]')
  expect(await error.textContent()).toBe('')
  await server.rule({ method: 'POST', path: '/api/auth/otp/send', status: 502, body: '<html>', times: 1 })
  await submit()
  await expect.poll(() => error.textContent()).toContain('دوباره تلاش کنید')
  await submit()
  await page.waitForSelector('[name=code]')
  for (const part of ['[name=code]', '#zelu-otp [type=submit]']) expect(await inSight(page, part)).toBe(true)
  expect(await accessibilityFaults(page, '#zelu-otp')).toEqual([])
  expect(await page.textContent('[name=resend]')).toMatch(/^ارسال مجدد تا (۲:۰۰|۱:۵[۰-۹])$/)

  const code = await server.code()
  // Trouble at the server says nothing about the code.
  await server.rule({ method: 'POST', path: '/api/auth/otp/verify', status: 503, body: '', times: 1 })
  await page.fill('[name=code]', code)
  await expect.poll(() => error.textContent()).toContain('ارتباط با سرور')
  expect(await page.inputValue('[name=code]')).toBe(code)
  await page.fill('[name=code]', code === '11111' ? '22222' : '11111')
  await expect.poll(() => error.textContent()).toContain('نادرست')
  expect(await page.inputValue('[name=code]')).toBe('')

  // Pasted in Persian digits it is checked at once, without the button.
  const reloaded = page.waitForEvent('load')
  await page.fill(
    '[name=code]',
    code.replace(/\d/g, d => '۰۱۲۳۴۵۶۷۸۹'[Number(d)]!),
  )
  await reloaded
  await page.waitForSelector('#app .screen')
  expect(await page.locator('#zelu-otp').count()).toBe(0)
  expect(await stored(page, RECORD)).toEqual({ from: 'account' })
  expect(await stored(page, 'tarnovel_consent_v1')).toMatchObject({ given: true, by: 'login' })
  expect(await stored(page, 'tarnovel_photo_consent_v1')).toMatchObject({ given: true })
  expect((await server.account()).data.tarnovel_profile_v1).toContain('سارا')
  const checks = await server.requests('/api/auth/otp/verify')
  expect(checks.at(-1)).toMatchObject({ body: { phone: PHONE, code }, headers: { 'x-child-token': childId } })
  expect(errors).toEqual([])
})

test('whoever has typed too many wrong codes learns when the next one can come', async () => {
  const { page, server } = await openApp({ signedIn: false })
  const error = page.locator('.login-error')
  await page.fill('[name=phone]', PHONE)
  await page.check('[name=consent]')
  await page.click('#zelu-otp [type=submit]')
  await page.waitForSelector('[name=code]')
  const wrong = (await server.code()) === '11111' ? '22222' : '11111'
  for (let i = 0; i < 6; i++) {
    const checked = page.waitForResponse(/verify/)
    await page.fill('[name=code]', wrong)
    await checked
  }
  const resend = page.locator('[name=resend]')
  await expect.poll(() => error.textContent()).toContain('بیش از حد مجاز')
  expect(await resend.textContent()).toMatch(/^ارسال مجدد تا [۰-۲]:/)

  // A server that does not tell lets them ask, and refuses.
  const refused = { method: 'POST', status: 429, times: 1 }
  await server.rule({ ...refused, path: '/api/auth/otp/verify', body: { error: 'too_many' } })
  await page.fill('[name=code]', wrong)
  await expect.poll(() => resend.isEnabled()).toBe(true)
  await server.rule({ ...refused, path: '/api/auth/otp/send', body: { error: 'limit', resend_after: 600 } })
  await resend.click()
  await expect.poll(() => error.textContent()).toBe('کد بعدی را ۱۰ دقیقه دیگر می‌توانید دریافت کنید.')
  expect(await resend.textContent()).toMatch(/^ارسال مجدد تا (۱۰:۰۰|۹:۵)/)
})

test('what another phone has saved does not interrupt a test', async () => {
  const profile = JSON.stringify(profileRecord(SARA))
  const { page, server } = await openApp({ records: { tarnovel_profile_v1: profile } })
  await expect.poll(async () => (await server.account()).data.tarnovel_profile_v1).toBe(profile)
  const { data, rev } = await server.account()
  await server.setAccount({ ...data, [RECORD]: '{"from":"another phone"}' }, rev + 1)
  // A slow line: the person has long begun when the records come.
  await server.rule({ method: 'GET', path: '/api/auth/me', delay: 6000, times: 1 })
  await page.reload()
  const tap = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).tap()
  await tap('استعدادیابی')
  await tap(/هوش حرکتی/)
  await tap('شروع کنید')
  await tap('مرحله بعد')
  await expect.poll(() => stored(page, RECORD)).toEqual({ from: 'another phone' })
  expect(await page.textContent('.quiz-progress')).toContain('۲/۱۲')

  const restarted = page.waitForEvent('load')
  await page.evaluate(() => ops.goHome())
  await restarted
  await page.waitForSelector('#app .screen')
})

test('only a clear refusal of the session closes the app', async () => {
  const { page, server, context } = await openApp({ records: { [RECORD]: { mine: 1 } } })
  const me = { method: 'GET', path: '/api/auth/me', times: 1 }
  for (const rule of [
    { status: 503 },
    { status: 200, body: '<html>' },
    { status: 404, body: [] },
    { silent: true },
  ]) {
    await server.rule({ ...me, ...rule })
    await page.reload()
    await page.waitForSelector('#app .screen')
    expect(await page.locator('#zelu-otp').count(), JSON.stringify(rule)).toBe(0)
  }
  await server.revoke()
  await page.reload()
  await page.waitForSelector('#zelu-otp')
  expect(await stored(page, RECORD)).toEqual({ mine: 1 })
  expect(await stored(page, 'zelu_sync_v1')).toMatchObject({
    phone: PHONE,
    h: { [RECORD]: expect.any(String) },
  })
  await context.close()
})

test('a phone without room says so instead of signing in', async () => {
  const { page, server } = await openApp({ signedIn: false, records: { [RECORD]: { mine: 1 } } })
  await page.evaluate(() => {
    for (let size = 2 ** 22; size >= 1; size /= 2)
      try {
        for (let i = 0; ; i++) localStorage.setItem(`zelu_filling_${size}_${i}`, 'x'.repeat(size))
      } catch {}
  })
  await page.fill('[name=phone]', PHONE)
  await page.check('[name=consent]')
  await page.click('#zelu-otp [type=submit]')
  await page.waitForSelector('[name=code]')
  await page.fill('[name=code]', await server.code())
  await page.waitForSelector('#tarnovelStorageNotice')
  expect(await page.inputValue('[name=phone]')).toBe(PHONE)
  expect(await stored(page, RECORD)).toEqual({ mine: 1 })
  expect(await stored(page, 'zelu_auth_v1')).toBeNull()
})

test('signing out without a network asks first, then empties the device', async () => {
  const { page, server, context } = await openApp({ records: { [RECORD]: { mine: 1 } } })
  await expect.poll(async () => (await server.account()).data[RECORD]).toBe('{"mine":1}')
  await page.evaluate(async () => {
    // The page keeps its photos open: the database can go only when the page does.
    await new Promise(done => {
      indexedDB.open('tarnovel_talent_db', 1).onsuccess = done
    })
    localStorage.setItem('tarnovel_fitness_v1', '{"new":1}')
    localStorage.setItem('zelu_support_v1', '{"phone":"09120000000","msgs":[]}')
  })
  await context.setOffline(true)
  const logout = () => page.evaluate(() => void ops.ZELU_AUTH.logout())
  await logout()
  await page.click('#u2ModalNo')
  expect(await stored(page, RECORD)).toEqual({ mine: 1 })
  await logout()
  await page.waitForSelector('#u2ModalYes')
  await context.setOffline(false)
  await page.click('#u2ModalYes')
  await page.waitForSelector('#zelu-otp')
  const left = () =>
    page.evaluate(async () => ({
      keys: Object.keys(localStorage).filter(key => !/^zelu_(?!auth|sync|support)|queue|outbox/.test(key)),
      photos: (await indexedDB.databases()).filter(({ name }) => name === 'tarnovel_talent_db'),
    }))
  await expect.poll(left).toEqual({ keys: [], photos: [] })
  expect((await server.requests('/api/auth/logout')).length).toBe(1)
})

test('new terms are asked for once', async () => {
  const { page } = await openApp()
  await page.evaluate(() => {
    const session = JSON.parse(localStorage.getItem('zelu_auth_v1')!)
    localStorage.setItem('zelu_auth_v1', JSON.stringify({ ...session, terms: 'c1' }))
  })
  await page.reload()
  await page.click('#zelu-otp [type=submit]')
  expect(await page.textContent('.login-error')).toContain('علامت بزنید')
  await page.check('[name=consent]')
  await page.click('#zelu-otp [type=submit]')
  await page.waitForSelector('#app .screen')
  expect((await stored(page, 'zelu_auth_v1')).terms).toBe('c5-2026-11')
})

test('a sign-out holds for every tab, also where a test is open', async () => {
  const { page, context, server } = await openApp({ records: { tarnovel_profile_v1: profileRecord(SARA) } })
  const others = await Promise.all(
    ['/', '/cognitive', '/psychological'].map(async path => {
      const other = await context.newPage()
      await other.goto(server.url + path)
      await other.waitForSelector('#app .screen')
      expect(other.url()).toBe(server.url + path)
      return other
    }),
  )
  await page.evaluate(() => void ops.ZELU_AUTH.logout())
  await Promise.all([page, ...others].map(each => each.waitForSelector('#zelu-otp')))
})

test('the last change reaches the account when the page is closed, and so does a long one', async () => {
  const { page, server } = await openApp()
  await expect.poll(async () => (await server.requests('/api/auth/state')).length).toBeGreaterThan(1)
  // More than a browser takes along with a closing page, though it counts few characters.
  const long = 'س'.repeat(50_000)
  await page.evaluate(text => localStorage.setItem('tarnovel_history_v1', text), long)
  expect(await page.evaluate(() => ops.ZELU_AUTH.sync())).toBe(true)
  expect((await server.account()).data.tarnovel_history_v1).toBe(long)
  await page.evaluate(() => localStorage.setItem('tarnovel_health_v1', '{"last":1}'))
  await page.close()
  await expect.poll(async () => (await server.account()).data[RECORD]).toBe('{"last":1}')
})
