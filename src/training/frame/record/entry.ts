import { install } from '../../../frame/ops.ts'
import { field, goTo, own } from '../glue.ts'
import { type Programme, type ProgrammeKey, programmeOf } from '../programme.ts'
import { readAnew } from './record.ts'

declare module '../../../frame/ops.ts' {
  interface Ops {
    enterCX?(): void
    enterAB?(): void
  }
}

const ENTRIES = { tp: 'enterTP', gy: 'enterGym', cx: 'enterCX', ab: 'enterAB' } as const

/** Where somebody stands in a programme. Nobody gets round the stop and the safety screen. */
function screenNow(programme: Programme): 'welcome' | 'stop' | 'safety' | 'home' {
  const record = own(programme, 'Prog')()
  if (!record) return 'welcome'
  if (record.stopped) return 'stop'
  return programme.engine.isLocked(record) ? 'safety' : 'home'
}

/** Leaves the intake without finishing it. */
export const leaveIntake = (key: ProgrammeKey): void => goTo(programmeOf(key), screenNow(programmeOf(key)))

/** Whether a session is over but for the form, which Back has left. */
function formIsOpen(programme: Programme): boolean {
  const player = field(programme, 'Play')
  return player?.steps[player.i]?.kind === 'post'
}

export function installEntry(programme: Programme): void {
  install({
    [ENTRIES[programme.key]]: () => {
      readAnew(programme)
      const screen = screenNow(programme)
      const form = programme.form.inPlayer ? 'play' : 'post'
      goTo(programme, screen === 'home' && formIsOpen(programme) ? form : screen)
    },
  })
}

export const actEnter = (programme: Programme) => ENTRIES[programme.key]
