import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { PAIN_PLACES, type Region } from '../../engine/regions.ts'
import type { FormRules } from '../../frame/programme.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { secondsSince } from '../../frame/session/rating-form.ts'
import { type HomeAnswers, recordSession } from '../engine/adaptation.ts'
import type { HomeRecord } from '../engine/progress-record.ts'
import type { HomePlayer } from './home-player.ts'

/** How a session was. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Names a place that hurts, or takes it back. */
    tpPain(region: Region): void
  }
}

export const FORM: FormRules<HomeRecord, HomePlayer> = {
  inPlayer: true,
  effort: 'effort',

  parts: ({ ans }) => [
    ops.peEffortHTML('tp', 'effort'),
    ops.peBrainHTML('tp'),
    ops.pePainHTML('tp', [
      html`<p class="note">محل درد (همه نواحی دردناک را انتخاب کنید)</p>`,
      choiceChips(
        PAIN_PLACES.map(([label, region]) => ({
          label,
          on: Array.isArray(ans.pain) && ans.pain.includes(region),
          action: act('tpPain', region),
        })),
      ),
    ]),
  ],

  save(player, record, now) {
    const { S, ans, complete } = player
    const answers = {
      ...ans,
      formBreak: false,
      round2: false,
      complete,
      durationSec: secondsSince(player),
    } as HomeAnswers
    const notes = recordSession(record, S.day, answers, now)
    return {
      changes: notes.map(({ text }) => text).join(' '),
      stored: notes.length ? '' : `روز ${persianDigits(S.day)} ثبت شد.`,
    }
  },
}

install({
  tpPain(region) {
    const { ans } = ops.pePlay('tp')
    const places = Array.isArray(ans.pain) ? ans.pain : []
    ans.pain = places.includes(region) ? places.filter(place => place !== region) : [...places, region]
    ops.render()
  },
})
