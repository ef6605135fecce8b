import { KEYS } from '../../frame/stored-keys.ts'
import { fieldsOf } from '../../lib/record.ts'
import { readJson, writeJson } from '../../lib/store.ts'

/**
 * What a person has seen of the tour, and on which days the floating guide came. The record follows the account, and
 * other devices write it too, so it is read afresh before every change.
 */

/** Days in which the floating guide comes by itself. */
const FIRST_DAYS = 7

export interface TourRecord {
  /** The tours that have ended, in whatever way. */
  seen: Record<string, unknown>
  /** The first day on a screen that has a tour. */
  first?: unknown
  /** By screen, the last day on which the floating guide came, came after a stay, and was closed. */
  bub: Record<string, unknown>
  idle: Record<string, unknown>
  closed: Record<string, unknown>
}

export function readTour(): TourRecord {
  const { seen, first, bub, idle, closed } = readJson(KEYS.tour) ?? {}
  return { seen: fieldsOf(seen), first, bub: fieldsOf(bub), idle: fieldsOf(idle), closed: fieldsOf(closed) }
}

export function changeTour(change: (record: TourRecord) => void): void {
  const record = readTour()
  change(record)
  writeJson(KEYS.tour, record)
}

export const markSeen = (tour: string): void =>
  changeTour(({ seen }) => {
    seen[tour] = true
  })

/** The day as people count it: it changes at midnight where they are. */
export function dayKey(): string {
  const date = new Date()
  const two = (part: number) => String(part).padStart(2, '0')
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`
}

const dayNumber = (key: unknown): number => Date.parse(String(key)) / 86_400_000

/** A first day that nobody can read counts as today. */
export const inFirstDays = ({ first }: TourRecord, today: string): boolean =>
  !(dayNumber(today) - dayNumber(first) >= FIRST_DAYS)
