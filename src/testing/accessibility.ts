import axe from 'axe-core'
import type { Page } from 'playwright-core'

/** What people who see, hear or tap otherwise would stumble over, on the whole page or in one part of it. */
export async function accessibilityFaults(page: Page, part?: string): Promise<string[]> {
  // Sent by the test, not loaded by the page, so the page's own policy does not hold for it.
  await page.evaluate(axe.source)
  return page.evaluate(async selector => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(selector ?? document)
    const faults = violations.flatMap(({ id, nodes }) => nodes.map(node => `${id}: ${node.html}`))
    const app = document.getElementById('app')!
    return app.scrollWidth > app.clientWidth ? [...faults, 'the screen is wider than the window'] : faults
  }, part)
}
