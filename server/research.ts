import { type Call, type Handler, isText, refused } from './exchange.ts'
import type { Records } from './records.ts'

/** Stores an item under its own id, so that one sent twice counts once. */
function keepOnce(call: Call, records: Records, kind: string, id: unknown, item: unknown) {
  if (!isText(id) || !/^[0-9a-f]{32}$/.test(call.headers['x-child-token'] ?? '')) return refused(400)
  const key = `${kind}:${id}`
  const known = records.research.has(key)
  if (!known) records.research.set(key, { token: call.headers['x-child-token'], item })
  return { status: known ? 200 : 201, body: { ok: true } }
}

export const takeEvent: Handler = (call, records) =>
  keepOnce(call, records, 'event', call.body.event_id, call.body)

export const takeRecord: Handler = (call, records) =>
  keepOnce(call, records, 'record', call.body.record_id, call.body)

export const takeTrial: Handler = (call, records) =>
  keepOnce(call, records, 'trial', call.body.trial_id, call.body)

/** Of a photo only its headers and size are kept: nothing here looks at the picture. */
export const takePhoto: Handler = (call, records) => {
  const { headers, size } = call
  if (headers['x-photo-consent'] !== '1' || !size) return refused(400)
  const named = Object.entries(headers).filter(([name]) => name.startsWith('x-') || name === 'content-type')
  return keepOnce(call, records, 'photo', headers['x-photo-id'], { ...Object.fromEntries(named), size })
}
