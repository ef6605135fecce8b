import { tabStorage } from '../lib/browser-storage.ts'
import { readJson } from '../lib/store.ts'
import { ruleFor } from './draw/screens.ts'
import { loadSections, mustWait } from './late-sections.ts'
import { ops, wrap } from './ops.ts'
import { state } from './state.ts'
import { KEYS } from './stored-keys.ts'

/** Drops query and fragment without a new history entry; a refusal changes nothing else. */
function cleanAddress(): void {
  try {
    history.replaceState(history.state, '', location.pathname)
  } catch {}
}

const SECTIONS = { cog: 'enterCognitive', psy: 'enterPsych', mind: 'enterMindTraining' } as const

/**
 * Does what the address asks for, when another page or a link has opened this one. What leads on to a section is
 * given back, to be run once every section is there.
 */
function followAddress(): (() => void) | null {
  const asked = new URLSearchParams(location.search)
  let next: (() => void) | null = null

  if (asked.get('view') === 'report' || location.hash === '#report') state.screen = 'report'
  if (asked.get('view') === 'body' && readJson(KEYS.body)?.completedAt) state.screen = 'ta-summary'
  if (asked.get('view') === 'talent') {
    state.screen = 'ty-hub'
    cleanAddress()
  }

  const consent = asked.get('consent')
  if (consent) {
    cleanAddress()
    if (ops.consentDecided() && (consent === 'cog' || consent === 'psy'))
      next = () => ops[SECTIONS[consent]]()
  }

  const section = asked.get('profile') ?? ''
  if (Object.hasOwn(SECTIONS, section)) {
    const enter = () => ops[SECTIONS[section as keyof typeof SECTIONS]]()
    cleanAddress()
    next = () => {
      if (ops.requireParticipant(enter)) enter()
    }
  }

  if (asked.get('go') === 'next') {
    const after = asked.get('after') ?? ''
    cleanAddress()
    next = () => ops.u2GoNext(after)
  }
  // Closed in the middle of a workout, the app opens there again.
  if (state.screen === 'home' && tabStorage.read(KEYS.workout)) next ??= () => ops.goOnTraining!()
  return next
}

/** Whoever has gone on from the screen that the address named does not land there again with every reload. */
function cleanAddressLater(): void {
  const named = state.screen
  let stays = named !== 'home' && location.search + location.hash !== ''
  if (!stays) return
  wrap('render', render => () => {
    if (stays && state.screen !== named) {
      stays = false
      cleanAddress()
    }
    render()
  })
}

/**
 * Draws the first screen and takes the splash away. The sections load meanwhile; the splash waits for them only when
 * the first screen needs something of theirs.
 */
export async function start(loader: () => Promise<unknown>): Promise<void> {
  const next = followAddress()
  cleanAddressLater()
  const firstAttempt = loadSections(loader)
  if (next) ops.withSections(next)
  ops.render()
  if (next || mustWait(ruleFor(state.screen))) await firstAttempt
  window.ZELU.releaseSplash()
}
