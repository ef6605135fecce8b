/*
 * Turns the lengths measured on one photo into rows with a value, the same value in other terms,
 * flags and a status. `computeAll` checks the pose and measures the photo independently, so flags
 * are there even when no length is. The raw values then pass through calibration and a number
 * check before extras and status are derived, and `COMPONENTS` sets the order of the rows.
 */
import { isNum } from '../../lib/number.ts'
import { COMPONENTS } from '../data/photo-components.ts'
import { measure, type RawLengths } from './lengths.ts'
import { poseFlag, qcPose } from './pose-check.ts'
import { quotient } from './quotient.ts'
import type {
  BodyComponentRow,
  ComponentExtra,
  ComponentId,
  ComponentResult,
  PhotoAnalysis,
  PhotoComponent,
  PoseFlag,
} from './types.ts'

export const VERSION = '2.1.0'

/** Corrections a + b · raw value by component; none are known yet. */
export const CALIBRATION: Partial<Record<ComponentId, { a: number; b: number }>> = {}

const total = (a: number | null, b: number | null): number | null => (a !== null && b !== null ? a + b : null)

function rawValues(raw: RawLengths, heightCm: number): Record<ComponentId, number | null> {
  const { ls } = raw
  // One missing segment makes the whole index null rather than too small. The null is tested again
  // before the factor 100, because null times 100 is 0 in JavaScript and would pass for a
  // measurement.
  const limbs = quotient(total(raw.upperArm, raw.forearm), total(raw.thigh, raw.shank))
  return {
    leg_length: raw.legLen,
    thigh: raw.thigh,
    shank: raw.shank,
    knee_height: raw.kneeH,
    upper_arm: raw.upperArm,
    forearm: raw.forearm,
    arm_span: raw.span,
    total_arm: raw.totalArm,
    hand_length: raw.handLen,
    crural: quotient(raw.shank, raw.thigh),
    brachial: quotient(raw.forearm, raw.upperArm),
    us_ls: ls !== null && ls > 0 && ls < heightCm ? (heightCm - ls) / ls : null,
    bi_shoulder: raw.biShoulder,
    bi_hip: raw.biHip,
    hip_shoulder: quotient(raw.biHip, raw.biShoulder),
    intermembral: limbs === null ? null : limbs * 100,
    hand_width_ratio: quotient(raw.handWidth, raw.handLen),
  }
}

/** The same measure put another way. The body fit takes the lower segment from the first extra of `us_ls`. */
function extrasOf({ id, unit }: PhotoComponent, value: number, H: number, ls: number): ComponentExtra[] {
  switch (id) {
    case 'arm_span':
      return [
        { label: 'طول دست‌های باز ÷ قد', value: value / H, unit: 'ratio' },
        { label: 'طول دست‌های باز − قد', value: value - H, unit: 'cm' },
      ]
    case 'hand_length':
      return [{ label: 'طول دست ÷ قد', value: value / H, unit: 'ratio' }]
    case 'us_ls':
      return [
        { label: 'طول پایین‌تنه', value: ls, unit: 'cm' },
        { label: 'نسبت طول پایین‌تنه به قد', value: (ls / H) * 100, unit: 'pct' },
      ]
    default:
      // A length of 45 cm at a stature of 180 gives 25 per cent; ratios have nothing to add.
      return unit === 'cm' ? [{ label: 'درصد قد', value: (value / H) * 100, unit: 'pct' }] : []
  }
}

function flagsOf({ scopes }: PhotoComponent, hasValue: boolean, poseFlags: PoseFlag[]): PoseFlag[] {
  const reaching = poseFlags.filter(({ scope }) => scope === 'all' || scopes.includes(scope))
  return hasValue ? reaching : [poseFlag('NO_VALUE'), ...reaching]
}

/** The 17 components of one photo with what is wrong with each. Never fails; what is missing is null. */
export function computeAll(photo: PhotoAnalysis | null | undefined, heightCm: number): ComponentResult {
  const poseFlags = qcPose(photo)
  const raw = measure(photo, heightCm)
  const values = raw && rawValues(raw, heightCm)
  const rows = COMPONENTS.map((component): BodyComponentRow => {
    const { id, name, tier, group, unit } = component
    const calibration = CALIBRATION[id]
    let value = values?.[id] ?? null
    if (value !== null && calibration) value = calibration.a + calibration.b * value
    // Comes after the calibration, so a correction that yields NaN ends as null too.
    if (!isNum(value)) value = null
    const flags = flagsOf(component, value !== null, poseFlags)
    // The fallback 0 is never shown: `ls` is used for `us_ls` alone, and that has a value only
    // when `ls` is above 0.
    const extras = value === null ? [] : extrasOf(component, value, heightCm, raw?.ls ?? 0)
    // A missing value outranks its flags, which then include `NO_VALUE`. Any flag, even an `err`,
    // gives just `warn` and keeps the value; the body fit drops such rows by severity.
    const status = value === null ? 'na' : flags.length ? 'warn' : 'ok'
    return { id, name, tier, group, unit, value, extras, flags, status }
  })
  return { engine: VERSION, heightCm, scaleCmPerPx: raw?.s ?? null, poseFlags, rows }
}
