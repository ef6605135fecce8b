import { isNum } from '../../lib/number.ts'
import { isRecord, parseRecord } from '../../lib/record.ts'
import type { TopicOption } from '../assistant/assistant.ts'

/**
 * The conversation of the support chat as it is stored: with the assistant, and with a person of the support. It
 * belongs to the signed-in number. Other tabs change it too, so it is read anew before every change.
 */

export interface SupportMessage {
  /** user, bot (the assistant), system (a notice), staff (a person of the support). */
  s: string
  t: string
  ts: string
  /** The server's number of the message. */
  id?: number
  /** A message of the talk with the assistant that has gone to the support along with another one. */
  sent?: 1
  /** Waits to be taken by the server. */
  pending?: 1
  /** The highest number known when the message was first sent: its own is higher. */
  after?: number
  go?: { fn: string; label: string }
  topic?: string
  opts?: TopicOption[]
}

export interface Conversation {
  phone: string | null
  msgs: SupportMessage[]
  /** The highest number that has been fetched. */
  lastId: number
  mode: 'bot' | 'human'
  unread: 0
  offer?: true
  /** Comes back into the box, at the latest when the chat is opened the next time. */
  draft?: string
  /** Texts that were given back although the server may have taken them: only the answer may have got lost. */
  lost?: { t: string; ts: string; after: number }[]
}

/** A message as the server's thread has it. */
export interface ThreadMessage {
  id: number
  sender: string
  body: string
  ts: string
}

export const isThreadMessage = (value: unknown): value is ThreadMessage =>
  isRecord(value) && isNum(value.id) && typeof value.sender === 'string' && typeof value.body === 'string'

const MAX_KEEP = 200
const MAX_TRANSCRIPT = 30

const newConversation = (phone: string | null): Conversation => ({
  phone,
  msgs: [],
  lastId: 0,
  mode: 'bot',
  unread: 0,
})

/** The stored conversation, or a new one when there is none for this number. */
export function parseConversation(text: string | null, phone: string | null): Conversation {
  const stored = parseRecord(text) as Conversation | null
  return stored?.phone === phone && Array.isArray(stored.msgs) ? stored : newConversation(phone)
}

export function trim(conversation: Conversation): Conversation {
  conversation.msgs = conversation.msgs.slice(-MAX_KEEP)
  return conversation
}

export const waiting = ({ msgs }: Conversation): SupportMessage | undefined =>
  msgs.find(({ pending }) => pending)

const known = ({ msgs }: Conversation, id: unknown): boolean => msgs.some(message => message.id === id)

/** The highest number that the device knows of. */
export const highestId = ({ msgs, lastId }: Conversation): number =>
  Math.max(lastId, ...msgs.map(({ id = 0 }) => id))

/** What the support has not read yet of the talk with the assistant before a message. */
const unsent = ({ msgs }: Conversation, before: SupportMessage): SupportMessage[] =>
  msgs.filter(
    ({ s, ts, id, sent, pending }) =>
      (s === 'user' || s === 'bot') && !id && !sent && !pending && ts <= before.ts,
  )

export const transcript = (conversation: Conversation, message: SupportMessage) =>
  unsent(conversation, message)
    .slice(-MAX_TRANSCRIPT)
    .map(({ s, t }) => ({ sender: s, body: t }))

/** A message has arrived, and the talk with the assistant along with it. */
export function settle(conversation: Conversation, message: SupportMessage, id: unknown): void {
  for (const line of unsent(conversation, message)) line.sent = 1
  if (isNum(id)) message.id = id
  delete message.pending
  delete message.after
}

/** Two texts as one line of the box. */
export const joined = (...texts: (string | undefined)[]): string => texts.filter(Boolean).join(' ')

/** A text without its beginning, when it begins so. */
export const without = (text: string, start: string): string =>
  text.startsWith(start) ? text.slice(start.length).trim() : text

/** Gives everything that waits back to the box, in order: a later message must not arrive before an earlier one. */
export function takeBack(conversation: Conversation): void {
  const back = conversation.msgs.filter(({ pending }) => pending)
  conversation.msgs = conversation.msgs.filter(({ pending }) => !pending)
  conversation.draft = joined(...back.map(({ t }) => t), conversation.draft)
  const lost = back.flatMap(({ t, ts, after }) => (after === undefined ? [] : [{ t, ts, after }]))
  conversation.lost = [...(conversation.lost ?? []), ...lost]
}

/**
 * A message of the user's own in the thread. Usually the device has it; but when its answer got lost, this is how the
 * device learns that it has arrived. Gives that text, which nobody needs to send again.
 */
function recognise(conversation: Conversation, { id, body }: ThreadMessage): string[] {
  const { msgs, lost = [] } = conversation
  const found = lost.find(({ t, after }) => t === body && id > after)
  if (!found) {
    const sending = msgs.find(
      ({ pending, t, after, id: own }) => pending && !own && t === body && after !== undefined && id > after,
    )
    if (sending) sending.id = id
    return []
  }
  conversation.lost = lost.filter(text => text !== found)
  conversation.draft = without(conversation.draft ?? '', body)
  for (const message of msgs)
    if (message.pending && message.after === undefined) message.t = without(message.t, body)
  const arrived: SupportMessage = { s: 'user', t: body, ts: found.ts, id }
  const left = msgs.filter(({ pending, t }) => pending && t)
  conversation.msgs = [...msgs.filter(({ pending }) => !pending), arrived, ...left]
  settle(conversation, arrived, id)
  return [body]
}

/**
 * Takes in what the thread has new, each message once. `notice` stands for the text of the server's notices when they
 * are in another language. Gives back the texts that turned out to have arrived.
 */
export function merge(conversation: Conversation, messages: readonly ThreadMessage[], notice = ''): string[] {
  const arrived: string[] = []
  for (const message of messages) {
    const { id, sender, body, ts } = message
    conversation.lastId = Math.max(conversation.lastId, id)
    if (known(conversation, id) || sender === 'bot') continue
    if (sender === 'user') arrived.push(...recognise(conversation, message))
    else conversation.msgs.push({ s: sender, t: (sender === 'system' && notice) || body, ts, id })
  }
  return arrived
}

/** The server's word that it has the message; a poll may have brought it before. */
export function acknowledge(conversation: Conversation, text: string, id: unknown, ts: string): void {
  if (isNum(id) && known(conversation, id)) return
  conversation.msgs.push({ s: 'system', t: text, ts, ...(isNum(id) ? { id } : {}) })
}
