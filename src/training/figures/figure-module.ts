import { type Clothes, person } from '../../look/figures/person.ts'
import {
  type Anchor,
  type Joints,
  type Point,
  type Pose,
  solve,
  type View,
} from '../../look/figures/skeleton.ts'
import { course, markupOf, type Stroke, svgNumber } from '../../look/figures/strokes.ts'
import { wantsStillness } from '../../look/stillness.ts'
import type { Animation, Library } from './animation.ts'
import { held, isBehind } from './held-items.ts'
import { type SceneryTable, sceneryOf } from './scenery.ts'
import { type Fit, fitInto, HEIGHT, type Stage, WIDTH } from './stage.ts'
import { type Keyframe, loopLength, poseAt, smooth } from './timeline.ts'

/** A library of animated exercises, with everything in which one programme's figures differ from another's. */
export interface FigureDescription<Props extends object> {
  version: string
  /** Class of the group that moves. */
  name: string
  clothes: Clothes
  stage: Stage
  scenery: SceneryTable<Props>
  library: Library<Props>
  /** What is shown beside the exercises. */
  others?: Library<Props>
  /** Pelvis of a pose that names none; without it such a pose is set on the ground. */
  pelvis?: Point
  /** Key of the animation of an exercise in a phase of the programme, where phases differ. */
  key?(id: string, phase: number): string
}

/** Milliseconds between two pictures. */
const PACE = 33
const GROUND_COLOUR = '#9FB3CF'

/** What is worked out at the first picture of an animation. */
interface Prepared {
  frames: readonly Keyframe[]
  length: number
  scenery: string
  fit: Fit
}

/** Draws again and again while the element can be seen; gives what ends it. */
function loop(element: Element, draw: (time: number) => void): () => void {
  let start: number | undefined
  let last = Number.NEGATIVE_INFINITY
  let request = 0
  const tick = (now: number) => {
    if (!element.isConnected) return stop()
    start ??= now
    if (now - last > PACE) {
      last = now
      draw(now - start)
    }
    request = requestAnimationFrame(tick)
  }
  const watch = new IntersectionObserver(changes => {
    cancelAnimationFrame(request)
    if (changes.at(-1)!.isIntersecting) request = requestAnimationFrame(tick)
  })
  const stop = () => {
    watch.disconnect()
    cancelAnimationFrame(request)
  }
  watch.observe(element)
  return stop
}

