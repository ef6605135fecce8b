import { apiBase } from '../frame/settings.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { postUpload, sender, storedUploads, type Upload } from '../lib/send-queue.ts'
import { timedId } from '../lib/timed-id.ts'
import { age, birth, childId, heightCm, profile, sex, weightKg } from '../person/stored-profile.ts'
import { type ConsentSummary, consentGiven, consentSummary } from './consent.ts'

/** Version of the events' format, sent with each of them. */
export const VERSION = '1.0.0'

// A request to a dead server takes 10 s, so a longer queue would never come to its end.
const QUEUE_MAX = 100

/** One finished test or milestone as research gets it: never with the person's name. */
export interface DataCenterEvent extends Record<string, unknown> {
  event_id: string
  schema: 1
  dc_version: string
  module: string
  client_ts: string
  subject: ReturnType<typeof subject>
  data: Record<string, unknown>
  consent: ConsentSummary
}

export interface DataCenterQueueItem extends Upload {
  body: DataCenterEvent
}

const events = storedUploads<DataCenterQueueItem>(KEYS.dataCenterQueue, QUEUE_MAX, item =>
  item.body.event_id ? `${item.token}:${item.body.event_id}` : JSON.stringify(item),
)

export const queue = (): DataCenterQueueItem[] => events.all()

export const flush = sender({
  waiting: events,
  send: item => postUpload(`${apiBase()}/api/datacenter`, item),
  rejected: 'datacenter upload rejected',
})

function subject() {
  const person = profile()
  const years = age(person)
  return {
    age_years: years?.years ?? null,
    age_months: years && years.years * 12 + years.months,
    birth_year_month: birth(person)?.iso.slice(0, 7) ?? null,
    sex: sex(person),
    height_cm: heightCm(person),
    weight_kg: weightKg(person),
  }
}

/** Queues an event and starts sending; gives its id, or null without consent. */
export function submit(module: string, data?: Record<string, unknown> | null): string | null {
  if (!consentGiven()) return null
  const event: DataCenterEvent = {
    event_id: timedId('e', 6),
    schema: 1,
    dc_version: VERSION,
    module,
    client_ts: new Date().toISOString(),
    subject: subject(),
    data: data ?? {},
    consent: consentSummary(),
  }
  events.add({ token: childId(), body: event })
  void flush()
  return event.event_id
}
