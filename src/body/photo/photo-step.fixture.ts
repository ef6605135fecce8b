import type { Page } from 'playwright-core'
import { KEYS } from '../../frame/stored-keys.ts'
import { type App, type AppOptions, openApp } from '../../testing/app.ts'
import { bodyRecord, profileRecord, SARA } from '../../testing/records.ts'

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })

/** A child who has been measured and stands before the photo step. */
export async function openPhotoStep(options: AppOptions = {}): Promise<App> {
  const body = { ...bodyRecord(SARA, { photo: false }), completedAt: null }
  const app = await openApp({
    ...options,
    records: { [KEYS.profile]: profileRecord(SARA), [KEYS.body]: body, ...options.records },
  })
  await showPhotoStep(app.page)
  return app
}

export const showPhotoStep = (page: Page): Promise<void> =>
  page.evaluate(async () => {
    const { ops } = window
    await ops.sectionsReady
    ops.startTalent()
    ops.state.taIndex = ops.taSteps().length - 1
    ops.taEnterStep()
    ops.render()
  })
