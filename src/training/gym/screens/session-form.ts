/*
 * Supplies the form after a gym session and writes the result into the progress record. `save`
 * chooses by `S.kind`: cardio is appended to the record directly, while lifting goes through
 * `recordSession`, which gives back the load changes in words. Both change the `progress` they are
 * handed.
 */
import { ops } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { markDay } from '../../engine/calendar.ts'
import { levelOf } from '../../engine/levels.ts'
import type { FormRules } from '../../frame/programme.ts'
import { painPlaces } from '../../frame/session/pain-places.ts'
import { secondsSince } from '../../frame/session/rating-form.ts'
import { type GymAnswers, recordSession } from '../engine/adaptation.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import type { LiftItem } from '../engine/session/items.ts'
import type { GymPlayer } from './gym-player.ts'

/** How a session was, and what the programme learns from it. */

type Saved = ReturnType<FormRules<GymRecord, GymPlayer>['save']>

function saveCardio(playing: GymPlayer, progress: GymRecord, now: string): Saved {
  const { S, ans, complete } = playing
  // Only a complete session marks its day; an unfinished one just moves the last session date. The
  // entry below is pushed in both cases, and `complete` tells them apart.
  if (complete) markDay(progress, S.day, true, now)
  else progress.lastSessionDate = now
  progress.sessions.push({
    day: S.day,
    date: now,
    level: levelOf(progress),
    cardio: true,
    complete,
    srpe: ans.srpe ?? null,
    durationSec: secondsSince(playing),
  })
  const stored = complete ? 'جلسه هوازی ثبت شد.' : 'تمرین هوازی ناتمام ذخیره شد؛ این روز هنوز تکمیل نشده است.'
  return { changes: '', stored }
}

/** Sets by the clock tell nothing about loads. */
const countedSets = ({ logs }: GymPlayer) =>
  Object.fromEntries(
    Object.entries(logs)
      .map(([id, sets]) => [id, sets!.filter(({ reps }) => reps)] as const)
      .filter(([, sets]) => sets.length),
  )

function saveLifting(playing: GymPlayer, progress: GymRecord, now: string): Saved {
  const { S, ans, complete, swapped } = playing
  // Logs are kept under the exercise that was really done, so replacements must be in the list
  // too. The planned items stay in it beside them.
  const items = [...(S.items as LiftItem[]), ...Object.values(swapped)]
  // `countedSets` drops sets without repetitions, then exercises with nothing left: { a: [30 s],
  // b: [8 reps] } becomes { b: [8 reps] }.
  const answers = { ...ans, complete, durationSec: secondsSince(playing), logs: countedSets(playing), items }
  const changes = recordSession(progress, S.day, answers as GymAnswers, now)
    .map(({ text }) => text)
    .join(' ')
  // Stays empty when there are changes to tell, as those already show that the day was saved.
  const done = changes ? '' : `روز ${persianDigits(S.day)} ثبت شد.`
  const unfinished = 'جلسه ناتمام و نوبت‌های انجام‌شده ذخیره شد؛ این روز هنوز تکمیل نشده است.'
  return { changes, stored: complete ? done : unfinished }
}

export const FORM: FormRules<GymRecord, GymPlayer> = {
  effort: 'srpe',

  // A function, so the `ops` entries are looked up when the form is built and not while modules
  // load.
  parts: () => [
    ops.peEffortHTML('gy', 'srpe'),
    ops.pePainHTML('gy', [
      html`<p class="note">درد تیز یا مفصلی (به‌جز سوزش عادی عضله). محل درد را مشخص کنید.</p>`,
      painPlaces('gy'),
    ]),
  ],

  save: (playing, progress, now) =>
    (playing.S.kind === 'cardio' ? saveCardio : saveLifting)(playing, progress, now),
}
