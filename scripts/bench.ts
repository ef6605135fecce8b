import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { type Browser, type CDPSession, chromium, type Page } from 'playwright-core'
import { rows as bodyRows } from '../src/body/body.bench.ts'
import { TalentEngine } from '../src/body/engine/talent-engine.ts'
import { analyseExample, type Example, PEOPLE, trueValues } from '../src/body/photo/examples/people.ts'
import { rows as cognitiveRows } from '../src/cognitive/cognitive.bench.ts'
import { responseTimeErrors } from '../src/cognitive/runners/timing.bench.ts'
import { rows as fitnessRows } from '../src/fitness/fitness.bench.ts'
import { shuttleDeviation } from '../src/fitness/tools/shuttle-tones.bench.ts'
import { SECTIONS } from '../src/frame/sections.ts'
import { KEYS } from '../src/frame/stored-keys.ts'
import { rows as psychRows } from '../src/psych/psych.bench.ts'
import { rows as fitRows } from '../src/scoring/scoring.bench.ts'
import { type Device, type DeviceOptions, type LocalServer, phone, serveSite } from '../src/testing/device.ts'
import { SARA, sampleRecords } from '../src/testing/records.ts'
import { rows as coreProgrammeRows } from '../src/training/core/core.bench.ts'
import { rows as correctiveProgrammeRows } from '../src/training/corrective/corrective.bench.ts'
import { figureCost } from '../src/training/figures/figures.bench.ts'
import { rows as gymProgrammeRows } from '../src/training/gym/gym.bench.ts'
import { rows as homeProgrammeRows } from '../src/training/home/home.bench.ts'
import { needChromium } from './chromium.ts'
import { SCREENS } from './screens.ts'
import { buildSite } from './site.ts'

// Prints what speed and size the app has. Pages run as on a phone: 390 × 844, processor slowed down 4 times.
const SLOWDOWN = 4
const SITE = 'node_modules/.cache/bench-site'

const print = (name: string, ...values: string[]) => console.log(`  ${name.padEnd(70)}${values.join('  ')}`)
const ms = (time: number) => `${time.toFixed(time < 10 ? 2 : 0).padStart(7)} ms`
const kb = (bytes: number) => `${(bytes / 1024).toFixed(0).padStart(7)} KB`

/** Notes when the first screen stands, and which files the page had asked for until then. */
function watchFirstScreen(): void {
  const look = () => {
    const drawn = document.querySelector('#app .screen, #zelu-otp')
    if (!drawn) return requestAnimationFrame(look)
    const files = performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname)
    Object.assign(window, { firstScreen: { time: performance.now(), files } })
  }
  requestAnimationFrame(look)
}

/** A phone of a person whom the server does not know yet, so that no other phone's records come in. */
async function newPerson(
  browser: Browser,
  server: LocalServer,
  options: DeviceOptions = {},
): Promise<Device> {
  await server.ask('POST', '/_local/reset')
  return phone(browser, server, options)
}

