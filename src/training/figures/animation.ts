import type { HeldItem } from './held-items.ts'
import type { Anchor, View } from './skeleton.ts'
import type { Keyframe } from './timeline.ts'

/** How an exercise is shown: key poses that follow each other in a loop, and what belongs to them. */
export interface Animation<Props> {
  view: View
  anchor?: Anchor
  /** Seen from the side, but with the face turned to whoever looks on. */
  facing?: boolean
  props?: readonly Props[]
  /** What is held; the props stand still, this goes with the body. */
  eq?: readonly HeldItem[]
  frames: readonly Keyframe[]
  /** Goes on at one speed, as a wheel does; else every key pose is a moment of rest. */
  steady?: boolean
}
export type Library<Props> = Readonly<Record<string, Animation<Props>>>
