/** The three levels of every programme, in order. Each programme has its own names for them. */
export const LEVEL_ORDER = ['beginner', 'intermediate', 'advanced'] as const
export type LevelKey = (typeof LEVEL_ORDER)[number]

/** Place of a level in the order; 0 for anything that is no level. */
export const levelIndex = (level?: unknown): number => Math.max(0, LEVEL_ORDER.indexOf(level as LevelKey))

export const levelOf = (record: { level?: unknown } | null | undefined): LevelKey =>
  LEVEL_ORDER[levelIndex(record?.level)]!

/** The level after this one; null after the last. A missing level counts as the first. */
export const nextLevel = (level?: LevelKey | null): LevelKey | null =>
  LEVEL_ORDER[levelIndex(level) + 1] ?? null
