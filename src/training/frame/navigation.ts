import { stayAwake } from '../../frame/device/stay-awake.ts'
import { ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import type { Markup } from '../../lib/html.ts'
import { field, type Glue, own, type ShellGlue } from './glue.ts'
import { silence } from './media/speech.ts'
import { PROGRAMME_KEYS, type Programme } from './programme.ts'
import { closedBy } from './record/entry.ts'
import { keepSessions } from './session/kept-session.ts'
import { isOver } from './session/player-state.ts'
import { RUNTIMES, stopTimers } from './timers.ts'

/** Screens that every programme has, by the end of their ids, and what draws them. */
const SCREENS = {
  welcome: 'Welcome',
  safety: 'Safety',
  home: 'Home',
  day: 'Day',
  play: 'Play',
  post: 'Post',
  test: 'Test',
  stop: 'Stop',
  records: 'Records',
  level: 'LevelIntro',
  unlock: 'UnlockScreen',
} as const satisfies Record<string, keyof Glue>

/** What only somebody sees who may train now. */
const TRAINING: readonly string[] = ['home', 'day', 'play', 'test', 'level', 'unlock']

/**
 * Takes over whom another tab or phone has put into the profile since, except in a session or a test: what somebody has
 * begun they also end.
 */
function meetPerson(): void {
  if (!/^\w\w-(play|post|test|stop)$/.test(state.screen)) ops.refreshProfile()
}

/** Way through the screens of a programme, and what ends when one of them is left. */
export const navigation = (programme: Programme): Omit<ShellGlue, 'Intake'> => {
  const { key } = programme
  const earlier = PROGRAMME_KEYS.slice(0, PROGRAMME_KEYS.indexOf(key))
  return {
    Clear() {
      ops[programme.demo.figures]?.unmount()
      RUNTIMES[key].demo = null
      stopTimers(key)
      silence()
      // The clock of a test doesn't count on while nobody does it.
      const test = field(programme, 'T')
      if (test) test.run = null
    },

    Go(screen) {
      own(programme, 'Clear')()
      for (const other of earlier) ops[`${other}Clear`]?.()
      meetPerson()
      state.screen = screen
      ops.render()
      keepSessions()
    },

    RenderScreen(): Markup {
      meetPerson()
      const closed = closedBy(programme)
      // Another tab or device may have closed the programme while this page stood at its month or in a session.
      const here = state.screen.slice(key.length + 1)
      if (closed && (TRAINING.includes(here) || (closed === 'stop' && here === 'safety'))) {
        own(programme, 'Clear')()
        state.screen = `${key}-${closed}`
      }
      const screen = state.screen.slice(key.length + 1)
      if (screen === 'intake') return own(programme, 'Intake')()
      if (screen === 'past') return ops.lvPastScreen(key)
      const draw = programme.screens?.[screen]
      if (draw) return draw()
      const known = Object.hasOwn(SCREENS, screen) ? SCREENS[screen as keyof typeof SCREENS] : null
      // The hub belongs to no programme, but its id begins like those of the gym.
      if (!known && key === 'gy') return ops.gyHub!()
      return own(programme, known ?? 'Home')()
    },

    Mount() {
      const screen = state.screen.slice(key.length + 1)
      // Nobody touches the phone during an exercise.
      const player = field(programme, 'Play')
      const training = screen === 'play' && !!player && !isOver(player)
      stayAwake(training || screen === 'test')
      if (screen === 'play') own(programme, 'PlayMount')()
      else if (screen === 'test') own(programme, 'TestMount')()
    },
  }
}
