import { persianDigits } from '../../../lib/number.ts'
import { type LevelKey, levelOf } from '../../engine/levels.ts'
import { GOAL_PROFILE, SEC_GOAL } from '../data/goals.ts'
import { PAT_GROUP } from '../data/patterns.ts'
import { TYPE_FA } from '../data/session-types.ts'
import { ageProfile } from './age-profile.ts'
import { isTrainDay, LEVEL_FA, totalSessions, weekTypes } from './calendar.ts'
import { capacity, goalProfile } from './dosing.ts'
import { goalFa } from './intake.ts'
import { cfgOf, type HomeRecord } from './progress-record.ts'
import { buildSession, formatOf } from './session/session.ts'
import { estMinutes, isBusy, targetMinutes } from './session/session-time.ts'

export interface PlanSummary {
  age: number
  ageGroupFa: string
  ageNote: string
  days: number
  /** Training sessions of the level. */
  sessions: number
  /** Minutes of each session of the second week. */
  minutes: number[]
  weekTypes: string[]
  goal: string
  goal2: string | null
  formatFa: string
  /** Sets of the second week by muscle group. */
  weeklySets: Record<string, number>
  rules: string[]
  legacy: boolean
  level: LevelKey
  levelFa: string
}

export function planSummary(prog: HomeRecord): PlanSummary {
  const cfg = cfgOf(prog)
  const ap = ageProfile(cfg.age, cfg.sex)
  const G = goalProfile(prog)
  // Parents must not read of sets close to failure when their child trains in a circuit.
  const way = formatOf({ G, ap }) === G.format ? G : GOAL_PROFILE.fitness
  const level = levelOf(prog)
  const types = weekTypes(prog).map(type => TYPE_FA[type])
  const sessions = totalSessions(prog)
  const goal = goalFa(G.key, ap.age)
  const goal2 = G.second && goalFa(G.second, ap.age)

  const week = [9, 10, 11, 12, 13, 14, 15]
    .filter(day => isTrainDay(day, prog))
    .map(day => buildSession(day, prog))
  const minutes = week.map(estMinutes)
  const weeklySets: Record<string, number> = {}
  for (const { pattern } of week.flatMap(session => session.main)) {
    const group = pattern && PAT_GROUP[pattern]
    if (group) weeklySets[group] = (weeklySets[group] ?? 0) + 1
  }

  const lengths = minutes.length ? minutes : [targetMinutes(prog)]
  const span = new Set([Math.min(...lengths), Math.max(...lengths)])
  const asked = cfg.minutes ? 'مطابق زمان اعلام‌شده' : 'پیشنهاد برنامه براساس هدف و تعداد جلسه‌های شما'
  const rules = [
    `گروه سنی ${ap.group.fa} (تنظیم سال‌به‌سال: ${ap.age} سالگی). ${ap.note}`,
    `${cfg.days} جلسه در هفته (${sessions} جلسه در ۳۰ روز) ← ${[...new Set(types)].join('، ')}.`,
    `هدف اصلی «${goal}» ← ${way.fa_format} (${way.why})` +
      (G.second ? `؛ هدف دوم «${goal2}»: ${SEC_GOAL[G.second]}` : '') +
      '.',
    `هر جلسه حدود ${[...span].join(' تا ')} دقیقه (${asked}).`,
    capacity(prog).fromTest
      ? 'تکرارها براساس رکورد آزمون روز ۱ شما محاسبه می‌شود، نه میانگین دیگران.'
      : 'پس از آزمون روز ۱، تکرارها دقیقاً متناسب با رکورد شما تنظیم می‌شود.',
    ap.phv
      ? 'شما در دوره جهش رشد هستید: حجم پرش نصف شده است؛ درد زانو یا پاشنه را جدی بگیرید و به سرپرست اطلاع دهید.'
      : '',
    ap.mid
      ? `متناسب با سن شما، هر جلسه شامل تمرین تعادل است${ap.older ? ' و پرش حذف شده است (تمرین چندمؤلفه‌ای)' : ''}.`
      : '',
    isBusy(cfg)
      ? `با ${cfg.sessionsWeek} جلسه رشته تخصصی شما، تعداد کل جلسه‌ها زیاد است؛ بنابراین جلسه‌ها کمی کوتاه‌تر شد. در روزهای تمرین سنگین رشته، در این برنامه استراحت کنید.`
      : '',
  ]
  return {
    age: ap.age,
    ageGroupFa: ap.group.fa,
    ageNote: ap.note,
    days: cfg.days,
    sessions,
    minutes,
    weekTypes: types,
    goal,
    goal2,
    formatFa: way.fa_format,
    weeklySets,
    rules: rules.filter(rule => rule).map(persianDigits),
    legacy: cfg.legacy,
    level,
    levelFa: LEVEL_FA[level],
  }
}
