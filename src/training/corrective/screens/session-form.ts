import { ops } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { FormRules } from '../../frame/programme.ts'
import { painScore, worstPain } from '../../frame/session/pain-score.ts'
import { secondsSince } from '../../frame/session/rating-form.ts'
import { EX } from '../data/exercises.ts'
import { type CorrectiveAnswers, recordSession } from '../engine/adaptation.ts'
import type { CorrectiveRecord } from '../engine/progress-record.ts'
import type { CorrectivePlayer } from './corrective-player.ts'

/** How a session was, and what hurt in it. */

export const FORM: FormRules<CorrectiveRecord, CorrectivePlayer> = {
  effort: 'srpe',

  parts({ S, done, painItems }) {
    const tasks = S.kind !== 'micro' && S.integrate?.some(it => it.challenge && done.includes(it.id))
    return [
      ops.peEffortHTML('cx', 'srpe'),
      painItems.length > 0 &&
        html`<p class="note">حرکات ردشده به دلیل درد: ${painItems.map(id => EX[id].fa).join('، ')}</p>`,
      ops.pePainHTML('cx', painScore('cx')),
      tasks && ops.peBrainHTML('cx'),
    ]
  },

  save(player, record, now) {
    const { S, ans, complete, done } = player
    const answers: CorrectiveAnswers = {
      session: S,
      srpe: ans.srpe ?? null,
      pain: worstPain(player),
      brain: ans.brain ?? null,
      brainRpe: ans.brainRpe ?? null,
      formBreak: false,
      complete,
      durationSec: secondsSince(player),
      items: done,
    }
    const notes = recordSession(record, S.day, answers, now)
    return {
      changes: notes.map(({ text }) => text).join(' '),
      stored: notes.length ? '' : `روز ${persianDigits(S.day)} ثبت شد.`,
    }
  },
}
