/*
 * Flattens a session into the ordered list of steps that the player goes through. Each section has
 * its own builder, which places rests between its items and looks ahead to later sections for what
 * follows. `sessionSteps` joins the sections in playing order and closes with a step that depends
 * on the kind of day.
 */
import { persianDigits } from '../../../lib/number.ts'
import type { SessionItem } from '../engine/session/items.ts'
import type { HomeSession } from '../engine/session/session.ts'
import type { HomeStep } from './home-player.ts'

/** The steps that a session is played in: every exercise is one, and every rest. */

const item = (sec: string, it: SessionItem): HomeStep => ({ kind: 'item', sec, it })
const pause = (sec: string, sec2: number, next: SessionItem, roundBreak = false): HomeStep => ({
  kind: 'rest',
  sec,
  sec2,
  next,
  roundBreak,
})

/** Whether one round, or one pair of exercises, ends between two items. */
const roundEnds = (now: SessionItem, next: SessionItem): boolean =>
  next.round !== now.round || (!!now.block && !!next.block && now.block[0] !== next.block[0])

function skillSteps(S: HomeSession): HomeStep[] {
  const n = S.skill.length
  return S.skill.flatMap((it, i) => {
    // Looks past the end of the section, so the last skill item still gets a rest when sport, main
    // or finishing work follows.
    const next = S.skill[i + 1] ?? S.sportBlock[0] ?? S.main[0] ?? S.finisher[0]
    const step = item(`مهارت و واکنش — ${persianDigits(i + 1)} از ${persianDigits(n)}`, it)
    return next ? [step, pause('استراحت کامل', S.skillRest, next)] : [step]
  })
}

function sportSteps(S: HomeSession): HomeStep[] {
  return S.sportBlock.flatMap((it, i) => {
    const next = S.sportBlock[i + 1] ?? S.main[0] ?? S.finisher[0]
    const set = (it.sets ?? 1) > 1 ? ` • نوبت ${persianDigits(it.setNo)} از ${persianDigits(it.sets)}` : ''
    // `S.sport` must be set whenever `sportBlock` has items, because the title reads its name.
    const step = item(`ویژه ${S.sport!.name} — ${it.sportCap}${set}`, it)
    // `||` makes a rest of 0 fall back to the session's rest, unlike `??` in the main part.
    return next ? [step, pause('استراحت', it.restAfter || S.restSec, next)] : [step]
  })
}

/** What one does on a rest day: one exercise after the other, without rests. */
const LIGHT: Partial<Record<HomeSession['kind'], string>> = {
  rest: 'بازیابی فعال',
  aerobic: 'فعالیت هوازی بازی‌محور',
}

function mainSteps(S: HomeSession): HomeStep[] {
  const light = LIGHT[S.kind]
  const between = S.format === 'paired' ? 'استراحت پس از هر جفت' : 'استراحت میان دو دور'
  return S.main.flatMap((it, i) => {
    const round =
      S.rounds > 1 ? `بخش اصلی — دور ${persianDigits(it.round)} از ${persianDigits(S.rounds)}` : 'بخش اصلی'
    const step = item(light ?? it.label ?? round, it)
    const next = S.main[i + 1] ?? S.finisher[0]
    // A `restAfter` of 0 is kept here and means no rest; only a missing one takes `S.restSec`.
    const seconds = it.restAfter ?? S.restSec
    if (light || !next || !seconds) return [step]
    // Decides both the label and the `roundBreak` flag: going from round 1 to round 2 is a break,
    // while two items of one round whose blocks begin alike get a plain rest.
    const ends = roundEnds(it, next)
    return [step, pause(ends ? between : 'استراحت', seconds, next, ends)]
  })
}

/**
 * Rests only where an item names its own; there is no fallback to the session's rest and none
 * after the last item.
 */
const finisherSteps = (S: HomeSession): HomeStep[] =>
  S.finisher.flatMap((it, i) => {
    const step = item(it.label ?? 'بخش پایانی قلبی‌ـ‌تنفسی', it)
    const next = S.finisher[i + 1]
    return next && it.restAfter ? [step, pause('استراحت', it.restAfter, next)] : [step]
  })

export const sessionSteps = (S: HomeSession): HomeStep[] => [
  ...S.warmup.map(it => item('گرم‌کردن', it)),
  ...skillSteps(S),
  ...sportSteps(S),
  ...mainSteps(S),
  ...finisherSteps(S),
  ...(S.game ? [item('تمرین همزمان ذهنی و حرکتی', S.game)] : []),
  ...S.cooldown.map(it => item('سردکردن', it)),
  ...(S.recall ? [{ kind: 'recall' as const, sec: 'تمرین حافظه' }] : []),
  { kind: LIGHT[S.kind] ? 'restdone' : 'post' },
]
