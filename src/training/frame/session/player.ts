import { drawNextPage } from '../../../frame/draw/router.ts'
import { ops } from '../../../frame/ops.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { ProgrammeSession } from '../../engine/programme-engine.ts'
import { field, type Glue, goTo, keep, own } from '../glue.ts'
import type { Player, Programme, Step, Turn } from '../programme.ts'
import { everySecond, stopTimers } from '../timers.ts'
import { clockText } from '../words.ts'
import { keepSessions } from './kept-session.ts'
import { newPlayer, READY } from './new-player.ts'
import { sessionPage } from './session-page.ts'
import { runStimulus } from './stimulus.ts'

/** Leads through a session, step by step. Steps only go forward; the record learns of it from the form at the end. */

const playerOf = (programme: Programme): Player => field(programme, 'Play')!

export function startSession(programme: Programme, S: ProgrammeSession): void {
  keep(programme, { Play: newPlayer(programme, S) })
  goTo(programme, 'play')
}

/** Shows the step that the player stands on. */
function arrive(programme: Programme): void {
  const { steps, i } = playerOf(programme)
  if (steps[i]!.kind === 'post' && !programme.form.inPlayer) goTo(programme, 'post')
  else drawNextPage()
  keepSessions()
}

/** Back to the start of the present step, such as after an exercise was replaced. */
export function beginStepAnew(programme: Programme): void {
  own(programme, 'Clear')()
  Object.assign(playerOf(programme), READY)
  ops.render()
}

/** Goes to the next step that is not passed over; the last one never is. */
export function moveOn(programme: Programme, skipped: Step | null): void {
  const player = playerOf(programme)
  const last = player.steps.length - 1
  do player.i = Math.min(last, player.i + 1)
  while (player.i < last && programme.play.passes?.(player.steps[player.i]!, player, skipped))
  Object.assign(player, READY)
  arrive(programme)
}

/** Does what follows a start button or a clock at 0. The words come last: leaving a step cuts off what is said. */
function takeTurn(programme: Programme, { phase, remain = 0, beep, say }: Turn): void {
  if (beep) own(programme, 'Beep')()
  if (phase) {
    own(programme, 'Clear')()
    Object.assign(playerOf(programme), { phase, remain, countedAt: Date.now() })
    ops.render()
  } else own(programme, 'Next')()
  if (say) own(programme, 'Speak')(say)
}

/** Writes the seconds that are left into the page, without drawing it anew. */
export function showSeconds(programme: Programme, seconds: number): void {
  const timer = document.getElementById(`${programme.key}Timer`)
  const left = Math.max(0, seconds)
  if (timer?.firstChild)
    timer.firstChild.textContent = timer.dataset.minutes ? clockText(left) : persianDigits(left)
}

function startClock(programme: Programme, step: Step): void {
  const player = playerOf(programme)
  player.countedAt ??= Date.now()
  everySecond(programme.key, player.countedAt, (passed, upTo) => {
    const before = player.remain
    player.remain -= passed
    player.countedAt = upTo
    showSeconds(programme, player.remain)
    const { restSoon } = programme.sound
    if (restSoon && step.kind === 'rest' && before > 3 && player.remain <= 3 && player.remain > 0)
      own(programme, 'Speak')(restSoon)
    if (player.remain <= 0) takeTurn(programme, programme.play.turn(step, player))
  })
}

export const playerGlue = (programme: Programme): Partial<Glue> => ({
  BuildSteps: session => programme.play.steps(session),

  StartPlay(day) {
    const record = own(programme, 'Prog')()!
    startSession(programme, programme.engine.buildSession(day, record, programme.play.options?.()))
  },

  Cur() {
    const { steps, i } = playerOf(programme)
    return steps[i]!
  },

  Play: () =>
    field(programme, 'Play') ? sessionPage(programme, playerOf(programme)) : own(programme, 'Home')(),

  PlayMount() {
    // A redraw from elsewhere must not set a second clock beside the first.
    stopTimers(programme.key)
    const player = field(programme, 'Play')
    if (!player) return
    const { play } = programme
    const step = own(programme, 'Cur')()
    const rest = step.kind === 'rest'
    const demo = play.demo(step, player)
    if (demo) own(programme, 'MountDemo')(`${programme.key}Demo`, demo.id, demo.variant)
    if (rest && !player.remain) player.remain = step.sec2!
    if (rest || (player.phase !== 'ready' && play.timed(step, player))) startClock(programme, step)
    if (!rest && player.phase !== 'ready') runStimulus(programme, step, player)
  },

  Begin: () => takeTurn(programme, programme.play.begin(own(programme, 'Cur')(), playerOf(programme))),

  Next() {
    const step = own(programme, 'Cur')()
    own(programme, 'Clear')()
    programme.play.left?.(step, playerOf(programme), 'done')
    moveOn(programme, null)
  },

  SkipItem(hurts = false) {
    const step = own(programme, 'Cur')()
    if (step.kind === 'rest') return own(programme, 'Next')()
    own(programme, 'Clear')()
    programme.play.left?.(step, playerOf(programme), hurts ? 'hurt' : 'skipped')
    moveOn(programme, step)
  },

  Exit() {
    // The page's own card asks in its place; until it is answered nothing may change.
    if (!confirm(programme.play.question)) return
    own(programme, 'Clear')()
    const player = playerOf(programme)
    Object.assign(player, READY, { complete: false, i: player.steps.length - 1 })
    arrive(programme)
  },
})
