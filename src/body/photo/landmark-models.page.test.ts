/*
 * Runs the real landmark models in a browser page, from loading to the stored result. The tests
 * cover the measuring of a known person, a hand model that fails to load, a start without a
 * network and the guided camera. Most of them first poll `warmUp` until the models are ready.
 * Functions given to `page.evaluate` run inside the page, so they can use its globals and their
 * arguments but nothing else from here.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import type { State } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { stored } from '../../testing/app.ts'
import type { BodyAssessment } from '../body-record.ts'
import { TalentEngine } from '../engine/talent-engine.ts'
import { PEOPLE, pictureOf, trueValues } from './examples/people.ts'
import { button, openPhotoStep, showPhotoStep } from './photo-step.fixture.ts'

/**
 * Exists only in the page; declared so that the functions sent there can be type-checked.
 */
declare const ops: Ops & { state: State }

/** On a machine with much else to do, a first look may take longer than anybody would wait for. */
const LONG = { timeout: 150_000 }

/** Warms the models up; gives the longest time for which the page did not answer, as a share of the whole. */
async function warmUp(): Promise<number | null> {
  const begin = performance.now()
  let last = begin
  let longest = 0
  // A timer fires late when the page is blocked, so the longest gap between two ticks shows the
  // longest standstill. A gap of 500 ms in a warm-up of 4 s gives 0.125.
  const watch = setInterval(() => {
    const now = performance.now()
    longest = Math.max(longest, now - last)
    last = now
  }, 20)
  const warm = await ops.TalentVision.warm()
  clearInterval(watch)
  // Null tells the polling caller that the models are not ready and that it should try again.
  return warm ? longest / (performance.now() - begin) : null
}

test('the real models measure a person on a photo while the page stays awake', async () => {
  const { page, errors } = await openPhotoStep()
  let pause: number | null = null
  const warm = async () => {
    pause = await page.evaluate(warmUp)
    return pause
  }
  await expect.poll(warm, LONG).not.toBeNull()
  expect(pause, 'the page answers all the while').toBeLessThan(0.25)
  // One worker for each of the two models.
  expect(page.workers()).toHaveLength(2)

  await page.locator('#taGal').setInputFiles(pictureOf('adult'))
  await expect.poll(() => page.locator('#taMsg').textContent()).toContain('عکس آماده است.')
  await button(page, 'ثبت اطلاعات').tap()
  await page.getByRole('heading', { name: 'نتیجه پیکرسنجی' }).waitFor({ timeout: 100_000 })
  await expect.poll(() => page.workers().length, { message: 'their memory is given back' }).toBe(0)

  const { photo } = (await stored(page, KEYS.body)) as BodyAssessment
  const { rows, poseFlags } = TalentEngine.computeAll(photo!.analysis, 100 * PEOPLE.adult.stature)
  expect(poseFlags).toEqual([])
  const truth = trueValues(PEOPLE.adult)
  // The relative error: 51 measured against a true 50 gives 0.02, whichever way it is off.
  const error = (id: keyof typeof truth) => Math.abs(rows.find(row => row.id === id)!.value! / truth[id]! - 1)
  for (const id of ['leg_length', 'thigh', 'knee_height', 'arm_span', 'total_arm', 'us_ls'] as const)
    expect(error(id), id).toBeLessThan(0.04)
  // Where the model sees a joint is a matter of its own; the references of the body fit know about it.
  for (const { id, value } of rows) if (truth[id]) expect(error(id), `${id} ${value}`).toBeLessThan(0.2)
  expect(errors).toEqual([])
}, 360_000)

