import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { PageLink } from '../../../look/page/inner-page.ts'
import { own, ownAct } from '../glue.ts'
import { folded } from '../page.ts'
import type { Player, Programme, StepPage } from '../programme.ts'

/** A mental task that goes with an exercise. */
export interface MentalTask {
  mark?: string
  name: string
  /** 1 to 3. */
  level: number
  instruction: string
}

export interface Exercise {
  name: string
  dose: Child
  cue?: string | null
  note?: string | null
  tip?: string | null
  task?: MentalTask | null
  /** Prompts run in the box while the person moves. */
  live?: boolean
  /** Anything else that belongs to it. */
  more?: Child
}

/** How hard something is, in filled dots. */
export const dots = (filled: number, all: number, label: string): Markup =>
  html`<span class="tp-dots" role="img" aria-label="${label}">${'●'.repeat(filled)}${'○'.repeat(Math.max(0, all - filled))}</span>`

const levelDots = (level: number): Markup => dots(level, 3, `سطح ${persianDigits(level)}`)

export const taskBox = ({ mark = '🧠', name, level, instruction }: MentalTask): Markup =>
  html`<div class="tp-brain"><b>${mark} ${name} ${levelDots(level)}</b><p>${instruction}</p></div>`

/**
 * The card of an exercise. The dose can be read from afar; how to do it is folded away. During the exercise the task
 * stands above that, and gives its room to the prompts while they run.
 */
export function exerciseCard(programme: Programme, exercise: Exercise, phase: string): Markup {
  const { dose, cue, note, tip, task, live, more } = exercise
  const box = task && taskBox(task)
  const how =
    (cue || tip) &&
    folded('روش انجام حرکت', [
      cue && html`<p class="tp-cue">${cue}</p>`,
      tip && html`<p class="note">💡 ${tip}</p>`,
    ])
  const moving = phase !== 'ready'
  const prompts = live && moving
  return html`
    <div class="p2-card tp-card">
      ${own(programme, 'DemoHTML')(`${programme.key}Demo`)}
      <p class="tp-dose">${dose}</p>
      ${note && html`<p class="note">${note}</p>`}
      ${prompts && html`<div class="tp-stim" id="${programme.key}Stim" aria-live="polite">آماده…</div>`}
      ${prompts ? box && folded('روش انجام تکلیف شناختی', box) : box}
      ${more}
      ${how}
    </div>`
}

/** Under the seconds of an exercise that is done on one side after the other, or on both at once. */
export function sideCaption({ phase, side }: Player, oneByOne: boolean | undefined): string {
  if (phase === 'count') return 'آماده باشید'
  if (phase === 'switch') return 'تغییر سمت: سمت دوم'
  if (!oneByOne) return 'ثانیه'
  return side === 1 ? 'سمت اول' : 'سمت دوم'
}

export interface ExercisePageOptions {
  exercise: Exercise
  /** Under the seconds, while a clock runs. */
  clock?: StepPage['clock'] | null
  /** On the button before the start. */
  start?: string
  /** Below the button that ends an exercise without a clock. */
  count?: string | null
  /** Leaves the exercise out because it hurts. */
  hurts?: PageLink
  /** Puts an easier one in its place. */
  easier?: PageLink | null
  more?: Child
}

/** The usual step: a start button, then a clock that ends by itself or a button to say that it is done. */
export function exercisePage(programme: Programme, player: Player, options: ExercisePageOptions): StepPage {
  const { exercise, clock, start = 'شروع', count, hurts, easier, more } = options
  const { phase } = player
  const next = ownAct(programme, 'Next')
  const running = phase !== 'ready' && clock
  const primary = () => {
    if (phase === 'ready') return { label: start, action: ownAct(programme, 'Begin') }
    return clock ? { label: 'پایان / بعدی', action: next } : { label: 'انجام شد', action: next }
  }
  return {
    title: exercise.name,
    card: exerciseCard(programme, exercise, phase),
    ...(running ? { clock } : {}),
    ...(hurts ? { hurts } : {}),
    primary: primary(),
    more: [
      phase !== 'ready' && !clock && count && html`<p class="tp-count">${count}</p>`,
      easier &&
        html`<div class="tp-other"><button type="button" ${easier.action}>${easier.label}</button></div>`,
      more,
    ],
    links: [{ label: 'رد شدن از این حرکت ›', action: ownAct(programme, 'SkipItem') }],
  }
}
