import type { Page } from 'playwright-core'

interface Real {
  frame: typeof requestAnimationFrame
  timer: (run: () => void) => number
  now: () => number
}

declare global {
  interface Window {
    real?: Real
  }
}

/**
 * From now on time passes only as `page.clock` tells. The page still draws its frames, and what really lies between two
 * taps stays between them: neither the browser nor the person stands still with the clock.
 */
export async function stopClock(page: Page, at: string): Promise<void> {
  await page.evaluate(() => {
    window.real = {
      frame: requestAnimationFrame.bind(window),
      timer: setTimeout.bind(window),
      now: performance.now.bind(performance),
    }
  })
  await page.clock.install({ time: new Date(Date.parse(at) - 3600_000) })
  await page.clock.pauseAt(at)
  await page.evaluate(() => {
    const { frame, timer, now } = window.real!
    const stopped = window.setTimeout
    const setTimeout = (run: () => void, ms?: number) => (ms ? stopped(run, ms) : timer(run))
    Object.assign(window, {
      requestAnimationFrame: (run: FrameRequestCallback) => frame(() => run(performance.now())),
      setTimeout,
    })
    Object.defineProperty(Event.prototype, 'timeStamp', { get: () => performance.now() + now() })
  })
}
