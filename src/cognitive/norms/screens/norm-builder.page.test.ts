/*
 * Drives the norm builder in a browser the way a researcher would: choosing broken and sound
 * files, building, downloading and choosing again. The sessions are made up from sample runs, and
 * the steps build on one another, since each selection replaces the state left by the one before.
 */
import { readFile } from 'node:fs/promises'
import { expect, test } from 'vitest'
import { openApp } from '../../../testing/app.ts'
import type { TestId } from '../../engine/protocol.ts'
import { sampleRun } from '../../engine/sample-runs.fixture.ts'

/**
 * Text is used as it stands, which allows files that are not JSON; any other content is
 * serialised.
 */
const file = (name: string, content: unknown) => ({
  name,
  mimeType: 'application/json',
  buffer: Buffer.from(typeof content === 'string' ? content : JSON.stringify(content)),
})

/** Sessions as the data collection of the cognitive page exports them. */
const collection = (people: number) => ({
  format: 'tarnovel-cog-research',
  sessions: Array.from({ length: people }, (_, i) => ({
    session_id: `s${i}`,
    code: `p${i}`,
    participant: { ageYears: 8 + (i % 5), ageMonths: 3, sex: i % 2 ? 'M' : 'F', hand: 'R' },
    tests: Object.fromEntries((['C05', 'C08', 'C09'] satisfies TestId[]).map(id => [id, sampleRun(id)])),
  })),
})

test('exported sessions become a norm file; useless files are named one by one', async () => {
  const { page, errors } = await openApp({ path: '/cog-norm-builder', signedIn: false })
  expect(await page.evaluate(() => 'CogEngine' in window && 'CogNorms' in window)).toBe(true)
  const choose = page.locator('input[type=file]')
  const build = page.getByRole('button', { name: 'تدوین هنجار' })
  const status = page.getByRole('status')

  await choose.setInputFiles([file('broken.json', '{"sessions": [')])
  await expect.poll(() => status.textContent()).toBe('۰ فایل خوانده شد؛ ۱ فایل معیوب بود و کنار گذاشته شد.')
  // Nothing readable was chosen, so there is nothing to build from.
  expect(await build.isDisabled()).toBe(true)

  // The 45 people are spread evenly over the ages 8 to 12, nine to each, so all five age groups
  // stay below 100. The second name contains markup, which the list must show as plain text.
  await choose.setInputFiles([
    file('collection.json', collection(45)),
    file('<b>broken</b>.json', 'no JSON'),
    file('settings.json', { language: 'fa' }),
  ])
  await expect.poll(() => status.textContent()).toBe('۲ فایل خوانده شد؛ ۱ فایل معیوب بود و کنار گذاشته شد.')
  expect(await page.locator('#read li').allTextContents()).toEqual([
    'collection.json۴۵ جلسه',
    '<b>broken</b>.jsonفایل معیوب بود و کنار گذاشته شد.',
    'settings.jsonجلسه‌ای در این فایل پیدا نشد.',
  ])

  await build.click()
  // C09 has 45 usable runs like the others but gets no norm, since its speed adapts to the person;
  // hence two tests, not three.
  await page.getByText('هنجار تدوین‌شده برای ۲ آزمون.').waitFor()
  const rows = await page.locator('#result table').first().locator('tbody tr').allTextContents()
  expect(rows.map(row => row.trim().replace(/\s*\n\s*/g, ' | '))).toEqual([
    'فلنکر (C05) | interference_ms | ۴۵ | ۰ | ۸ تا ۱۲ | ادغام دو جنسیت | نامزد پژوهشی؛ ۵ گروه سنی با کمتر از ۱۰۰ نفر',
    'Corsi (C08) | span_forward | ۴۵ | ۰ | ۸ تا ۱۲ | ادغام دو جنسیت | نامزد پژوهشی؛ ۵ گروه سنی با کمتر از ۱۰۰ نفر',
    'ردیابی توپ‌ها (C09) | — | ۴۵ | ۰ | — | — | ردیابی: مدل مشترک دقت و مسیر سرعت لازم است.',
  ])

  // Waiting starts before the click, as the download event could otherwise be missed.
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'دانلود cog-norms.json' }).click()
  const saved = await download
  expect(saved.suggestedFilename()).toBe('cog-norms.json')
  const bundle = JSON.parse(await readFile(await saved.path(), 'utf8'))
  expect(bundle).toMatchObject({
    format: 'tarnovel-cog-norms',
    version: 2,
    status: 'candidate',
    n_sessions: 45,
  })
  expect(Object.keys(bundle.norms)).toEqual(['C05', 'C08'])

  // A new selection must take away the result of the old one.
  await choose.setInputFiles([file('next.json', collection(3))])
  await expect.poll(() => status.textContent()).toBe('۱ فایل خوانده شد.')
  expect(await page.locator('#result').isHidden()).toBe(true)
  expect(errors).toEqual([])
})
