import type { SlotPattern } from './patterns.ts'

/** Main lifts come first and keep their exercise; secondary and accessory ones change. */
export type Role = 'main' | 'sec' | 'acc'
export const ROLE_FA: Record<Role, string> = { main: 'اصلی', sec: 'کمکی', acc: 'تکمیلی' }

interface Template {
  fa: string
  body: 'full' | 'upper' | 'lower'
  /** What the session trains, the most important first. */
  slots: readonly (readonly [SlotPattern, Role])[]
}

// biome-ignore format: the slots of a template in one line
const ROWS = {
  FB_A: {
    fa: 'کل بدن (الف)',
    body: 'full',
    slots: [['squat', 'main'], ['h_push', 'main'], ['h_pull', 'main'], ['hinge', 'sec'], ['v_push', 'sec'], ['core_ae', 'acc'], ['lat_raise', 'acc'], ['biceps', 'acc'], ['triceps', 'acc'], ['calf', 'acc']],
  },
  FB_B: {
    fa: 'کل بدن (ب)',
    body: 'full',
    slots: [['hinge', 'main'], ['v_pull', 'main'], ['incl_push', 'main'], ['lunge', 'sec'], ['h_pull', 'sec'], ['core_ar', 'acc'], ['rear', 'acc'], ['knee_flex', 'acc'], ['triceps', 'acc'], ['biceps', 'acc']],
  },
  FB_C: {
    fa: 'کل بدن (ج)',
    body: 'full',
    slots: [['squat', 'main'], ['h_push', 'main'], ['v_pull', 'sec'], ['glute', 'sec'], ['h_pull', 'sec'], ['fly', 'acc'], ['lat_raise', 'acc'], ['knee_ext', 'acc'], ['core_rot', 'acc'], ['calf', 'acc']],
  },
  UP_A: {
    fa: 'بالاتنه (الف)',
    body: 'upper',
    slots: [['h_push', 'main'], ['h_pull', 'main'], ['v_push', 'sec'], ['v_pull', 'sec'], ['lat_raise', 'acc'], ['biceps', 'acc'], ['triceps', 'acc'], ['rear', 'acc'], ['fly', 'acc']],
  },
  LO_A: {
    fa: 'پایین‌تنه (الف)',
    body: 'lower',
    slots: [['squat', 'main'], ['hinge', 'sec'], ['lunge', 'sec'], ['knee_flex', 'acc'], ['calf', 'acc'], ['core_ae', 'acc'], ['knee_ext', 'acc']],
  },
  UP_B: {
    fa: 'بالاتنه (ب)',
    body: 'upper',
    slots: [['v_pull', 'main'], ['incl_push', 'main'], ['h_pull', 'sec'], ['v_push', 'sec'], ['fly', 'acc'], ['lat_raise', 'acc'], ['triceps', 'acc'], ['biceps', 'acc'], ['rear', 'acc']],
  },
  LO_B: {
    fa: 'پایین‌تنه (ب)',
    body: 'lower',
    slots: [['hinge', 'main'], ['squat', 'sec'], ['glute', 'sec'], ['knee_ext', 'acc'], ['knee_flex', 'acc'], ['calf', 'acc'], ['core_ar', 'acc']],
  },
  PUSH: {
    fa: 'فشاری (سینه، سرشانه، پشت‌بازو)',
    body: 'upper',
    slots: [['h_push', 'main'], ['v_push', 'main'], ['incl_push', 'sec'], ['dip', 'sec'], ['lat_raise', 'acc'], ['fly', 'acc'], ['triceps', 'acc']],
  },
  PULL: {
    fa: 'کششی (پشت، جلوبازو)',
    body: 'upper',
    slots: [['v_pull', 'main'], ['h_pull', 'main'], ['h_pull', 'sec'], ['rear', 'acc'], ['biceps', 'acc'], ['biceps', 'acc'], ['carry', 'acc'], ['core_ar', 'acc']],
  },
  LEGS: {
    fa: 'پا و میان‌تنه',
    body: 'lower',
    slots: [['squat', 'main'], ['hinge', 'main'], ['lunge', 'sec'], ['knee_flex', 'acc'], ['knee_ext', 'acc'], ['calf', 'acc'], ['core_ae', 'acc']],
  },
} as const satisfies Record<string, Template>

export type TemplateId = keyof typeof ROWS
export const TPL: Record<TemplateId, Template> = ROWS
