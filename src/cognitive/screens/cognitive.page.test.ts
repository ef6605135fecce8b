import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { KEYS } from '../../frame/stored-keys.ts'
import { accessibilityFaults } from '../../testing/accessibility.ts'
import { openApp, stored } from '../../testing/app.ts'
import type { LocalServer } from '../../testing/device.ts'
import { tapTwice } from '../../testing/double-tap.ts'
import { cognitiveRecord, interestRecord, OMID, profileRecord, SARA } from '../../testing/records.ts'
import { protocolId, VERSION } from '../engine/protocol.ts'
import type { TestEntry } from '../session/cognitive-session.ts'
import { begin, callDuring, shortenTests, TAKE } from './take-tests.fixture.ts'

const PROFILE = { [KEYS.profile]: profileRecord(SARA) }

const store = (page: Page, key: string, record: unknown) =>
  page.evaluate(([name, text]) => localStorage.setItem(name, text), [key, JSON.stringify(record)] as const)

/** Notes every address of the main page that is asked for. An answer without content leaves the page where it is. */
async function catchWaysBack(page: Page, { url }: LocalServer): Promise<string[]> {
  const asked: string[] = []
  await page.route('**/vorelin-fa_v7*', route => {
    asked.push(route.request().url().replace(url, ''))
    return route.fulfill({ status: 204 })
  })
  return asked
}

test('a child takes all five tests in one go, from the hub to the report', async () => {
  const { page, server, errors } = await openApp({
    records: { ...PROFILE, [KEYS.interest]: interestRecord(SARA) },
  })
  const tap = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).tap()
  await tap('استعدادیابی')
  await tap(/^توانایی شناختی/)
  await page.waitForURL(/cognitive/)
  await shortenTests(page)
  expect(await page.locator('.u2s-av img').getAttribute('src')).toBe('ui/girl/av-cog.webp')
  await tapTwice(page.getByRole('button', { name: 'ادامه', exact: true }))
  expect(await page.locator('#stage .cta').count(), 'nothing starts by a double tap').toBe(0)
  await tap('اجرای پیاپی آزمون‌های باقی‌مانده')
  for (const take of Object.values(TAKE)) await take(page)

  await page.locator('.brand-sub').waitFor()
  expect(await page.locator('.cog-place').allInnerTexts()).toEqual(
    Array(6).fill(expect.stringMatching(/^بالاتر از [۰-۹]+ درصد همسالان$/)),
  )
  expect(await page.locator('.u2s-fit').count()).toBeGreaterThan(2)
  const { current } = await stored(page, KEYS.cognitive)
  expect(Object.keys(current.tests)).toEqual(Object.keys(TAKE))
  expect(current.tests.C16).toMatchObject({ attempt_no: 1, data_use: 'research' })
  expect(current.sport_fit).toMatchObject({ engine: '9.5.0', predictiveReady: true })
  await expect.poll(() => server.requests('/api/datacenter')).toHaveLength(5)

  await tap('کارنامه جامع استعدادیابی')
  await page.waitForFunction(() => document.body.dataset.screen === 'report')
  expect(await page.locator('.rp-section-line.rp-cog .rp-state').textContent()).toBe('تکمیل‌شده')
  expect(errors).toEqual([])
})

const PATH = '/cognitive?from=%2Fvorelin-fa_v7%3Fview%3Dx%23top'

test('only what happens in the part that counts spoils a run, which is then easy to repeat', async () => {
  const { page, server } = await openApp({ path: PATH, records: PROFILE })
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).first().tap()
  await shortenTests(page)
  await tap('ادامه')
  await tap('شروع')
  await page.locator('.instr').waitFor()
  expect(await accessibilityFaults(page)).toEqual([])
  await begin(page)
  // The phone's Back button ends the test, and only that.
  await page.goBack()
  await page.locator('#stage[hidden]').waitFor({ state: 'attached' })
  expect(await stored(page, KEYS.cognitive)).toBeNull()
  expect(await stored(page, KEYS.cognitiveAttempts)).toBeNull()

  // The phone is turned while the instructions are read, and a call comes in during the practice.
  await tap('شروع')
  await page.setViewportSize({ width: 390, height: 700 })
  await callDuring(page, '.flk')
  await TAKE.C05(page)
  await page.locator('.cog-test.done').waitFor()

  const cards = page.locator('.cog-test').last()
  await cards.getByRole('button').tap()
  await callDuring(page, '.shown:not(.off)')
  await TAKE.C16(page)
  const reason = /در حین اجرا، صفحه پنهان یا اندازه آن تغییر کرد/
  expect(await page.locator('#app:not([inert]) .cog-spoiled').innerText()).toMatch(reason)
  expect(await accessibilityFaults(page)).toEqual([])
  await expect.poll(() => server.requests('/api/datacenter')).toHaveLength(2)
  const [, event] = await server.requests('/api/datacenter')
  expect(event!.body).toMatchObject({
    module: 'cognitive',
    data: { completion: 'interrupted', attempt_no: 1 },
  })
  await tap('فهرست آزمون‌ها')
  expect(await page.locator('.cog-test.done').count()).toBe(1)
  expect(await cards.innerText()).toMatch(reason)
  await cards.getByRole('button', { name: 'انجام مجدد' }).tap()
  await TAKE.C16(page)
  await expect.poll(() => page.locator('.cog-test.done').count()).toBe(2)
})

