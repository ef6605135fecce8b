import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { afterDraw } from '../../../frame/draw/after-draw.ts'
import { inSecondFrame } from '../../../frame/draw/second-frame.ts'
import { ops } from '../../../frame/ops.ts'
import { markDay } from '../../engine/calendar.ts'
import { field, type Glue, goTo, keep, own } from '../glue.ts'
import { programmePage, toMonth } from '../page.ts'
import type { Programme } from '../programme.ts'

/** So many parts of a day fill the first view: its head, the reasons, the warm-up. */
const IN_VIEW = 3

/** One day of the calendar: what it holds, and closing it without a session. */
export const dayGlue = (programme: Programme): Partial<Glue> => ({
  OpenDay(day) {
    const record = own(programme, 'Prog')()!
    keep(programme, { DayNum: day })
    programme.opened?.()
    const test = programme.engine.dayKind(day, record) === 'test'
    if (test && !programme.test.resumes) keep(programme, { T: null })
    goTo(programme, test ? 'test' : 'day')
  },

  Day() {
    const record = own(programme, 'Prog')()
    const day = field(programme, 'DayNum')
    if (!record || !day) return own(programme, 'Home')()
    const session = programme.engine.buildSession(day, record, programme.play.options?.())
    afterDraw(() => ops.ZeluAudienceCapture?.session?.(programme.media, day, session, programme.engine))
    const page = programme.day(session, record)
    const blocks = [page.body].flat(2).filter(Boolean)
    return programmePage(programme, {
      title: '',
      ...toMonth(programme),
      ...page,
      body: [blocks.slice(0, IN_VIEW), inSecondFrame(blocks.slice(IN_VIEW))],
    })
  },

  MarkDay(day, done) {
    const record = own(programme, 'Prog')()!
    const now = own(programme, 'Now')()
    markDay(record, day, done, now)
    const message = programme.marked?.(record, day, done, now) ?? null
    const stored = own(programme, 'SaveProg')()
    if (!stored) storageFailure()
    keep(programme, { Toast: stored ? message : null })
    goTo(programme, 'home')
  },
})
