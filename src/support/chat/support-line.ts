import type { Answer, RequestOptions } from '../../lib/request.ts'
import {
  acknowledge,
  type Conversation,
  highestId,
  isThreadMessage,
  joined,
  merge,
  parseConversation,
  type SupportMessage,
  settle,
  takeBack,
  transcript,
  trim,
  waiting,
} from './conversation.ts'

/**
 * The line to the people of the support: keeps the conversation, sends one message at a time and in order, and
 * fetches what is new. A message whose answer does not come is never sent again before the thread has been asked for
 * it. Answers for somebody who has signed out meanwhile change nothing.
 */

export type Notice = 'signin' | 'offline' | 'tooMany' | 'failed'

/** What the line needs of the page. */
export interface LineWorld {
  read(): string | null
  write(text: string): void
  phone(): string | null
  token(): string | null
  online(): boolean
  /** Rejects when no answer comes. */
  request(path: string, options: RequestOptions): Promise<Answer>
  now(): string
  /** Runs one after the other what all tabs hand in. */
  inTurn(run: () => Promise<void>): Promise<void>
  /** Tells the support where the person is. */
  context(): object
  notice(key: Notice): string
  /** The text of the server's notices in the display language; '' where its own is in that language. */
  serverNotice(): string
  /** Whether the person sees the conversation at this moment. */
  watched(): boolean
  /** The conversation has changed. `arrived` are texts that need not be sent again. */
  changed(arrived: readonly string[]): void
  /** How many answers nobody has read. */
  unread(count: number): void
}

const FAILURES: Partial<Record<number, Notice>> = { 401: 'signin', 429: 'tooMany' }

const isSame =
  (message: SupportMessage) =>
  ({ t, ts }: Pick<SupportMessage, 't' | 'ts'>) =>
    t === message.t && ts === message.ts

export function createSupportLine(world: LineWorld) {
  let text: string | null | undefined
  let conversation: Conversation

  /** As another tab may have left it. What the store refused stays in memory. */
  function current(): Conversation {
    const stored = world.read()
    const phone = world.phone()
    if (stored !== text || conversation.phone !== phone) conversation = parseConversation(stored, phone)
    text = stored
    return conversation
  }

  function change(alter: (conversation: Conversation) => readonly string[] | void): void {
    const arrived = alter(current()) ?? []
    world.write(JSON.stringify(trim(conversation)))
    text = world.read()
    world.changed(arrived)
  }

  const say = (s: string, t: string, more: Partial<SupportMessage> = {}) =>
    change(({ msgs }) => void msgs.push({ s, t, ts: world.now(), ...more }))

  /** An answer that belongs to the person of now; otherwise null. */
  async function ask(path: string, options: RequestOptions = {}): Promise<Answer | null> {
    const phone = world.phone()
    const token = world.token()
    if (!token) return { status: 401, body: {} }
    if (!world.online()) return { status: 0, body: {} }
    const headers = { Authorization: `Bearer ${token}` }
    const answer = await world.request(path, { ...options, headers }).catch(() => ({ status: 0, body: {} }))
    return world.phone() === phone ? answer : null
  }

  let looks = 0

  /** Fetches what the thread has new. */
  async function fetchNew(): Promise<Answer | null> {
    const seen = world.watched()
    const answer = await ask(`/thread?after=${current().lastId}${seen ? '&seen=1' : ''}`)
    if (answer?.body.ok !== true) return answer
    const { messages } = answer.body
    const fresh = Array.isArray(messages) ? messages.filter(isThreadMessage) : []
    if (fresh.length) change(conversation => merge(conversation, fresh, world.serverNotice()))
    if (seen) {
      looks++
      world.unread(0)
    }
    return answer
  }

  /** Times of the messages that were given back here. */
  const givenBack = new Set<string>()

  function fail(notice: Notice): void {
    for (const { pending, ts } of current().msgs) if (pending) givenBack.add(ts)
    change(takeBack)
    say('system', world.notice(notice))
  }

  async function taken(message: SupportMessage, { id, ack, ack_id }: Answer['body']): Promise<void> {
    change(conversation => {
      settle(conversation, conversation.msgs.find(isSame(message)) ?? message, id)
      conversation.mode = 'human'
      if (ack) acknowledge(conversation, world.serverNotice() || String(ack), ack_id, world.now())
    })
    // An answer that came shortly before the message has a lower number than the message.
    const answer = await fetchNew()
    if (answer?.body.ok !== true) return
    change(conversation => {
      conversation.lastId = highestId(conversation)
    })
  }

  /** Tabs that write in the same moment overwrite each other: puts back a message that has vanished so. */
  function keep(message: SupportMessage): void {
    const { msgs, lost = [] } = current()
    const known = [...msgs, ...lost].some(isSame(message))
    if (!known && !givenBack.has(message.ts)) change(conversation => void conversation.msgs.push(message))
  }

  /** Sends the message that waits longest. */
  async function sendNext(): Promise<void> {
    const first = waiting(current())
    if (!first) return
    if (!first.id && (first.after !== undefined || conversation.lost?.length)) {
      const answer = await fetchNew()
      if (!answer) return
      if (answer.body.ok !== true) return fail(FAILURES[answer.status] ?? 'failed')
      change(conversation => {
        conversation.lost = []
      })
    }
    const message = waiting(current())
    if (!message) return
    if (message.id) return taken(message, { id: message.id })
    change(conversation => {
      waiting(conversation)!.after = highestId(conversation)
    })
    const answer = await ask('/message', {
      method: 'POST',
      body: { text: message.t, context: world.context(), transcript: transcript(current(), message) },
    })
    if (!answer) return
    keep(message)
    if (answer.body.ok === true) return taken(message, answer.body)
    const id = current().msgs.find(isSame(message))?.id
    if (id) return taken(message, { id })
    fail(FAILURES[answer.status] ?? 'failed')
  }

  return {
    current,
    change,
    say,
    fetchNew,

    /** Sends a text to the support. Settles when it has arrived or has been given back. */
    async send(message: string): Promise<void> {
      const hindrance = !world.token() ? 'signin' : !world.online() ? 'offline' : null
      if (hindrance) {
        change(conversation => {
          conversation.draft = joined(message, conversation.draft)
        })
        return say('system', world.notice(hindrance))
      }
      const { phone } = current()
      const said: SupportMessage = { s: 'user', t: message, ts: world.now(), pending: 1 }
      change(({ msgs }) => void msgs.push({ ...said }))
      await world.inTurn(async () => {
        if (world.phone() === phone) keep(said)
        await sendNext()
      })
    },

    /** Goes on with what an earlier page left behind. */
    async resume(): Promise<void> {
      const { length } = current().msgs.filter(({ pending }) => pending)
      for (let i = 0; i < length; i++) await world.inTurn(sendNext)
    },

    /** Asks how many answers wait to be read. */
    async check(): Promise<void> {
      const before = looks
      const answer = await ask('/unread')
      if (answer?.body.ok === true && looks === before) world.unread(Number(answer.body.unread) || 0)
    },
  }
}