test('a call during a repeated test takes nothing away from five sound results', async () => {
  const records = { ...PROFILE, [KEYS.cognitive]: cognitiveRecord(SARA) }
  const { page, errors } = await openApp({ path: PATH, records })
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await button('مشاهده نتایج').tap()
  const before = await stored(page, KEYS.cognitive)
  const sports = await page.locator('.u2s-fit').allInnerTexts()
  expect(sports.length).toBeGreaterThan(2)

  await shortenTests(page)
  await button('فهرست آزمون‌ها').tap()
  await page.locator('.cog-test').last().getByRole('button').tap()
  await button('انجام مجدد').tap()
  await callDuring(page, '.shown:not(.off)')
  await TAKE.C16(page)
  await page.getByText('نتیجه معتبر قبلی شما سر جای خود مانده است.').waitFor()
  expect(await stored(page, KEYS.cognitive)).toEqual(before)
  await page.reload()
  await button('مشاهده نتایج').tap()
  expect(await page.locator('.u2s-fit').allInnerTexts()).toEqual(sports)
  expect(await button('کارنامه جامع استعدادیابی').isEnabled()).toBe(true)
  expect(errors).toEqual([])
})

test('who has too few right answers again and again is told so kindly, and comes to an end', async () => {
  const { page, errors } = await openApp({ path: PATH, records: PROFILE })
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await shortenTests(page)
  await button('ادامه').tap()
  await button('شروع').first().tap()
  const notice = page.locator('#app:not([inert]) .cog-spoiled')
  const ends = /پس از آن، این آزمون در هر صورت انجام‌شده است/
  await TAKE.C05(page, 'L')
  expect(await notice.innerText()).not.toMatch(ends)
  await button('انجام مجدد').tap()
  await TAKE.C05(page, 'L')
  expect(await notice.innerText()).toMatch(ends)
  await button('انجام مجدد').tap()
  await TAKE.C05(page, 'L')
  await page.locator('.cog-test.done').getByRole('button', { name: 'نتیجه' }).tap()
  expect(await page.locator('.cog-place').innerText()).toMatch(/^پاسخ‌های درست برای مقایسه کافی نبود/)
  expect(errors).toEqual([])
})

test('results lead on, name who they are for, and keep their date', async () => {
  const sessions = cognitiveRecord(SARA)
  const tests = sessions.current.tests as Record<string, Partial<TestEntry>>
  Object.assign(tests, { C99: {}, C02: { result: { metrics: {} } } })
  tests.C14!.result!.engine = '2.0.0'
  tests.C08!.trials = undefined
  const records = { ...PROFILE, [KEYS.cognitive]: sessions }
  const { page, server, errors } = await openApp({ path: PATH, records })
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await button('مشاهده نتایج').tap()
  const first = await stored(page, KEYS.cognitive)
  expect(Object.keys(first.current.tests)).toEqual(['C05', 'C08', 'C14', 'C15', 'C16'])
  expect(first.current.sport_fit.top.length).toBeGreaterThan(2)
  expect(first.current.tests.C14).toMatchObject({
    result: { engine: '3.1.0' },
    legacy_result: { engine: '2.0.0' },
  })
  expect(first.current.tests.C08.result.flags).toEqual(['legacy_no_raw'])
  await button('فهرست آزمون‌ها').tap()
  await button('مشاهده نتایج').tap()
  expect(await stored(page, KEYS.cognitive), 'looking changes nothing').toEqual(first)
  expect(await accessibilityFaults(page)).toEqual([])

  const ways = {
    'آزمون بعدی: روان‌سنجی': '/vorelin-fa_v7?go=next&after=cog',
    'کارنامه جامع استعدادیابی': '/vorelin-fa_v7?view=x&view=report',
    'بازگشت به استعدادیابی': '/vorelin-fa_v7?view=talent',
    'بازگشت به صفحه اصلی': '/vorelin-fa_v7?view=x',
  }
  const asked = await catchWaysBack(page, server)
  for (const way of Object.keys(ways)) {
    const before = asked.length
    await button(way).evaluate(element => (element as HTMLButtonElement).click())
    await expect.poll(() => asked.length).toBe(before + 1)
  }
  expect(asked).toEqual(Object.values(ways))
  expect(await stored(page, KEYS.cognitive)).toEqual(first)

  // The profile now describes somebody else: nobody goes on with these tests.
  await store(page, KEYS.profile, profileRecord(OMID))
  await page.reload()
  await button('شروع جلسه جدید').tap()
  const { current, archive } = await stored(page, KEYS.cognitive)
  expect(archive).toEqual([first.current])
  expect(current).toMatchObject({ tests: {}, participant: { sex: 'M', ageYears: 15, hand: 'R' } })
  expect(errors).toEqual([])
})

