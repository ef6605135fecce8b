import { closeLayer, openLayer } from '../../frame/draw/layer.ts'
import type { Markup } from '../../lib/html.ts'
import styles from './tour.css' with { type: 'text' }

/** What welcome and screen tours have in common: one at a time lies over the page and has the keyboard. */

/**
 * Whatever must be answered or finished first. What hides a part of the screen is among it: the tour would point at
 * that instead of the control beneath.
 */
const BEFORE_THE_TOUR = [
  '#zelu-otp, #zl-lang-pick, #zlPrivacy, #u2Sheet, #u2Modal, .u2s-modal-bg, .ta-scan, .ta-live',
  '#zlSplash:not(.zl-out), .zl-rotate.on, .zlx-page, .zli-ban, .zl-ask, .zl-exit-bg',
].join()

export const mustWait = (): boolean => document.querySelector(BEFORE_THE_TOUR) !== null

/** The styles come with the tour, so that the first screen of the app does not wait for them. */
export function addStyles(): void {
  if (document.getElementById('zt-css')) return
  const sheet = document.createElement('style')
  sheet.id = 'zt-css'
  sheet.textContent = styles
  document.head.append(sheet)
}

interface Running {
  layer: HTMLElement
  /** The screen that it explains; the welcome belongs to none. */
  screen?: string
  /** Follows the control after the page has changed. */
  follow?(): void
  listening: AbortController
}

let running: Running | null = null

export const runningTour = (): Readonly<Running> | null => running

export interface TourLayer extends Pick<Running, 'screen' | 'follow'> {
  /** What a key does; one that is not named keeps its own meaning. */
  keys: Partial<Record<string, () => void>>
}

export function openTourLayer(markup: Markup, { keys, screen, follow }: TourLayer): HTMLElement {
  closeTourLayer()
  addStyles()
  const layer = openLayer(markup)
  const listening = new AbortController()
  const { signal } = listening
  const onKey = (event: KeyboardEvent) => {
    layer.classList.add('by-key')
    const at = event.target instanceof Element ? event.target : document.body
    const run = event.altKey || event.ctrlKey || event.metaKey ? undefined : keys[event.key]
    // A question that has come on top keeps its keys, and a button in use its Enter.
    const dialog = at.closest('[role$="dialog"]') ?? layer
    if (!run || dialog !== layer || (event.key === 'Enter' && at.closest('button') && layer.contains(at)))
      return
    event.preventDefault()
    event.stopPropagation()
    run()
  }
  addEventListener('keydown', onKey, { signal, capture: true })
  // A tap beside the buttons leaves the focus where it is, or the next Tab would lead into the page beneath.
  layer.addEventListener('mousedown', event => {
    if (!(event.target as Element).closest('button')) event.preventDefault()
  })
  if (follow) addEventListener('resize', follow, { signal })
  running = { layer, screen, follow, listening }
  return layer
}

export function closeTourLayer(): void {
  if (!running) return
  const { layer, listening } = running
  running = null
  listening.abort()
  closeLayer(layer)
}
