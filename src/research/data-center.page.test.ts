/*
 * Runs the app in a browser against a test server and checks that events and photos outlive lost
 * lines, bad answers, a reload and a full store. Before each test a fresh app and page are opened,
 * which the helpers share. A test sets the server's next answer with `nextAnswer`, queues from
 * inside the page with `submit` or `submitPhoto`, and then compares what the server received with
 * what still waits in the page.
 */
import type { Page } from 'playwright-core'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { PHOTO_CONSENT_VERSION } from '../frame/settings.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { type App, openApp } from '../testing/app.ts'

declare const ops: Ops

let app: App
let page: Page

// The 2600 ms outlast both start timers of data-center.ts, 1500 ms for events and 2500 ms for
// photos. A pass started by them during a test could use up an answer meant for another request.
beforeEach(async () => {
  app = await openApp()
  page = app.page
  // Soon after its start a page sends what waits; what a test counts begins after that.
  await page.waitForTimeout(2600)
})
afterEach(() => app.close())

/** How the server answers the next event. */
const nextAnswer = (rule: object) =>
  app.server.rule({ method: 'POST', path: '/api/datacenter', times: 1, ...rule })

const received = (path: string) => app.server.requests(path)
const receivedEvents = async () => (await received('/api/datacenter')).map(({ body }) => body?.module)

async function openPage(): Promise<Page> {
  const opened = await app.context.newPage()
  await opened.goto(app.server.url)
  return opened
}

const store = (key: string, value: unknown) =>
  page.evaluate(([k, text]) => localStorage.setItem(k!, text!), [key, JSON.stringify(value)])

/**
 * The callback runs in the page and sees no variables of the test, so the module name has to
 * travel as an argument.
 */
const submit = (module: string, from = page) => from.evaluate(name => ops.TarnovelDC.submit(name, {}), module)
const waiting = (from = page) => from.evaluate(() => ops.TarnovelDC.queue().map(({ body }) => body?.module))

test('events survive a dead line, a missing server and a slow one; refused ones go', async () => {
  await app.context.setOffline(true)
  await submit('offline')
  expect(await waiting()).toEqual(['offline'])
  await app.context.setOffline(false)
  await expect.poll(receivedEvents).toEqual(['offline'])

  // A 404 keeps the event in the queue, which is why "missing" reaches the server a second time
  // below.
  await nextAnswer({ status: 404 })
  await submit('missing')
  await expect.poll(receivedEvents).toEqual(['offline', 'missing'])
  // The oldest event goes first, so the delayed answer falls to the repeated "missing". "slow" and
  // "during" join the queue while that pass is still running and must go out without another
  // trigger.
  await nextAnswer({ status: 201, delay: 300 })
  await submit('slow')
  await submit('during')
  await expect.poll(waiting).toEqual([])
  expect(await receivedEvents()).toEqual(['offline', 'missing', 'missing', 'slow', 'during'])

  // A 422 settles the event as a 201 does: the queue empties, because the same body would be
  // refused again.
  await nextAnswer({ status: 422 })
  await submit('refused')
  await expect.poll(waiting).toEqual([])
})

test('a request without an answer is given up, and a reload in the middle loses nothing', async () => {
  await page.clock.install()
  await nextAnswer({ silent: true })
  await submit('late')
  await expect.poll(receivedEvents).toEqual(['late'])
  // With the page's clock installed, the request's time limit passes without a real wait of ten
  // seconds.
  await page.clock.runFor(10_000)
  expect(await waiting()).toEqual(['late'])

  // This silence also meets "late", which stands before "interrupted" in the queue. The reload
  // then cuts off a request whose event must still be stored.
  await nextAnswer({ silent: true })
  await submit('interrupted')
  await expect.poll(receivedEvents).toEqual(['late', 'late'])
  await page.reload()
  // Reaches the 1500 ms start timer of the reloaded page, which sends what the old page left.
  await page.clock.runFor(1_500)
  await expect.poll(waiting).toEqual([])
  expect((await receivedEvents()).slice(-2)).toEqual(['late', 'interrupted'])
})

