import type { Locator } from 'playwright-core'

/**
 * Taps a control twice as soon as it takes taps, at once unless told otherwise. The second tap lands on whatever has
 * come into its place.
 */
export async function tapTwice(control: Locator, pause = 0): Promise<void> {
  const page = control.page()
  await control.tap({ trial: true })
  const { x, y, width, height } = (await control.boundingBox())!
  const middle = [x + width / 2, y + height / 2] as const
  await page.touchscreen.tap(...middle)
  if (pause) await page.waitForTimeout(pause)
  await page.touchscreen.tap(...middle)
}
