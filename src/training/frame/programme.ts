import type { Ops } from '../../frame/ops.ts'
import type { Child, Markup } from '../../lib/html.ts'
import type { Json } from '../../lib/record.ts'
import type { IntroKey } from '../../look/clips/intro.ts'
import type { PageOptions } from '../../look/page/inner-page.ts'
import type { LevelKey } from '../engine/levels.ts'
import type { DayKind, ProgrammeEngine, ProgrammeRecord, UnlockVerdict } from '../engine/programme-engine.ts'
import type { LiveStimulus } from '../engine/stimulus.ts'
import type { TestPage, TestState } from './levels/test-state.ts'
import type { PersonalIntake, ProgrammeBirth } from './record/personal-answers.ts'
import type {
  Answers,
  OwnStepOf,
  Player,
  RestOf,
  Step,
  StepOf,
  StepPage,
  Turn,
} from './session/player-state.ts'

/**
 * A training programme as its frame needs it: `addProgramme({ key: 'tp', … })` in the programme's own folder.
 *
 * The frame draws every screen that all programmes have (welcome, safety, month, day, session, rating, tests, end of a
 * level, records, stop) and installs what all of them do under the programme's own names: `OpenDay` of `glue.ts` is
 * there as tpOpenDay, gyOpenDay, cxOpenDay and abOpenDay. A description holds only what differs: texts, tables, the
 * order of blocks, and the few rules that are the programme's own.
 *
 * What comes for free: the stored record, also when the store refuses it or the account replaces it; the way in and
 * out by the state of the record; stopping timers, figure and voice when a screen is left; a clock that is right after
 * a locked phone, and a session that goes on after the phone has closed the page; the steps of a session with rests,
 * sides, skips, early end and stop; the test wizard; levels and cycles; the calendar of earlier levels.
 *
 * A screen of its own goes into `screens` (`sport` draws tp-sport). Operations that only one programme has are
 * installed by its own modules. An operation of the frame can be replaced there too, after `addProgramme`.
 *
 * The order to write one in: keys and engine; intake and safety; home and day; play and form; test, levels, records.
 * Whoever would need to ask for the key inside the frame adds a field here instead.
 */
export interface Programme<P extends ProgrammeRecord = ProgrammeRecord, R extends Player = Player> {
  key: ProgrammeKey
  /** Line above the titles of its screens. */
  name: string
  /** What its intro clip and the activity capture call it. */
  media: IntroKey
  keys: { intake: string; progress: string }
  engine: ProgrammeEngine<P>
  /** A stored value as a record that every screen can read; null when it is none. */
  accept(found: Json): P | null
  /** Where welcome, month, records and stop screen lead. */
  out: { label: string; screen: 'home' | 'gy-hub' }
  /** What comes before the level in the line of the hub. */
  about?(record: P): string
  screens?: Record<string, () => Markup>
  demo: Demo<P>
  sound: Sound
  welcome: { brand: string; title: string; notes: readonly [string, string] }
  /** Head of the plan card, and what stands below its rules; `lines` in their place when they carry markup. */
  plan(summary: ReturnType<ProgrammeEngine<P>['planSummary']>): {
    heading: string
    lines?: readonly Markup[]
    more?: Child
  }
  intake: IntakeRules<P>
  safety: SafetyRules<P>
  home: HomeRules<P>
  /** Forgets what was chosen on the screen of another day. */
  opened?(): void
  day(session: R['S'], record: P): Partial<PageOptions>
  /** After a day was closed by hand: the message for the month's screen. */
  marked?(record: P, day: number, done: boolean, now: string): string | null
  play: PlayRules<P, R>
  form: FormRules<P, R>
  stop: StopRules<P>
  test: TestRules<P>
  levels: LevelRules<P>
  records: RecordsRules<P>
}

export const PROGRAMME_KEYS = ['tp', 'gy', 'cx', 'ab'] as const
export type ProgrammeKey = (typeof PROGRAMME_KEYS)[number]

export interface Demo<P> {
  /** Address of the clip of an exercise; '' when there is none. */
  clip(exercise: string, variant?: string | number): string
  /** Draws an exercise without a clip. */
  figures: 'TPMotion' | 'GymMotion' | 'CorrectiveMotion' | 'CoreMotion'
  /** The sex that the record or the intake tells. */
  sex(record: P | null): string | null | undefined
}

