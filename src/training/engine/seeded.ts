import { mulberry32, type Random } from '../../lib/random.ts'

/** The stream of a session or of its stimuli. Seed 0 counts as 1. */
export const seeded = (seed: number): Random => mulberry32(seed >>> 0 || 1)

/** One entry of a list, all with the same chance. Takes one number of the stream. */
export const pick = <T>(random: Random, list: readonly T[]): T => list[Math.floor(random() * list.length)]!
