/*
 * Turns collected sessions into proposed norm rows and into reliability figures for the scales.
 * Both exported functions pass each session through `eligible`, which scores the answers again and
 * drops those unfit for norms. `buildNorms` then groups scale means by form, scale, age band and
 * sex, whereas `alphas` goes back to the single answers of one form. In both, the first usable
 * session of a participant code counts for a form and later ones are ignored, so the order of the
 * list matters.
 */
import { isNum, mean, round, sd, sum, variance } from '../../lib/number.ts'
import { isRecord } from '../../lib/record.ts'
import type { ScaleKey } from '../data/older-scales.ts'
import { NORM_FORMAT, NORM_VERSION, type NormRow, type NormSex, POPULATION } from './local-norms.ts'
import {
  bandOf,
  FORMS,
  formItems,
  INSTRUMENT_ID,
  isFormId,
  keyed,
  type OlderFormId,
  type OlderScore,
  score,
  VERSION,
} from './older-questionnaire.ts'
import type { Answers } from './questionnaire-scoring.ts'

/**
 * What the sessions collected in research mode say about the questionnaire itself. Norms made here are proposals:
 * none is used before somebody has reviewed it outside the app.
 */

interface EligibleSession {
  form: OlderFormId
  responses: Record<string, unknown>
  result: OlderScore
}

/** The session's answers scored anew, or null when they are no sound answers of a coded participant. */
function eligible(session: unknown): EligibleSession | null {
  // The code is what repeated sessions are recognised by, so a session without one can't be used.
  if (!isRecord(session) || !session.code) return null
  const { form, responses, rts } = session
  if (!isFormId(form) || !isRecord(responses)) return null
  const result = score(form, responses, rts as Answers)
  return result.quality.norm_eligible ? { form, responses, result } : null
}

const listOf = (sessions: unknown): unknown[] => (Array.isArray(sessions) ? sessions : [])

const SMALLEST_GROUP = 30

interface Group {
  form: OlderFormId
  scale: ScaleKey
  band: readonly [min: number, max: number]
  sex: NormSex
  values: number[]
}

/** Proposes a norm row for every form, scale, age band and sex with enough participants. */
export function buildNorms(sessions: unknown, options?: { minN?: unknown } | null, now = new Date()) {
  const asked = options?.minN
  // Anything but a whole number from 2 up falls back to 30. A group of one would have no spread to
  // report.
  const minN = isNum(asked) && Number.isInteger(asked) && asked >= 2 ? asked : SMALLEST_GROUP
  const list = listOf(sessions)
  const seen = new Set<string>()
  const groups = new Map<string, Group>()

  for (const session of list) {
    const sound = eligible(session)
    // `scored` merely has to be set; the means come from the new scoring in `eligible`.
    if (!sound || !isRecord(session) || !session.scored || !isRecord(session.participant)) continue
    const { form, result } = sound
    const { ageYears: age, sex } = session.participant
    const [youngest, oldest] = FORMS[form].ages
    const band = bandOf(age)
    if (!isNum(age) || !band || age < youngest || age > oldest) continue
    // The form is part of the key, so one person can count once for each form.
    const participant = `${form}|${session.code}`
    if (seen.has(participant)) continue
    // Marked only after all checks, so that an unusable session doesn't block a later usable one
    // with the same code.
    seen.add(participant)

    for (const [scale, entry] of Object.entries(result.scales)) {
      if (!entry.complete || !isNum(entry.mean)) continue
      // A mean from a participant with sex F enters both the F group and the joint one. With no
      // sex given, it enters the joint group alone.
      for (const groupSex of [sex, 'all']) {
        if (groupSex !== 'M' && groupSex !== 'F' && groupSex !== 'all') continue
        // The lower age stands for the whole band, which works as long as no two bands of a form
        // start at the same age.
        const key = [form, scale, band[0], groupSex].join('|')
        const group = groups.get(key)
        if (group) group.values.push(entry.mean)
        else groups.set(key, { form, scale: scale as ScaleKey, band, sex: groupSex, values: [entry.mean] })
      }
    }
  }

  const norms = [...groups.values()]
    .filter(({ values }) => values.length >= minN)
    .map(
      ({ form, scale, band, sex, values }): NormRow => ({
        form,
        scale,
        ageMin: band[0],
        ageMax: band[1],
        sex,
        mean: round(mean(values)!, 3),
        sd: round(sd(values)!, 3),
        n: values.length,
        provisional: true,
        validated: false,
        metric: 'item_mean',
        population: POPULATION,
        values: values.sort((a, b) => a - b),
      }),
    )
  // `used` counts pairs of form and code, and repeats fall under `skipped`: 50 sessions with 40
  // distinct usable pairs give 40 and 10.
  return {
    format: NORM_FORMAT,
    v: NORM_VERSION,
    instrument: INSTRUMENT_ID,
    engine: VERSION,
    status: 'research_candidates_only',
    built_at: now.toISOString(),
    used: seen.size,
    skipped: list.length - seen.size,
    minN,
    norms,
  }
}

/** Cronbach's alpha of every scale with two items or more; null below ten participants. */
export function alphas(
  sessions: unknown,
  formId: string,
): Record<string, { n: number; alpha: number | null }> {
  if (!isFormId(formId)) return {}
  // Neither age nor the `scored` mark is checked here, so the participants can differ from those
  // behind the norms.
  const byCode = new Map<unknown, EligibleSession>()
  for (const session of listOf(sessions)) {
    const sound = eligible(session)
    if (sound?.form !== formId) continue
    const { code } = session as { code: unknown }
    if (!byCode.has(code)) byCode.set(code, sound)
  }

  const table: Record<string, { n: number; alpha: number | null }> = {}
  for (const [scale, items] of formItems[formId]) {
    // The formula divides by the number of items minus one, which would be zero for a single item.
    if (items.length < 2) continue
    const rows = [...byCode.values()].map(({ responses }) =>
      items.map(item => keyed(item, responses[item.id] as number)),
    )
    // `n` is reported even when alpha is withheld. The limit also keeps an empty list away from
    // `alphaOf`, which reads the first row.
    table[scale] = { n: rows.length, alpha: rows.length < 10 ? null : alphaOf(rows) }
  }
  return table
}

/** From the keyed answers, one row a participant; null when all have the same total. */
function alphaOf(rows: readonly (readonly number[])[]): number | null {
  const k = rows[0]!.length
  // Variance of each item over the participants, added up.
  const ofItems = sum(rows[0]!.map((_, i) => variance(rows.map(row => row[i]!))!))
  const ofTotals = variance(rows.map(row => sum(row)))!
  // With 2 items, item variances adding up to 2 and a variance of totals of 3, this is 2 × (1 −
  // 2/3), rounded to 0.67. Items that run against each other can push it below zero.
  return ofTotals === 0 ? null : round((k / (k - 1)) * (1 - ofItems / ofTotals), 2)
}
