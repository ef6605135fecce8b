import { act } from '../../../frame/actions.ts'
import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { markDay } from '../../engine/calendar.ts'
import { goTo, keep, own } from '../../frame/glue.ts'
import { type PlayRules, programmeOf, type StepPage } from '../../frame/programme.ts'
import {
  type ExercisePageOptions,
  exercisePage,
  sideCaption,
  taskBox,
} from '../../frame/session/exercise-card.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { secondsSince } from '../../frame/session/rating-form.ts'
import type { HomeRecord } from '../engine/progress-record.ts'
import type { SessionItem } from '../engine/session/items.ts'
import { createStimulus } from '../engine/stimulus.ts'
import type { HomePlayer, HomeStep } from './home-player.ts'
import { sessionSteps } from './session-steps.ts'

/** A session at home: exercises with mental tasks, and things to remember. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** How many things somebody remembered at the end. */
    tpRecall(count: number): void
    /** Ends a rest day or its active game. */
    tpFinishRest(): void
  }
}

const HOME = { key: 'tp' } as const

const ARROWS: Record<string, string | undefined> = { جلو: '↑', عقب: '↓', راست: '→', چپ: '←' }

/** Things to remember, made once for each step. */
function sequenceOf(it: SessionItem, player: HomePlayer): readonly string[] | null {
  if (player.memo === undefined) {
    const made =
      it.stim === 'pre' && it.challenge
        ? createStimulus(it.challenge, it.level ?? 1, Date.now() % 100_000)
        : null
    player.memo = made?.kind === 'pre' ? made.sequence.map(String) : null
  }
  return player.memo
}

const sequenceCard = (sequence: readonly string[]): Markup => html`
  <section class="p2-card">
    <p>به این ترتیب به خاطر بسپارید (از راست به چپ).</p>
    <ol class="tp-seq">${sequence.map(
      (element, i) =>
        html`<li>${ARROWS[element] && html`<span aria-hidden="true">${ARROWS[element]}</span>`}<b>${persianDigits(element)}</b><small>${persianDigits(i + 1)}</small></li>`,
    )}</ol>
  </section>`

const isTimed = ({ unit }: SessionItem) => unit === 'sec'
const runsByClock = (step: HomeStep) => step.kind === 'item' && isTimed(step.it)

const mentalTask = (it: SessionItem) =>
  it.challenge
    ? {
        mark: it.sportSwap ? '🎯' : '🧠',
        name: `${it.challengeName}${it.sportSwap ? ` • ${it.sportSwap}` : ''}`,
        level: it.level ?? 1,
        instruction: it.instruction,
      }
    : null

function itemPage(it: SessionItem, player: HomePlayer): StepPage {
  const before = player.phase === 'ready' ? sequenceOf(it, player) : null
  const options: ExercisePageOptions = {
    exercise: {
      name: it.name,
      dose: it.doseText,
      cue: it.cue,
      note: it.note,
      tip: it.tip,
      task: mentalTask(it),
      live: it.stim === 'live',
      more: !it.challenge && it.instruction !== it.cue && html`<p class="tp-brain">${it.instruction}</p>`,
    },
    clock: isTimed(it) ? { caption: sideCaption(player, it.per_side) } : null,
    count: it.challenge && `${persianDigits(it.responses)} پاسخ = ${it.doseText}`,
    more: before && sequenceCard(before),
    ...(before ? { start: 'به خاطر سپردم؛ شروع' } : {}),
  }
  return exercisePage(programmeOf('tp'), player, options)
}

function recallPage({ S, ans }: HomePlayer): StepPage {
  const { k = 3, text } = S.recall!
  const counts = Array.from({ length: k + 1 }, (_, count) => count)
  return {
    title: 'تمرین حافظه',
    card: html`
      <section class="p2-card">
        <p class="tp-recall">${text}</p>
        <h2 class="pe-question">تعداد موارد به‌خاطرآورده</h2>
        ${choiceChips(
          counts.map(count => ({
            label: persianDigits(count),
            on: ans.recall === count,
            action: act('tpRecall', count),
          })),
        )}
      </section>`,
    primary: { label: 'ادامه', action: act('tpNext'), disabled: ans.recall === undefined },
    rank: 'quiet',
  }
}

export const PLAY: PlayRules<HomeRecord, HomePlayer> = {
  steps: sessionSteps,
  fresh: () => ({ ans: { pain: [] } }),
  question: 'آیا جلسه را زودتر به پایان می‌رسانید؟ برای ثبت، به چند پرسش کوتاه پاسخ دهید.',

  page(step, player) {
    if (step.kind === 'recall') return recallPage(player)
    if (step.kind === 'item') return itemPage(step.it, player)
    return {
      title: player.S.kind === 'aerobic' ? 'جلسه هوازی به پایان رسید.' : 'روز استراحت ثبت شد.',
      primary: { label: 'بازگشت به برنامه', action: act('tpFinishRest') },
      rank: 'last',
    }
  },

  rest({ next, roundBreak }, { S }) {
    const round = S.format === 'paired' ? 'استراحت • جفت یا نوبت بعد' : 'استراحت • دور بعد'
    const task = mentalTask(next)
    return {
      next: 'حرکت بعدی',
      name: next.name,
      dose: next.doseText,
      more: task && taskBox(task),
      caption: roundBreak ? round : 'استراحت',
    }
  },

  demo(step, { S }) {
    const shown = step.kind === 'item' ? step.it : step.kind === 'rest' ? step.next : null
    return shown ? { id: shown.exercise, variant: shown.anim ?? S.phase } : null
  },

  timed: runsByClock,

  begin: step => (runsByClock(step) ? { phase: 'count', remain: 3 } : { phase: 'active' }),

  turn(step, player) {
    if (step.kind !== 'item') return {}
    const { it } = step
    if (player.phase === 'count') return { phase: 'active', remain: it.dose, say: 'شروع' }
    if (player.phase === 'switch') {
      player.side = 2
      return { phase: 'active', remain: it.dose, say: 'سمت دوم' }
    }
    return it.per_side && player.side === 1 ? { phase: 'switch', remain: 5 } : { say: 'تمام' }
  },

  left(_, player) {
    player.memo = undefined
  },

  /** A skipped exercise takes the rests behind it along. */
  passes: (step, _, skipped) => !!skipped && step.kind === 'rest',

  live: {
    delay: 600,
    stream(step, { phase }, seed) {
      const it = step.kind === 'item' ? step.it : null
      if (it?.stim !== 'live' || (phase !== 'active' && phase !== 'switch')) return null
      const made = createStimulus(it.challenge!, it.level ?? 1, seed, it.tpr)
      return made?.kind === 'live' ? made : null
    },
  },
}

install({
  tpRecall(count) {
    ops.pePlay('tp').ans.recall = count
    ops.render()
  },

  tpFinishRest() {
    const player = ops.state.tpPlay!
    const record = ops.tpProg() as HomeRecord
    const now = ops.tpNow()
    const { day } = player.S
    const aerobic = player.S.kind === 'aerobic'
    markDay(record, day, true, now)
    if (aerobic)
      record.aerobic = [...(record.aerobic ?? []), { day, date: now, durationSec: secondsSince(player) }]
    const stored = ops.tpSaveProg()
    if (!stored) storageFailure()
    keep(HOME, { Play: null, Toast: aerobic && stored ? 'جلسه هوازی ثبت شد.' : null })
    own(HOME, 'Clear')()
    goTo(HOME, 'home')
  },
})
