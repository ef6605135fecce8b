import { isNum, mean, sd } from '../../lib/number.ts'
import { isRecord } from '../../lib/record.ts'
import type { ScaleKey } from '../data/older-scales.ts'
import {
  INSTRUMENT_ID,
  isFormId,
  isScaleKey,
  type OlderFormId,
  type OlderScaleScore,
  type OlderScore,
  VERSION,
} from './older-questionnaire.ts'

/**
 * A result is compared with others only through reviewed norms of this very questionnaire. Where no single row
 * fits the person there is no comparison, never one with another age or form.
 */

export const NORM_FORMAT = 'tarnovel-psych-norms'
export const NORM_VERSION = 2
export const POPULATION = 'tarnovel-fa'

export type NormSex = 'M' | 'F' | 'all'

export interface NormRow {
  form: OlderFormId
  scale: ScaleKey
  ageMin: number
  ageMax: number
  sex: NormSex
  mean: number
  sd: number
  n: number
  provisional: boolean
  validated: boolean
  metric: 'item_mean'
  population: string
  /** The scores of the sample. */
  values: number[]
  validationRef?: string
  samplingRef?: string
  sexPoolingValidated?: boolean
  invarianceRef?: string
  reliability?: number
  reliabilityRef?: string
}

export interface Participant {
  ageYears?: unknown
  sex?: unknown
}

export interface StandardisedScale {
  source: 'local'
  provisional: false
  n: number
  ref: string
  samplingRef: string
  method: 'empirical_midrank'
  z: number
  pct: number
  instrument: string
  parent_report: boolean
  partial: boolean
  uncertainty: {
    method: 'classical_SEM_approximation'
    sem: number
    reference: string
    mean95: [low: number, high: number]
  } | null
}

let accepted: { built_at: unknown; norms: NormRow[] } | null = null

const isText = (v: unknown): v is string => typeof v === 'string' && v.trim() !== ''
const isItemMean = (v: unknown): v is number => isNum(v) && v >= 1 && v <= 5

/** A row that somebody has reviewed, and whose numbers belong to its sample. */
function isReviewed(row: unknown): row is NormRow {
  if (!isRecord(row)) return false
  const { n, values, ageMin, ageMax, sex } = row
  return (
    isFormId(row.form) &&
    isScaleKey(row.scale) &&
    row.validated === true &&
    row.provisional === false &&
    isText(row.validationRef) &&
    isText(row.samplingRef) &&
    row.population === POPULATION &&
    row.metric === 'item_mean' &&
    isItemMean(row.mean) &&
    isNum(row.sd) &&
    row.sd > 0 &&
    isNum(n) &&
    Number.isInteger(n) &&
    n > 1 &&
    isNum(ageMin) &&
    isNum(ageMax) &&
    ageMin >= 7 &&
    ageMax >= ageMin &&
    (sex === 'M' ||
      sex === 'F' ||
      (sex === 'all' && row.sexPoolingValidated === true && isText(row.invarianceRef))) &&
    Array.isArray(values) &&
    values.length === n &&
    values.every(isItemMean) &&
    Math.abs(mean(values)! - row.mean) < 0.001 &&
    Math.abs(sd(values)! - row.sd) < 0.001
  )
}

/** Takes the reviewed rows of a norm file; whatever was accepted before is gone either way. */
export function setNorms(file: unknown): boolean {
  accepted = null
  if (
    !isRecord(file) ||
    file.format !== NORM_FORMAT ||
    file.v !== NORM_VERSION ||
    file.instrument !== INSTRUMENT_ID ||
    !Array.isArray(file.norms)
  )
    return false
  const norms = file.norms.filter(isReviewed).map(row => JSON.parse(JSON.stringify(row)) as NormRow)
  accepted = { built_at: file.built_at ?? null, norms }
  return norms.length > 0
}

export const getLocalNorms = () => accepted

/** The one row that fits. Rows of the person's own sex come before pooled ones; two that fit give none. */
function localNorm(form: string, scale: string, age: number, sex: unknown): NormRow | null {
  const fitting = (accepted?.norms ?? []).filter(
    row => row.form === form && row.scale === scale && row.ageMin <= age && age <= row.ageMax,
  )
  const own = fitting.filter(row => row.sex === sex)
  const rows = own.length ? own : fitting.filter(row => row.sex === 'all')
  return rows.length === 1 ? rows[0]! : null
}

function uncertaintyOf(row: NormRow, score: number): StandardisedScale['uncertainty'] {
  const { reliability, reliabilityRef } = row
  if (!isNum(reliability) || reliability <= 0 || reliability >= 1 || !isText(reliabilityRef)) return null
  const sem = row.sd * Math.sqrt(1 - reliability)
  return {
    method: 'classical_SEM_approximation',
    sem,
    reference: reliabilityRef,
    mean95: [Math.max(1, score - 1.96 * sem), Math.min(5, score + 1.96 * sem)],
  }
}

export function standardize(
  formId: string,
  scaleId: string,
  scaleScore: OlderScaleScore | null | undefined,
  participant: Participant | null | undefined,
): StandardisedScale | null {
  const age = participant?.ageYears
  if (!isFormId(formId) || !isScaleKey(scaleId) || !scaleScore?.complete || !isNum(age)) return null
  const score = scaleScore.mean
  if (!isItemMean(score)) return null
  const row = localNorm(formId, scaleId, age, participant?.sex)
  if (!row) return null
  // Means of three or six items are not exact in binary.
  const below = row.values.filter(value => value < score - 1e-10).length
  const equal = row.values.filter(value => Math.abs(value - score) <= 1e-10).length
  return {
    source: 'local',
    provisional: false,
    n: row.n,
    ref: row.validationRef!,
    samplingRef: row.samplingRef!,
    method: 'empirical_midrank',
    z: (score - row.mean) / row.sd,
    pct: (100 * (below + equal / 2)) / row.n,
    instrument: INSTRUMENT_ID,
    parent_report: formId === 'parent',
    partial: scaleScore.partial,
    uncertainty: uncertaintyOf(row, score),
  }
}

/** Every scale of a result that is sound enough to be compared; an empty record for any other. */
export function standardizeAll(
  scored: OlderScore | null | undefined,
  participant: Participant | null | undefined,
): Record<string, StandardisedScale | null> {
  if (scored?.engine !== VERSION || !scored.quality?.norm_eligible) return {}
  return Object.fromEntries(
    Object.entries(scored.scales ?? {}).map(([scale, entry]) => [
      scale,
      standardize(scored.form, scale, entry, participant),
    ]),
  )
}
