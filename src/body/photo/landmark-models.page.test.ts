import { expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import type { State } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { stored } from '../../testing/app.ts'
import type { BodyAssessment } from '../body-record.ts'
import { TalentEngine } from '../engine/talent-engine.ts'
import { PEOPLE, pictureOf, trueValues } from './examples/people.ts'
import { button, openPhotoStep } from './photo-step.fixture.ts'

declare const ops: Ops & { state: State }

/** The longest time for which the page did not answer, from now on. */
function watchPauses(): void {
  let last = performance.now()
  Object.assign(window, { longestPause: 0 })
  setInterval(() => {
    const now = performance.now()
    const all = window as unknown as { longestPause: number }
    all.longestPause = Math.max(all.longestPause, now - last)
    last = now
  }, 20)
}

test('the real models measure a person on a photo while the page stays awake', async () => {
  const { page, errors } = await openPhotoStep()
  await page.evaluate(watchPauses)
  await page.locator('#taGal').setInputFiles(pictureOf('adult'))
  await page.locator('#taPrevCanvas').waitFor()
  // On a machine with much else to do, a first look may take longer than anybody would wait for.
  await expect.poll(() => page.evaluate(() => ops.TalentVision.warm()), { timeout: 150_000 }).toBe(true)
  expect(page.workers()).toHaveLength(2)

  await button(page, 'ثبت اطلاعات').tap()
  await page.getByRole('heading', { name: 'نتیجه پیکرسنجی' }).waitFor({ timeout: 100_000 })
  const pause = await page.evaluate(() => (window as unknown as { longestPause: number }).longestPause)
  expect(pause).toBeLessThan(1500)
  await expect.poll(() => page.workers().length, { message: 'their memory is given back' }).toBe(0)

  const { photo } = (await stored(page, KEYS.body)) as BodyAssessment
  const { rows, poseFlags } = TalentEngine.computeAll(photo!.analysis, 100 * PEOPLE.adult.stature)
  expect(poseFlags).toEqual([])
  const truth = trueValues(PEOPLE.adult)
  const error = (id: keyof typeof truth) => Math.abs(rows.find(row => row.id === id)!.value! / truth[id]! - 1)
  for (const id of ['leg_length', 'thigh', 'knee_height', 'arm_span', 'total_arm'] as const)
    expect(error(id), id).toBeLessThan(0.04)
  // Where the model sees a joint is a matter of its own; the references of the body fit know about it.
  for (const { id, value } of rows) if (truth[id]) expect(error(id), `${id} ${value}`).toBeLessThan(0.2)
  expect(errors).toEqual([])
}, 360_000)
