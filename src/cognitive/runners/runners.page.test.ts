import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openApp } from '../../testing/app.ts'
import type { TestId } from '../engine/protocol.ts'
import { addRunners, outcomeOf, type Start, startTest } from './runner-page.fixture.ts'

async function begin(id: TestId, options?: Start) {
  const { page, errors } = await openApp({ path: '/cog-norm-builder' })
  await addRunners(page)
  await startTest(page, id, options)
  await page.locator('.cta').tap()
  return { page, errors }
}

/** The records of a run that came to its end. */
async function records(page: Page) {
  const outcome = await outcomeOf(page)
  if (outcome === 'left') throw new Error('the run was left')
  return outcome.trials
}

test('flanker: right, wrong and missing answers are recorded as such', async () => {
  const { page, errors } = await begin('C05', { cfg: { practice: 1, trials: 4, timeout: 900 } })
  const row = page.locator('.flk-row:not(.off)')
  for (const plan of ['right', 'right', 'wrong', 'none', 'right']) {
    await row.waitFor()
    const middle = await row.getAttribute('data-middle')
    const other = middle === 'L' ? 'R' : 'L'
    // Beside the buttons nothing counts.
    await page.touchscreen.tap(195, 200)
    if (plan !== 'none') await page.locator(`.rbtn[data-k=${plan === 'right' ? middle : other}]`).tap()
    await row.waitFor({ state: 'hidden' })
  }
  const trials = await records(page)
  expect(trials.map(trial => trial.practice)).toEqual([true, false, false, false, false])
  expect(trials.map(trial => trial.correct)).toEqual([true, true, false, false, true])
  expect(trials[3]).toMatchObject({ response: null, rt: null })
  for (const { rt } of trials.filter(trial => trial.response)) expect(rt).toBeGreaterThan(0)
  expect(errors).toEqual([])
})

test('the exit ends a run at once, also before it has begun', async () => {
  const { page } = await begin('C05')
  await page.locator('.flk-row:not(.off)').waitFor()
  await page.locator('.st-exit').tap()
  expect(await outcomeOf(page)).toBe('left')
  await startTest(page, 'C05')
  await page.locator('.st-exit').tap()
  expect(await outcomeOf(page)).toBe('left')
})
