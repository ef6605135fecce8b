/** One prompt on the screen while the person moves. */
export interface StimulusFrame {
  text: string
  /** A smaller line below. */
  sub?: string
  bg?: string
  color?: string
  /** Whether the text is large. */
  big?: boolean
  /** Whether a frame is drawn round the word; it changes the rule. */
  frame?: boolean
  speak?: string
  /** What a word that stands alone is about, for its translation. */
  subject?: string
  /** How long it stands, in milliseconds. */
  ms: number
  /** What follows before the next prompt. */
  then?: { text: string; ms: number }
}

/** Prompts without end, one after the other. */
export interface LiveStimulus {
  kind: 'live'
  next(): StimulusFrame
}
