import { html, type Markup } from '../lib/html.ts'
import { readText } from '../lib/store.ts'
import { act } from './actions.ts'
import { connectionLost, startAgain } from './device/connection-lost.ts'
import { ruleFor, type ScreenRule } from './draw/screens.ts'
import { install, ops } from './ops.ts'
import { state } from './state.ts'
import { SECTION_KEYS } from './stored-keys.ts'

/**
 * The sections follow after the first draw, and on a bad line they may not come. Until they are there, a waiting
 * screen stands in for whatever needs them; it tells how to go on when the line is gone.
 */

declare module './ops.ts' {
  interface Ops {
    /** Settles when the sections are there; until then it stays open, whatever the line does. */
    sectionsReady: Promise<void>
    /** Runs something that needs the sections, at once or as soon as they are there. */
    withSections(go: () => void): void
    retrySections(): Promise<void>
    /** Takes back what the person asked for last. */
    stopWaiting(): void
  }
}

const WAITING = 'waiting'
/** Usually the sections come so soon that no screen has to come between. */
const PATIENCE = 300

let load: () => Promise<unknown>
let loading = false
let arrived = false
let wanted: { go(): void; from: string } | null = null

let announce: () => void
const sectionsReady = new Promise<void>(done => {
  announce = done
})

/** Whether a screen cannot be drawn yet. With results it needs the engines: nobody shall find theirs missing. */
export const mustWait = ({ draw }: ScreenRule): boolean =>
  !arrived && (!ops[draw] || Object.values(SECTION_KEYS).some(key => readText(key) !== null))

function showProgress(): void {
  if (state.screen === WAITING || mustWait(ruleFor(state.screen))) ops.render()
}

function goOn(): void {
  const asked = wanted
  wanted = null
  if (asked && (state.screen === WAITING || state.screen === asked.from)) {
    state.screen = asked.from
    ops.render()
    asked.go()
  } else ops.renderIfChanged()
}

/** One attempt, which never rejects. */
async function tryToLoad(): Promise<void> {
  if (arrived || loading) return
  loading = true
  showProgress()
  try {
    await load()
    arrived = true
  } catch (error) {
    console.error(error)
  }
  loading = false
  if (!arrived) return showProgress()
  announce()
  goOn()
}

/** Begins to load the sections; settles with the first attempt, however it ends. */
export function loadSections(loader: () => Promise<unknown>): Promise<void> {
  load = loader
  addEventListener('online', tryToLoad)
  return tryToLoad()
}

const underWay = () => html`
  <div class="waiting">
    <div class="waiting-dots" aria-hidden="true"><i></i><i></i><i></i></div>
    <div role="status"><h1>در حال آماده‌سازی…</h1></div>
  </div>`

install({
  sectionsReady,

  withSections(go) {
    if (arrived) return go()
    const asked = { go, from: state.screen }
    wanted = asked
    void tryToLoad()
    setTimeout(() => {
      if (wanted !== asked || state.screen !== asked.from) return
      state.screen = WAITING
      ops.render()
    }, PATIENCE)
  },

  async retrySections() {
    await tryToLoad()
    // Some browsers remember that a script did not come, and ask for it again only in a new page.
    if (!arrived) await startAgain()
  },

  stopWaiting() {
    state.screen = wanted?.from ?? 'home'
    wanted = null
    ops.render()
  },

  renderWaiting: (): Markup => html`
    <div class="screen center">
      ${
        state.screen !== 'home' &&
        html`<button type="button" class="back-btn" ${act('stopWaiting')}>‹ بازگشت</button>`
      }
      ${loading ? underWay() : connectionLost(act('retrySections'), ops.mascotSVG())}
    </div>`,
})
