import { locked } from '../frame/draw/router.ts'
import { state } from '../frame/state.ts'

const TICK_MS = 1500
/** Whatever lies over the home screen: pages, the tour, questions, and the offers themselves. */
const COVERS = '.zlx-page, .zt-wel, .zt-bg, .zt-fab, #u2Sheet, .zli-ban, .zl-ask, .u2-sheet-bg, .zl-exit-bg'

const offers = new Map<number, () => void>()
const watchers: Array<() => void> = []
let quietTicks = 0

/** The home screen is on show, with nothing over it. */
export const isQuiet = (): boolean => state.screen === 'home' && !locked() && !document.querySelector(COVERS)

const tick = (): void => {
  for (const watch of watchers) watch()
  quietTicks = isQuiet() ? quietTicks + 1 : 0
  offers.get(quietTicks)?.()
}

/**
 * Offers are only made to somebody who has been looking at the home screen for a while, undisturbed: once in every
 * such stretch, after so many ticks of 1.5 s.
 */
export const whenHomeIsQuiet = (ticks: number, offer: () => void): void => {
  offers.set(ticks, offer)
}

/** Runs with every tick, whatever is on the screen. */
export const everyTick = (watch: () => void): void => {
  watchers.push(watch)
}

/** The modules that make offers or watch are there, and the clock may run. */
export const startTicking = (): void => {
  setInterval(tick, TICK_MS)
}