test('two pages that add to one queue at the same moment lose nothing', async () => {
  // Both pages belong to one browser context and so share one localStorage, and with it the queue.
  const other = await openPage()
  await nextAnswer({ status: 201, delay: 400 })
  const names = Array.from({ length: 12 }, (_, i) => `event ${i}`)
  await Promise.all(names.map((name, i) => submit(name, i % 2 ? other : page)))
  // Compared as sets, because order between the pages is open and an event may arrive twice.
  await expect.poll(async () => new Set(await receivedEvents())).toEqual(new Set(names))
  // One page may have written back what the other had just settled: that goes out once more.
  const left = async (from: Page) => {
    await from.evaluate(() => ops.TarnovelDC.flush())
    return waiting(from)
  }
  await expect.poll(() => left(page)).toEqual([])
  await expect.poll(() => left(other)).toEqual([])
})

/** Submits a photo of random dots, which no format makes small. */
const submitPhoto = (w: number, h: number) =>
  page.evaluate(
    async ([width, height]) => {
      const canvas = Object.assign(document.createElement('canvas'), { width, height })
      const dots = new ImageData(width!, height!)
      const some = crypto.getRandomValues(new Uint8Array(40_000))
      // `set` throws when the block reaches past the end, so width × height × 4 must be a multiple
      // of 40,000. 3000 × 4000 gives 48,000,000 bytes, exactly 1200 blocks; 100 × 100 gives
      // exactly one. The block also stays below the 65,536 bytes that `getRandomValues` fills at
      // most.
      for (let i = 0; i < dots.data.length; i += some.length) dots.data.set(some, i)
      canvas.getContext('2d')!.putImageData(dots, 0, 0)
      const image = await new Promise<Blob | null>(done => canvas.toBlob(done, 'image/jpeg', 0.9))
      const dc = ops.TarnovelDC
      return dc.submitPhoto(dc.newPhotoId(), null, image, { w: width!, h: height! })
    },
    [w, h],
  )

test('a photo waits offline, fits the server and is sent once', async () => {
  await app.context.setOffline(true)
  const id = await submitPhoto(3000, 4000)
  expect(id).toMatch(/^ph[0-9a-f]{26}$/)
  // Closing the page before the line returns proves that the photo was stored and not just held in
  // memory.
  await page.close()
  await app.context.setOffline(false)
  page = await openPage()
  await expect.poll(() => received('/api/datacenter/photo')).toHaveLength(1)
  const [photo] = await received('/api/datacenter/photo')
  expect(photo!.headers).toMatchObject({
    'content-type': 'image/jpeg',
    'x-photo-id': id,
    'x-photo-consent': '1',
    'x-photo-kind': 't_pose',
    'x-photo-width': '1500',
    'x-photo-height': '2000',
    'x-photo-sha256': expect.stringMatching(/^[0-9a-f]{64}$/),
  })
  expect(photo!.headers).not.toHaveProperty('x-assessment-id')

  // The version is current, so it is the refusal itself that makes `submitPhoto` give null.
  await store(KEYS.photoConsent, { given: false, version: PHOTO_CONSENT_VERSION })
  expect(await submitPhoto(100, 100)).toBeNull()
})

test('a full store is said once and harms nothing', async () => {
  await store(KEYS.profile, { name: 'سارا' })
  const profile = await page.evaluate(() => {
    // Fills the store with ever smaller pieces, from 1,048,576 characters down to 1. Each inner
    // loop ends when `setItem` throws, so at the end not even one character with its key fits.
    for (let size = 1 << 20; size >= 1; size >>= 1)
      for (let i = 0; ; i++)
        try {
          localStorage.setItem(`fill-${size}-${i}`, 'x'.repeat(size))
        } catch {
          break
        }
    const dc = ops.TarnovelDC
    // Two writes fail here, for the new id and for the gender, yet one notice may appear and
    // neither value may show up in the profile.
    dc.childId()
    return dc.updateProfile({ gender: 'girl' })
  })
  expect(profile).toEqual({ name: 'سارا' })
  const notice = page.getByRole('alert')
  expect(await notice.count()).toBe(1)
  await notice.getByRole('button').press('Enter')
  expect(await notice.count()).toBe(0)
  expect(await page.evaluate(key => localStorage.getItem(key), KEYS.profile)).toBe('{"name":"سارا"}')
})
