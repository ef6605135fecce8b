import type { FitResult, FitRow } from '../../scoring/types.ts'

// --- The photo, as the landmark models left it -------------------------------------------------------------

/** A place in the analysed image, pixels; y grows downwards. */
export interface ImagePoint {
  x: number
  y: number
}

/** A body landmark with its visibility, 0 to 1 (missing when the model gave none). */
export interface PosePoint extends ImagePoint {
  v?: number
}

/** The narrowest run of body pixels between ribs and hips: its row, its ends and its width. */
export interface Waist {
  y: number
  x0: number
  x1: number
  w: number
}

/** Outermost rows and columns of the body, pixels. `top` is the crown, `bottom` the soles. */
export interface Silhouette {
  top: number
  bottom: number
  left: number
  right: number
  /** Apex of the gap between the legs. */
  crotchY: number | null
  waist?: Waist | null
}

/** What is kept of one photo in the T-pose. Everything else is computed from it, whenever it is needed. */
export interface PhotoAnalysis {
  ok?: boolean
  /** Size of the analysed image, pixels. */
  W: number
  H: number
  /** Version of the geometry when the photo was taken. */
  engine?: string
  /** 33 landmarks in the order of the pose model. */
  lm: PosePoint[]
  sil: Silhouette | null
  /** 21 points a hand, by the wrist at which the hand was found. */
  hands: { L: ImagePoint[] | null; R: ImagePoint[] | null } | null
}

// --- What the photo is turned into -------------------------------------------------------------------------

export type PoseFlagCode =
  | 'NO_SIL'
  | 'FRAME_TOP'
  | 'FRAME_BOTTOM'
  | 'SMALL'
  | 'FRAME_SIDE'
  | 'LOW_VIS'
  | 'TILT'
  | 'ARMS'
  | 'ELBOW'
  | 'HANDS'
  | 'LEGS'
  | 'NO_VALUE'

/** The component rows that a flag reaches. */
export type FlagScope = 'all' | 'upper' | 'hand' | 'crotch' | 'self'

export interface FlagDefinition {
  sev: 'err' | 'warn'
  scope: FlagScope
  /** What people read. */
  fa: string
}

export interface PoseFlag extends FlagDefinition {
  code: PoseFlagCode
}

export type ComponentId =
  | 'leg_length'
  | 'thigh'
  | 'shank'
  | 'knee_height'
  | 'upper_arm'
  | 'forearm'
  | 'arm_span'
  | 'total_arm'
  | 'hand_length'
  | 'crural'
  | 'brachial'
  | 'us_ls'
  | 'bi_shoulder'
  | 'bi_hip'
  | 'hip_shoulder'
  | 'intermembral'
  | 'hand_width_ratio'

export type ComponentGroup = 'lower' | 'upper' | 'width' | 'combined'
export type ComponentUnit = 'cm' | 'ratio' | 'pct'

export interface PhotoComponent {
  id: ComponentId
  /** 1: dependable, 2: experimental. */
  tier: 1 | 2
  group: ComponentGroup
  unit: ComponentUnit
  /** A flag with one of these scopes reaches the component. */
  scopes: readonly (FlagScope | 'lower' | 'width')[]
  name: string
  /** Kind of measure, landmarks and formula in words, for people who check the method. */
  chapter: string
  landmarks: string
  formula: string
}

export interface ComponentExtra {
  label: string
  value: number
  unit: ComponentUnit
}

export interface BodyComponentRow {
  id: ComponentId
  name: string
  tier: 1 | 2
  group: ComponentGroup
  unit: ComponentUnit
  value: number | null
  extras: ComponentExtra[]
  flags: PoseFlag[]
  status: 'ok' | 'warn' | 'na'
}

export interface ComponentResult {
  engine: string
  heightCm: number
  scaleCmPerPx: number | null
  poseFlags: PoseFlag[]
  rows: BodyComponentRow[]
}

// --- The body fit ------------------------------------------------------------------------------------------

export type BodySex = 'M' | 'F'

/** What the body fit knows of a person; a field that is missing or null is unknown. */
export interface BodyFitOptions {
  sex?: BodySex | null
  ageMonths?: number | null
  heightCm?: number | null
  weightKg?: number | null
  fatherCm?: number | null
  motherCm?: number | null
}

/** Ratios of the photo that do not depend on the size of the person. */
export type PhotoSignal =
  'armspan' | 'brachial' | 'crural' | 'hipsh' | 'legh' | 'reach' | 'handw' | 'handl' | 'intermem'

/** Stature for age, body-mass index for age, target height from the parents, predicted adult stature. */
export type SizeSignal = 'hz' | 'bz' | 'mphz' | 'pah'
export type BodySignal = PhotoSignal | SizeSignal

export type PhotoRatios = Partial<Record<PhotoSignal, number>>
export type BodyZ = Partial<Record<SizeSignal, number>>

/** Mean and SD of a population. */
export interface Reference {
  mean: number
  sd: number
}

/** Before, around or after the growth spurt (peak height velocity). */
export type MaturityStatus = 'pre' | 'circa' | 'post'

export interface AdultStaturePrediction {
  cm: number
  /** SD of the prediction error, cm. */
  errCm: number
  /** Share of the predicted adult stature reached by now, percent. */
  pctAdult: number
  status: MaturityStatus
}

export interface MaturitySummary {
  method: string
  pahCm: number
  errCm: number
  pctAdult: number
  status: MaturityStatus
  window: [from: number, to: number]
}

export interface BodyFitRow extends FitRow {
  fitZ: number
  peerZ: number
  score: number
  equivalents: string[]
  confidence: string
}

export interface BodyFitResult extends FitResult<BodyFitRow> {
  ratios: PhotoRatios
  z: Partial<Record<BodySignal, number>>
  body: BodyZ
  maturity: MaturitySummary | null
  excludedCount: number
}
