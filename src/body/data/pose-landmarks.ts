/** Landmark numbers of the pose model. Left and right are the person's sides. */
export const P = {
  NOSE: 0,
  L_SH: 11,
  R_SH: 12,
  L_EL: 13,
  R_EL: 14,
  L_WR: 15,
  R_WR: 16,
  L_HIP: 23,
  R_HIP: 24,
  L_KNEE: 25,
  R_KNEE: 26,
  L_ANK: 27,
  R_ANK: 28,
  L_HEEL: 29,
  R_HEEL: 30,
  L_FOOT: 31,
  R_FOOT: 32,
} as const

/** Landmark numbers of the hand model: wrist, knuckles of index and little finger, tip of the middle finger. */
export const HND = { WRIST: 0, INDEX_MCP: 5, MIDDLE_TIP: 12, PINKY_MCP: 17 } as const