export interface Sound {
  /** Speed of the voice; the platform's own unless given. */
  rate?: number
  /** Milliseconds that the phone vibrates with a beep. */
  vibrate: number
  /** Said when a rest has three seconds left. */
  restSoon?: string
}

export interface IntakeRules<P> {
  /** The answers that an intake begins with. */
  prefill(): PersonalIntake
  /** Name of the event for the data center. */
  event: string
  /** What is stored of the answers. The birth date is taken out already. */
  trim(answers: Json): Json
  /** A new record; unless given, the one that the engine makes. */
  begin?(intake: Json, old: P | null, now: string): P
  /** What somebody keeps who has trained before, beside days, tests, sessions and levels. */
  carry: readonly (keyof P & string)[]
  /** Completes a record that took over an earlier one. */
  settle?(record: P, old: P): void
  /** Places somebody who has not trained yet. */
  place?(record: P, intake: Json, now: string): void
}

/** A box that has to be ticked before the programme opens. */
export interface SafetyTick {
  /** Closes the id of its box: Clr gives tpClr. */
  id: 'Clr' | 'Guard' | 'Sup'
  /** What it sets in the `safety` of the record. */
  sets: string
  /** Told when it is missing. */
  missing: string
}

export interface SafetyRules<P> {
  /** For people whom the programme is not made for: all that the screen shows. */
  unfit(record: P): Partial<PageOptions> | null
  title: string
  /** Warnings, boxes (`safetyBox`) and start level, in their order. */
  body(record: P): Child[]
  /** In the order in which missing ones are told. */
  ticks: readonly SafetyTick[]
  /** Keeps the ticks also while the programme stays closed. */
  savesTicks?: true
  /** The programme opens. */
  confirmed?(record: P): void
}

/** What a kind of day is called on the month's screen. */
export interface DayWords {
  /** On its tile; a training day shows it until it is done. */
  mark: string
  /** On its button: «روز ۴ • استراحت». A training day has none. */
  word?: string
  /** Below the calendar. */
  legend?: string
}

export interface HomeRules<P> {
  title: string
  /** Above the title, in place of the programme's name: what it is for. */
  eyebrow?(record: P): Child
  /** Between the levels and the calendar, in their order. */
  blocks: readonly ('message' | 'notice' | 'plan' | ((record: P) => Child))[]
  kinds: Partial<Record<DayKind, DayWords>>
  /** On the tile of the training day that is due. */
  dueMark?: string
  /** Name of the records, where the results of a finished level stand. */
  records: string
  /** Shows the way there beside the button of the day as well. */
  recordsBeside?: true
  /** Button of the check at the end of a level. */
  check(next: string | null): string
  /** How much one should move in a week. */
  advice(age: number): string
  edit: string
}

export interface PlayRules<P, R extends Player> {
  /** What the person chose on the day's screen, for `buildSession`. */
  options?(): object
  steps(session: R['S']): StepOf<R>[]
  /** Fields of its own that a new player begins with. */
  fresh?(): Omit<R, keyof Player> & Partial<Pick<Player, 'ans'>>
  /** Asked when somebody ends a session early. */
  question: string
  /** Any step but a rest and the form. `exercisePage` draws the usual one. */
  page(step: OwnStepOf<R>, player: R, record: P): StepPage
  /** The exercise that follows a rest, and the words around it. */
  rest(step: RestOf<R>, player: R): RestWords
  /** Exercise in the demo box of a step. */
  demo(step: StepOf<R>, player: R): { id: string; variant?: string | number } | null
  /** Whether the clock runs in the phase that a step is in. A rest always has one. */
  timed(step: OwnStepOf<R>, player: R): boolean
  /** What the start button of a step begins. */
  begin(step: OwnStepOf<R>, player: R): Turn
  /** What follows when the clock of a step is at 0, rests included. */
  turn(step: StepOf<R>, player: R): Turn
  /** A step was left: done, skipped, or skipped because it hurts. */
  left?(step: StepOf<R>, player: R, how: 'done' | 'skipped' | 'hurt'): void
  /** Whether moving on passes a step over; `skipped` is the one that was skipped just now. */
  passes?(step: StepOf<R>, player: R, skipped: StepOf<R> | null): boolean
  /** Tasks with prompts that change while the person moves. */
  live?: LiveRules<R>
}

export interface LiveRules<R extends Player> {
  /** Milliseconds before the first prompt. */
  delay: number
  /** The stream of a step in its present phase; null for none. */
  stream(step: OwnStepOf<R>, player: R, seed: number): LiveStimulus | null
}

