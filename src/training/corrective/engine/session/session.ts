import { round } from '../../../../lib/number.ts'
import { levelOf } from '../../../engine/levels.ts'
import type { ProgrammeSession } from '../../../engine/programme-engine.ts'
import { CATS } from '../../data/problems.ts'
import { dayKind, LEVEL_FA, totalSessions, trainDays, WEEK_FA } from '../calendar.ts'
import { type TestSpec, testsFor } from '../level-tests.ts'
import type { CorrectiveRecord } from '../progress-record.ts'
import { type Blocks, buildBlocks } from './blocks.ts'
import { type CheckIn, contextOf } from './context.ts'
import type { SessionItem } from './items.ts'
import { reasonsFor } from './session-reasons.ts'
import { fitTime } from './session-time.ts'
import { shortSession } from './short-session.ts'

/** What a calendar day holds: tests, a short session, or the four blocks of a main one. */
export interface CorrectiveSession extends ProgrammeSession, Partial<Blocks> {
  kind: ReturnType<typeof dayKind>
  weekFa: string
  title: string
  tests?: TestSpec[]
  /** Exercises of a short session. */
  items?: SessionItem[]
  estMin?: number
  /** Number of the main session, and how many the level has. */
  sessionNo?: number
  sessions?: number
  lightWeek?: true
}

/** The same day and record always give the same session. */
export function buildSession(
  day: number,
  prog: CorrectiveRecord,
  { checkin }: { checkin?: CheckIn | null } = {},
): CorrectiveSession {
  const ctx = contextOf(day, prog, checkin)
  const kind = dayKind(day, prog)
  const level = levelOf(prog)
  const base = { day, kind, week: ctx.week, weekFa: WEEK_FA[ctx.week], level, levelFa: LEVEL_FA[level] }
  if (kind === 'rest')
    return {
      ...base,
      why: ['بدن در فاصله میان جلسه‌ها سازگار می‌شود. پیاده‌روی سبک یا بازی آزاد توصیه می‌شود.'],
      title: 'استراحت',
    }
  if (kind === 'test')
    return {
      ...base,
      why: ['همین آزمون‌ها در روز ۳۰ تکرار می‌شوند تا تغییرات به‌صورت عددی مشخص شود.'],
      title: day === 1 ? 'آزمون آغازین' : 'آزمون پایانی',
      tests: testsFor(prog),
    }
  if (kind === 'micro')
    return {
      ...base,
      why: [
        'تمرین کوتاه روزانه (اختیاری): تکرار روزانه الگوی صحیح به یادگیری حرکتی و شکل‌گیری عادت وضعیتی کمک می‌کند و کشش روزانه نیز اثر بیشتری دارد.',
      ],
      title: 'تمرین کوتاه روزانه',
      ...shortSession(ctx),
    }
  const blocks = buildBlocks(ctx)
  const seconds = fitTime(blocks, ctx)
  return {
    ...base,
    why: reasonsFor(blocks, ctx),
    title: prog.cfg.cats.map(cat => CATS[cat].fa).join(' + '),
    ...blocks,
    estMin: Math.max(5, round(seconds / 60)),
    sessionNo: trainDays(prog).indexOf(day) + 1,
    sessions: totalSessions(prog),
    ...(ctx.light && { lightWeek: true as const }),
  }
}
