import './logged-sets.css'
import { act } from '../../../frame/actions.ts'
import { drawNextPage } from '../../../frame/draw/router.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits, persianNumber } from '../../../lib/number.ts'
import type { ExerciseId } from '../data/cues.ts'
import type { LiftItem } from '../engine/session/items.ts'
import { type GymPlayer, type LoggedSet, player, shown } from './gym-player.ts'

/** The sets that were logged, each of which can be put right until the session is over. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Opens a logged set again. */
    gyFixSet(exercise: ExerciseId, index: number): void
  }
}

function inWords({ sec, kg, reps, rir }: LoggedSet): string {
  if (sec) return `${persianDigits(sec)} ثانیه`
  const reserve = rir === null || rir === undefined ? '' : ` (ذخیره ${persianDigits(rir)})`
  return reps ? `${kg ? `${persianNumber(kg)}×` : ''}${persianDigits(reps)}${reserve}` : 'انجام شد'
}

/** Sets that were done with another exercise before this one took its place; the page counts them as well. */
function setsBefore(id: ExerciseId, playing: GymPlayer): number {
  const done = playing.steps
    .slice(0, playing.i)
    .flatMap(step => (step.kind === 'set' && shown(step.it, playing).id === id ? step.setNo : []))
  return Math.max(0, (done.at(-1) ?? 0) - playing.logs[id]!.length)
}

/** The sets of an exercise so far, or only the last of them. */
export function loggedSets({ id }: LiftItem, playing: GymPlayer, which: 'all' | 'last'): Markup | null {
  const sets = playing.logs[id] ?? []
  const from = which === 'all' ? 0 : sets.length - 1
  if (!sets.length) return null
  const before = setsBefore(id, playing)
  return html`<ul class="gy-done-sets">${sets.slice(from).map((set, i) => {
    const text = html`<span>نوبت ${persianDigits(before + from + i + 1)}: ${inWords(set)}</span>`
    // What ran by the clock has nothing to put right.
    return html`<li>${set.reps ? html`<button type="button" ${act('gyFixSet', id, from + i)}>${text} <b>ویرایش</b></button>` : text}</li>`
  })}</ul>`
}

/** The set that was logged just before the present step. */
export function lastSet(playing: GymPlayer): Markup | null {
  const before = playing.steps[playing.i - 1]
  return before?.kind === 'set' ? loggedSets(shown(before.it, playing), playing, 'last') : null
}

/** Goes back to where a set was opened again from; a rest goes on with the seconds that it had left. */
export function endFixing(playing: GymPlayer): void {
  const { from, remain } = playing.fixing!
  Object.assign(playing, { i: from, remain, phase: 'ready', countedAt: null, cur: {}, fixing: null })
  drawNextPage()
}

install({
  gyFixSet(exercise, index) {
    const playing = player()
    const { steps, i, remain, logs } = playing
    const at = steps
      .slice(0, i + 1)
      .map(step => step.kind === 'set' && shown(step.it, playing).id === exercise)
      .lastIndexOf(true)
    ops.gyClear?.()
    const fixing = { index, from: i, remain }
    const { kg, reps, rir } = logs[exercise]![index]!
    Object.assign(playing, { i: at, phase: 'ready', fixing, cur: { kg, reps, rir }, swapOpen: false })
    drawNextPage()
  },
})
