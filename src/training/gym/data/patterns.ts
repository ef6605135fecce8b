import type { ExerciseId } from './cues.ts'

/** Exercises for each kind of movement and level, best first. */
// biome-ignore format: one movement a line
export const PAT = {
  squat: [['G02', 'G03', 'G05', 'G01'], ['G01', 'G03', 'G05', 'G02'], ['G01', 'G04', 'G03', 'G05', 'G02']],
  lunge: [['G07', 'G08', 'G06'], ['G06', 'G07', 'G08'], ['G06', 'G07', 'G08']],
  knee_ext: [['G09'], ['G09'], ['G09']],
  hinge: [['G11', 'G13', 'G10', 'G14'], ['G10', 'G12', 'G11', 'G14'], ['G12', 'G10', 'G11', 'G14']],
  glute: [['G14', 'G15', 'G13'], ['G14', 'G15', 'G11'], ['G14', 'G15', 'G11']],
  knee_flex: [['G16', 'G11'], ['G16', 'G11'], ['G16', 'G10']],
  calf: [['G18', 'G19'], ['G19', 'G18'], ['G19', 'G18']],
  h_push: [['G22', 'G21', 'G20', 'G25'], ['G20', 'G21', 'G22', 'G25'], ['G20', 'G21', 'G22']],
  incl_push: [['G23', 'G22'], ['G23', 'G24', 'G22'], ['G24', 'G23', 'G22']],
  v_push: [['G29', 'G30', 'G28'], ['G28', 'G29', 'G30'], ['G28', 'G29', 'G30']],
  fly: [['G26', 'G23'], ['G26', 'G23'], ['G26', 'G27']],
  dip: [['G27', 'G45'], ['G27', 'G45'], ['G27', 'G45']],
  lat_raise: [['G31', 'G32'], ['G31', 'G32'], ['G32', 'G31']],
  h_pull: [['G33', 'G36', 'G34', 'G35'], ['G35', 'G33', 'G34', 'G36'], ['G35', 'G34', 'G33', 'G36']],
  v_pull: [['G39', 'G40', 'G41'], ['G40', 'G39', 'G41'], ['G40', 'G41', 'G39']],
  rear: [['G37', 'G38'], ['G37', 'G38'], ['G37', 'G38']],
  biceps: [['G42', 'G44', 'G43'], ['G43', 'G42', 'G44'], ['G43', 'G44', 'G42']],
  triceps: [['G45', 'G46', 'G47'], ['G45', 'G47', 'G46'], ['G47', 'G45', 'G46']],
  core_ae: [['G48', 'G51'], ['G48', 'G51', 'G50'], ['G50', 'G48', 'G51']],
  core_ar: [['G49', 'G51'], ['G49', 'G51'], ['G49', 'G52']],
  core_rot: [['G49', 'G52'], ['G52', 'G49'], ['G52', 'G56']],
  carry: [['G53', 'G48'], ['G53', 'G48'], ['G53', 'G48']],
  power_lo: [['G57', 'G54'], ['G55', 'G17', 'G57'], ['G55', 'G17', 'G57']],
  power_up: [['G54', 'G57'], ['G54', 'G57'], ['G54', 'G57']],
  power_rot: [['G56', 'G57', 'G54'], ['G56', 'G52', 'G57'], ['G56', 'G52', 'G57']],
  balance: [['G58'], ['G58'], ['G58']],
} as const satisfies Record<string, readonly [beginner: Ids, intermediate: Ids, advanced: Ids]>

type Ids = readonly ExerciseId[]

/** Kinds of movement that a session can ask for. */
export type SlotPattern = keyof typeof PAT
export type Pattern = SlotPattern | 'core_flex' | 'power_hinge' | 'power_full' | 'cardio' | 'warm' | 'stretch'

/** Comes first for beginners of 65 and over. */
export const MACHINE_FIRST: Partial<Record<SlotPattern, Ids>> = {
  squat: ['G03', 'G02', 'G05'],
  hinge: ['G13', 'G11', 'G14'],
  h_push: ['G22', 'G21'],
  v_push: ['G30', 'G29'],
  h_pull: ['G33', 'G36'],
  v_pull: ['G39'],
  lunge: ['G08', 'G07'],
}
