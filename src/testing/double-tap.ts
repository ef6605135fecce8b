import type { Locator } from 'playwright-core'

/**
 * Taps a control twice as soon as it takes taps, at once unless something happens in between. The second tap lands on
 * whatever has come into its place.
 */
export async function tapTwice(control: Locator, between?: () => Promise<unknown>): Promise<void> {
  const page = control.page()
  await control.tap({ trial: true })
  const { x, y, width, height } = (await control.boundingBox())!
  const middle = [x + width / 2, y + height / 2] as const
  const tap = () => page.touchscreen.tap(...middle)
  const first = tap()
  if (between) await first.then(between)
  // A finger waits for no page: on a busy machine the second tap would otherwise come as one of its own.
  await Promise.all([first, tap()])
}