async function start(device: Device): Promise<CDPSession> {
  const session = await device.context.newCDPSession(device.page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  await device.context.addInitScript(watchFirstScreen)
  await device.start()
  await device.page.evaluate(() => window.ops.sectionsReady)
  return session
}

async function firstScreen(name: string, device: Device): Promise<void> {
  await start(device)
  const { time, files } = await device.page.evaluate(
    () => (window as unknown as { firstScreen: { time: number; files: string[] } }).firstScreen,
  )
  const size = files
    .filter(file => /\.(js|css)$/.test(file))
    .reduce((sum, file) => sum + gzipSync(readFileSync(join(SITE, file))).length, 0)
  print(name, ms(time), `${kb(size)} of script and style, compressed`)
  await device.context.close()
}

const firstScreenTime = (page: Page) =>
  page.evaluate(() => (window as unknown as { firstScreen: { time: number } }).firstScreen.time)

/** What a first visit brings onto the phone, and how fast the app then starts with and without a network. */
async function offlineStart(browser: Browser, server: LocalServer): Promise<void> {
  const device = await newPerson(browser, server, {
    records: sampleRecords(SARA, SECTIONS),
    context: { serviceWorkers: 'allow' },
  })
  await start(device)
  const { page, context } = device
  const stored = () =>
    page.evaluate(async () => (await (await caches.open('zelu-v1')).keys()).map(({ url }) => url))
  while (!(await stored()).some(address => address.endsWith('/psychological')))
    await new Promise(done => setTimeout(done, 500))
  const used = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
  const files = new Set([...used, ...(await stored())].map(address => new URL(address).pathname))
  let size = 0
  for (const file of files) {
    const path = join(SITE, /\.\w+$/.test(file) ? file : `${file}.html`)
    if (!existsSync(path)) continue
    const content = readFileSync(path)
    size += /\.(js|css|html)$/.test(path) ? gzipSync(content).length : content.length
  }
  print('size of the first visit, everything for later included', kb(size), `in ${files.size} files`)
  for (const offline of [false, true]) {
    await context.setOffline(offline)
    const times: number[] = []
    for (let i = 0; i < 5; i++) {
      await device.start()
      await page.evaluate(() => window.ops.sectionsReady)
      times.push(await firstScreenTime(page))
    }
    print(`later start ${offline ? 'without' : 'with'} a network`, ms(times.sort((a, b) => a - b)[2]!))
  }
  await context.close()
}

/** Median time of a redraw, with digits and translation, style and layout. */
const redraw = (page: Page, screen: string) =>
  page.evaluate(async id => {
    const { ops } = window
    const draw = async () => {
      const begin = performance.now()
      ops.state.screen = id
      ops.render()
      // What follows the changes of the page runs now.
      await null
      document.body.getBoundingClientRect()
      return performance.now() - begin
    }
    // What the last screen has left for its next frames is not part of this one.
    await new Promise(done => setTimeout(done, 100))
    const first = await draw()
    const later: number[] = []
    while (later.length < 21) later.push(await draw())
    return { first, later: later.sort((a, b) => a - b)[10]! }
  }, screen)

async function heap(session: CDPSession): Promise<number> {
  await session.send('HeapProfiler.collectGarbage')
  return (await session.send('Runtime.getHeapUsage')).usedSize
}

async function screens(browser: Browser, server: LocalServer): Promise<void> {
  const device = await newPerson(browser, server, { records: sampleRecords(SARA, SECTIONS) })
  const session = await start(device)
  for (const screen of SCREENS) {
    const { first, later } = await redraw(device.page, screen)
    print(`redraw of ${screen}`, ms(first), ms(later))
  }
  const before = await heap(session)
  await device.page.evaluate(() => {
    for (let i = 0; i < 100; i++) window.ops.render()
  })
  print('memory of the page, and after 100 redraws', kb(before), kb(await heap(session)))
  await device.context.close()
}

/** The same screens in every display language. */
async function languages(browser: Browser, server: LocalServer): Promise<void> {
  for (const language of ['fa', 'en', 'ar']) {
    const records = { ...sampleRecords(SARA, SECTIONS), [KEYS.language]: language }
    const device = await newPerson(browser, server, { records })
    await start(device)
    for (const screen of ['home', 'profileView', 'report']) {
      const { first, later } = await redraw(device.page, screen)
      print(`${language}: redraw of ${screen}`, ms(first), ms(later))
    }
    await device.context.close()
  }
}

async function responseTimes(browser: Browser, server: LocalServer): Promise<void> {
  for (const busy of [0, 40]) {
    const device = await newPerson(browser, server, { path: '/cognitive?research=1' })
    await device.start()
    const { mean, spread, largest } = await responseTimeErrors(device, busy)
    print(busy ? `page busy for ${busy} ms at a time` : 'idle page', ms(mean), ms(spread), ms(largest))
    await device.context.close()
  }
}

async function shuttleRun(browser: Browser, server: LocalServer): Promise<void> {
  const device = await newPerson(browser, server)
  await device.start()
  await device.page.evaluate(() => window.ops.sectionsReady)
  print('largest deviation of a tone over a whole shuttle run', ms(await shuttleDeviation(device.page)))
  await device.context.close()
}

async function exerciseFigures(browser: Browser, server: LocalServer): Promise<void> {
  const device = await newPerson(browser, server, { context: { reducedMotion: 'no-preference' } })
  await start(device)
  for (const [id, name] of Object.entries({
    G71: 'a squat',
    G62: 'the treadmill',
    G14: 'a barbell hip thrust',
  }))
    print(`one picture of ${name}`, ms(await figureCost(device.page, id)))
  await device.context.close()
}

/** What the models and our geometry make of people whose true measures are known. */
async function photos(browser: Browser, server: LocalServer): Promise<void> {
  const device = await newPerson(browser, server)
  await device.start()
  await device.page.evaluate(() => window.ops.sectionsReady)
  for (const example of Object.keys(PEOPLE) as Example[]) {
    const person = PEOPLE[example]
    const begin = performance.now()
    const analysis = await analyseExample(device.page, example)
    print(`analysis of the ${example}'s photo`, ms(performance.now() - begin))
    const truth = trueValues(person)
    for (const { id, value } of TalentEngine.computeAll(analysis, 100 * person.stature).rows) {
      const real = truth[id]
      if (!real) continue
      const figure = (x: number | null) => (x === null ? '–' : x.toFixed(real < 10 ? 2 : 1)).padStart(7)
      const error = value === null ? '' : `${(100 * (value / real - 1)).toFixed(1).padStart(6)} %`
      print(`  ${example}: ${id}`, figure(value), figure(real), error)
    }
  }
  await device.context.close()
}

console.log('Engines on this machine: first call, later call')
for (const { name, run } of [
  ...fitRows,
  ...bodyRows,
  ...cognitiveRows,
  ...psychRows,
  ...fitnessRows,
  ...homeProgrammeRows,
  ...gymProgrammeRows,
  ...correctiveProgrammeRows,
  ...coreProgrammeRows,
]) {
  const { first, later } = run()
  print(name, ms(first), ms(later))
}

await buildSite(SITE)
const server = await serveSite(SITE)
const browser = await chromium.launch({ executablePath: needChromium() })
console.log('\nFirst screen on a phone')
await firstScreen('sign-in card of a new person', await newPerson(browser, server, { signedIn: false }))
await firstScreen('home without results', await newPerson(browser, server))
await firstScreen(
  'home with five results',
  await newPerson(browser, server, { records: sampleRecords(SARA, SECTIONS) }),
)
await offlineStart(browser, server)
console.log('\nScreens on a phone, with five results: first draw, later draw')
await screens(browser, server)
console.log('\nDisplay languages')
await languages(browser, server)
console.log('\nRecorded response times against planted touches: mean error, spread, largest deviation')
await responseTimes(browser, server)
console.log('\nMoving exercise figures, thirty pictures a second on a phone')
await exerciseFigures(browser, server)
console.log('\nSound')
await shuttleRun(browser, server)
console.log('\nBody measured from a photo: measured, true, error')
await photos(browser, server)
await browser.close()
await server.close()
