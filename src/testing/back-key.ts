import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core'
import { onTestFinished } from 'vitest'
import { needChromium } from '../../scripts/chromium.ts'

/** What the extension can do; its script runs in a worker of its own. */
declare const chrome: { tabs: { goBack(): Promise<void> } }

const MANIFEST = {
  manifest_version: 3,
  name: 'Back key',
  version: '1',
  background: { service_worker: 'worker.js' },
}

export interface BackKey {
  /** A browser for one phone. */
  browser: Pick<Browser, 'newContext'>
  /** Presses Back as a person does. */
  press(): Promise<void>
  /** Reads something from the page without touching it. */
  read<T>(page: Page, expression: string): Promise<T>
}

/**
 * A browser with a real Back button. The test tool's own Back never skips an entry of the history, and every script
 * that it runs in the page counts as a touch; both hide what happens to a person. An extension presses the button.
 */
export async function backKey(): Promise<BackKey> {
  const folder = await mkdtemp(join(tmpdir(), 'back-key-'))
  await writeFile(join(folder, 'manifest.json'), JSON.stringify(MANIFEST))
  await writeFile(join(folder, 'worker.js'), '')
  let context: BrowserContext
  onTestFinished(async () => {
    await context?.close()
    await rm(folder, { recursive: true, force: true })
  })
  return {
    browser: {
      async newContext({ storageState, ...options } = {}) {
        context = await chromium.launchPersistentContext(join(folder, 'profile'), {
          ...options,
          executablePath: needChromium(),
          // The tool's own headless mode knows no extensions.
          headless: false,
          args: ['--headless=new', `--load-extension=${folder}`, `--disable-extensions-except=${folder}`],
          ignoreDefaultArgs: ['--disable-extensions'],
        })
        if (storageState) await context.setStorageState(storageState)
        return context
      },
    },
    async press() {
      const worker = context.serviceWorkers()[0] ?? (await context.waitForEvent('serviceworker'))
      await worker.evaluate(() => chrome.tabs.goBack())
    },
    async read<T>(page: Page, expression: string) {
      const session = await context.newCDPSession(page)
      const { result } = await session.send('Runtime.evaluate', { expression, returnByValue: true })
      await session.detach()
      return result.value as T
    },
  }
}
