import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import type { Markup } from '../../../lib/html.ts'
import { barrier } from '../../../person/may-train.ts'
import { personHere } from '../../../person/person-here.ts'
import { field, goTo, own } from '../glue.ts'
import { type Programme, type ProgrammeKey, programmeOf } from '../programme.ts'
import { sessionScreen, takeBack } from '../session/kept-session.ts'
import { isOver } from '../session/player-state.ts'
import { readAnew } from './record.ts'

const ENTRIES = { tp: 'enterTP', gy: 'enterGym', cx: 'enterCX', ab: 'enterAB' } as const

/** The screen that has to be answered before anybody trains; null when the way is free. */
export function closedBy(programme: Programme): 'welcome' | 'stop' | 'safety' | null {
  const record = own(programme, 'Prog')()
  if (!record) return 'welcome'
  const why = barrier(programme.keys.progress, record, personHere())
  if (why === 'stopped') return 'stop'
  // Children need their adults, too, and not every programme is made for everybody.
  return why || programme.engine.isLocked(record) || programme.safety.unfit(record) ? 'safety' : null
}

/** Where somebody stands in a programme. Nobody gets round the stop and the safety screen. */
const screenNow = (programme: Programme) => closedBy(programme) ?? 'home'

/** Shows the programme where somebody stands in it now. */
export const goWhereOneStands = (programme: Programme): void => goTo(programme, screenNow(programme))

/** Leaves the intake without finishing it. */
export const leaveIntake = (key: ProgrammeKey): void => goWhereOneStands(programmeOf(key))

export function installEntry(programme: Programme): void {
  install({
    [ENTRIES[programme.key]]: () => {
      ops.refreshProfile()
      readAnew(programme)
      ops.screenAnew(programme.key)
      const screen = screenNow(programme)
      // Back leaves the form at the end of a session; it opens again with the answers given so far.
      const goesOn = screen === 'home' && (takeBack(programme) || isOver(field(programme, 'Play')))
      goTo(programme, goesOn ? sessionScreen(programme) : screen)
    },
  })
}

/** The attribute of a control that enters a programme. */
export const actEnter = ({ key }: Pick<Programme, 'key'>): Markup => act(ENTRIES[key])
