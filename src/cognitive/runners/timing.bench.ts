import { setTimeout as sleep } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { mean, sd } from '../../lib/number.ts'
import type { Device } from '../../testing/device.ts'
import { addRunners, outcomeOf, startTest } from './runner-page.fixture.ts'

/**
 * How true the recorded response times are. Touches are planted at known delays after the frame that shows the
 * stimulus, as the browser itself reports it; every difference to the recorded time is an error.
 */

const TRIALS = 40

export interface TimingErrors {
  mean: number
  /** Standard deviation. */
  spread: number
  /** Farthest from the mean. */
  largest: number
}

/** Keeps the main thread busy for `ms` at a time, with short breaths between. */
function keepBusy(ms: number): void {
  const end = performance.now() + ms
  while (performance.now() < end);
  setTimeout(keepBusy, 16 * Math.random(), ms)
}

/**
 * Reports the frame of each stimulus: a mark changes its size with the stimulus, and the browser tells so while it
 * makes that frame, after the layout and before the paint.
 */
function reportFrames(): void {
  const { stimulusShown } = window as unknown as { stimulusShown(time: number): void }
  const mark = document.createElement('div')
  mark.style.cssText = 'position:fixed;height:1px'
  document.body.append(mark)
  let width = 1
  new ResizeObserver(() => {
    if (width > 1) stimulusShown(performance.now())
  }).observe(mark)
  new MutationObserver(() => {
    if (document.querySelector('.flk .flk-row:not(.off)')) mark.style.width = `${++width}px`
  }).observe(document.getElementById('stage')!, { attributeFilter: ['class'], subtree: true })
}

/** Touches a response button at the given time of the page's clock, however late the touch is delivered. */
async function planter(page: Page): Promise<(time: number) => Promise<void>> {
  const session = await page.context().newCDPSession(page)
  const origin = await page.evaluate(() => performance.timeOrigin)
  return async time => {
    const moment = origin + time
    await sleep(Math.max(0, moment - Date.now()))
    await session.send('Input.dispatchTouchEvent', {
      type: 'touchStart',
      touchPoints: [{ x: 100, y: 780 }],
      timestamp: moment / 1000,
    })
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
}

/** Runs the flanker test on an open page; `busy` is how long the page's other work holds it up at a time. */
export async function responseTimeErrors({ page }: Device, busy = 0): Promise<TimingErrors> {
  await addRunners(page)
  const touch = await planter(page)
  const delays: number[] = []
  await page.exposeFunction('stimulusShown', (time: number) => {
    const delay = 200 + 400 * Math.random()
    delays.push(delay)
    return touch(time + delay)
  })
  await startTest(page, 'C05', { cfg: { practice: 1, trials: TRIALS, fixMs: 100, iti: 50, timeout: 1500 } })
  await page.evaluate(reportFrames)
  await page.locator('.cta').tap()
  if (busy) await page.evaluate(keepBusy, busy)
  const outcome = await outcomeOf(page)
  if (outcome === 'left') throw new Error('the run was left')
  const errors = outcome.trials.flatMap(({ rt }, i) => (typeof rt === 'number' ? [rt - delays[i]!] : []))
  if (errors.length < TRIALS) throw new Error(`only ${errors.length} of ${TRIALS} touches were recorded`)
  const centre = mean(errors)!
  return {
    mean: centre,
    spread: sd(errors)!,
    largest: Math.max(...errors.map(error => Math.abs(error - centre))),
  }
}
