import { install, wrap } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { removeKey } from '../../lib/store.ts'
import { guideOn, hideGuide, showGuide } from './floating-guide.ts'
import { showScreenTour } from './screen-tour.ts'
import { hasTour, type TouredScreen } from './steps.ts'
import { closeTourLayer, mustWait, runningTour } from './tour-layer.ts'
import { changeTour, dayKey, inFirstDays, markSeen, readTour } from './tour-record.ts'
import { showWelcome } from './welcome.ts'

/**
 * The guided tour: slides that introduce the app, a tour for each main screen, and a floating guide that offers it. It
 * only lies over the page; it changes no screen and no record but its own.
 */

declare module '../../frame/ops.ts' {
  interface Ops {
    ZELU_TOUR?: typeof ZELU_TOUR
  }
}

/** A screen has to stand still for so long before anything comes over it. */
const SETTLED = 900
/** After so long on one screen the person may be looking for something. */
const STAY = 45_000

/** Of the welcome: whoever wants to go on sees the home screen explained, if it is still there. */
const goOnAtHome = (goOn: boolean): boolean => {
  const goes = goOn && state.screen === 'home'
  if (goes) showScreenTour('home')
  return goes
}

export const ZELU_TOUR = {
  /** Shows the welcome, or the tour of a screen: the one on show unless another is named. */
  start(id: string = state.screen): void {
    if (id === 'welcome') showWelcome(goOnAtHome)
    else showScreenTour(id)
  },
  has: (screen: string = state.screen): boolean => hasTour(screen),
  reset(): void {
    removeKey(KEYS.tour)
  },
  close: closeTourLayer,
  bubble: (screen: string = state.screen): boolean => showGuide(screen),
}

let stay: { screen: string; over: ReturnType<typeof setTimeout> } | undefined

/** Counts how long the person stays on a screen; a redraw of the same one goes on counting. */
function countStay(screen: string): void {
  if (stay?.screen === screen) return
  clearTimeout(stay?.over)
  stay = { screen, over: setTimeout(offerAfterStay, STAY, screen) }
}

function offerAfterStay(screen: string): void {
  if (state.screen !== screen) return
  const { idle, closed } = readTour()
  if ([idle[screen], closed[screen]].includes(dayKey())) return
  if (mustWait() || runningTour()) {
    stay = undefined
    countStay(screen)
  } else showGuide(screen, true)
}

let pending: ReturnType<typeof setTimeout> | undefined

/** Looks what is due as soon as the screen stands still. */
function lookSoon(): void {
  clearTimeout(pending)
  pending = setTimeout(look, SETTLED)
}

function look(): void {
  if (runningTour()) return
  if (mustWait()) lookSoon()
  else if (hasTour(state.screen)) offerOn(state.screen)
  else {
    clearTimeout(stay?.over)
    stay = undefined
  }
}

function offerOn(screen: TouredScreen): void {
  const today = dayKey()
  if (!readTour().first)
    changeTour(record => {
      record.first = today
    })
  const record = readTour()
  const { seen, closed, bub } = record
  if (!seen.welcome) {
    if (screen === 'home') showWelcome(goOn => goOnAtHome(goOn) || markSeen('home'))
    return
  }
  countStay(screen)
  if (inFirstDays(record, today) && !seen[screen] && !closed[screen] && bub[screen] !== today)
    showGuide(screen)
}

/** Begins to watch the screens; nothing that comes later may replace `render`. */
export function startTour(): void {
  install({ ZELU_TOUR })
  Object.assign(window, { ZELU_TOUR })
  wrap('render', render => () => {
    const drawn = render()
    const { screen } = state
    const tour = runningTour()
    if (tour?.screen && tour.screen !== screen) closeTourLayer()
    else if (tour?.follow) setTimeout(tour.follow, 30)
    // What comes next may be a running test.
    if (guideOn() !== screen) hideGuide(true)
    lookSoon()
    return drawn
  })
  addEventListener('zelu:login', lookSoon)
  lookSoon()
}