test('a hand model that does not load is not taken for hands that cannot be seen', async () => {
  const { page } = await openPhotoStep()
  await page.route(/mediapipe\/hands\/hands\.js/, route => route.fulfill({ status: 404 }))
  // Loading as a whole still succeeds without the hand model; the failure has to show up in the
  // analysis below.
  await expect.poll(() => page.evaluate(() => ops.TalentVision.load().then(() => true)), LONG).toBe(true)
  await page.locator('#taGal').setInputFiles(pictureOf('child'))
  await button(page, 'ثبت اطلاعات').tap()
  // Waits for the scan to appear first, since one that has not begun would already pass as
  // detached.
  await page.locator('.ta-scan').waitFor()
  await page.locator('.ta-scan').waitFor({ state: 'detached', timeout: 100_000 })
  expect(await page.locator('#taMsg').textContent()).toContain(
    'تحلیل انجام نشد (script:assets/mediapipe/hands/hands.js)',
  )
  // The photo is kept but has no analysis, rather than one that claims the hands were out of
  // sight.
  expect(((await stored(page, KEYS.body)) as BodyAssessment).photo!.analysis).toBeNull()
}, 360_000)

test('models that have arrived once work without a network', async () => {
  const { page, context, server } = await openPhotoStep({ context: { serviceWorkers: 'allow' } })
  // Model files are kept only when a service worker controls the page, so warming up before that
  // would store nothing.
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  const kept = () =>
    page.evaluate(async () =>
      (await (await caches.open('zelu-models')).keys()).map(({ url }) => url.slice(location.origin.length)),
    )
  // The same file under another version; `dropOthers` has to remove it once the current files are
  // in.
  const old = '/assets/mediapipe/pose/pose.js?v=00000000'
  await page.evaluate(async path => (await caches.open('zelu-models')).put(path, new Response('old')), old)
  await expect.poll(() => page.evaluate(warmUp), LONG).not.toBeNull()
  expect((await kept()).length).toBeGreaterThan(10)
  expect(await kept(), 'those of another release go').not.toContain(old)

  // The page itself must be in a cache too, or the reload without a network would fail before any
  // model is needed.
  await expect
    .poll(() => page.evaluate(async () => (await caches.match('/psychological')) !== undefined), LONG)
    .toBe(true)
  // Empties the browser's ordinary cache, so that only what was kept on purpose can answer
  // afterwards.
  await (await context.newCDPSession(page)).send('Network.clearBrowserCache')
  await context.setOffline(true)
  await server.close()
  await page.reload()
  await showPhotoStep(page)
  await expect.poll(() => page.evaluate(warmUp), LONG).not.toBeNull()
}, 360_000)

/** A camera that films a picture. */
async function film(address: string): Promise<void> {
  const picture = new Image()
  picture.src = address
  await picture.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: 960, height: 1280 })
  const context = canvas.getContext('2d')!
  // Painted again and again because a canvas stream gives new frames only when something is drawn.
  setInterval(() => {
    context.fillStyle = '#d0d2d0'
    context.fillRect(0, 0, 960, 1280)
    context.drawImage(picture, 0, 80)
  }, 60)
  const getUserMedia = async () => canvas.captureStream(15)
  // `mediaDevices` is a read-only property of the browser's `navigator`; a plain assignment would
  // not replace it.
  Object.defineProperty(navigator, 'mediaDevices', { value: { getUserMedia } })
}

test('the guided camera sees with the real model that somebody stands right', async () => {
  const { page, errors } = await openPhotoStep()
  // The picture travels as a data address, since the page cannot read the test's files. It must be
  // in place before the camera is opened.
  await page.evaluate(film, `data:image/jpeg;base64,${readFileSync(pictureOf('adult'), 'base64')}`)
  await expect.poll(() => page.evaluate(warmUp), LONG).not.toBeNull()
  await button(page, /دوربین راهنما/).tap()
  // Nobody taps the shutter: the preview appears only after four good frames, the countdown and
  // its last look.
  await page.locator('#taPrevCanvas').waitFor(LONG)
  // The frame of 960 × 1280 lies within the limit of 1920, so it keeps its size.
  expect(await page.evaluate(() => ops.state.taPending!.height), 'the whole frame').toBe(1280)
  expect(errors).toEqual([])
}, 360_000)
