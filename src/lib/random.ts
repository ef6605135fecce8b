/** A stream of numbers strictly between 0 and 1, or from 0 up to 1, as its maker says. */
export type Random = () => number

/**
 * Linear congruential stream (Numerical Recipes constants), strictly between 0 and 1.
 * Reference samples are drawn from it, so its numbers must never change.
 */
export function lcg(seed: number): Random {
  let state = seed >>> 0
  return () => {
    // The product stays below 2^53, so doubles hold it exactly.
    state = (state * 1664525 + 1013904223) % 4294967296
    return (state + 0.5) / 4294967296
  }
}

/** Mulberry32, from 0 up to (not including) 1. The seed is used as it is, 0 included. */
export function mulberry32(seed: number): Random {
  let state = seed >>> 0
  return () => {
    state = (state + 0x6d2b79f5) >>> 0
    let t = state
    t = Math.imul(t ^ (t >>> 15), t | 1)
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61)
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296
  }
}

/** A number from `low` up to (not including) `high`. */
export const uniform = (low: number, high: number, random: Random = Math.random): number =>
  low + random() * (high - low)

/** The same items in uniformly random order (Fisher-Yates). */
export function shuffled<T>(list: readonly T[], random: Random = Math.random): T[] {
  const mixed = [...list]
  for (let i = mixed.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1))
    ;[mixed[i], mixed[j]] = [mixed[j]!, mixed[i]!]
  }
  return mixed
}

/** 32-bit FNV-1a over the UTF-16 units of a text. */
export function fnv1a(text: string): number {
  let hash = 0x811c9dc5
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193)
  return hash >>> 0
}
