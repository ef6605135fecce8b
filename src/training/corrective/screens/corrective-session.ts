import { ops } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { ownAct } from '../../frame/glue.ts'
import { type Player, type PlayRules, programmeOf, type StepPage, type Turn } from '../../frame/programme.ts'
import { exercisePage } from '../../frame/session/exercise-card.ts'
import { addOnce } from '../../frame/session/player-state.ts'
import { doseText } from '../engine/dosing.ts'
import type { CorrectiveRecord } from '../engine/progress-record.ts'
import { createStimulus } from '../engine/session/challenges.ts'
import type { SessionItem } from '../engine/session/items.ts'
import type { CorrectivePlayer, CorrectiveStep } from './corrective-player.ts'
import { sessionSteps } from './session-steps.ts'

/** A session of corrective exercises: positions that are held, and what to do about pain. */

const CX = { key: 'cx' } as const

const HOLD_WORDS: Record<string, string> = {
  count: 'آماده باشید',
  active: 'نگه دارید',
  relax: 'رها کنید',
  switch: 'تغییر سمت: سمت دوم',
}

function clockOf({ unit, reps, ps }: SessionItem, { phase, rep, side }: Player): StepPage['clock'] | null {
  if (unit === 'reps') return null
  if (unit === 'time')
    return phase === 'count' ? { caption: HOLD_WORDS.count! } : { caption: 'دقیقه:ثانیه', minutes: true }
  const turn = `بار ${persianDigits(Math.min(rep + 1, reps!))} از ${persianDigits(reps)}`
  // The change of sides names the side that comes.
  const which = ps && phase !== 'switch' && (side === 1 ? 'سمت اول' : 'سمت دوم')
  return { caption: [HOLD_WORDS[phase], turn, which].filter(part => part).join(' • ') }
}

/** A position is held several times, then the same on the other side. */
function holdTurn({ hold, reps, rest, ps }: SessionItem, player: Player): Turn {
  const again = (say: string): Turn => ({ phase: 'active', remain: hold!, say })
  if (player.phase === 'count') return again('شروع')
  if (player.phase === 'switch') player.side = 2
  if (player.phase !== 'active') return again('نگه دارید')
  if (++player.rep < reps!)
    return { phase: 'relax', remain: Math.max(3, rest || 5), beep: true, say: 'رها کنید' }
  if (!ps || player.side === 2) return { beep: true, say: 'تمام' }
  player.rep = 0
  return { phase: 'switch', remain: 5, beep: true, say: 'سمت دوم' }
}

/** The exercise of a step, or the one that a rest leads to. */
const itemOf = (step: CorrectiveStep): SessionItem | null =>
  step.kind === 'item' ? step.it : step.kind === 'rest' ? step.next : null

export const PLAY: PlayRules<CorrectiveRecord, CorrectivePlayer> = {
  options: () => ({ checkin: ops.state.cxCheck ?? null }),
  steps: sessionSteps,
  fresh: () => ({ done: [], skipped: [], painItems: [] }),
  question: 'آیا جلسه را زودتر به پایان می‌رسانید؟ حرکات انجام‌شده ثبت می‌شود.',

  page({ it, setNo }, player) {
    const { name, cue, sets, reps, challenge, stim } = it
    const inSets = it.unit === 'reps' && sets > 1
    return exercisePage(programmeOf('cx'), player, {
      exercise: {
        name,
        // The number of the set stands below.
        dose: inSets ? doseText({ ...it, sets: 1 }) : it.doseText,
        cue,
        task: challenge ? { name: it.chName!, level: it.chLevel!, instruction: it.instruction! } : null,
        live: stim === 'live',
        more: inSets && html`<p class="tp-count">نوبت ${persianDigits(setNo)} از ${persianDigits(sets)}</p>`,
      },
      clock: clockOf(it, player),
      count: stim && `${persianDigits(reps)} پاسخ = ${persianDigits(reps)} تکرار`,
      hurts: { label: 'این حرکت دردناک است؛ رد شود', action: ownAct(CX, 'SkipItem', true) },
    })
  },

  rest: ({ next }) => ({
    next: 'نوبت بعد',
    name: next.name,
    dose: next.doseText,
    caption: 'استراحت میان نوبت‌ها',
  }),

  demo(step) {
    const it = itemOf(step)
    return it && { id: it.id }
  },
  timed: ({ it }) => it.unit !== 'reps',
  begin: ({ it }) => (it.unit === 'reps' ? { phase: 'active' } : { phase: 'count', remain: 3 }),

  turn(step, player) {
    if (step.kind !== 'item') return { beep: true, say: 'نوبت بعد' }
    const { it } = step
    if (it.unit === 'hold') return holdTurn(it, player)
    return player.phase === 'count'
      ? { phase: 'active', remain: it.sec!, say: 'شروع' }
      : { beep: true, say: 'تمام' }
  },

  left(step, { done, skipped, painItems }, how) {
    if (step.kind === 'item') addOnce({ done, skipped, hurt: painItems }[how], step.it.id)
  },

  /** The other sets of a skipped exercise, and the rests that lead to them. */
  passes: (step, _, skipped) => !!skipped && itemOf(step) === itemOf(skipped),

  live: {
    delay: 500,
    stream({ it }, { phase }, seed) {
      if (it.stim !== 'live' || phase === 'count') return null
      return createStimulus(it.challenge!, it.chLevel, seed, { paceMs: it.pace })
    },
  },
}