test('a tab that was left behind takes over what another one has measured', async () => {
  const one = cognitiveRecord(SARA, { tests: ['C05'] })
  const { page, context } = await openApp({ path: PATH, records: { ...PROFILE, [KEYS.cognitive]: one } })
  const other = await context.newPage()
  await other.goto(page.url())
  const { current } = cognitiveRecord(SARA)
  const all = { v: 1, current: { ...current, updated_at: new Date().toISOString() }, archive: [] }
  await store(other, KEYS.cognitive, all)
  await expect.poll(() => page.locator('.cog-test.done').count()).toBe(5)
  await page.getByRole('button', { name: 'مشاهده نتایج' }).tap()
  expect(Object.keys((await stored(page, KEYS.cognitive)).current.tests)).toHaveLength(5)
})

test('a tab that was left behind goes over to the next child and to their earlier results', async () => {
  const { page, context } = await openApp({
    path: PATH,
    records: { ...PROFILE, [KEYS.cognitive]: cognitiveRecord(SARA) },
  })
  const other = await context.newPage()
  await other.goto(page.url())
  await store(other, KEYS.profile, profileRecord(OMID))
  const anew = page.getByRole('button', { name: 'شروع جلسه جدید' })
  await anew.waitFor()
  const { current } = cognitiveRecord(OMID)
  await store(other, KEYS.cognitive, { v: 1, current: { ...current, session_id: 'cs-his' }, archive: [] })
  await anew.waitFor({ state: 'detached' })
  expect(await page.locator('.cog-test.done').count()).toBe(5)
})

test('a store without room keeps the finished session', async () => {
  const { page } = await openApp({
    path: PATH,
    records: { [KEYS.profile]: profileRecord(OMID), [KEYS.cognitive]: cognitiveRecord(SARA) },
  })
  await page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new Error('full')
    }
  })
  await page.getByRole('button', { name: 'شروع جلسه جدید' }).tap()
  await page.locator('#tarnovelStorageNotice').waitFor()
  expect(await page.locator('.cog-test.done').count()).toBe(5)
})

test('a passed level opens the next one, unless the store refuses to know', async () => {
  const { page, errors } = await openApp({ path: `${PATH}&mode=train`, records: PROFILE })
  const button = (name: string) => page.getByRole('button', { name, exact: true }).first()
  await page.evaluate(() => {
    for (const { cfg } of window.MindTraining.LEVELS.C01)
      Object.assign(cfg, { trials: 1, isiMin: 200, isiMax: 250 })
    for (const { pass } of window.MindTraining.LEVELS.C01)
      Object.assign(pass, { deadlineMs: 1500, maxAnticipations: 9 })
    window.CogEngine.CONFIG.C01.practice = 1
  })
  const play = async (stimuli: number) => {
    await begin(page)
    for (let i = 0; i < stimuli; i++) {
      const green = page.locator('.disc.go.centred')
      await green.waitFor()
      // Where the result will have its buttons: lifting the finger must not press them.
      await page.touchscreen.tap(195, 720)
      await green.waitFor({ state: 'hidden' })
    }
    await page.locator('#app:not([inert]) .mind-result').waitFor()
  }

  await page.locator('.mind-toggle').first().tap()
  expect(await accessibilityFaults(page)).toEqual([])
  await button('مرحله ۱').tap()
  await play(2)
  expect(await page.locator('.mind-said').innerText()).toBe('مرحله ۲ فعال شد')
  expect(await accessibilityFaults(page)).toEqual([])

  await button('مرحله بعد').tap()
  await callDuring(page, '.disc')
  await play(1)
  expect(await page.locator('.mind-said').innerText()).toMatch(/^در حین اجرا، صفحه پنهان/)

  await page.evaluate(() => {
    const setItem = Storage.prototype.setItem
    Storage.prototype.setItem = function (key, text) {
      if (key.includes('mind_training')) throw new Error('full')
      setItem.call(this, key, text)
    }
  })
  await button('تکرار این مرحله').tap()
  await play(1)
  await page.locator('#tarnovelStorageNotice button').tap()
  expect(await page.locator('.mind-said').count()).toBe(0)
  expect(await button('مرحله بعد').count()).toBe(0)
  await button('فهرست تمرین‌ها').tap()
  expect(await page.locator('.mind-game .cog-go').first().innerText()).toBe('مرحله ۲')
  expect(errors).toEqual([])
})

