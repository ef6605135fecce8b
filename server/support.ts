import { isRecord } from '../src/lib/record.ts'
import { accepted, type Handler, isText, refused } from './exchange.ts'
import { accountOf, type Message, type Records } from './records.ts'

const ACKNOWLEDGEMENT = 'پیام شما دریافت شد و همکاران ما در نخستین فرصت به آن پاسخ می‌دهند.'

const SERVICES = new Set([
  'talent',
  'academy',
  'parent_child',
  'massage',
  'yoga',
  'corrective',
  'therapy',
  'weight',
  'lifestyle',
  'monitoring',
  'literacy',
  'philosophy',
])

/** Appends a message to the person's conversation; ids rise over all conversations. */
export function addMessage(
  records: Records,
  phone: string,
  sender: Message['sender'],
  body: string,
  now: number,
): number {
  const id = ++records.lastMessage
  accountOf(records, phone).messages.push({ id, sender, body, ts: new Date(now).toISOString() })
  return id
}

const isTranscriptLine = (v: unknown): v is { sender: 'user' | 'bot'; body: string } =>
  isRecord(v) && (v.sender === 'user' || v.sender === 'bot') && typeof v.body === 'string'

export const takeMessage: Handler = ({ phone, body, now }, records) => {
  const { text, context, transcript } = body
  if (!isText(text, 2000) || !isRecord(context)) return refused(400)
  if (!Array.isArray(transcript) || transcript.length > 30 || !transcript.every(isTranscriptLine))
    return refused(400)
  for (const line of transcript) addMessage(records, phone, line.sender, line.body, now)
  const id = addMessage(records, phone, 'user', text, now)
  const ack_id = addMessage(records, phone, 'system', ACKNOWLEDGEMENT, now)
  return accepted({ id, ack: ACKNOWLEDGEMENT, ack_id })
}

export const readThread: Handler = ({ phone, query }, records) => {
  const after = Number(query.get('after') ?? 0)
  if (!Number.isFinite(after)) return refused(400)
  const { messages } = accountOf(records, phone)
  if (query.get('seen') === '1') for (const message of messages) message.seen = true
  return accepted({
    messages: messages
      .filter(m => m.id > after)
      .map(({ id, sender, body, ts }) => ({ id, sender, body, ts })),
  })
}

export const countUnread: Handler = ({ phone }, records) =>
  accepted({ unread: accountOf(records, phone).messages.filter(m => m.sender === 'staff' && !m.seen).length })

export const listCentreRequests: Handler = ({ phone }, records) =>
  accepted({
    requests: accountOf(records, phone).centre.map(({ id, service, status }) => ({ id, service, status })),
  })

export const takeCentreRequest: Handler = ({ phone, body }, records) => {
  const { service, person, contact, note, source } = body
  const valid =
    isText(service) &&
    SERVICES.has(service) &&
    isText(person, 80) &&
    isText(contact) &&
    typeof note === 'string' &&
    note.length <= 500 &&
    isText(source)
  if (!valid) return refused(400)
  const id = ++records.lastRequest
  accountOf(records, phone).centre.push({ id, service, status: 'new', person, contact, note, source })
  return accepted({ id })
}
