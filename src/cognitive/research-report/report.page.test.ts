/*
 * Checks the research document in a browser: search, folding, printing, and reading it with wide
 * tables. Printing is imitated with the two print events, so no dialog opens.
 */
import { expect, test } from 'vitest'
import { accessibilityFaults } from '../../testing/accessibility.ts'
import { openApp } from '../../testing/app.ts'

test('the research document can be searched, opened up and printed whole', async () => {
  const { page, errors } = await openApp({
    path: '/zelu-cognitive-comprehensive-report-2026-11-24',
    signedIn: false,
  })
  const shown = () => page.locator('#sports-table tbody tr:visible').count()
  const open = () => page.locator('details[open]').count()
  expect(await shown()).toBe(34)
  // The outer spaces and small letters check that the search ignores both.
  await page.locator('#sport-search').fill(' sp-032 ')
  expect(await shown()).toBe(1)

  // What a search hides and what is folded away is printed all the same.
  await page.evaluate(() => dispatchEvent(new Event('beforeprint')))
  expect([await shown(), await open()]).toEqual([34, 3])
  await page.evaluate(() => dispatchEvent(new Event('afterprint')))
  // Back to the single row that was found and to closed appendices.
  expect([await shown(), await open()]).toEqual([1, 0])
  await page.locator('#sport-search').fill('')
  expect(await shown()).toBe(34)

  const expand = page.locator('#expand')
  // One appendix is opened by hand first, so the button meets a mixed state and must open the rest
  // instead of closing it.
  await page.locator('summary').first().click()
  await expand.click()
  expect([await open(), await expand.textContent()]).toEqual([3, 'بستن پیوست‌ها'])
  await expand.click()
  expect([await open(), await expand.textContent()]).toEqual([0, 'بازکردن پیوست‌ها'])
  expect(errors).toEqual([])
})

test('the research document can be read on a phone, with its wide tables', async () => {
  const { page } = await openApp({
    path: '/zelu-cognitive-comprehensive-report-2026-11-24',
    signedIn: false,
  })
  expect(await accessibilityFaults(page)).toEqual([])
  const low = page
    .locator('a:visible')
    .evaluateAll(links =>
      links.filter(link => link.getBoundingClientRect().height < 44).map(link => link.textContent),
    )
  expect(await low).toEqual([])
  const sports = page.getByRole('region', { name: 'جدول رشته‌ها' })
  // Pressing a key needs focus, so this also relies on the wide table being focusable. In a page
  // that runs from right to left, scrolling starts at 0 and goes negative.
  await sports.press('ArrowLeft')
  await expect.poll(() => sports.evaluate(table => table.scrollLeft)).toBeLessThan(0)
})
