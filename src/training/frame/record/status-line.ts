import { install } from '../../../frame/ops.ts'
import { persianDigits } from '../../../lib/number.ts'
import { levelOf } from '../../engine/levels.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { own } from '../glue.ts'
import type { Programme } from '../programme.ts'
import { bringUpToDate } from './today.ts'

declare module '../../../frame/ops.ts' {
  interface Ops {
    gyTPStatus?(): StatusLine
    gyStatus?(): StatusLine
    cxStatus?(): StatusLine
    abStatus?(): StatusLine
  }
}

/** A programme on the development hub: with `on`, its text tells how far it is. */
export interface StatusLine {
  on: boolean
  text: string
}

const NAMES = { tp: 'gyTPStatus', gy: 'gyStatus', cx: 'cxStatus', ab: 'abStatus' } as const

/** The day that the programme opens on. Days that have gone by are closed only when it does, so this looks at a copy. */
function dayNow(programme: Programme, record: ProgrammeRecord): number {
  return bringUpToDate(programme, structuredClone(record), own(programme, 'Now')()).day
}

/** How far a programme is, as the development hub tells it. The hub shows the parts between the dots in turn. */
function status(programme: Programme): StatusLine {
  const record = own(programme, 'Prog')()
  if (!record) return { on: false, text: 'هنوز شروع نشده' }
  const parts = [
    programme.about?.(record),
    `سطح ${programme.engine.LEVEL_FA[levelOf(record)]}`,
    `روز ${persianDigits(dayNow(programme, record))} از ۳۰`,
  ]
  return { on: true, text: parts.filter(part => part).join(' • ') }
}

export const installStatus = (programme: Programme): void => {
  install({ [NAMES[programme.key]]: () => status(programme) })
}
