import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { openApp, stored } from '../testing/app.ts'
import { putOnPage } from '../testing/put-on-page.ts'
import { profileRecord, SARA } from '../testing/records.ts'

declare const ops: Ops

const person = (language: string, name = SARA.name) => ({
  records: { [KEYS.profile]: { ...profileRecord(SARA), name }, [KEYS.language]: language },
})

test('English: the page, its dialogs and what is typed, but no name', async () => {
  // A name that is also a word of the dictionary.
  const { page, errors } = await openApp(person('en', 'شنا'))
  expect(await page.locator('html').getAttribute('dir')).toBe('ltr')
  await expect.poll(() => page.locator('#app').innerText()).toMatch(/Welcome\s+شنا/)
  expect(await page.locator('#bottomNav').innerText()).toContain('Talent Identification')
  expect(await putOnPage(page, '<p>شنا <b>۱۲٫۵٪</b></p><code>شنا</code><p data-no-i18n>شنا ۲</p>')).toEqual([
    'Swimming 12.5%شناشنا ۲',
  ])
  // What is heard, and what style sheets show.
  const attributes = await page.evaluate(async () => {
    document.body.insertAdjacentHTML('beforeend', '<i aria-valuetext="شنا" data-number="۱۲"></i>')
    await null
    const { ariaValueText, dataset } = document.body.lastElementChild as HTMLElement
    return [ariaValueText, dataset.number]
  })
  expect(attributes).toEqual(['Swimming', '12'])
  const loaded = () =>
    page.evaluate(() => [...document.scripts].map(({ src }) => src).filter(src => /i18n/.test(src)))
  expect(await loaded()).toEqual([expect.stringMatching(/zelu-i18n-en\.js\?v=[0-9a-f]{8}$/)])

  await page.evaluate(() => ops.sectionsReady.then(() => ops.editProfileFromTab()))
  const height = page.locator('#heightValue')
  await height.fill('۱۵۱')
  expect(await height.inputValue()).toBe('151')

  const day = page.getByLabel('Day of birth')
  if (!(await day.count())) await page.locator('.zl-change').tap()
  await day.selectOption('31')
  await page.getByLabel('Month of birth').selectOption('4')
  await page.getByLabel('Year of birth').selectOption('2014')
  await expect.poll(() => page.locator('.zl-bnote').innerText()).toBe('April 2014 has only 30 days.')
  await day.selectOption('30')
  expect(await page.locator('.zl-bnote').count()).toBe(0)
  await page.locator('#app .btn-primary').last().tap()
  await expect
    .poll(() => stored(page, KEYS.profile))
    .toMatchObject({ name: 'شنا', heightCm: 151, birth: { jy: 1393, jm: 2, jd: 10, iso: '2014-04-30' } })
  expect(errors).toEqual([])
})

test('Arabic stays right to left, with its own digits', async () => {
  const { page, errors } = await openApp(person('ar'))
  expect(await page.locator('html').getAttribute('dir')).toBe('rtl')
  expect(await page.locator('#bottomNav').innerText()).toContain('اكتشاف المواهب')
  expect(await putOnPage(page, '<p>۳٫۵٪ شنا</p><p>بلبل 4</p>')).toEqual(['٣٫٥٪ السباحةبلبل ٤'])
  // Nothing goes on changing what the other has changed.
  const changes = () =>
    page.evaluate(async () => {
      let count = 0
      new MutationObserver(list => {
        count += list.length
      }).observe(document.body, { characterData: true, subtree: true })
      await new Promise(resolve => setTimeout(resolve, 300))
      return count
    })
  await expect.poll(changes).toBeLessThan(5)
  expect(errors).toEqual([])
})

test('Persian loads no dictionary, and a damaged choice is Persian', async () => {
  const { page } = await openApp(person('EN'))
  expect(await page.evaluate(() => [ZeluI18n.lang, 'apply' in ZeluI18n, document.dir])).toEqual([
    'fa',
    false,
    'rtl',
  ])
  expect(await page.evaluate(() => [...document.scripts].some(({ src }) => /i18n/.test(src)))).toBe(false)
})

declare const ZeluI18n: Window['ZeluI18n']
