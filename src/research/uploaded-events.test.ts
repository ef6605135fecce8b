/*
 * Checks the event queue without a browser: when an event may be queued, what its body says about
 * the person, and how a pass deals with a request that gets no answer. Store, location, document
 * and `fetch` are replaced before each test, so the tests read requests from `fetched` and
 * leftovers from `queue`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CONSENT_VERSION } from '../frame/settings.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { type MemoryStore, useMemoryStore } from '../testing/memory-store.ts'
import { flush, queue, submit } from './uploaded-events.ts'

const consent = { given: true, version: CONSENT_VERSION, ts: '2026-01-01T00:00:00.000Z', by: 'login' }
const fetched = vi.fn<typeof fetch>()

let store: MemoryStore
beforeEach(() => {
  store = useMemoryStore()
  vi.stubGlobal('location', { protocol: 'https:' })
  // Stands in for the page's base element or tag, whose `/base/` must come before the API path in
  // the address checked below.
  vi.stubGlobal('document', { querySelector: () => ({ content: '/base/' }) })
  vi.stubGlobal('fetch', fetched)
  // Builds a new response for each call. The 201 settles an event, so a test that wants another
  // outcome overrides a single call.
  fetched.mockReset().mockImplementation(async () => new Response(null, { status: 201 }))
})
afterEach(() => void vi.useRealTimers())

// No decision, a refusal, and an agreement to other terms all count as no consent.
test.each([[null], [{ ...consent, given: false }], [{ ...consent, version: 'c4' }]])(
  'with the consent %j nothing is queued',
  given => {
    store.put({ [KEYS.consent]: given })
    expect(submit('interest', { a: 1 })).toBeNull()
    expect(store.getItem(KEYS.dataCenterQueue)).toBeNull()
    // Not even a child id may be created for someone who has not agreed.
    expect(store.getItem(KEYS.profile)).toBeNull()
  },
)

test('an event tells about the person without naming them', async () => {
  const now = new Date(2026, 0, 10)
  // Fakes the date alone; `vi.waitFor` needs real timers to go on polling.
  vi.useFakeTimers({ now, toFake: ['Date'] })
  // On 10 January 2026 this child is 12, as the 13th birthday comes in March. Up to 20 December
  // 2025 that makes 12 × 12 + 9 = 153 full months.
  const birth = { jy: 1391, jm: 12, jd: 30, iso: '2013-03-20' }
  store.put({
    [KEYS.consent]: consent,
    [KEYS.profile]: { name: 'سارا', birth, gender: 'girl', heightCm: 151.3, heightKnown: true },
  })
  const id = submit('interest', { answers: { speed: 80 } })
  await vi.waitFor(() => expect(queue()).toEqual([]))
  const [address, { headers, body }] = fetched.mock.calls[0] as [string, { headers: object; body: string }]
  expect(address).toBe('/base/api/datacenter')
  // The profile had no id before; `submit` created and stored the one sent in the header.
  const { childId } = store.read(KEYS.profile) as { childId: string }
  expect(headers).toEqual({ 'Content-Type': 'application/json', 'X-Child-Token': childId })
  expect(body).not.toContain('سارا')
  expect(JSON.parse(body)).toEqual({
    event_id: id,
    schema: 1,
    dc_version: '1.0.0',
    module: 'interest',
    client_ts: now.toISOString(),
    subject: {
      age_years: 12,
      age_months: 153,
      birth_year_month: '2013-03',
      sex: 'girl',
      height_cm: 151.3,
      weight_kg: null,
    },
    data: { answers: { speed: 80 } },
    consent: { version: consent.version, ts: consent.ts, by: 'login' },
  })
})

test('an event that gets no answer in time waits for the next pass', async () => {
  vi.useFakeTimers()
  store.put({ [KEYS.consent]: consent })
  // The first request ends only through its abort signal, like a server that stays silent. Later
  // calls get the usual 201.
  fetched.mockImplementationOnce(
    (_, options) =>
      new Promise((_, reject) =>
        options!.signal!.addEventListener('abort', () => reject(new Error('aborted'))),
      ),
  )
  const id = submit('fitness')
  await vi.advanceTimersByTimeAsync(9_900)
  expect(fetched).toHaveBeenCalledOnce()
  // The first pass is still waiting, so this call must not send the same event a second time.
  await flush()
  expect(fetched, 'one pass at a time').toHaveBeenCalledOnce()
  // Goes from 9,900 to 10,100 ms and so past the time limit. The aborted event stays queued until
  // the next pass delivers it.
  await vi.advanceTimersByTimeAsync(200)
  expect(queue().map(({ body }) => body.event_id)).toEqual([id])
  await flush()
  expect(queue()).toEqual([])
})
