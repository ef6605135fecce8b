import { act } from '../../frame/actions.ts'
import { install, type Ops, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import type { Markup } from '../../lib/html.ts'
import type { Json } from '../../lib/record.ts'
import type { BirthPart } from '../../person/birth/birth-selects.ts'
import type { LevelKey } from '../engine/levels.ts'
import type { ProgrammeRecord } from '../engine/programme-engine.ts'
import type { Player, Programme, ProgrammeKey, ProgrammeState } from './programme.ts'
import type { PersonalIntake } from './record/personal-answers.ts'
import type { Players, StepOf } from './session/player-state.ts'
import type { Runtime } from './timers.ts'

/** What the frame installs for every programme, without the prefix: `OpenDay` is `ops.tpOpenDay`, `ops.gyOpenDay` … */
export interface Glue<R extends Player = Player> {
  RT: Runtime
  // record
  Load(key: string): Json | null
  /** False when the store refuses it. */
  Save(key: string, value: unknown): boolean
  /** The record as it is now, whoever changed it last; null before the first intake. */
  Prog(): ProgrammeRecord | null
  SaveProg(): boolean
  Now(): string
  // texts
  Esc(value: unknown): string
  Num(typed: unknown): number | null
  N(value: number | null | undefined): string
  Clock(seconds: number | null | undefined): string
  // voice, sound, demo box
  Speak(text: string): void
  Beep(): void
  Gender(): string
  DemoHTML(id: string, small?: boolean): Markup
  MountDemo(id: string, exercise: string, variant?: string | number): void
  // intake and safety
  Welcome(): Markup
  StartIntake(): void
  Prefill(): PersonalIntake
  D(): PersonalIntake | null
  Birth(part: BirthPart, value: unknown): void
  FinishIntake(): void
  Safety(): Markup
  ConfirmSafety(): void
  // the month
  Home(): Markup
  PlanCardHTML(record: ProgrammeRecord, open?: boolean): Markup | null
  OpenDay(day: number): void
  Day(): Markup
  MarkDay(day: number, done: boolean): void
  // the session
  BuildSteps(session: R['S']): StepOf<R>[]
  StartPlay(day: number): void
  Cur(): StepOf<R>
  Play(): Markup
  PlayMount(): void
  Begin(): void
  Next(): void
  SkipItem(hurts?: boolean): void
  Exit(): void
  Post(): Markup
  SavePost(): void
  Stop(): Markup
  Resume(): void
  LeaveStop(): void
  // tests and levels
  Test(): Markup
  TestMount(): void
  TestStep(by: 1 | -1): void
  TestResult(): Markup
  TestDone(): void
  CheckUnlock(): void
  UnlockScreen(): Markup
  RepeatWeeks(): void
  LevelIntro(): Markup
  StartNextLevel(): void
  StartCycle(): void
  Records(): Markup
}

/** The same for what the shell calls too; it does so before the sections are there as well. */
export interface ShellGlue {
  Go(screen: string): void
  /** Stops what the programme's screens have started. */
  Clear(): void
  Mount(): void
  RenderScreen(): Markup
  /** Question pages of the shared intake. */
  Intake(): Markup
}

type Named<K extends ProgrammeKey, G> = { [N in keyof G & string as `${K}${N}`]: G[N] }

/** What is not declared elsewhere: `screens.ts` names the operations that draw, the intake its own. */
type Ours<K extends ProgrammeKey> = Glue<Players[K]> & Partial<Pick<ShellGlue, 'Go' | 'Clear'>>

declare module '../../frame/ops.ts' {
  interface Ops
    extends Named<'tp', Ours<'tp'>>,
      Named<'gy', Ours<'gy'>>,
      Named<'cx', Ours<'cx'>>,
      Named<'ab', Ours<'ab'>> {}
}

declare module '../../frame/state.ts' {
  interface State
    extends Named<'tp', Partial<ProgrammeState<Players['tp']>>>,
      Named<'gy', Partial<ProgrammeState<Players['gy']>>>,
      Named<'cx', Partial<ProgrammeState<Players['cx']>>>,
      Named<'ab', Partial<ProgrammeState<Players['ab']>>> {
    /** Level whose finished calendar is shown. */
    lvPast?: LevelKey | null
  }
}

type Whose = Pick<Programme, 'key'>
type AllGlue = Glue & ShellGlue

/** An operation of a programme as it is installed now: `own(home, 'Go')('tp-home')`. */
export const own = <N extends keyof AllGlue>({ key }: Whose, name: N): AllGlue[N] =>
  ops[`${key}${name}` as keyof Ops] as unknown as AllGlue[N]

type Args<F> = F extends (...args: infer A) => unknown ? A : never

/** The attribute of a control that runs one of them when it is clicked. */
export const ownAct = <N extends keyof AllGlue>({ key }: Whose, name: N, ...args: Args<AllGlue[N]>): Markup =>
  (act as (operation: string, ...args: unknown[]) => Markup)(`${key}${name}`, ...args)

export const goTo = (programme: Whose, screen: string): void =>
  own(programme, 'Go')(`${programme.key}-${screen}`)
export const actGoTo = (programme: Whose, screen: string): Markup =>
  ownAct(programme, 'Go', `${programme.key}-${screen}`)

/** What the page keeps for a programme: `field(home, 'Toast')` is `state.tpToast`. */
export const field = <F extends keyof ProgrammeState>(
  { key }: Whose,
  name: F,
): ProgrammeState[F] | undefined => (state as unknown as Record<string, ProgrammeState[F]>)[`${key}${name}`]

export function keep({ key }: Whose, fields: Partial<ProgrammeState>): void {
  const named = Object.entries(fields).map(([name, value]) => [`${key}${name}`, value])
  Object.assign(state, Object.fromEntries(named))
}

/** Installs operations under the names of a programme. */
export function installOwn({ key }: Whose, operations: Partial<AllGlue>): void {
  const named = Object.entries(operations).map(([name, operation]) => [`${key}${name}`, operation])
  install(Object.fromEntries(named) as Partial<Ops>)
}
