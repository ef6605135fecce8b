export const CFG = {
  /** The least visibility at which a landmark counts as seen. */
  minVis: 0.5,
  /** What a stored photo has to meet; the live camera is stricter. */
  qc: {
    /** Silhouette within the image, as shares of its height and width. */
    topMargin: 0.02,
    bottomMargin: 0.985,
    sideMargin: 0.01,
    /** Height of the silhouette: share of the image, and pixels. */
    minFill: 0.45,
    minPx: 500,
    /** Lean of the body, slope of the arms, inner angle of the elbows, degrees. */
    tiltDeg: 5,
    armDeg: 15,
    elbowDeg: 160,
    /** Ankle spacing as a share of the silhouette's height. */
    legSpacing: [0.03, 0.24],
  },
} as const

/** What a frame of the live camera has to meet before the shutter goes off by itself. */
export const LIVE = {
  /** Nose-to-floor span as a share of the standing height. */
  noseHeight: 0.935,
  topMargin: 0.05,
  sideMargin: 0.03,
  /** Share of the frame that the person fills, relative to the target, and its ceiling. */
  fill: [0.88, 1.15],
  maxFill: 0.93,
  /** Distance of the hips from the middle of the frame. */
  offCentre: 0.12,
  tiltDeg: 5,
  /** Depth difference of the shoulders relative to their distance. */
  turn: 0.5,
  wristVis: 0.6,
  armDeg: 12,
  elbowDeg: 165,
  /** Foot spacing as a share of the nose-to-floor span. */
  legSpacing: [0.04, 0.24],
} as const
