// Where a person begins: the level, and how hard each family of movements is at first.
import { LEVEL_ORDER, type LevelKey } from '../../engine/levels.ts'
import { FAMILIES, type FamilyKey } from '../data/families.ts'
import { profileFor } from './age-profile.ts'
import { type CoreConfig, type CoreIntake, configFromIntake, isOverweight } from './intake.ts'

const POINTS: Record<'trainingAge' | 'fitness' | 'plankSelf', Record<string, number>> = {
  trainingAge: { none: 0, lt6m: 1, '6m2y': 2, gt2y: 3 },
  fitness: { low: 0, mid: 1, good: 2, vgood: 3 },
  plankSelf: { no: 0, knee: 0, s30: 2, s60: 3 },
}

const BASE: Record<LevelKey, string> = {
  beginner: 'سابقه و توان فعلی شما برای شروع از سطح پایه مناسب است.',
  intermediate: 'سابقه تمرینی و توان شما برای شروع از مرحله شکل‌دهی و تقویت کافی است.',
  advanced: 'سابقه و توان شما در سطح بالایی است؛ می‌توانید مستقیماً از سطح پیشرفته شروع کنید.',
}
const FOR_FAT =
  'به دلیل هدف کاهش چربی یا وزن بالاتر از محدوده مطلوب، شروع از سطح مبتدی (مدار هوازی و تمرینات پایه شکم) پیشنهاد می‌شود.'
const FOR_BACK = 'به دلیل کمردرد فعلی، شروع از سطح متوسط ایمن‌تر است.'

export interface LevelAdvice {
  level: LevelKey
  /** 0 to 10. */
  score: number
  why: string[]
}

export function recommendLevel(intake?: CoreIntake | null): LevelAdvice {
  const cfg = configFromIntake(intake)
  const answers = ['trainingAge', 'fitness', 'plankSelf'] as const
  const points = answers.map(answer => POINTS[answer][cfg[answer]] ?? 0)
  const score = points.reduce((sum, x) => sum + x, cfg.activeDays >= 4 ? 1 : 0)
  const why: string[] = []
  let level = LEVEL_ORDER[score >= 8 ? 2 : score >= 5 ? 1 : 0]
  if (isOverweight(cfg) || cfg.goal === 'fat') {
    if (level !== 'beginner') why.push(FOR_FAT)
    level = 'beginner'
  }
  if (level === 'advanced' && profileFor(cfg.age).kid) level = 'intermediate'
  if (level === 'advanced' && cfg.pain.includes('lowback')) {
    level = 'intermediate'
    why.push(FOR_BACK)
  }
  return { level, score, why: [BASE[level], ...why] }
}

/** Steps easier (below 0) or harder for each family, and steps of work time. */
export interface Adjustments {
  adj: Record<FamilyKey, number>
  dose: number
}

export function initialAdjust(cfg: CoreConfig): Adjustments {
  const adj = Object.fromEntries(FAMILIES.map(fam => [fam, 0])) as Adjustments['adj']
  const plank = { no: -1, knee: 0, s30: 0, s60: 1 }[cfg.plankSelf] ?? 0
  adj.PLANK = adj.SIDE = plank
  adj.QUAD = Math.min(0, plank)
  if (cfg.plankSelf === 'no') adj.FLEXL = adj.HOLLOW = -1
  if (isOverweight(cfg) || (cfg.trainingAge === 'none' && cfg.fitness === 'low')) adj.CARDIO = -1
  return { adj, dose: { low: -1, mid: 0, good: 0, vgood: 1 }[cfg.fitness] ?? 0 }
}
