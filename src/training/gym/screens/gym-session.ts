import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { ownAct } from '../../frame/glue.ts'
import { type PlayRules, programmeOf, type Step, type StepPage } from '../../frame/programme.ts'
import { exercisePage } from '../../frame/session/exercise-card.ts'
import { moveOn, showSeconds } from '../../frame/session/player.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import type { GymSession } from '../engine/session/session.ts'
import type { LiftItem, SessionItem } from '../engine/session-item.ts'
import { type GymPlayer, player, runsByClock, shown } from './gym-player.ts'
import { sessionSteps } from './session-steps.ts'
import { logSet, setPage } from './set-page.ts'
import './swap-exercise.ts'

/** A session at the gym: every set is logged, since the loads of later sessions come from nothing else. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    gyCurStep(): Step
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

function timedPage({ it, optional }: Step, playing: GymPlayer): StepPage {
  const { name, cue, protocol, minutes } = it as SessionItem
  const page = exercisePage(gym(), playing, {
    exercise: {
      name,
      dose: ops.gyDoseFa(it),
      // How hard the minutes are has to be seen while they run.
      ...(protocol ? { more: html`<p class="tp-cue note">${protocol} — ${cue}</p>` } : { cue }),
    },
    clock: runsByClock(it) ? { caption: minutes ? 'دقیقه:ثانیه' : 'ثانیه', minutes: true } : null,
  })
  return {
    ...page,
    // Drills that are counted have no start.
    ...(runsByClock(it) ? {} : { primary: { label: 'انجام شد', action: ownAct({ key: 'gy' }, 'Next') } }),
    links: [!!optional && { label: 'رد شدن از سردکردن', action: act('gySkipOptional') }],
  }
}

export const PLAY: PlayRules<GymRecord, GymSession> = {
  steps: sessionSteps,
  fresh: () => ({ logs: {}, swapped: {}, cur: {}, ans: { pain: [], formBreak: [] } }),
  question: 'آیا جلسه را زودتر به پایان می‌رسانید؟ نوبت‌های ثبت‌شده ذخیره می‌شود.',

  page: (step, playing) =>
    step.kind === 'set' ? setPage(step, playing as GymPlayer) : timedPage(step, playing as GymPlayer),

  rest({ next, sec2, roundBreak }, playing) {
    const it = next && shown(next as LiftItem, playing as GymPlayer)
    const load = it?.load && it.load !== 'none' && ops.gyLoadFa({ ...it, kg: ops.gyTarget(it) })
    return {
      ...(it ? { name: it.name, dose: [ops.gyDoseFa(it), load].filter(part => part).join(' • ') } : {}),
      next: 'بعدی',
      caption: `${roundBreak ? 'استراحت پس از سوپرست' : 'استراحت'} • ${ops.gyRestFa(sec2!)}`,
      extra: html`<button type="button" class="btn-secondary" ${act('gyAddRest', 30)}>+۳۰ ثانیه</button>`,
    }
  },

  demo({ it, next }, playing) {
    const item: SessionItem | null = it ?? next
    return item && { id: shown(item, playing as GymPlayer).id }
  },

  timed: ({ it }, playing) => runsByClock(shown(it, playing as GymPlayer)),

  begin({ kind, it: planned }, playing) {
    const it = shown(planned as SessionItem, playing as GymPlayer)
    return kind === 'set'
      ? { phase: 'active', remain: it.dose ?? 0, say: 'شروع' }
      : { phase: 'active', remain: secondsOf(it) }
  },

  turn({ kind, it }, playing) {
    if (kind === 'rest') return { beep: true, say: 'نوبت بعد' }
    if (kind === 'set') logSet(shown(it, playing as GymPlayer), playing as GymPlayer, true)
    return { beep: true, say: 'تمام' }
  },

  left(_, playing) {
    Object.assign(playing, { cur: {}, swapOpen: false })
  },

  /** The other sets of a skipped exercise, and the rests that lead to them. */
  passes: ({ kind, it, next }, _, skipped) => !!skipped && (kind === 'rest' ? next : it) === skipped.it,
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
