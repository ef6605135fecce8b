/*
 * Runs the support line against the server's own message functions, with records kept in memory.
 * All tabs of one device() share the stored text, the signed-in number, the clock and the queue of
 * turns, as tabs of one phone do. A test lines up fates for the next messages, then compares what
 * the server holds (said) with what a tab displays (shown).
 */
import { expect, test } from 'vitest'
import { accountOf, emptyRecords } from '../../../server/records.ts'
import { addMessage, readThread, takeMessage } from '../../../server/support.ts'
import type { Answer, RequestOptions } from '../../lib/request.ts'
import { createSupportLine } from './support-line.ts'

const SARA = '09120000001'

/** A phone with tabs on a bad line to the local server. */
function device() {
  const records = emptyRecords()
  /** What happens to the next messages: the request or its answer is lost, or something else goes on meanwhile. */
  const fate: ('request' | 'answer' | (() => unknown))[] = []
  // Goes up with each call of now, so no two messages get the same ts; the line tells messages
  // with equal texts apart by it.
  let time = 0
  const world = { text: null as string | null, phone: SARA as string | null, notices: [] as string[] }
  let turn = Promise.resolve()

  async function request(path: string, { body = {} }: RequestOptions): Promise<Answer> {
    const [name, query] = path.split('?') as [string, string?]
    // Only '/message' uses up a fate, so the thread fetches in between do not shift the list. With
    // none left, the message goes through.
    const happens = name === '/message' ? fate.shift() : undefined
    if (happens === 'request') throw new Error('no network')
    const call = { phone: SARA, now: 0, query: new URLSearchParams(query), body } as never
    // The server has handled the message from here on: a function runs while the answer is under
    // way, and a lost answer looks to the line just like a lost request.
    const answer = (name === '/message' ? takeMessage : readThread)(call, records)
    if (typeof happens === 'function') await happens()
    if (happens === 'answer') throw new Error('no network')
    return structuredClone(answer)
  }

  const tab = () =>
    createSupportLine({
      request,
      read: () => world.text,
      write: text => (world.text = text),
      phone: () => world.phone,
      token: () => world.phone,
      online: () => true,
      now: () => new Date(time++).toISOString(),
      inTurn: run => (turn = turn.then(run)),
      context: () => ({}),
      notice: key => {
        world.notices.push(key)
        return key
      },
      serverNotice: () => '',
      watched: () => true,
      changed() {},
      unread() {},
    })

  const said = (sender: string) =>
    accountOf(records, SARA)
      .messages.filter(message => message.sender === sender)
      .map(({ body }) => body)
  const staff = (body: string) => addMessage(records, SARA, 'staff', body, 0)
  return { tab, fate, world, said, staff }
}

/**
 * Puts a text that still waits for the server in brackets.
 */
const shown = ({ current }: ReturnType<typeof createSupportLine>, ...senders: string[]) =>
  current()
    .msgs.filter(({ s }) => senders.includes(s))
    .map(({ t, pending }) => (pending ? `(${t})` : t))

test('messages arrive once and in order, with the talk before them, also from two tabs', async () => {
  const { tab, said } = device()
  const [one, two] = [tab(), tab()]
  one.say('user', 'پرسش')
  two.say('bot', 'پاسخ')
  await Promise.all([one.send('الف'), two.send('ب'), one.send('پ')])
  expect([said('user'), said('bot')]).toEqual([['پرسش', 'الف', 'ب', 'پ'], ['پاسخ']])
  expect(shown(two, 'user')).toEqual(['پرسش', 'الف', 'ب', 'پ'])
  expect(shown(one, 'system')).toHaveLength(3)
})