test('collected data can be deleted only after a copy of all of it was taken', async () => {
  const { page, context, server } = await openApp({ path: `${PATH}&research=1` })
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const clear = page.locator('[data-needs-export]')
  const collect = async (code: string) => {
    await page.getByLabel('سن (سال)').fill('۱۲')
    await button('دختر').tap()
    await page.getByLabel(/^کد شرکت‌کننده/).fill(code)
    await page.locator('.cog-go').first().tap()
    await TAKE.C05(page)
    await page.getByRole('button', { name: /^ذخیره اطلاعات این شرکت‌کننده/ }).tap()
  }
  await shortenTests(page)
  page.on('dialog', dialog => dialog.accept())
  await collect(' الف"۱ ')
  const { sessions } = await stored(page, KEYS.cognitiveResearch)
  expect(sessions).toMatchObject([{ code: 'الف"۱', participant: { ageYears: 12, sex: 'F' } }])
  expect(sessions[0].tests.C05).toMatchObject({ attempt_no: null, data_use: null })
  expect(await page.getByLabel('سن (سال)').inputValue()).toBe('')

  await page.evaluate(() => {
    URL.createObjectURL = () => {
      throw new Error('refused')
    }
    navigator.clipboard.writeText = () => Promise.reject(new Error('refused'))
  })
  await button('دریافت همه داده‌های گردآوری‌شده').tap()
  await button('دریافت فایل انجام نشد.').waitFor()
  expect(await clear.isDisabled()).toBe(true)
  await page.evaluate(() => {
    navigator.clipboard.writeText = () => Promise.resolve()
  })
  await button('دریافت فایل انجام نشد.').tap()
  await button('متن رونوشت شد.').waitFor()
  expect(await clear.isEnabled()).toBe(true)

  // Whoever uses the app on this device signs out in another tab; the collection goes on.
  const other = await context.newPage()
  await other.goto(server.url)
  await other.waitForSelector('#app .screen')
  await other.evaluate(() => void window.ops.ZELU_AUTH.logout())
  await other.waitForSelector('#zelu-otp')
  await other.close()
  await collect('ب')
  expect((await stored(page, KEYS.cognitiveResearch)).sessions).toHaveLength(2)
  expect(await clear.isDisabled(), 'the copy lacks the second one').toBe(true)
  await button('دریافت همه داده‌های گردآوری‌شده').tap()
  await button('متن رونوشت شد.').waitFor()
  await clear.tap()
  expect(await stored(page, KEYS.cognitiveResearch)).toBeNull()
  expect(await stored(page, KEYS.cognitive)).toBeNull()
})

test('whoever has not decided on the terms, or has no profile, is sent there first', async () => {
  const { page, server } = await openApp({ path: '/cog-norm-builder' })
  const sentTo = await catchWaysBack(page, server)
  const open = async (path: string) => {
    await page.goto(server.url + path, { waitUntil: 'commit' })
    await expect.poll(() => sentTo.length).toBe(1)
    return sentTo.pop()
  }
  expect(await open(PATH)).toBe('/vorelin-fa_v7?profile=cog')
  await store(page, KEYS.cognitive, cognitiveRecord(SARA))
  expect(await open(`${PATH}&mode=train`)).toBe('/vorelin-fa_v7?profile=mind')
  await store(page, KEYS.consent, null)
  expect(await open(PATH)).toBe('/vorelin-fa_v7?consent=cog')
})

test('norms that arrive late leave the person where they are', async () => {
  const records = { ...PROFILE, [KEYS.cognitive]: cognitiveRecord(SARA) }
  const { page } = await openApp({ path: PATH, records })
  const band = { ageMin: 6, ageMax: 61, sex: 'X', deviceClass: 'touch:390x844:3', values: [10, 200] }
  const norm = {
    model: 'empirical',
    protocol_id: protocolId('C05'),
    scoring_version: VERSION,
    metric: 'interference_ms',
    better: 'lower',
    review: { approved: true, reference: 'r', population: 'p', validationReport: 'v' },
    bands: [band],
  }
  let send = () => {}
  const released = new Promise<void>(resolve => {
    send = resolve
  })
  await page.route('**/cog-norms.json', async route => {
    await released
    await route.fulfill({
      json: { format: 'tarnovel-cog-norms', version: 2, status: 'reviewed', norms: { C05: norm } },
    })
  })
  await page.reload()
  await page.getByRole('button', { name: 'مشاهده نتایج' }).tap()
  send()
  await page.waitForFunction(() => window.CogEngine.NORMS.C05)
  expect(await page.locator('.brand-sub').count()).toBe(1)
})
