import { setTimeout as sleep } from 'node:timers/promises'
import type { CDPSession, Page } from 'playwright-core'
import { mean, sd } from '../../lib/number.ts'
import type { Device } from '../../testing/device.ts'
import { addRunners, outcomeOf, startTest } from './runner-page.fixture.ts'

/**
 * How true the recorded response times are. The browser's own trace tells when the frame with a stimulus was on the
 * screen, and when the touch arrived in the browser, however late the page heard of it. What the test recorded is held
 * against the time between both. The mean error is the way of a frame to the screen, which is part of every recorded
 * time; the spread is what adds chance to it. The panel and the touch sensor of a real phone are in neither.
 */

const TRIALS = 40
const CATEGORIES = ['blink.user_timing', 'devtools.timeline', 'latencyInfo', 'benchmark']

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

/** Marks in the trace which frames bring a stimulus, and asks for a touch. */
function markStimuli(): void {
  const { stimulusShown } = window as unknown as { stimulusShown(): void }
  let shown = false
  new MutationObserver(() => {
    const before = shown
    shown = Boolean(document.querySelector('.flk .flk-row:not(.off)'))
    if (!shown || before) return
    performance.mark('stimulus')
    stimulusShown()
  }).observe(document.getElementById('stage')!, { attributeFilter: ['class'], subtree: true })
}

async function touch(session: CDPSession): Promise<void> {
  await sleep(200 + 400 * Math.random())
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 100, y: 780 }] })
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

/** What is read of the trace; its times are microseconds. */
interface TraceEvent {
  name: string
  ph: string
  ts: number
  args: { id?: string }
}

/** Milliseconds from each stimulus on the screen to the arrival of the touch that answered it. */
function tracedTimes(trace: Buffer): number[] {
  const { traceEvents } = JSON.parse(trace.toString()) as { traceEvents: TraceEvent[] }
  const named = (name: string, ph: string) =>
    traceEvents.filter(event => event.name === name && event.ph === ph).sort((a, b) => a.ts - b.ts)
  const frames = named('AnimationFrame', 'b')
  const onScreen = new Map(named('AnimationFrame::Presentation', 'n').map(({ args, ts }) => [args.id, ts]))
  const touches = named('InputLatency::TouchStart', 'b').map(({ ts }) => ts)
  return named('stimulus', 'I').map(({ ts }) => {
    const frame = frames.filter(({ ts: begin }) => begin <= ts).at(-1)
    const shown = onScreen.get(frame?.args.id)
    const touched = touches.find(time => time > ts)
    if (!shown || !touched) throw new Error('the trace lacks a frame or a touch')
    return (touched - shown) / 1000
  })
}

async function recordedTimes(page: Page): Promise<number[]> {
  const outcome = await outcomeOf(page)
  if (outcome === 'left') throw new Error('the run was left')
  const times = outcome.trials.flatMap(({ rt }) => (typeof rt === 'number' ? [rt] : []))
  if (times.length < outcome.trials.length) throw new Error('a touch was not recorded')
  return times
}

/** Runs the flanker test on an open page; `busy` is how long the page's other work holds it up at a time. */
export async function responseTimeErrors({ page, context }: Device, busy = 0): Promise<TimingErrors> {
  await addRunners(page)
  const session = await context.newCDPSession(page)
  await page.exposeFunction('stimulusShown', () => touch(session))
  await startTest(page, 'C05', { cfg: { practice: 1, trials: TRIALS, fixMs: 100, iti: 50, timeout: 1500 } })
  await page.evaluate(markStimuli)
  const browser = context.browser()!
  await browser.startTracing(page, { categories: CATEGORIES })
  await page.locator('.cta').tap()
  if (busy) await page.evaluate(keepBusy, busy)
  const recorded = await recordedTimes(page)
  const traced = tracedTimes(await browser.stopTracing())
  if (traced.length !== recorded.length)
    throw new Error(`${traced.length} stimuli were traced, ${recorded.length} recorded`)
  const errors = recorded.map((rt, i) => rt - traced[i]!)
  const centre = mean(errors)!
  return {
    mean: centre,
    spread: sd(errors)!,
    largest: Math.max(...errors.map(error => Math.abs(error - centre))),
  }
}
