import type { Pattern } from './patterns.ts'

export const MUSCLE_FA = {
  quads: 'چهارسر ران',
  glutes: 'سرینی',
  hams: 'پشت ران',
  calves: 'ساق پا',
  chest: 'سینه',
  lats: 'زیربغل',
  upback: 'پشت بالا',
  delts: 'سرشانه',
  biceps: 'جلوبازو',
  triceps: 'پشت‌بازو',
  core: 'میان‌تنه',
}
export type Muscle = keyof typeof MUSCLE_FA
export const MUSCLES = Object.keys(MUSCLE_FA) as Muscle[]

/** The muscles whose weekly volume is kept within its range. */
export const MAJOR: readonly Muscle[] = ['quads', 'glutes', 'hams', 'chest', 'lats', 'upback', 'delts']

/** The muscles that a movement trains directly, to count how often a week does it. */
export const PRIME: Partial<Record<Pattern, readonly Muscle[]>> = {
  squat: ['quads', 'glutes'],
  lunge: ['quads', 'glutes'],
  knee_ext: ['quads'],
  hinge: ['hams', 'glutes'],
  glute: ['glutes'],
  knee_flex: ['hams'],
  calf: ['calves'],
  h_push: ['chest'],
  incl_push: ['chest'],
  fly: ['chest'],
  dip: ['chest', 'triceps'],
  v_push: ['delts'],
  lat_raise: ['delts'],
  h_pull: ['lats', 'upback'],
  v_pull: ['lats'],
  rear: ['upback'],
  biceps: ['biceps'],
  triceps: ['triceps'],
  core_ae: ['core'],
  core_ar: ['core'],
  core_rot: ['core'],
}
