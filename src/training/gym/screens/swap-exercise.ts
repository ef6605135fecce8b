import { act } from '../../../frame/actions.ts'
import { drawNextPage } from '../../../frame/draw/router.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import type { ExerciseId } from '../data/cues.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import type { LiftItem } from '../engine/session/items.ts'
import { setSwap, swapItem } from '../engine/swaps.ts'
import { current, planned, player, record, runsByClock } from './gym-player.ts'

/** Another exercise, when a machine is taken or something hurts: for this session, or from now on. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    gyOpenSwap(): void
    gySwapHTML(item: LiftItem): Markup
    gyDoSwap(exercise: ExerciseId): void
  }
}

/**
 * Keeps a swap for later sessions. What stands in the session may itself be a kept swap; that one is changed then, or
 * taken back when its own exercise is chosen again.
 */
export function keepSwap(progress: GymRecord, planned: ExerciseId, chosen: ExerciseId): void {
  const { swaps } = progress
  const kept = (Object.keys(swaps) as ExerciseId[]).filter(from => swaps[from] === planned)
  for (const from of kept.length ? kept : [planned]) setSwap(progress, from, from === chosen ? null : chosen)
}

install({
  gyOpenSwap() {
    const playing = player()
    playing.swapOpen = !playing.swapOpen
    ops.render()
  },

  gySwapHTML: ({ alts }) => html`
    <section class="p2-card gy-swap">
      <p>حرکت جایگزین (در صورت اشغال دستگاه، نبود وسیله یا درد):</p>
      ${alts.map(({ id, name }) => html`<button type="button" class="btn-secondary" ${act('gyDoSwap', id)}>↺ ${name}</button>`)}
      <label class="gy-always"><input type="checkbox" id="gySwapAlways"><span>از این پس همواره از همین حرکت جایگزین استفاده شود.</span></label>
    </section>`,

  gyDoSwap(exercise) {
    const playing = player()
    const always = document.getElementById('gySwapAlways') as HTMLInputElement | null
    const item = swapItem(record(), current(), exercise, playing.S.day)
    playing.swapped[planned().id] = item
    // A clock that runs goes on only for another exercise by the clock.
    if (!runsByClock(item)) Object.assign(playing, { phase: 'ready', remain: 0, countedAt: null })
    if (always?.checked) {
      keepSwap(record(), planned().id, exercise)
      ops.gySaveProg()
    }
    Object.assign(playing, { cur: {}, swapOpen: false })
    drawNextPage()
  },
})
