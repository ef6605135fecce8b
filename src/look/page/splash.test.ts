/*
 * Runs the splash against a hand-made page and a fake clock. Each test starts the splash or fires
 * a page event, moves the clock and reads from `state` whether the splash is shown, fading or
 * gone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

/** The page as far as the splash sees it: at most one element, its classes, and the page's own events. */
let splash: { classes: Set<string> } | null
let pageEvents: Record<string, (event: object) => void>
let page: typeof import('./splash.ts')

beforeEach(async () => {
  vi.useFakeTimers()
  splash = null
  pageEvents = {}
  const element = () => {
    const made = { classes: new Set<string>() }
    splash = made
    return made
  }
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  // A frame lasts 16 ms here, so the two frames before the first hide end at 32 ms.
  vi.stubGlobal('requestAnimationFrame', (run: () => void) => setTimeout(run, 16))
  vi.stubGlobal('addEventListener', (kind: string, run: () => void) => {
    pageEvents[kind] = run
  })
  vi.stubGlobal('document', {
    readyState: 'complete',
    body: { insertAdjacentHTML: element },
    getElementById: () => {
      // The handle keeps the element it found, so a late `remove` cannot take away a newer splash.
      const found = splash
      return (
        found && {
          classList: {
            add: (c: string) => found.classes.add(c),
            remove: (c: string) => found.classes.delete(c),
          },
          remove: () => {
            if (splash === found) splash = null
          },
        }
      )
    },
  })
  // The splash keeps its clock, hold and hidden flag in module state; a fresh import resets them
  // for each test.
  vi.resetModules()
  page = await import('./splash.ts')
})

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const state = () => (splash === null ? 'gone' : splash.classes.has('zl-out') ? 'fading' : 'shown')

test('a held splash stays until its release, or half a minute at most', () => {
  const { ZELU, startSplash } = page
  ZELU.holdSplash = true
  startSplash()
  ZELU.writeSplash()
  vi.advanceTimersByTime(20_000)
  expect(state()).toBe('shown')
  ZELU.releaseSplash()
  expect(state()).toBe('fading')
  vi.advanceTimersByTime(320)
  expect(state()).toBe('gone')
})

test('a held splash that nobody releases leaves after half a minute', () => {
  const { ZELU, startSplash } = page
  ZELU.holdSplash = true
  startSplash()
  ZELU.writeSplash()
  vi.advanceTimersByTime(29_900)
  expect(state()).toBe('shown')
  // Attempts repeat every 500 ms. The one at 30,000 ms is no longer held back, and the fade ends
  // at 30,320, before this reaches 30,900.
  vi.advanceTimersByTime(1000)
  expect(state()).toBe('gone')
})

test('without a hold it leaves after two frames, and comes back while the page is left', () => {
  const { ZELU, startSplash } = page
  startSplash()
  ZELU.writeSplash()
  vi.advanceTimersByTime(40)
  expect(state()).toBe('fading')
  vi.advanceTimersByTime(10_000)
  expect(state()).toBe('gone')

  pageEvents.beforeunload!({})
  expect(state()).toBe('shown')
  pageEvents.pageshow!({ persisted: true })
  expect(state()).toBe('fading')
  // Also runs out the 8000 ms timer set by `beforeunload`, which would otherwise hide the next
  // splash too early.
  vi.advanceTimersByTime(10_000)

  pageEvents.pagehide!({})
  vi.advanceTimersByTime(7900)
  expect(state()).toBe('shown')
  // The hide at 8000 ms plus the fade of 320 ends before 8400.
  vi.advanceTimersByTime(500)
  expect(state()).toBe('gone')

  Object.assign(document, { activeElement: { getAttribute: () => 'tel:02100000000' } })
  pageEvents.beforeunload!({})
  expect(state(), 'a call leaves the page standing').toBe('gone')
})

test('a subtitle is shown as text', () => {
  expect(page.ZELU.splashHTML('<img src=x>')).not.toContain('<img')
})
