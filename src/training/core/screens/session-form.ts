import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { type Child, html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { levelOf, nextLevel } from '../../engine/levels.ts'
import type { Region } from '../../engine/regions.ts'
import { toggled } from '../../engine/toggled.ts'
import type { FormRules } from '../../frame/programme.ts'
import { painScore, worstPain } from '../../frame/session/pain-score.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { secondsSince } from '../../frame/session/rating-form.ts'
import { EX, type ExerciseId } from '../data/exercises.ts'
import { LEVEL_FA } from '../data/levels.ts'
import { PAIN_REGIONS, REGIONS } from '../data/regions.ts'
import { type CoreAnswers, recordSession } from '../engine/adaptation.ts'
import { checkUnlock } from '../engine/level-end.ts'
import type { CoreRecord } from '../engine/progress-record.ts'
import { type CorePlayer, circuitOf } from './core-player.ts'

/** How a session was, and what it changes. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Names a place that hurts, or takes it back. */
    abTogglePostPain(region: Region): void
  }
}

const names = (ids: readonly ExerciseId[]) => ids.map(id => EX[id].fa).join('، ')

function pain({ ans }: CorePlayer): Child {
  return ops.pePainHTML('ab', [
    html`<p class="note">محل درد</p>`,
    choiceChips(
      REGIONS.map(region => ({
        label: PAIN_REGIONS[region],
        on: !!ans.regions?.includes(region),
        action: act('abTogglePostPain', region),
      })),
    ),
    painScore('ab'),
  ])
}

/** Where it hurt. Whoever only skipped exercises is asked no more: wrists bear what the hands bear, else it is the back. */
function painPlaces({ ans, painItems }: CorePlayer): Region[] {
  const told = ans.painOpen ? ((ans.regions ?? []) as Region[]) : []
  if (told.length) return told
  return [...new Set(painItems.map(id => (EX[id].body?.includes('hands') ? 'wrist' : 'lowback')))]
}

/** Opens the next level once the last session before the test is done. */
function unlocked(record: CoreRecord): string {
  const next = nextLevel(levelOf(record))
  if (record.stopped || record.lastDoneDay < 29 || record.unlockedNext || !next || !checkUnlock(record).ok)
    return ''
  record.unlockedNext = true
  return `سطح ${LEVEL_FA[next]} فعال شد.`
}

export const FORM: FormRules<CoreRecord, CorePlayer> = {
  effort: 'srpe',

  title: ({ S }) => (S.kind === 'active' ? 'بازیابی فعال ثبت شد.' : 'جلسه به پایان رسید. ارزیابی شما چیست؟'),

  parts(playing) {
    const { S, easier, painItems, done } = playing
    if (S.kind === 'active') return []
    return [
      ops.peEffortHTML('ab', 'srpe'),
      easier.length > 0 &&
        html`<p class="note">ساده‌تر شد: ${names(easier)} — جلسه‌های بعد نیز با نسخه ساده‌تر ادامه می‌یابد.</p>`,
      painItems.length > 0 && html`<p class="note">ردشده به دلیل درد: ${names(painItems)}</p>`,
      pain(playing),
      circuitOf(playing).some(it => it.challenge && done.includes(it.id)) && ops.peBrainHTML('ab'),
    ]
  },

  save(playing, record, now) {
    const { S, ans, complete, done, skipped, easier, painItems } = playing
    const { srpe, brain, brainRpe } = ans
    const answers: CoreAnswers = {
      session: S,
      srpe: srpe ?? null,
      pain: worstPain(playing),
      painRegions: painPlaces(playing),
      brain: brain ?? null,
      brainRpe: brainRpe ?? null,
      complete,
      easier,
      skipped: skipped.filter(id => !painItems.includes(id)),
      durationSec: secondsSince(playing),
      items: done,
    }
    const notes = recordSession(record, S.day, answers, now)
    ops.dcSubmit('training_core_session', {
      day: S.day,
      level: levelOf(record),
      kind: S.kind,
      type: S.kind === 'train' ? S.type : null,
      srpe,
      pain: answers.pain,
      ...(brainRpe !== undefined && { brainRpe }),
      complete,
      easier,
      dose: record.dose,
      adj: { ...record.adj },
    })
    return {
      changes: [...notes.map(({ text }) => text), unlocked(record)].filter(text => text).join(' '),
      stored: notes.length ? '' : `روز ${persianDigits(S.day)} ثبت شد.`,
    }
  },
}

install({
  abTogglePostPain(region) {
    const { ans } = ops.pePlay('ab')
    ans.regions = toggled(ans.regions ?? [], region)
    ops.render()
  },
})