export function figureModule<Props extends object>(description: FigureDescription<Props>) {
  const { version, name, clothes, stage, library, others = {}, pelvis, key = id => id } = description
  const prepared = new WeakMap<Animation<Props>, Prepared>()
  const running = new Map<Element, () => void>()

  const jointsOf = (pose: Pose, view: View, anchor?: Anchor): Joints =>
    solve(pelvis ? { p: pelvis, ...pose } : pose, view, anchor)

  const find = (id: string, phase = 1): Animation<Props> | null => {
    const found = key(id, phase || 1)
    return [library, others].find(each => Object.hasOwn(each, found))?.[found] ?? null
  }

  function prepare(animation: Animation<Props>): Prepared {
    const ready = prepared.get(animation)
    if (ready) return ready
    const { view, anchor, steady } = animation
    const frames = smooth(animation.frames, view)
    const length = loopLength(frames)
    const scenery = sceneryOf(description.scenery, animation.props ?? [])
    const moments = Array.from({ length: 25 }, (_, i) =>
      jointsOf(poseAt(frames, (length * i) / 24, steady), view, anchor),
    )
    const made = {
      frames,
      length,
      scenery: scenery.map(({ drawing }) => drawing).join(''),
      fit: fitInto(stage, moments, scenery),
    }
    prepared.set(animation, made)
    return made
  }

  /** The figure with what it holds, at a time of its loop. */
  function figure(animation: Animation<Props>, time: number, gender?: string): Stroke[] {
    const { view, anchor, steady, eq = [] } = animation
    const joints = jointsOf(poseAt(prepare(animation).frames, time, steady), view, anchor)
    const drawn = (behind: boolean) =>
      eq.filter(item => isBehind(item) === behind).flatMap(item => held(item, joints, view))
    return [
      ...drawn(true),
      ...person(joints, view, clothes, { ...animation, girl: gender === 'girl' }),
      ...drawn(false),
    ]
  }

  function picture(animation: Animation<Props>, figures: string): string {
    const { scenery, fit } = prepare(animation)
    const { ground, edge } = stage
    const line = animation.above
      ? ''
      : `<path d="M${edge} ${ground + 0.5}H${WIDTH - edge}" stroke="${GROUND_COLOUR}" stroke-width="1.6" stroke-dasharray="5 4"/>`
    const place = `translate(${svgNumber(fit.x)} ${ground}) scale(${fit.scale.toFixed(3)})`
    return `<svg viewBox="0 0 ${WIDTH} ${HEIGHT}" width="100%" height="100%" display="block" role="img" aria-hidden="true" fill="none" stroke-linecap="round" stroke-linejoin="round">${line}<g class="${name}" transform="${place}">${scenery}<g>${figures}</g></g></svg>`
  }

  /** For people who asked for less motion: the middle of the movement, and faintly where it differs most from it. */
  function still(animation: Animation<Props>, gender?: string): string {
    const { frames, length } = prepare(animation)
    const middle = jointsOf(poseAt(frames, length / 2), animation.view, animation.anchor)
    let [farthest, time, widest] = [0, 0, 0]
    for (const [pose, ms] of frames) {
      const distance = apart(middle, jointsOf(pose, animation.view, animation.anchor))
      if (distance > widest) [farthest, widest] = [time, distance]
      time += ms
    }
    const [then, now] = [farthest, length / 2].map(moment => markupOf(figure(animation, moment, gender)))
    return `<g opacity=".3">${then}</g>${now}`
  }

  function unmount(element?: Element | null): void {
    for (const [mounted, stop] of running) {
      if (element && mounted !== element) continue
      stop()
      running.delete(mounted)
    }
  }

  return {
    VERSION: version,
    /** Shows an exercise in an element; false when there is no figure for it. */
    mount(element: Element | null | undefined, id: string, gender?: string, phase?: number): boolean {
      if (!element) return false
      unmount(element)
      const animation = find(id, phase)
      if (!animation) {
        element.replaceChildren()
        return false
      }
      if (wantsStillness()) {
        element.innerHTML = picture(animation, still(animation, gender))
        return true
      }
      element.innerHTML = picture(animation, markupOf(figure(animation, 0, gender)))
      const lines = element.querySelector(`.${name} > g`)!.children
      const draw = (time: number) => {
        for (const [i, stroke] of figure(animation, time, gender).entries())
          lines[i]!.setAttribute('d', course(stroke))
      }
      running.set(element, loop(element, draw))
      return true
    },
    /** Ends the movement in an element, or everywhere; the last picture stays. */
    unmount,
    has: (id: string): boolean => find(id) !== null,
    /** The picture at a share of the loop. */
    frameSVG(id: string, share = 0, gender?: string, phase?: number): string | null {
      const animation = find(id, phase)
      return (
        animation &&
        picture(animation, markupOf(figure(animation, share * prepare(animation).length, gender)))
      )
    },
    /** Of the exercises. */
    ids: (): string[] => Object.keys(library),
    _solve: jointsOf,
    _animFor: find,
  }
}

/** How far apart the moving parts of two moments are. */
function apart(a: Joints, b: Joints): number {
  const ends = ({ head, pel, an, af, ln, lf }: Joints) => [head, pel, an.w, af.w, ln.a, lf.a]
  const other = ends(b)
  return ends(a).reduce((sum, [x, y], i) => sum + Math.hypot(x - other[i]![0], y - other[i]![1]), 0)
}
