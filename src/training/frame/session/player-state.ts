import type { Child, Markup } from '../../../lib/html.ts'
import type { PageLink } from '../../../look/page/inner-page.ts'
import type { ProgrammeSession } from '../../engine/programme-engine.ts'

/** Answers of the form at the end of a session. Who draws a control also decides what it writes. */
export interface Answers {
  /** 0 to 10; each programme uses one of the two names. */
  effort?: number
  srpe?: number
  brainRpe?: number
  brain?: 'easy' | 'ok' | 'hard'
  painOpen?: boolean
  /** Regions, or a score from 0 to 10. */
  pain?: string[] | number | null
  regions?: string[]
  /** Things remembered at the end. */
  recall?: number
  formBreak?: string[]
}

/** One step of a running session. Programmes have steps of their own, told apart by their kinds. */
export interface Step {
  /** `rest`, `post` (the form), or a kind of the programme's own. */
  kind: string
  /** What part of the session it belongs to. */
  sec?: string
  /** Seconds of a rest. */
  sec2?: number
}

/** A running session; programmes add fields of their own. */
export interface Player<S extends ProgrammeSession = ProgrammeSession, T extends Step = Step> {
  S: S
  steps: T[]
  i: number
  /** `ready` before the start; then `count`, `active` and whatever the programme's turns name. */
  phase: string
  /** Whole seconds left. */
  remain: number
  /** Side of an exercise that is done on both. */
  side: number
  /** Finished repetitions of a hold. */
  rep: number
  /** `startedAt` of the record that the session belongs to. */
  of: string
  /** Milliseconds; when the session began, and up to when `remain` is counted. */
  startedAt: number
  countedAt: number | null
  ans: Answers
  /** Step that was drawn last. */
  drawn?: number
  /** False once the session was ended early. */
  complete: boolean
}

/** The player of each programme by its key; every programme adds its own. */
// biome-ignore lint/suspicious/noEmptyInterface: the programmes fill it
export interface Players {}

export type StepOf<R extends Player> = R['steps'][number]
/** Where a programme's kinds are not known, a rest is any step. */
export type RestOf<R extends Player> = string extends StepOf<R>['kind']
  ? StepOf<R>
  : Extract<StepOf<R>, { kind: 'rest' }>
/** All that the programme draws itself. */
export type OwnStepOf<R extends Player> = Exclude<StepOf<R>, { kind: 'rest' | 'post' }>

/** Whether nothing is left of a session but the last step, which records it. */
export const isOver = (player: Pick<Player, 'steps' | 'i'> | null | undefined): boolean =>
  !!player && player.i === player.steps.length - 1

/** What a start, or a clock at 0, leads to. Without a phase the next step follows. */
export interface Turn {
  phase?: string
  remain?: number
  beep?: true
  say?: string
}

/** A step as it is drawn. The frame adds head, progress, stop button and the way out. */
export interface StepPage {
  /** Further classes of the page. */
  cls?: string
  title: string
  /** The exercise; `exerciseCard` draws it. */
  card?: Child
  /** The running clock. Its number is written anew each second, as minutes and seconds where asked for. */
  clock?: { caption: string; minutes?: boolean; beside?: Child }
  /** Main button: beside the clock while one runs, else at the foot of the page. */
  primary?: { label: string; action: Markup; disabled?: boolean }
  /** Stays below the exercise. */
  more?: Child
  /** Leaves the exercise out because it hurts. */
  hurts?: PageLink
  links?: readonly (PageLink | false | null | undefined)[]
  /** No exercise, so nothing to feel unwell at: `quiet` keeps the head of the session, `last` has left it. */
  rank?: 'quiet' | 'last'
}

/** For lists that hold each exercise once. */
export function addOnce<T>(list: T[], exercise: T): void {
  if (!list.includes(exercise)) list.push(exercise)
}
