import { install, ops } from '../../../frame/ops.ts'
import { state } from '../../../frame/state.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { tabStorage } from '../../../lib/browser-storage.ts'
import { isRecord, type Json, parseRecord } from '../../../lib/record.ts'
import { sameDate } from '../../../lib/same-date.ts'
import type { ProgrammeSession } from '../../engine/programme-engine.ts'
import { wholeRecord } from '../../engine/whole-record.ts'
import { field, goTo, keep, own } from '../glue.ts'
import { PROGRAMME_KEYS, type Programme, type ProgrammeKey, programmeOf } from '../programme.ts'
import { newPlayer, READY } from './new-player.ts'
import { isOver, type Player } from './player-state.ts'

/**
 * Phones close pages in the background, when somebody answers a call or changes the music between two sets. What a
 * workout needs to go on afterwards stands in the store of the tab: its step, the logged sets and the answers. The
 * steps themselves follow from the session, and clocks begin anew. So does what was measured in a test that is not
 * finished.
 */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Shows the workout or the test in whose middle the page was closed, if there is one. */
    goOnTraining?(): void
  }
}

const HOUR = 3_600_000

/** What was running when the page before this one was closed, until somebody goes on with it. */
const interrupted: Json = parseRecord(tabStorage.read(KEYS.workout)) ?? {}

const onScreen = (key: ProgrammeKey) => [`${key}-play`, `${key}-post`].includes(state.screen)

function kept(key: ProgrammeKey): unknown {
  const player = field({ key }, 'Play')
  if (!player) return interrupted[key]
  delete interrupted[key]
  // A session that was left is over, but for its form: the programme leads to that again.
  if (!onScreen(key) && !isOver(player)) return null
  return {
    ...player,
    ...READY,
    steps: player.steps.length,
    drawn: undefined,
    shown: onScreen(key),
    at: Date.now(),
  }
}

/** The test on screen with what was measured so far; its result is stored elsewhere. */
function keptTest(): unknown {
  const key = PROGRAMME_KEYS.find(name => state.screen === `${name}-test`)
  const test = key && field({ key }, 'T')
  if (!test) return interrupted.test
  delete interrupted.test
  const { day, step, raw, saved } = test
  const of = own({ key }, 'Prog')()?.startedAt
  return saved ? null : { key, S: { day }, of, step, raw, at: Date.now() }
}

/** Writes down what has to go on if the page is closed now. */
export function keepSessions(): void {
  const sessions = PROGRAMME_KEYS.map(key => [key, kept(key)] as const)
  const running = [...sessions, ['test', keptTest()] as const].filter(([, found]) => found)
  if (running.length) tabStorage.write(KEYS.workout, JSON.stringify(Object.fromEntries(running)))
  else tabStorage.remove(KEYS.workout)
}

/** The player as it stood. Throws or gives null when this release of the app has other sessions. */
function revive(programme: Programme, text: string): Player | null {
  const { steps, shown: _, at: __, ...found } = parseRecord(text)!
  const player = wholeRecord(found, newPlayer(programme, found.S as ProgrammeSession))
  if (!player || player.steps.length !== steps || !Number.isInteger(player.i)) return null
  return player.steps[player.i] ? player : null
}

/**
 * Whether the app knows every exercise and can draw every step. Drawing fills in answers, so it is tried with a player
 * of its own.
 */
function canBePlayed(programme: Programme, trial: Player | null): boolean {
  keep(programme, { Play: trial })
  const figures = ops[programme.demo.figures]!
  return !!trial?.steps.every((step, i) => {
    trial.i = i
    const shown = programme.play.demo(step, trial)
    return (!shown || figures.has(shown.id)) && own(programme, 'Play')()
  })
}

/** Whether it is still the workout of the same person on the same day of the programme, and nobody has stopped it. */
function goesOn(programme: Programme, { S, of, at }: Json): boolean {
  const record = own(programme, 'Prog')()
  if (!record || record.startedAt !== of || programme.engine.isLocked(record)) return false
  if (!isRecord(S) || programme.engine.nextDay(record) !== S.day) return false
  return sameDate(Number(at)) || Date.now() - Number(at) < HOUR
}

/** Brings back the session that was interrupted; false when there is none, or none that still fits. */
export function takeBack(programme: Programme): boolean {
  const { key } = programme
  const found = interrupted[key]
  delete interrupted[key]
  if (field(programme, 'Play') || !isRecord(found) || !goesOn(programme, found)) return false
  const text = JSON.stringify(found)
  let player: Player | null = null
  try {
    if (canBePlayed(programme, revive(programme, text))) player = revive(programme, text)
  } catch {
    // Damaged, or of another release.
  }
  // Whoever comes back after hours has not trained all the while.
  const away = Date.now() - Number(found.at)
  if (player && away > HOUR) player.startedAt += away
  keep(programme, { Play: player })
  return !!player
}

/** Brings back the test that was interrupted and gives its programme; null when there is none that still fits. */
function takeBackTest(): Programme | null {
  const found = interrupted.test as Json | undefined
  delete interrupted.test
  const key = PROGRAMME_KEYS.find(name => name === found?.key)
  const programme = key && programmeOf(key)
  if (!programme || !goesOn(programme, found!)) return null
  const record = own(programme, 'Prog')()!
  const day = programme.engine.nextDay(record)!
  const raw = wholeRecord(found!.raw, programme.test.fresh(day, record))
  const T = { day, step: Number(found!.step), raw, run: null, saved: false, refused: false }
  try {
    if (!raw || !programme.test.pages(T, record)[T.step]) return null
  } catch {
    return null // Damaged, or of another release.
  }
  keep(programme, { DayNum: day, T })
  return programme
}

/** Where a session stands: its form may be a screen of its own. */
export const sessionScreen = (programme: Programme): 'play' | 'post' =>
  isOver(field(programme, 'Play')) && !programme.form.inPlayer ? 'post' : 'play'

install({
  goOnTraining() {
    const key = PROGRAMME_KEYS.find(name => (interrupted[name] as Json | undefined)?.shown)
    const programme = key && programmeOf(key)
    if (programme && takeBack(programme)) return goTo(programme, sessionScreen(programme))
    const tested = takeBackTest()
    if (tested) goTo(tested, 'test')
  },
})

document.addEventListener('visibilitychange', () => document.hidden && keepSessions())
addEventListener('pagehide', keepSessions)
