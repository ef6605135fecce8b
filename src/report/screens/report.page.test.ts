import jsQR from 'jsqr'
import type { Page } from 'playwright-core'
import { describe, expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import { SECTIONS } from '../../frame/sections.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { accessibilityFaults } from '../../testing/accessibility.ts'
import { openApp, stored } from '../../testing/app.ts'
import {
  bodyRecord,
  cognitiveRecord,
  interestRecord,
  OMID,
  psychRecord,
  SARA,
  sampleRecords,
} from '../../testing/records.ts'

declare const ops: Ops

const LONG_NAME = { ...SARA, name: 'فاطمه‌زهرا <b>حسینیه' }

/** Finished, finished without a ranking, answered carelessly, of somebody else, and not begun. */
const MIXED = {
  ...sampleRecords(OMID, ['interest']),
  [KEYS.cognitive]: cognitiveRecord(OMID, { interrupted: 'C05' }),
  [KEYS.psych]: psychRecord(OMID, { careless: true }),
  [KEYS.body]: { ...bodyRecord(OMID), assessmentPerson: { birth: '2010-01-01', sex: 'girl' } },
}

const text = (page: Page, selector: string) => page.locator(selector).allInnerTexts()

/** Only what is drawn and in view gets judged, so the whole screen has to be. */
async function showAll(page: Page): Promise<void> {
  await page.addStyleTag({ content: '.rp-screen * { content-visibility: visible !important }' })
  const height = await page.evaluate(() => document.getElementById('app')!.scrollHeight)
  await page.setViewportSize({ width: 360, height })
}

test.each([
  ['nothing done', sampleRecords(SARA, [])],
  ['one section', sampleRecords(SARA, ['interest'])],
  ['two sections and a long name', sampleRecords(LONG_NAME, ['interest', 'fit'])],
  ['sections in every state', MIXED],
  ['everything', sampleRecords(OMID, SECTIONS)],
])('report, profile page and preview are readable by everybody: %s', async (_, records) => {
  const { page, errors } = await openApp({ path: '/#report', records, viewport: { width: 360, height: 640 } })
  await page.evaluate(() => {
    for (const panel of document.querySelectorAll('details')) panel.open = true
  })
  await showAll(page)
  expect(await accessibilityFaults(page)).toEqual([])
  await page.evaluate(() => ops.goProfileTab())
  await showAll(page)
  expect(await accessibilityFaults(page)).toEqual([])
  expect(errors).toEqual([])
})

test('the report tells of every section where it stands, and leads there', async () => {
  const { page } = await openApp({ path: '/#report', records: MIXED })
  expect(await text(page, '.rp-best h2')).toEqual(['دست‌کم ۱ بخش دیگر لازم است'])
  expect(await text(page, '.rp-state')).toEqual(['تکمیل‌شده', 'انجام دوباره ‹', 'شروع ‹', 'شروع ‹', 'شروع ‹'])
  expect((await text(page, '.rp-section-line.rp-body'))[0]).toContain('با تاریخ تولد و جنسیت متفاوتی')
  await page.locator('.rp-section-line.rp-interest').tap()
  expect(await page.evaluate(() => document.body.dataset.screen)).toBe('result')
})

test('the report sends nobody to the field tests who has to see a doctor first', async () => {
  const records = sampleRecords(SARA, ['interest', 'body', 'cog', 'psy'])
  const heart = { person: { birth: SARA.birth.iso, sex: 'girl' }, safety: { status: 'red' } }
  const { page } = await openApp({ path: '/#report', records: { ...records, [KEYS.gymProgress]: heart } })
  expect(await text(page, '.rp-missing')).toEqual([expect.stringContaining('آمادگی جسمانی هنوز انجام نشده')])
  expect(await page.locator('.rp-missing button').count()).toBe(0)
})

test('sections that hold the results of somebody else are taken afresh', async () => {
  const assessmentPerson = { birth: OMID.birth.iso, sex: 'boy' }
  const brother = { ...interestRecord(OMID), assessmentPerson }
  const body = { ...bodyRecord(OMID), assessmentPerson }
  const records = { ...sampleRecords(SARA, ['cog', 'fit']), [KEYS.interest]: brother, [KEYS.body]: body }
  const { page } = await openApp({ path: '/#report', records })
  await page.locator('.rp-section-line.rp-interest').tap()
  await page.getByRole('button', { name: 'شروع کنید' }).tap()
  expect(await page.getByRole('slider').getAttribute('aria-valuenow')).toBe('50')
  expect(await stored(page, KEYS.interest), 'the earlier result stays until then').toEqual(brother)
  await page.evaluate(() => ops.u2GoNext('interest'))
  expect(await page.locator('h1').innerText(), 'the next test, not the measures of the brother').toBe(
    'سن و جنسیت',
  )
})

test('every number of the list can be followed', async () => {
  const { page } = await openApp({
    path: '/#report',
    records: sampleRecords(LONG_NAME, ['interest', 'cog', 'fit']),
  })
  expect(await text(page, '.rp-hero h1'), 'a name is text').toEqual([LONG_NAME.name])
  const first = page.locator('.rp-item').first()
  await first.locator('summary').tap()
  const final = await first.locator('.rp-final b').innerText()
  const formula = await first.locator('.rp-formula').innerText()
  expect(formula.replace(/\s+/g, ' ')).toMatch(
    /^تناسب نهایی = \( ?[۰-۹]+\*? \+ [۰-۹]+\*? \+ [۰-۹]+\*? ?\) × ۳۳٫۳٪ = /,
  )
  expect(formula.endsWith(final)).toBe(true)
  const filled = await first
    .locator('.rp-stack i')
    .evaluateAll(parts =>
      parts.reduce((sum, part) => sum + Number.parseFloat((part as HTMLElement).style.width), 0),
    )
  expect(Math.floor(filled + 0.5).toLocaleString('fa-IR')).toBe(final.replace('٪', ''))
})

test('a broken record takes one section away, not the report', async () => {
  const records = {
    ...sampleRecords(SARA, SECTIONS),
    [KEYS.psych]: { v: 1, current: { scored: 'x', responses: 7 } },
  }
  const { page, errors } = await openApp({ path: '/#report', records })
  expect(await page.locator('.rp-item').count()).toBe(10)
  expect(errors).toEqual([])
})

describe('on paper', () => {
  /** Lets the page think that it prints, and waits until the print dialog would open. */
  async function print(page: Page): Promise<void> {
    await page.evaluate(() => {
      document.body.removeAttribute('data-printed')
      window.print = () => document.body.setAttribute('data-printed', '')
    })
    // The button at the head of the screen: on the way to the other one, parts of the report grow under the finger.
    await page.getByRole('button', { name: 'ذخیره با قالب PDF / چاپ', exact: true }).tap()
    await page.locator('[data-printed]').waitFor()
  }

  const pagesOf = (pdf: Buffer) => pdf.toString('latin1').match(/\/Type \/Page\b/g)?.length

  test('two pages, with a code that opens them on another phone', async () => {
    const { page, server, context } = await openApp({
      path: '/#report',
      records: sampleRecords(LONG_NAME, SECTIONS),
    })
    await print(page)

    const pixels = await page.evaluate(async () => {
      const image = new Image()
      const drawing = document.querySelector('.rpp-qr:not([hidden]) svg')!.outerHTML
      image.src = `data:image/svg+xml,${encodeURIComponent(drawing)}`
      await image.decode()
      const canvas = Object.assign(document.createElement('canvas'), { width: 200, height: 200 })
      const context = canvas.getContext('2d')!
      context.drawImage(image, 0, 0, 200, 200)
      return [...context.getImageData(0, 0, 200, 200).data]
    })
    const link = jsQR(new Uint8ClampedArray(pixels), 200, 200)!.data
    expect(link).toMatch(new RegExp(`^${server.url}/r/[\\w-]{22}$`))
    const other = await context.newPage()
    await other.goto(link)
    expect(await text(other, '.rpp-who dd')).toEqual([LONG_NAME.name, '۱۱ سال', 'دختر', '۵ / ۵'])
    expect(await other.evaluate(() => document.documentElement.scrollWidth), 'fits a phone').toBe(390)

    expect(pagesOf(await page.pdf({ preferCSSPageSize: true }))).toBe(2)
  })

  test('the pages stay for another printer, and are gone as soon as somebody goes on', async () => {
    const { page } = await openApp({ path: '/#report', records: sampleRecords(SARA, ['interest', 'cog']) })
    const pages = page.locator('#rpPrintDoc')
    const ways = [() => page.touchscreen.tap(1, 1), () => page.keyboard.press('Control'), () => page.goBack()]
    for (const goOn of ways) {
      await print(page)
      await page.evaluate(() => dispatchEvent(new Event('afterprint')))
      expect(await pages.count()).toBe(1)
      await goOn()
      await expect.poll(() => pages.count()).toBe(0)
    }
  })

  test('no code for an answer that names no place on this server', async () => {
    const { page, server } = await openApp({
      path: '/#report',
      records: sampleRecords(SARA, ['interest', 'cog']),
    })
    const answers = [
      { status: 500, body: { ok: false, path: '/r/x' } },
      { body: { ok: true, path: '@example.org/' } },
      { body: { ok: true, path: '//example.org/' } },
      { body: '<html>' },
    ]
    for (const answer of answers) {
      await server.rule({ method: 'POST', path: '/api/report/share', ...answer, times: 1 })
      await print(page)
      expect(await page.locator('.rpp-qr').getAttribute('hidden')).toBe('')
    }
    expect(await server.requests('/api/report/share')).toHaveLength(answers.length)
  })

  test('the screen itself is printed when the two pages cannot be made', async () => {
    const { page } = await openApp({ path: '/#report', records: sampleRecords(SARA, ['interest', 'cog']) })
    await page.evaluate(() => {
      ops.ZeluReportPrint.print = () => {
        throw new Error('no paper')
      }
    })
    await print(page)
    expect(await page.locator('.rp-screen details:not([open])').count()).toBe(0)
    expect(pagesOf(await page.pdf({ preferCSSPageSize: true }))).toBeGreaterThan(3)
  })
})

test('a narrower window cuts nothing off', async () => {
  const { page } = await openApp({ path: '/#report', records: sampleRecords(SARA, SECTIONS) })
  // Rows that were in view once keep the size that they had then.
  for (const row of await page.locator('.rp-item').all()) await row.scrollIntoViewIfNeeded()
  await page.setViewportSize({ width: 360, height: 640 })
  const edges = await page.$$eval('.rp-item', rows => rows.map(row => row.getBoundingClientRect().left))
  expect(Math.min(...edges)).toBeGreaterThan(0)
})

test('somebody else in the profile: results keep the name to themselves and say whose they are not', async () => {
  const records = { ...sampleRecords(SARA, ['interest', 'cog']) }
  const earlier = { assessmentPerson: { birth: '2012-02-02', sex: 'boy' } }
  const cognitive = cognitiveRecord(SARA)
  records[KEYS.interest] = { ...interestRecord(SARA), ...earlier }
  records[KEYS.cognitive] = { ...cognitive, current: { ...cognitive.current, ...earlier } }
  const { page } = await openApp({ path: '/#report', records })
  expect(await text(page, '.rp-hero h1')).toEqual(['نیمرخ ورزشی شما'])
  const note = page.getByText('با تاریخ تولد و جنسیت متفاوتی ثبت شده است')
  await note.waitFor()
  for (const show of ['goProfileTab', 'u2GoTalentHub'] as const) {
    await page.evaluate(name => ops[name](), show)
    await note.waitFor()
  }
  await page.evaluate(() => ops.enterDornavik())
  expect(await text(page, '.p2-hero b')).toEqual(['آزمون به پایان رسید'])
})
