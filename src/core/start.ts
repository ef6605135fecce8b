import { readJson, readText } from '../lib/store.ts'
import { KEYS } from './keys.ts'
import { install, ops } from './ops.ts'
import { state } from './state.ts'

declare module './ops.ts' {
  interface Ops {
    /** Settles when the sections of the page have been loaded. */
    sectionsReady: Promise<unknown>
    /** Opens the section after the named one that is not finished yet, or the report. */
    u2GoNext?(after: string): void
  }
}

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
export function followAddress(): (() => void) | null {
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
    next = () => ops.u2GoNext?.(after)
  }
  return next
}

const SECTION_RECORDS = [KEYS.interest, KEYS.body, KEYS.cognitive, KEYS.psych, KEYS.fitness]

/** Home shows how far each section is, which needs the engines as soon as there is a result. */
const needsSections = () => state.screen !== 'home' || SECTION_RECORDS.some(key => readText(key) !== null)

/**
 * Draws the first screen and takes the splash away. The sections load meanwhile; the first draw waits for them
 * only when it would show something of theirs.
 */
export async function start(loadSections: () => Promise<unknown>): Promise<void> {
  const next = followAddress()
  const sectionsReady = loadSections()
  install({ sectionsReady })
  try {
    if (next || needsSections()) await sectionsReady
  } finally {
    ops.render()
    window.ZELU.releaseSplash()
  }
  await sectionsReady
  next?.()
}
