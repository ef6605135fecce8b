import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import type { State } from '../../frame/state.ts'
import { tapTwice } from '../../testing/double-tap.ts'
import { P } from '../data/pose-landmarks.ts'
import { LIVE_POSES, liveFrame } from '../engine/t-pose.fixture.ts'
import { button, openPhotoStep } from './photo-step.fixture.ts'

/**
 * Both names exist in the browser page alone; they are declared for the callbacks that `evaluate`
 * runs there.
 */
declare const ops: Ops & { state: State }
declare const shown: {
  lm: unknown
  tracks: MediaStreamTrack[]
  said: string[]
  /** Whether the screen is kept on. */
  awake: boolean
  refuse?: string
}

/** A camera that films a canvas, and models that see whoever the test puts there. */
function plantCamera(): void {
  // The function is sent to the page as source text, so it can use the page's globals but nothing
  // imported or declared in this module.
  const canvas = Object.assign(document.createElement('canvas'), { width: 600, height: 600 })
  const context = canvas.getContext('2d')!
  let n = 0
  // A captured canvas yields a new frame when it is painted, so the colour keeps changing; 40 ms
  // matches the 25 frames a second asked for below.
  setInterval(() => {
    context.fillStyle = `hsl(${n++ % 360} 60% 60%)`
    context.fillRect(0, 0, 600, 600)
  }, 40)
  const shown = {
    lm: null as never,
    tracks: [] as MediaStreamTrack[],
    said: [] as string[],
    awake: false,
    refuse: undefined,
  }
  // `navigator` exposes this property through a getter without a setter, so plain assignment would
  // not replace it.
  Object.defineProperty(navigator, 'wakeLock', {
    value: {
      async request() {
        shown.awake = true
        // A real wake lock is an event target too, so listeners can be attached to this one.
        return Object.assign(new EventTarget(), {
          async release() {
            shown.awake = false
          },
        })
      },
    },
  })
  Object.assign(window, { shown })
  Object.defineProperty(navigator, 'mediaDevices', {
    value: {
      async getUserMedia() {
        if (shown.refuse) throw new DOMException('', shown.refuse)
        const stream = canvas.captureStream(25)
        shown.tracks.push(...stream.getTracks())
        return stream
      },
    },
  })
  // The original still runs, so the text reaches the screen, while the list keeps messages that
  // are replaced before a poll could see them.
  const say = ops.taLiveMsg
  ops.taLiveMsg = (text, good) => {
    shown.said.push(text)
    say(text, good)
  }
  ops.TalentVision.load = async () => {}
  // With nobody planted this gives null, as if no person were found.
  ops.TalentVision.livePose = async () => shown.lm && { lm: shown.lm, W: 600, H: 600 }
}

const see = (page: Page, lm: unknown) =>
  page.evaluate(points => {
    shown.lm = points
  }, lm)

const message = (page: Page) => page.locator('#taLiveMsg')
const saysSoon = (page: Page, text: string) => expect.poll(() => message(page).textContent()).toBe(text)

/**
 * The left shoulder lies deeper than the right, while the flat picture is still a good T-pose.
 */
const FACING_AWAY = liveFrame()
FACING_AWAY[P.L_SH]!.z = 0.1

test('the camera says what to change, and takes the photo only when the pose holds', async () => {
  const { page, errors } = await openPhotoStep()
  await page.evaluate(plantCamera)
  await button(page, /دوربین راهنما/).tap()
  await saysSoon(page, 'تمام بدن را در کادر قرار دهید.')

  const faults = LIVE_POSES.filter(([name]) => name !== 'a good pose')
  for (const [, joints, hint] of faults) {
    await see(page, liveFrame(joints))
    await saysSoon(page, hint)
  }
  await see(page, FACING_AWAY)
  await saysSoon(page, 'کاملاً رو به دوربین بایستید.')
  expect(await page.locator('.ta-live-count').textContent(), 'no countdown so far').toBe('')

  expect(await page.evaluate(() => shown.awake), 'nobody touches a phone that stands three metres away').toBe(
    true,
  )

  // Somebody who moves during the countdown.
  await see(page, liveFrame())
  // The countdown has begun, so the next change of pose has to cancel it rather than merely
  // prevent it.
  await expect.poll(() => page.locator('.ta-live-count').textContent()).toBe('۳')
  expect(await message(page).getAttribute('class')).toBe('good')
  await see(page, FACING_AWAY)
  // Only until the next frame.
  await expect.poll(() => page.evaluate(() => shown.said)).toContain('حرکت ثبت شد؛ دوباره ثابت بایستید.')
  // The interrupted countdown must not have left a photo behind.
  expect(await page.locator('#taPrevCanvas').count()).toBe(0)

  await see(page, liveFrame())
  await page.locator('#taPrevCanvas').waitFor()
  expect(await page.locator('.ta-live').count()).toBe(0)
  // One entry shows that the camera was opened once, and `ended` that it was released.
  expect(await page.evaluate(() => shown.tracks.map(track => track.readyState))).toEqual(['ended'])
  expect(await page.evaluate(() => shown.awake)).toBe(false)
  expect(await page.locator('#taMsg').textContent()).toContain('عکس آماده است.')
  expect(errors).toEqual([])
})

test('the camera closes with phone Back, and the step says what to do without it', async () => {
  const { page, errors } = await openPhotoStep()
  await page.evaluate(plantCamera)
  const open = () => button(page, /دوربین راهنما/).tap()
  await open()
  await saysSoon(page, 'تمام بدن را در کادر قرار دهید.')
  await page.evaluate(() => history.back())
  await page.locator('.ta-live').waitFor({ state: 'detached' })
  expect(await page.evaluate(() => shown.tracks.map(track => track.readyState))).toEqual(['ended'])
  // Back is used up by closing the camera; the person stays on the photo step.
  expect(await page.evaluate(() => ops.taSteps()[ops.state.taIndex])).toBe('photo')

  // The shutter takes whatever the camera sees.
  await open()
  await saysSoon(page, 'تمام بدن را در کادر قرار دهید.')
  // Nobody is in view here, so the manual shutter does not wait for a good pose. The second tap
  // must not reach a button that appears once the camera has closed.
  await tapTwice(page.locator('#taLiveShutter'))
  await page.locator('#taPrevCanvas').waitFor()
  expect(await page.evaluate(() => ops.state.screen), 'nobody goes on without the photo').toBe('ta-step')
  // Removes the photo, so that the refusals below start from a step without one.
  await button(page, 'حذف عکس').tap()

  for (const [refusal, text] of [
    ['NotAllowedError', 'مجوز دسترسی به دوربین صادر نشد. از دوربین دستگاه یا گالری استفاده کنید.'],
    ['NotFoundError', 'دوربین یا مدل بارگذاری نشد. از دوربین دستگاه یا گالری استفاده کنید.'],
  ] as const) {
    // The name is passed as an argument because the callback runs in the page and cannot see the
    // loop variable.
    await page.evaluate(name => {
      shown.refuse = name
    }, refusal)
    await open()
    await saysSoon(page, text)
    await button(page, 'بستن').tap()
  }
  expect(errors).toEqual([])
})
