import type { Anchor, View } from '../../look/figures/skeleton.ts'
import type { HeldItem } from './held-items.ts'
import type { Keyframe } from './timeline.ts'

/** How an exercise is shown: key poses that follow each other in a loop, and what belongs to them. */
export interface Animation<Props> {
  view: View
  anchor?: Anchor
  /** Seen from the side, but with the face turned to whoever looks on. */
  facing?: boolean
  /** Whether the near arm passes behind the head; so it does from the front, but not from the side. */
  armBehind?: boolean
  /** Seen from above, by somebody who looks down on a mat, or on the back of who lies there. */
  above?: boolean
  away?: boolean
  eyesShut?: boolean
  props?: readonly Props[]
  /** What is held; the props stand still, this goes with the body. */
  eq?: readonly HeldItem[]
  frames: readonly Keyframe[]
  /** Goes on at one speed, as a wheel does; else every key pose is a moment of rest. */
  steady?: boolean
}
export type Library<Props> = Readonly<Record<string, Animation<Props>>>
