import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import type { Markup } from '../../../lib/html.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { field, goTo, own } from '../glue.ts'
import { type Programme, type ProgrammeKey, programmeOf } from '../programme.ts'
import { sessionScreen, takeBack } from '../session/kept-session.ts'
import { isOver } from '../session/player-state.ts'
import { readAnew } from './record.ts'

const ENTRIES = { tp: 'enterTP', gy: 'enterGym', cx: 'enterCX', ab: 'enterAB' } as const

/** Years after which a plan no longer fits whoever it was made for. */
const PLAN_YEARS = 5

/**
 * Whether a plan was made for another age, because the birth date was wrong. The questions are asked again then: nobody
 * grows younger, and what is right for adults is not for children.
 */
export function madeForAnotherAge({ cfg }: ProgrammeRecord): boolean {
  const age = ops.profAge()?.years
  if (!age || !cfg.age) return false
  return (cfg.age > age && age < 18) || age - cfg.age > PLAN_YEARS
}

/** The screen that has to be answered before anybody trains; null when the way is free. */
export function closedBy(programme: Programme): 'welcome' | 'stop' | 'safety' | null {
  const record = own(programme, 'Prog')()
  if (!record) return 'welcome'
  if (record.stopped) return 'stop'
  const closed = programme.engine.isLocked(record) || programme.safety.unfit(record)
  return closed || madeForAnotherAge(record) ? 'safety' : null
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
