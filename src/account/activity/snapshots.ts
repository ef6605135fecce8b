import { isRecord, type Json } from '../../lib/record.ts'

/** Short copies of what the app's engines computed, for the server. Nothing is computed here. */

const LONGEST = 10

interface Ranked {
  id: string
  pct?: number | null
  final?: number
}

/** The head of a ranked list, reduced to what tells the sports and their places. */
export const ranking = (rows: readonly Ranked[]): Ranked[] =>
  rows.slice(0, LONGEST).map(({ id, pct, final }) => ({
    id,
    ...(pct !== undefined && { pct }),
    ...(final !== undefined && { final }),
  }))

const fieldOf = (record: object, ...names: string[]): unknown =>
  names
    .map(name => (record as Json)[name])
    .find(value => value !== undefined && value !== null && value !== '')

/** What a programme's plan card tells. Fields that the programme does not know are left out. */
export function planSnapshot(record: object, summary: object, recommended: unknown) {
  const goals = [fieldOf(summary, 'goal'), fieldOf(summary, 'goal2'), fieldOf(summary, 'cats')]
  return {
    engine: fieldOf(record, 'engine'),
    level: fieldOf(record, 'level'),
    recommended,
    goal: goals.flat().filter(Boolean).join('، '),
    days: fieldOf(summary, 'days', 'liftDays'),
    sessions: fieldOf(summary, 'sessions'),
    minutes: (summary as Json).avgMin || fieldOf(summary, 'minutes'),
    rules: fieldOf(summary, 'rules'),
  }
}

/** The parts that a session may have, in the order in which they are trained. */
// biome-ignore format: one list
const PARTS = ['warmup', 'skill', 'sportBlock', 'mobility', 'main', 'items', 'integrate', 'finisher', 'cooldown']

/** A part is a list of exercises, something with such a list, or one exercise; pairs stand in lists of their own. */
function exercisesOf(part: unknown): Json[] {
  const list = Array.isArray(part) ? part : isRecord(part) && Array.isArray(part.items) ? part.items : [part]
  return list.flat().filter((item): item is Json => isRecord(item) && Boolean(item.name))
}

/** What a day's screen shows of its session. */
export function sessionSnapshot(day: number, session: object, minutes: unknown) {
  const groups: Record<string, object[]> = {}
  for (const part of PARTS) {
    const exercises = exercisesOf((session as Json)[part])
    if (!exercises.length) continue
    groups[part] = exercises.map(({ name, sets, dose, minutes: time, unit, doseText, rest, kg }) => ({
      name,
      sets,
      dose: dose ?? time,
      unit,
      doseText,
      rest,
      kg,
    }))
  }
  return {
    day,
    groups,
    title: fieldOf(session, 'title', 'typeFa', 'kind'),
    level: fieldOf(session, 'levelFa', 'level'),
    kind: fieldOf(session, 'kind'),
    minutes,
    rounds: fieldOf(session, 'rounds'),
  }
}
