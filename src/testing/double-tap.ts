import type { Locator } from 'playwright-core'

/** Taps a control twice at once; the second tap lands on whatever has come into its place. */
export async function tapTwice(control: Locator): Promise<void> {
  const { x, y, width, height } = (await control.boundingBox())!
  const middle = [x + width / 2, y + height / 2] as const
  await control.page().touchscreen.tap(...middle)
  await control.page().touchscreen.tap(...middle)
}
