import { type Browser, chromium, type Page } from 'playwright-core'
import { afterAll, inject } from 'vitest'
import { needChromium } from '../../scripts/chromium.ts'
import { type Device, type DeviceOptions, type LocalServer, phone, serveSite } from './device.ts'

export interface App extends Device {
  server: LocalServer
  close(): Promise<void>
}

export interface AppOptions extends DeviceOptions {
  /** A server that is running already, for a second device of the same person. */
  server?: LocalServer
  /** Opens the app in place of the browser that all tests share. */
  browser?: Pick<Browser, 'newContext'>
}

/** Serves the site that the tests were started with. */
const startLocalServer = (): Promise<LocalServer> => serveSite(inject('site'))

let browser: Promise<Browser> | undefined
const open = new Set<App>()

afterAll(async () => {
  for (const app of open) await app.close()
  await (await browser)?.close()
  browser = undefined
})

/** Opens the built app in a browser of its own, as a person with the given records. */
export async function openApp(options: AppOptions = {}): Promise<App> {
  const server = options.server ?? (await startLocalServer())
  if (!options.browser) browser ??= chromium.launch({ executablePath: needChromium() })
  const device = await phone(options.browser ?? (await browser!), server, options)
  const app: App = {
    ...device,
    server,
    async close() {
      if (!open.delete(app)) return
      await device.context.close()
      if (!options.server) await server.close()
    },
  }
  open.add(app)
  await device.start()
  return app
}

/** What a key of the page's store holds. */
export const stored = (page: Page, key: string) =>
  page.evaluate(name => JSON.parse(localStorage.getItem(name) ?? 'null'), key)
