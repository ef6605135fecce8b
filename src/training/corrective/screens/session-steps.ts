import type { SessionItem } from '../engine/session/items.ts'
import type { CorrectiveSession } from '../engine/session/session.ts'
import type { CorrectiveStep } from './corrective-player.ts'

/** The steps that a session is played in. */

/** Sets of repetitions are steps of their own; a position is held as often as needed within one. */
function itemSteps(sec: string, it: SessionItem): CorrectiveStep[] {
  const sets = it.unit === 'reps' ? it.sets : 1
  return Array.from({ length: sets }, (_, i) => i + 1).flatMap((setNo): CorrectiveStep[] => [
    { kind: 'item', sec, it, setNo },
    ...(setNo < sets ? [{ kind: 'rest' as const, sec2: it.rest, next: it }] : []),
  ])
}

export const sessionSteps = (S: CorrectiveSession): CorrectiveStep[] => {
  const blocks: [string, SessionItem[] | undefined][] = [
    ['تمرین کوتاه', S.items],
    ['گرم‌کردن', S.warmup],
    ['تحرک‌پذیری و کشش', S.mobility],
    ['حرکات اصلاحی اصلی', S.main],
    ['یکپارچه‌سازی و تعادل', S.integrate],
  ]
  return [...blocks.flatMap(([sec, items = []]) => items.flatMap(it => itemSteps(sec, it))), { kind: 'post' }]
}
