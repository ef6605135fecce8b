/** Somebody who trains for three months and answers as their real strength would. */
export interface Trainee {
  name: string
  age: number
  sex: 'girl' | 'boy'
  heightCm: number
  weightKg: number
  daysPerWeek: number
  trainingAge: 'none' | 'lt6m' | '6m2y' | 'gt2y'
  fitnessSelf: 'low' | 'mid' | 'good' | 'vgood'
  /** Strength beside that of an untrained man of 80 kg. */
  strength: number
  /** Share that a week of training adds to it. */
  gain: number
}

// biome-ignore format: one person a line
export const PEOPLE: readonly Trainee[] = [
  { name: 'girl of 14', age: 14, sex: 'girl', heightCm: 160, weightKg: 50, daysPerWeek: 3, trainingAge: 'none', fitnessSelf: 'mid', strength: 0.5, gain: 0.015 },
  { name: 'boy of 16', age: 16, sex: 'boy', heightCm: 174, weightKg: 64, daysPerWeek: 4, trainingAge: 'lt6m', fitnessSelf: 'good', strength: 0.85, gain: 0.02 },
  { name: 'mother of 38', age: 38, sex: 'girl', heightCm: 164, weightKg: 68, daysPerWeek: 3, trainingAge: 'none', fitnessSelf: 'low', strength: 0.55, gain: 0.012 },
  { name: 'strong man of 28', age: 28, sex: 'boy', heightCm: 182, weightKg: 90, daysPerWeek: 5, trainingAge: 'gt2y', fitnessSelf: 'vgood', strength: 1.7, gain: 0.006 },
  { name: 'man of 66', age: 66, sex: 'boy', heightCm: 172, weightKg: 78, daysPerWeek: 3, trainingAge: 'none', fitnessSelf: 'mid', strength: 0.7, gain: 0.01 },
]

/** What three months were like: a table of weeks, and what a coach would call a fault. */
export interface Life {
  /** What was asked for first in each week, by exercise. */
  rows: Map<string, string[]>
  faults: string[]
  summary?: string
}

export const DAYS = 90

export const timeAfter = (days: number): string =>
  new Date(Date.parse('2026-05-02T10:00:00Z') + days * 86_400_000).toISOString()

export function keep({ rows }: Life, name: string, days: number, asked: string): void {
  const weeks = rows.get(name) ?? Array.from({ length: Math.ceil(DAYS / 7) }, () => '')
  rows.set(name, weeks)
  weeks[Math.floor(days / 7)] ||= asked
}
