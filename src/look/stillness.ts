/** Whether the person asked their device for less motion: clips then wait for a tap, and nothing moves by itself. */
export const wantsStillness = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches
