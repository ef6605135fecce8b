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
import { OMID, SARA, sampleRecords } from '../src/testing/records.ts'
import { rows as coreProgrammeRows } from '../src/training/core/core.bench.ts'
import { rows as correctiveProgrammeRows } from '../src/training/corrective/corrective.bench.ts'
import { figureCost } from '../src/training/figures/figures.bench.ts'
import { PROGRAMME_KEYS } from '../src/training/frame/programme.ts'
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
    print(`later start ${offline ? 'without' : 'with'} a network`, ms(middle(times)))
  }
  await context.close()
}

async function heap(session: CDPSession): Promise<number> {
  await session.send('HeapProfiler.collectGarbage')
  return (await session.send('Runtime.getHeapUsage')).usedSize
}

const middle = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!

/** Hardly anybody taps sooner: the buttons of a new screen sleep for a third of a second. */
const BEFORE_A_TAP = 500

interface Drawing {
  first: number
  whole: number
}

/**
 * The time from a tap until the first frame is laid out, digits and translation included, and until the second one is,
 * too. `tap` names what the page shall do.
 */
async function drawing(page: Page, tap: string): Promise<Drawing> {
  await page.waitForTimeout(BEFORE_A_TAP)
  return page.evaluate(`(async () => {
    const { ops } = window
    const begin = performance.now()
    ${tap}
    await null // what follows the changes of the page runs now
    document.body.getBoundingClientRect()
    const first = performance.now() - begin
    await new Promise(done => requestAnimationFrame(() => setTimeout(done)))
    document.body.getBoundingClientRect()
    return { first, whole: performance.now() - begin }
  })()`)
}

/** Draws what is asked for on fresh phones, in this order, and prints how long the first draws took. */
async function firstDraws(
  browser: Browser,
  server: LocalServer,
  records: DeviceOptions['records'],
  taps: Record<string, string>,
  prepare = '',
): Promise<void> {
  const times = Object.fromEntries(Object.keys(taps).map(name => [name, [] as Drawing[]]))
  for (let phones = 0; phones < 5; phones++) {
    const device = await newPerson(browser, server, { records })
    await start(device)
    await device.page.evaluate(`{ const { ops } = window; ${prepare} }`)
    for (const [name, tap] of Object.entries(taps)) times[name]!.push(await drawing(device.page, tap))
    await device.context.close()
  }
  for (const [name, found] of Object.entries(times)) {
    const first = found.map(drawn => drawn.first)
    print(name, ms(middle(first)), ms(Math.max(...first)), ms(middle(found.map(drawn => drawn.whole))))
  }
}

const tapTo = (screen: string) => `ops.state.screen = '${screen}'; ops.render()`

const SARA_RECORDS = sampleRecords(SARA, SECTIONS)

async function screens(browser: Browser, server: LocalServer): Promise<void> {
  // The phone starts with home, so that would only be drawn again.
  const others = SCREENS.filter(screen => screen !== 'home')
  const taps = Object.fromEntries(others.map(screen => [screen, tapTo(screen)]))
  await firstDraws(browser, server, SARA_RECORDS, taps)
  for (const language of ['en', 'ar']) {
    const some = ['profileView', 'report'].map(screen => [`${language}: ${screen}`, tapTo(screen)])
    const records = { ...SARA_RECORDS, [KEYS.language]: language }
    await firstDraws(browser, server, records, Object.fromEntries(some))
  }
}

/** The programmes of a grown-up, from the answers to the first exercise. */
async function programmes(browser: Browser, server: LocalServer): Promise<void> {
  const birth = { jy: 1375, jm: 6, jd: 12, iso: '1996-09-02' }
  for (const key of PROGRAMME_KEYS) {
    const taps = {
      [`${key}: welcome`]: tapTo(`${key}-welcome`),
      [`${key}: safety`]: `ops.${key}FinishIntake()`,
      [`${key}: month`]: `ops.${key}ConfirmSafety()`,
      [`${key}: day`]: `ops.${key}OpenDay(2)`,
      [`${key}: first exercise`]: `ops.${key}StartPlay(2)`,
    }
    const answers = `ops.state.${key}Draft = { ...ops.${key}Prefill(), cats: ['LB'], floor: true }`
    await firstDraws(browser, server, sampleRecords({ ...OMID, birth }, SECTIONS), taps, answers)
  }
}

/** Median time of a redraw, and what many of them leave in memory. */
async function redraws(browser: Browser, server: LocalServer): Promise<void> {
  const device = await newPerson(browser, server, { records: SARA_RECORDS })
  const session = await start(device)
  for (const screen of SCREENS) {
    await device.page.evaluate(`{ const { ops } = window; ${tapTo(screen)} }`)
    await device.page.waitForTimeout(BEFORE_A_TAP)
    const times = await device.page.evaluate(async () => {
      const found: number[] = []
      while (found.length < 21) {
        const begin = performance.now()
        window.ops.render()
        await null
        document.body.getBoundingClientRect()
        found.push(performance.now() - begin)
      }
      return found
    })
    print(screen, ms(middle(times)))
  }
  const before = await heap(session)
  await device.page.evaluate(() => {
    for (let i = 0; i < 100; i++) window.ops.render()
  })
  print('memory of the page, and after 100 redraws', kb(before), kb(await heap(session)))
  await device.context.close()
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
console.log(
  '\nNew screens on a phone, with five results: first frame (median of five phones, longest), whole screen',
)
await screens(browser, server)
await programmes(browser, server)
console.log('\nRedraw of the same screen')
await redraws(browser, server)
console.log(
  "\nRecorded response times against the browser's trace, from the frame on the screen to the touch: mean error, spread, largest deviation",
)
await responseTimes(browser, server)
console.log('\nMoving exercise figures, thirty pictures a second on a phone')
await exerciseFigures(browser, server)
console.log('\nSound')
await shuttleRun(browser, server)
console.log('\nBody measured from a photo: measured, true, error')
await photos(browser, server)
await browser.close()
await server.close()
