import { storageFailure } from '../frame/device/storage-notice.ts'
import { install, ops } from '../frame/ops.ts'
import { apiBase } from '../frame/settings.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { request } from '../lib/request.ts'
import { postUpload, sender, storedUploads, type Upload } from '../lib/send-queue.ts'
import { readJson, removeKey } from '../lib/store.ts'
import type { CentralProfile } from '../person/person.ts'
import { consentSummary } from './consent.ts'

/**
 * What people with consent give to research beside the events: their finished interest tests and the sports that
 * they practise. Both stay on the device and are sent through a queue of their own.
 */

export interface ResearchRecord {
  recordId: string
  /** The person's pseudonymous id. */
  childId: string
  ts: string
  ageYears: number
  gender: CentralProfile['gender']
  answers: Record<string, unknown>
  /** The constants of the scoring. */
  engine: { version: string }
  /** The ten best sports; `total` is the fit between 0 and 1. */
  top: { id: string; total: number }[]
}

export interface SportTrial {
  trialId: string
  childId: string
  ts: string
  sportId: string
  weeklyHours: string
  since: string
  /** 1 to 5. */
  enjoyment: number
}

type Kind = 'records' | 'trials'

interface OutboxItem extends Upload {
  kind: Kind
}

declare module '../frame/ops.ts' {
  interface Ops {
    getDataset(): ResearchRecord[]
    saveRecord(record: ResearchRecord): void
    getTrials(): SportTrial[]
    /** False when the store refused it. */
    saveTrialRecord(trial: SportTrial): boolean
    toApiRecord: typeof toApiRecord
    toApiTrial: typeof toApiTrial
    /** Queues a record for the server and starts sending. */
    enqueue(kind: Kind, token: string, body: Record<string, unknown>): void
    flushOutbox(): Promise<void>
    /** A request that gives up when the server stays silent. */
    apiFetch: typeof request
  }
}

const RECORDS_MAX = 200
const OUTBOX_MAX = 100

const consent = () => {
  const { version, ts } = consentSummary()
  return { version, ts }
}

export const toApiRecord = (record: ResearchRecord) => ({
  record_id: record.recordId,
  age_years: record.ageYears,
  gender: record.gender ?? null,
  answers: record.answers,
  engine_version: record.engine.version,
  top: record.top,
  client_ts: record.ts,
  consent: consent(),
})

export const toApiTrial = (trial: SportTrial) => ({
  trial_id: trial.trialId,
  sport_id: trial.sportId,
  weekly_hours: trial.weeklyHours,
  since: trial.since,
  enjoyment: trial.enjoyment,
  client_ts: trial.ts,
  consent: consent(),
})

const outbox = storedUploads<OutboxItem>(KEYS.outbox, OUTBOX_MAX, ({ kind, token, body }) =>
  JSON.stringify([kind, token, body.record_id || body.trial_id || body]),
)

const send = sender({
  waiting: outbox,
  send: item => postUpload(`${apiBase()}/api/${item.kind}`, item),
  rejected: 'upload rejected',
})

const append = (key: string, entry: unknown) =>
  ops.writeJSON(key, [...readJson<unknown[]>(key, []), entry].slice(-RECORDS_MAX))

install({
  getDataset: () => readJson<ResearchRecord[]>(KEYS.dataset, []),
  getTrials: () => readJson<SportTrial[]>(KEYS.trials, []),
  saveRecord: record => void append(KEYS.dataset, record),
  saveTrialRecord: trial => append(KEYS.trials, trial),
  toApiRecord,
  toApiTrial,
  apiFetch: request,

  enqueue(kind, token, body) {
    if (!outbox.add({ kind, token, body })) storageFailure()
    void ops.flushOutbox()
  },

  flushOutbox() {
    // Older versions kept requests here that nobody answers any more.
    removeKey(KEYS.pendingDelete)
    return send()
  },
})

void ops.flushOutbox()
addEventListener('online', () => void ops.flushOutbox())
