// The session of one calendar day. It follows from the day and the record alone and is never stored.
import { weekOf } from '../../../engine/calendar.ts'
import { levelOf } from '../../../engine/levels.ts'
import type { ProgrammeSession } from '../../../engine/programme-engine.ts'
import type { TestProtocol } from '../../data/level-tests.ts'
import type { Muscle } from '../../data/muscles.ts'
import type { DayLabel } from '../../data/splits.ts'
import type { TemplateId } from '../../data/templates.ts'
import { dayKind, LEVEL_FA } from '../calendar.ts'
import { weekLabel } from '../dosing.ts'
import type { GymRecord } from '../progress-record.ts'
import { buildCardio } from './cardio.ts'
import type { LiftItem, SessionItem } from './items.ts'
import { buildLifting } from './lifting.ts'
import { buildTestSession } from './test-day.ts'

export interface GymSession extends ProgrammeSession {
  kind: 'test' | 'train' | 'cardio' | 'rest'
  weekFa: string
  title: string
  items: SessionItem[]
  // All but rest days
  warmup?: SessionItem[]
  cooldown?: SessionItem[]
  estMin?: number
  // Test days
  protocol?: TestProtocol
  lifts?: LiftItem[]
}

/** A lifting session. */
export interface LiftingSession extends GymSession {
  items: LiftItem[]
  warmup: SessionItem[]
  cooldown: SessionItem[]
  estMin: number
  sessionNo: number
  sessions: number
  type: TemplateId
  typeFa: string
  /** Heavy, moderate or light; beginners have no such days. */
  dup: DayLabel | null
  dupFa: string | null
  finisher: SessionItem | null
  /** Minutes that the session should take. */
  targetMin: number
  timeNote: string | null
  /** Belongs to the light week of a later cycle. */
  lightWeek?: boolean
  /** Sets by muscle. */
  volume: Record<Muscle, number>
  /** What it took to fit the time: pairs, less work, shorter rests. */
  _ss: boolean
  _cut: boolean
  _restCut: boolean
}

/** What every day has. Sets the week that is prescribed for. */
export function baseCtx(day: number, record: GymRecord): GymSession {
  const week = weekOf(day)
  record._week = week
  const level = levelOf(record)
  return {
    day,
    kind: dayKind(day, record),
    level,
    levelFa: LEVEL_FA[level],
    week,
    weekFa: weekLabel(record, week),
    title: 'روز استراحت',
    items: [],
    why: [],
  }
}

/** Builds other days than the one that is shown. The record keeps the week that it stood at. */
export function lookAhead<T>(record: GymRecord, build: () => T): T {
  const { _week } = record
  const built = build()
  if (_week === undefined) delete record._week
  else record._week = _week
  return built
}

export function buildSession(day: number, record: GymRecord): GymSession {
  const session = baseCtx(day, record)
  switch (session.kind) {
    case 'train':
      return buildLifting(session, record)
    case 'cardio':
      return buildCardio(session, record)
    case 'test':
      return buildTestSession(session, record)
    default:
      session.why = [
        'بازیابی بخشی از فرایند تمرین است و عضله در فاصله میان جلسه‌ها سازگار می‌شود. پیاده‌روی سبک و خواب کافی به این فرایند کمک می‌کند.',
      ]
      return session
  }
}
