/*
 * Runs the sender against an in-memory store that already holds uploads a, b and c, and checks
 * what goes out, in which order, and what still waits afterwards. `page` stands for one browser
 * page with its own sender and queue object, so two of them share only the store. `ids` reads that
 * store through a fresh queue, as after a reload.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type MemoryStore, useMemoryStore } from '../testing/memory-store.ts'
import { sender, storedUploads, type Upload } from './send-queue.ts'

const KEY = 'queue'
const item = (id: string): Upload => ({ token: 't', body: { id } })
const newQueue = () => storedUploads<Upload>(KEY, 3, ({ body }) => String(body.id))
const ids = () => newQueue().all().map(newQueue().id)

let store: MemoryStore
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
beforeEach(() => {
  warn.mockClear()
  store = useMemoryStore()
  vi.stubGlobal('location', { protocol: 'https:' })
  for (const id of ['a', 'b', 'c']) newQueue().add(item(id))
})

/** One page's sender; the server answers by item id, 201 when nothing is said. */
function page(answers: Record<string, number | Promise<number>> = {}) {
  const sent: string[] = []
  const flush = sender<Upload>({
    waiting: newQueue(),
    async send({ body }) {
      sent.push(String(body.id))
      return (await answers[String(body.id)]) ?? 201
    },
    rejected: 'turned down',
  })
  return { flush, sent }
}

/**
 * `flush` doesn't wait for the follow-up pass, which the sender starts with a zero timeout, so a
 * test has to outlast that timer before it counts.
 */
const later = () => new Promise(done => setTimeout(done, 5))

test.each([
  [[404, 201, 201], ['a'], 0],
  [[500, 429, 408], ['a', 'b', 'c'], 0],
  [[200, 405, 425], ['b', 'c'], 0],
  [[422, 401, 302], [], 3],
])('answers %j leave %j waiting', async ([a, b, c], left, warnings) => {
  const { flush, sent } = page({ a: a!, b: b!, c: c! })
  await flush()
  await later()
  expect(sent).toEqual(['a', 'b', 'c'])
  expect(ids()).toEqual(left)
  expect(warn).toHaveBeenCalledTimes(warnings)
})

test('without an answer an item keeps its place and goes out with the next pass', async () => {
  await page({ b: Promise.reject(new Error('offline')) }).flush()
  expect(ids()).toEqual(['b'])
  await page().flush()
  // Removing the last item deletes the key instead of storing an empty list.
  expect(store.getItem(KEY)).toBeNull()
})

test('only the newest items fit, and damaged ones give way', () => {
  newQueue().add(item('d'))
  expect(ids()).toEqual(['b', 'c', 'd'])
  store.put({ [KEY]: [1, { token: 5, body: {} }, { token: 't', body: [] }, item('e')] })
  expect(ids()).toEqual(['e'])
  store.put({ [KEY]: { token: 't' } })
  expect(ids()).toEqual([])
})

test.each([
  ['goes out at once', 201, ['a', 'b', 'c', 'd'], []],
  ['waits when another had to wait', 503, ['a', 'b', 'c'], ['a', 'd']],
])('an item that comes in during a pass %s', async (_, answer, expected, left) => {
  let reply = (_: number) => {}
  const slow = new Promise<number>(done => {
    reply = done
  })
  const { flush, sent } = page({ a: slow })
  const pass = flush()
  await flush()
  // The pass took its list a, b, c when it began, so d is found only by the look at the queue
  // after it. With 201 nothing was kept and d goes out in a second pass; with 503 a was kept, and
  // both wait.
  store.put({ [KEY]: [...newQueue().all(), item('d')] })
  reply(answer)
  await pass
  await later()
  expect(sent).toEqual(expected)
  expect(ids()).toEqual(left)
})

test('what another page has sent is not sent again, nor what was settled before a reload', async () => {
  const never = new Promise<number>(() => {})
  // This page hangs on b: a is settled and gone from the store, while b still stands there
  // unanswered, so the second page sends b again but not a.
  const first = page({ b: never })
  void first.flush()
  await later()
  const second = page()
  await second.flush()
  expect(first.sent).toEqual(['a', 'b'])
  expect(second.sent).toEqual(['b', 'c'])
})

test('a page opened from a file keeps everything', async () => {
  vi.stubGlobal('location', { protocol: 'file:' })
  const { flush, sent } = page()
  await flush()
  expect(sent).toEqual([])
  expect(ids()).toEqual(['a', 'b', 'c'])
})
