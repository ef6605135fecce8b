import type { SectionKey } from '../frame/sections.ts'

/** How strongly a source speaks: research on this very sport, a textbook, a group of sports, a generalisation. */
export type Tier = 'quant' | 'book' | 'qual' | 'extrap'

/** Where the elite athletes of a sport sit on one signal, in z units of the general population. */
export interface EvidenceCell {
  /** Their mean. */
  t: number
  /** Their spread; missing or 0 reads as 1 (only a shift of the mean is known). */
  s?: number
  tier: Tier
  src: string
  /** Factor on the cell's evidence; missing or 0 reads as 1. */
  k?: number
}
export type CellSet = Record<string, EvidenceCell>

/** A person's measured signals as z values; missing and non-finite values were not measured. */
export type Signals = Record<string, number | null | undefined>

/** A cell as evidence tables write it: the documented effect size, 0 when only a direction is known. */
export interface RawEvidenceCell {
  z?: number
  tier: Tier
  src: string
  dir?: 1 | -1
}

export interface EvidenceTables {
  CELLS: Record<string, { family: string; cells: Record<string, RawEvidenceCell> }>
  NAMES: Record<string, string>
  FAMILY: Record<string, { name: string; sports: string[] }>
}

export interface FitDriver {
  sig: string
  z: number
  targetZ: number
  spread: number
  tier: Tier
  w: number
  contrib: number
  pos: number
  src: string
  /** Display name of the signal, where the engine gives one. */
  name?: string
}

export type SportScore =
  | { assessable: false; evidence: number; declared: number }
  | {
      assessable: true
      evidence: number
      declared: number
      /** Logistic percentage, 1 to 99. */
      pct: number
      score: number
      drivers: FitDriver[]
    }

/** One sport in a ranked result. Engines add fields of their own. */
export interface FitRow {
  id: string
  name: string
  assessable: boolean
  /** Common-scale percentage, 0 to 100. */
  pct: number | null
  /** Fit z, the ranking key, and the standing among the reference peers. */
  fitZ?: number
  peerZ?: number
  score?: number
  evidence: number
  declared?: number
  drivers: Partial<FitDriver>[]
  equivalents?: string[]
  confidence?: string
}

export interface FitResult<Row extends FitRow = FitRow> {
  engine: string
  all: Row[]
  top: Row[]
  assessableCount: number
}

/** Correlation of two different signals; nothing reads as 0. */
export type Correlation = (a: string, b: string) => number | null | undefined

/** Moments of every sport's score over the reference peers. Without `beta` every dependence reads as 1. */
export interface ScaleMoments {
  mu: Record<string, number>
  sd: Record<string, number>
  max: number
  beta?: Record<string, number>
}

export interface ScaleResult {
  /** Standing among the reference peers, by sport. */
  Z: Record<string, number>
  /** The same with the person's general level taken out. */
  z: Record<string, number>
  /** The general level. */
  g: number
}

/** A reason for a sport, or against it, in words that a screen shows. */
export interface ModuleDriver {
  key: string
  /** In report points; larger speaks more for the sport. */
  contrib: number
  label: string
}

/** One sport as a finished section rates it for the comprehensive report. */
export interface ModuleRow {
  id: string
  name: string
  /** Common-scale percentage, 0 to 100. */
  pct: number
  fitZ?: number
  evidence?: number | string
  confidence?: string
  drivers: ModuleDriver[]
}

export interface ReportModule<Row extends ModuleRow = ModuleRow> {
  module: SectionKey
  all: Row[]
  assessableCount?: number
}