test('a message that another tab has overwritten arrives all the same, and one given back does not', async () => {
  const { tab, fate, said, world } = device()
  const line = tab()
  const before = world.text
  const sending = line.send('الف')
  // The message is already written, but its turn has not begun. The old text wipes it out, as
  // another tab's write would, and keep puts it back.
  world.text = before
  await sending
  expect([said('user'), shown(line, 'user')]).toEqual([['الف'], ['الف']])
  fate.push('request')
  // The first failure gives both back. The second was never tried and so is not in lost; only
  // givenBack stops its turn from adding it again.
  await Promise.all([line.send('ب'), line.send('پ')])
  expect([said('user'), line.current().draft]).toEqual([['الف'], 'ب پ'])
})

test('a message whose answer got lost is not sent again', async () => {
  const { tab, fate, said, staff } = device()
  const line = tab()
  line.say('user', 'الف')
  fate.push('answer')
  await line.send('الف')
  expect(line.current().draft).toBe('الف')
  // The person may try again at once, or after the reply has been fetched, and may have written more meanwhile.
  await line.send('الف ب')
  // The first 'الف' is the talk with the assistant, the second the message whose answer got lost.
  // The fetch before sending finds it in the thread and cuts 'الف ب' to 'ب'.
  expect([said('user'), shown(line, 'user')]).toEqual([
    ['الف', 'الف', 'ب'],
    ['الف', 'الف', 'ب'],
  ])
  fate.push('answer')
  await line.send('پ')
  staff('پاسخ')
  await line.fetchNew()
  expect(line.current().draft, 'has arrived, so nothing is left to send').toBe('')
  expect([shown(line, 'user').at(-1), shown(line, 'staff')]).toEqual(['پ', ['پاسخ']])
})

test('what was not sent comes back in order, and can be sent again', async () => {
  const { tab, fate, said, world } = device()
  const line = tab()
  fate.push('request')
  await Promise.all([line.send('الف'), line.send('ب')])
  expect([line.current().draft, shown(line, 'user'), said('user')]).toEqual(['الف ب', [], []])
  // One notice for two messages: the second turn finds nothing waiting.
  expect(world.notices).toEqual(['failed'])
  // 'الف' is still in lost, but the thread does not have it, so the text goes out whole.
  await line.send('الف ب')
  await line.send('الف ب')
  expect(said('user'), 'the same words may be said twice').toEqual(['الف ب', 'الف ب'])
})

test('what is said to the assistant while a message is under way goes along with the next one', async () => {
  const { tab, fate, said } = device()
  const line = tab()
  // Said later than 'الف', so settle leaves it unsent. 'ب' takes it along and marks it as sent, so
  // 'پ' does not carry it again.
  fate.push(() => line.say('user', 'پرسش'))
  await line.send('الف')
  expect(said('user')).toEqual(['الف'])
  await line.send('ب')
  await line.send('پ')
  expect(said('user')).toEqual(['الف', 'پرسش', 'ب', 'پ'])
})

test('a reply that crosses a message is shown, each once', async () => {
  const { tab, fate, staff } = device()
  const line = tab()
  staff('زودتر')
  fate.push(async () => {
    staff('همزمان')
    await line.fetchNew()
  })
  await line.send('الف')
  await Promise.all([line.fetchNew(), line.fetchNew()])
  expect(shown(line, 'staff')).toEqual(['زودتر', 'همزمان'])
  // One message and one notice: the fetch has already given the waiting message its number, and
  // acknowledge skips a notice whose number is known.
  expect(shown(line, 'user', 'system')).toHaveLength(2)
})

test('who signs out in between finds the message again, and nobody else does', async () => {
  const { tab, fate, world, said } = device()
  let line = tab()
  // The number changes before the answer is back, so ask gives null and sendNext stops without
  // writing. The stored message stays pending for its owner.
  fate.push(() => {
    world.phone = '09120000002'
  })
  await line.send('الف')
  expect(shown(line, 'user')).toEqual([])
  world.phone = SARA
  line = tab()
  expect(shown(line, 'user')).toEqual(['(الف)'])
  // The message has after set, so the thread is asked first. It supplies the number, and the
  // message is settled without being posted again.
  await line.resume()
  expect([shown(line, 'user'), said('user')]).toEqual([['الف'], ['الف']])
})
