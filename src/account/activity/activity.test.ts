/*
 * Checks the snapshot queue, the count of active time and the session copy without a browser. The
 * queue gets a fake `send` whose promises stay open until a test answers them, so a test can add
 * snapshots or change the account while a request is under way. The clock is given made-up times,
 * so no test waits for real minutes.
 */
import { expect, test } from 'vitest'
import { createActiveTime } from './active-time.ts'
import { createSnapshotQueue } from './snapshot-queue.ts'
import { sessionSnapshot } from './snapshots.ts'

/** A server whose answers wait until the test gives them. */
function setUp() {
  const sent: Array<{ token: string; body: unknown; answer(status: number): Promise<void> }> = []
  let token: string | null = 'first'
  const queue = createSnapshotQueue({
    token: () => token,
    changed() {},
    send: (from, body) =>
      new Promise(done =>
        sent.push({
          token: from,
          body,
          async answer(status) {
            done({ status, body: {} })
            // Lets the queue go on after the answer, including a follow-up request, before the
            // test looks at `sent`.
            await new Promise(next => setTimeout(next))
          },
        }),
      ),
  })
  const signIn = (next: string | null) => {
    token = next
  }
  const texts = () => sent.map(({ body }) => (body as { data: { n: number } }).data.n)
  return { queue, sent, signIn, texts }
}

test('only the newest snapshot of a kind is sent, and none twice', async () => {
  const { queue, sent, texts } = setUp()
  // The first goes out at once; 2 and 3 come while it is under way, and 3 takes the place of 2.
  for (const n of [1, 2, 3]) queue.add('plan', { n })
  expect(texts()).toEqual([1])
  await sent[0]!.answer(200)
  expect(texts()).toEqual([1, 3])
  await sent[1]!.answer(500)
  queue.flush()
  expect(texts(), 'a failed one waits for the next time').toEqual([1, 3, 3])
  await sent[2]!.answer(413)
  queue.add('plan', { n: 3 })
  queue.flush()
  expect(texts(), 'refused for good').toEqual([1, 3, 3])
})

test('nothing of one account reaches the next', async () => {
  const { queue, sent, signIn, texts } = setUp()
  queue.add('plan', { n: 1 })
  queue.add('plan', { n: 2 })
  signIn('second')
  // This answer belongs to the old token, so it must neither count nor set off the waiting 2.
  await sent[0]!.answer(200)
  queue.flush()
  expect(texts()).toEqual([1])
  queue.add('plan', { n: 1 })
  expect(sent[1]!.token).toBe('second')
  signIn(null)
  queue.add('plan', { n: 4 })
  expect(texts()).toEqual([1, 1])
})

test('time counts while somebody is there', () => {
  const minutes = (
    start: string | null,
    ticks: (n: number) => { visible?: boolean; touch?: boolean; gap?: number },
  ) => {
    const time = createActiveTime(0, start)
    let now = 0
    const slots: number[] = []
    for (let n = 0; n < 60; n++) {
      const { visible = true, touch = false, gap = 5000 } = ticks(n)
      now += gap
      if (touch) time.touch(now)
      slots.push(...[time.tick(now, 'token', visible) ?? []].flat())
    }
    return slots
  }
  // Nobody touches after 0, and 120 s still counts: 24 ticks of 5 s fill four slots.
  expect(
    minutes('token', () => ({})),
    'two minutes after the last touch',
  ).toEqual([1, 2, 3, 4])
  expect(minutes('token', () => ({ touch: true }))).toHaveLength(10)
  // Each gap of 11 s sets the sum back to 0, and the four ticks between reach only 20 s.
  expect(
    minutes('token', n => ({ touch: true, gap: n % 5 ? 5000 : 11_000 })),
    'a phone that sleeps',
  ).toEqual([])
  expect(minutes('token', () => ({ touch: true, visible: false }))).toEqual([])
})

test('a session is told by its parts in the order of training', () => {
  const squat = { name: 'اسکات', sets: 3, minutes: 5, secret: 1 }
  const session = {
    kind: 'train',
    typeFa: 'پا',
    main: [[squat, { name: '' }], squat],
    warmup: { items: [squat] },
    finisher: squat,
    cooldown: [],
  }
  const { groups, title } = sessionSnapshot(3, session, 20)
  // The pair in `main` is flattened and its nameless half dropped, which leaves two; the empty
  // `cooldown` gets no group.
  expect([Object.keys(groups), groups.main!.length, title]).toEqual([['warmup', 'main', 'finisher'], 2, 'پا'])
  expect(groups.finisher).toEqual([{ name: 'اسکات', sets: 3, dose: 5 }])
})
