import { randomBytes, randomInt } from 'node:crypto'
import { isRecord } from '../src/lib/record.ts'
import { accepted, type Handler, isPhone, isText, refused } from './exchange.ts'
import { accountOf } from './records.ts'

const CODE_LENGTH = 5
const RESEND_MS = 120_000
const CODE_LIFE_MS = 300_000
const MAX_TRIES = 5
const SESSION_MS = 30 * 86_400_000

export const sendCode: Handler = ({ body, now, log }, { codes }) => {
  const { phone } = body
  if (!isPhone(phone)) return refused(400)
  const wait = (codes.get(phone)?.sent ?? 0) + RESEND_MS - now
  if (wait > 0) return refused(429, { error: 'wait', resend_after: Math.ceil(wait / 1000) })
  const code = String(randomInt(10 ** CODE_LENGTH)).padStart(CODE_LENGTH, '0')
  codes.set(phone, { code, sent: now, tries: 0 })
  log(`Login code for ${phone}: ${code}`)
  return accepted({ resend_after: RESEND_MS / 1000, length: CODE_LENGTH })
}

export const verifyCode: Handler = ({ body, now }, { codes, sessions }) => {
  const { phone, code } = body
  if (!isPhone(phone) || !isText(code)) return refused(400)
  const sent = codes.get(phone)
  if (!sent || now - sent.sent > CODE_LIFE_MS)
    return refused(400, { error: 'expired', message: 'مهلت این کد تمام شده است. کد جدید دریافت کنید.' })
  if (sent.tries >= MAX_TRIES)
    return refused(429, {
      error: 'too_many',
      resend_after: Math.max(0, Math.ceil((sent.sent + RESEND_MS - now) / 1000)),
      message: 'تعداد تلاش‌ها بیش از حد مجاز است. کد جدید دریافت کنید.',
    })
  if (sent.code !== code) {
    sent.tries++
    return refused(400, { error: 'wrong', message: 'کد واردشده نادرست است.' })
  }
  codes.delete(phone)
  const token = randomBytes(24).toString('hex')
  const expires = now + SESSION_MS
  sessions.set(token, { phone, expires })
  return accepted({ token, phone, expires_at: new Date(expires).toISOString() })
}

export const checkSession: Handler = ({ token, now }, { sessions }) => {
  const session = sessions.get(token)!
  session.expires = now + SESSION_MS
  return accepted({ expires_at: new Date(session.expires).toISOString() })
}

export const signOut: Handler = ({ token }, { sessions }) => {
  sessions.delete(token)
  return accepted()
}

export const readCopy: Handler = ({ phone }, records) => {
  const { data, rev } = accountOf(records, phone)
  return accepted({ data: { ...data }, rev })
}

/** A partial write counts only against the revision it was based on; otherwise the device gets the whole copy. */
export const writeCopy: Handler = ({ phone, body }, records) => {
  const { base_rev, partial, data } = body
  if (typeof base_rev !== 'number' || partial !== true || !isRecord(data)) return refused(400)
  const changes = Object.entries(data)
  if (changes.some(([, text]) => text !== null && typeof text !== 'string')) return refused(400)
  const account = accountOf(records, phone)
  if (base_rev !== account.rev) return refused(409, { data: { ...account.data }, rev: account.rev })
  for (const [key, text] of changes) {
    if (text === null) delete account.data[key]
    else account.data[key] = text as string
  }
  account.rev++
  return accepted({ rev: account.rev })
}

/** Snapshots of what people do in the app: the real server evaluates them, this one only takes them. */
export const takeSnapshot: Handler = ({ body }) => (isText(body.kind) ? accepted() : refused(400))
