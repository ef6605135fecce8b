import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { ownAct } from '../../frame/glue.ts'
import { type PlayRules, programmeOf, type StepPage } from '../../frame/programme.ts'
import { exercisePage } from '../../frame/session/exercise-card.ts'
import { moveOn, showSeconds } from '../../frame/session/player.ts'
import { clockText } from '../../frame/words.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import type { SessionItem } from '../engine/session/items.ts'
import { type GymPlayer, type GymStep, player, runsByClock, shown, type TimedStep } from './gym-player.ts'
import { lastSet } from './logged-sets.ts'
import { sessionSteps } from './session-steps.ts'
import { logSet, setPage } from './set-page.ts'
import './swap-exercise.ts'

/** A session at the gym: every set is logged, since the loads of later sessions come from nothing else. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    gyCurStep(): GymStep
    gyBeginSet(): void
    gyBeginTimed(): void
    gyAddRest(seconds: number): void
    gySkipExercise(): void
    gySkipOptional(): void
  }
}

const gym = () => programmeOf('gy')

const secondsOf = ({ minutes, dose = 0, perSide }: SessionItem) =>
  minutes ? minutes * 60 : dose * (perSide ? 2 : 1)

/** Under the seconds; one clock runs for both sides. */
const captionOf = ({ minutes, dose, perSide }: SessionItem): string => {
  if (minutes) return 'دقیقه:ثانیه'
  return perSide ? `سمت دوم از ${clockText(dose)}` : 'ثانیه'
}

function timedPage({ it, optional }: TimedStep, playing: GymPlayer): StepPage {
  const { name, cue, protocol } = it
  const page = exercisePage(gym(), playing, {
    more: lastSet(playing),
    exercise: {
      name,
      dose: ops.gyDoseFa(it),
      // How hard the minutes are has to be seen while they run.
      ...(protocol ? { more: html`<p class="tp-cue note">${protocol} — ${cue}</p>` } : { cue }),
    },
    clock: runsByClock(it) ? { caption: captionOf(it), minutes: true } : null,
  })
  return {
    ...page,
    // Drills that are counted have no start.
    ...(runsByClock(it) ? {} : { primary: { label: 'انجام شد', action: ownAct({ key: 'gy' }, 'Next') } }),
    links: [optional && { label: 'رد شدن از سردکردن', action: act('gySkipOptional') }],
  }
}

/** The planned exercise of a step, or the one that a rest leads to. */
const itemOf = (step: GymStep): SessionItem | null => {
  if (step.kind === 'post') return null
  return step.kind === 'rest' ? step.next : step.it
}

export const PLAY: PlayRules<GymRecord, GymPlayer> = {
  steps: sessionSteps,
  fresh: () => ({ logs: {}, swapped: {}, cur: {}, ans: { pain: [], formBreak: [] } }),
  question: 'آیا جلسه را زودتر به پایان می‌رسانید؟ نوبت‌های ثبت‌شده ذخیره می‌شود.',

  page: (step, playing) => (step.kind === 'set' ? setPage(step, playing) : timedPage(step, playing)),

  rest({ next, sec2, roundBreak }, playing) {
    const it = next && shown(next, playing)
    const load = it?.load && it.load !== 'none' && ops.gyLoadFa({ ...it, kg: ops.gyTarget(it) })
    return {
      ...(it ? { name: it.name, dose: [ops.gyDoseFa(it), load].filter(part => part).join(' • ') } : {}),
      next: 'بعدی',
      more: lastSet(playing),
      caption: `${roundBreak ? 'استراحت پس از سوپرست' : 'استراحت'} • ${ops.gyRestFa(sec2)}`,
      extra: html`<button type="button" class="btn-secondary" ${act('gyAddRest', 30)}>+۳۰ ثانیه</button>`,
    }
  },

  demo(step, playing) {
    const item = itemOf(step)
    return item && { id: shown(item, playing).id }
  },

  timed: ({ it }, playing) => runsByClock(shown(it, playing)),

  begin({ kind, it: planned }, playing) {
    const it = shown(planned, playing)
    return kind === 'set'
      ? { phase: 'active', remain: it.dose ?? 0, say: 'شروع' }
      : { phase: 'active', remain: secondsOf(it) }
  },

  turn(step, playing) {
    if (step.kind === 'rest') return { beep: true, say: 'نوبت بعد' }
    if (step.kind === 'set') logSet(shown(step.it, playing), playing, true)
    return { beep: true, say: 'تمام' }
  },

  left(_, playing) {
    Object.assign(playing, { cur: {}, swapOpen: false, fixing: null })
  },

  /** The other sets of a skipped exercise, and the rests that lead to them. */
  passes: (step, _, skipped) => !!skipped && itemOf(step) === itemOf(skipped),
}

install({
  gyCurStep: () => ops.gyCur(),
  gyBeginSet: () => ops.gyBegin(),
  gyBeginTimed: () => ops.gyBegin(),
  gySkipExercise: () => ops.gySkipItem(),

  gyAddRest(seconds) {
    const playing = player()
    playing.remain += seconds
    showSeconds(gym(), playing.remain)
  },

  gySkipOptional() {
    const playing = player()
    ops.gyClear?.()
    playing.i = playing.steps.length - 2
    moveOn(gym(), null)
  },
})
