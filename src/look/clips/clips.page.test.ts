/*
 * Bundles the clip and mascot modules in memory and runs them in a Chromium page whose requests
 * are all answered here. HEAD requests succeed while the clips themselves get 404, so a clip
 * counts as present until its video fails. The tests share one page and run in order: each
 * replaces the content of `#app`, but what the modules remember, such as the clips known to be
 * missing, stays.
 */
import { build } from 'esbuild'
import { type Browser, chromium, type Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { needChromium } from '../../../scripts/chromium.ts'
import type { Ops } from '../../frame/ops.ts'
import type { ZeluIntro } from './intro.ts'

/** The clip modules alone on an empty page, where clips are announced but none can be loaded. */
const SCRIPT = `
  import { startIntroClips, ZeluIntro } from './src/look/clips/intro.ts'
  import { watchForMascots } from './src/look/mascot/mascot.ts'
  import { ops } from './src/frame/ops.ts'
  import { startVideoPosters } from './src/look/clips/video-poster.ts'
  window.ZeluI18n = { alt: false }
  window.redraws = 0
  Object.assign(window, { ops, ZeluIntro })
  startIntroClips(() => window.redraws++)
  watchForMascots()
  startVideoPosters()`

interface TestWindow extends Window {
  ops: Ops
  ZeluIntro: typeof ZeluIntro
  redraws: number
}

let browser: Browser
let page: Page

beforeAll(async () => {
  const { outputFiles } = await build({
    stdin: { contents: SCRIPT, resolveDir: process.cwd() },
    bundle: true,
    write: false,
    outdir: '/',
    external: ['/fonts/*'],
  })
  const text = (ending: string) => outputFiles.find(({ path }) => path.endsWith(ending))!.text
  browser = await chromium.launch({ executablePath: needChromium() })
  page = await browser.newPage()
  // The 200 for HEAD ends the first look for clips at the first key, with nothing marked missing.
  // Otherwise the welcome could be drawn without a clip, and no load would fail.
  await page.route('**/*', route =>
    new URL(route.request().url()).pathname === '/'
      ? route.fulfill({ contentType: 'text/html', body: '<!doctype html><body><main id="app"></main>' })
      : route.fulfill({ status: route.request().method() === 'HEAD' ? 200 : 404 }),
  )
  await page.goto('http://app.test/')
  await page.addStyleTag({ content: text('.css') })
  await page.addScriptTag({ content: text('.js') })
})
afterAll(() => browser?.close())

test('a welcome clip that cannot load gives way to the written welcome, and only that one', async () => {
  await page.evaluate(() => {
    const { ZeluIntro } = window as unknown as TestWindow
    document.getElementById('app')!.innerHTML = ZeluIntro.html('body', 'Written welcome').text
  })
  await page.getByText('Written welcome').waitFor({ state: 'visible' })
  expect(await page.locator('.zl-intro').isVisible()).toBe(false)
  // Only `body` was marked by the failed load, so its markup is now the bare text, while `fit`
  // still offers its clip.
  const later = await page.evaluate(() => {
    const { ZeluIntro, redraws } = window as unknown as TestWindow
    const next = ZeluIntro.html('body', 'Written').text
    return { on: ZeluIntro.on('body'), next, others: ZeluIntro.on('fit'), redrawn: redraws > 0 }
  })
  expect(later).toEqual({ on: false, next: 'Written', others: true, redrawn: true })
})

test('a mascot behind a picture costs nothing until it is shown; without its clip it is drawn', async () => {
  const mascot = page.locator('#behind')
  await page.evaluate(() => {
    const { ops } = window as unknown as TestWindow
    const app = document.getElementById('app')!
    app.innerHTML = `<div id="behind" hidden>${ops.mascotMarkup('girl')}</div><div id="seen">${ops.mascotMarkup('boy')}</div>`
  })
  // Once the visible mascot is drawn, the untouched canvas of the hidden one shows that it was
  // passed over and is not just late.
  await page.locator('#seen .mascot-drawing').waitFor()
  expect(await mascot.locator('canvas:not([data-mounted])').count()).toBe(1)

  await page.evaluate(() => {
    document.getElementById('behind')!.hidden = false
    ;(window as unknown as TestWindow).ops.mountMascotCanvases()
  })
  await mascot.locator('.mascot-drawing').waitFor()
  expect(await page.locator('body > video').count()).toBe(0)
})

test('a clip from the network shows that it is on its way, until it is there or lost', async () => {
  const shown = await page.evaluate(async () => {
    const app = document.getElementById('app')!
    const addresses = ['videos/a.mp4', 'brand/b.mp4', 'blob:none', '']
    app.innerHTML = addresses.map(address => `<p><video src="${address}"></video></p>`).join('')
    const videos = [...app.querySelectorAll('video')]
    const look = () =>
      videos.map(({ poster, parentElement }) => [!!poster, !!parentElement!.style.background])
    // Mutation observers run as microtasks, so one turn is enough for the posters to be set, and
    // no error event can have come yet.
    await Promise.resolve()
    const loading = look()
    // The listener that takes the background away was added first, so it has run when this one
    // resolves. The poster stays, hence true and false for the first clip.
    await new Promise(lost => videos[0]!.addEventListener('error', lost))
    // An empty address was passed over without being remembered, so the same element is treated
    // once it gets a real one.
    videos[3]!.src = 'videos/late.mp4'
    await Promise.resolve()
    return { loading, later: look() }
  })
  const none = [false, false]
  expect(shown.loading).toEqual([[true, true], none, none, none])
  expect(shown.later).toEqual([[true, false], none, none, [true, true]])
})
