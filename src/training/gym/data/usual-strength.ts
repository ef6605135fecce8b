import type { LoadType } from './exercises.ts'
import type { Pattern } from './patterns.ts'

/**
 * What an untrained man of 80 kg lifts once, in kilograms and by the way that the load is counted. People differ
 * widely from it, but much the same in all of their exercises.
 */
export const USUAL_MOST: Partial<Record<Pattern, Partial<Record<LoadType, number>>>> = {
  squat: { bb: 80, db1: 36, mach: 140 },
  lunge: { db2: 20 },
  knee_ext: { mach: 60 },
  hinge: { bb: 90, db2: 30, db1: 48 },
  glute: { bb: 110, bwplus: 30 },
  knee_flex: { mach: 45 },
  power_hinge: { kb: 40 },
  calf: { db1: 40, mach: 140 },
  h_push: { bb: 62, db2: 24, mach: 62 },
  incl_push: { bb: 54, db2: 21 },
  fly: { cable: 18 },
  v_push: { bb: 40, db2: 16, mach: 42 },
  lat_raise: { db2: 9, cable: 9 },
  h_pull: { cable: 62, db1: 30, bb: 60, db2: 24 },
  rear: { cable: 24, db2: 9 },
  v_pull: { cable: 62, bwplus: 15 },
  dip: { bwplus: 15 },
  biceps: { db2: 14, bb: 32 },
  triceps: { cable: 28, db1: 18, bb: 30 },
  core_ar: { cable: 22 },
  core_rot: { cable: 24 },
}