export interface RestWords {
  /** Above the name of what follows. */
  next: string
  name?: string
  dose?: string
  /** Task that belongs to it. */
  more?: Child
  /** Under the seconds. */
  caption: string
  /** Beside the button that ends the rest. */
  extra?: Child
}

export interface FormRules<P, R extends Player> {
  /** The form is the last step of the session, not a screen of its own. */
  inPlayer?: true
  title?(player: R): string
  parts(player: R): Child[]
  /** Name under which the effort is kept. */
  effort: 'effort' | 'srpe'
  /** Records the session and tells what changed, and what to say when the store has taken it. */
  save(player: R, record: P, now: string): { changes: string; stored: string }
}

export interface StopRules<P> {
  warning: string
  closed: string
  confirm: string
  resume(record: P): void
  leave: string
  /** Leaving keeps the session that was interrupted. */
  keepsPlayer?: true
}

export interface TestRules<P> {
  /** Answers that a test day begins with. */
  fresh(day: number, record: P): Json
  /** The pages in their order; the result follows the last. */
  pages(test: TestState, record: P): TestPage[]
  /** Asked before the next page; false stays, after telling why. */
  mayLeave?(test: TestState): boolean
  /** How many steps the progress bar counts; the pages and the result unless given. */
  outOf?: number
  /** Opening the day again goes on where it was left. */
  resumes?: true
  event: string
  /** Scores and stores the answers; gives what the data center gets beside them. */
  score(test: TestState, record: P, now: string): Json
  result(test: TestState, record: P): Partial<PageOptions>
}

export interface LevelRules<P> {
  /** What the next level brings: title and text. */
  intro: Partial<Record<LevelKey, readonly (readonly [title: string, text: string])[]>>
  /** Below the intro. */
  introNotes(record: P, next: LevelKey): Child[]
  /** Whether people of this age may begin a level; all unless given. */
  allowed?(record: P, level: LevelKey): boolean
  /** On the tile of a level that is not for this age. */
  barred?: string
  /** On the tile of an earlier level that has no archive. */
  passed: string
  /** Keeps the verdict of the check in the record; unless given, `unlockedNext` for a next level. */
  keep?(record: P, open: boolean): void
  /** Whether the next level is unlocked; `unlockedNext` unless given. */
  unlocked?(record: P): boolean
  /** How much of the level was done, when it has been passed. */
  done?(verdict: UnlockVerdict): string
  /** What the check advises beside its reasons and notes. */
  advice?(verdict: UnlockVerdict): readonly string[]
  /** Title of the check after the last level, when it was done for the first time. */
  allDone?: string
  /** Told when no level follows. */
  goOn: string
  /** First day after «تکرار دو هفته پایانی». */
  again: 16 | 17
  /** Offers these weeks also when no level follows. */
  againAtEnd?: true
}

export interface RecordsRules<P extends ProgrammeRecord> {
  title: string
  /** Buttons for people without a record. */
  begin: string
  leave: string
  rows(record: P): readonly (readonly [label: string, value: Child])[]
  /** Between the rows and the levels. */
  more?(record: P): Child
  /** Results of the two test days of a level whose first test was taken. */
  tests(tests: P['tests'], current: boolean): Child
  /** Told below the name of an earlier level without tests. */
  untested?: string
}

/** Anything the frame keeps in `state` under the programme's own prefix: `Toast` is `state.tpToast`. */
export interface ProgrammeState<R extends Player = Player> {
  Prog: ProgrammeRecord | null
  /** Answers of the running intake. */
  Draft: PersonalIntake | null
  /** Calendar day that was opened. */
  DayNum: number
  Play: R | null
  T: TestState | null
  Unlock: UnlockVerdict | null
  /** Shown once on the month's screen. */
  Toast: string | null
}

export type { TestRun } from './levels/test-state.ts'
export type { Answers, Player, Step, StepPage, TestPage, TestState, Turn }

const programmes = new Map<ProgrammeKey, Programme>()

export const programmeOf = (key: ProgrammeKey): Programme => programmes.get(key)!
export const register = (programme: Programme): void => void programmes.set(programme.key, programme)

/** Handler of the birth selects, which the profile finds by its name. */
export const birthHandler = (key: ProgrammeKey): ProgrammeBirth & keyof Ops => `${key}Birth`
