import { ops } from '../../../frame/ops.ts'
import { storageFailure } from '../../../frame/storage-notice.ts'
import { markDay } from '../../engine/calendar.ts'
import { field, type Glue, goTo, keep, own } from '../glue.ts'
import { programmePage, toMonth } from '../page.ts'
import type { Programme } from '../programme.ts'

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
    ops.ZeluAudienceCapture?.session?.(programme.media, day, session, programme.engine)
    return programmePage(programme, { title: '', ...toMonth(programme), ...programme.day(session, record) })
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
