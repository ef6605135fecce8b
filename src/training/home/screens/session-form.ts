/*
 * Supplies the questions asked after a home session and records the answers. `parts` draws effort,
 * the mental part and pain; `save` joins the player's answers with its completion and duration,
 * then passes them to `recordSession`.
 */
import { ops } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { FormRules } from '../../frame/programme.ts'
import { painPlaces } from '../../frame/session/pain-places.ts'
import { secondsSince } from '../../frame/session/rating-form.ts'
import { type HomeAnswers, recordSession } from '../engine/adaptation.ts'
import type { HomeRecord } from '../engine/progress-record.ts'
import type { HomePlayer } from './home-player.ts'

/** How a session was. */

export const FORM: FormRules<HomeRecord, HomePlayer> = {
  inPlayer: true,
  effort: 'effort',

  parts: () => [
    ops.peEffortHTML('tp', 'effort'),
    ops.peBrainHTML('tp'),
    ops.pePainHTML('tp', [
      html`<p class="note">محل درد (همه نواحی دردناک را انتخاب کنید)</p>`,
      painPlaces('tp'),
    ]),
  ],

  save(player, record, now) {
    // The values written after the spread win over answers of the same name.
    const { S, ans, complete } = player
    const answers = {
      ...ans,
      formBreak: false,
      round2: false,
      complete,
      durationSec: secondsSince(player),
    } as HomeAnswers
    // Notes become one text of changes; without any, the message names the recorded day instead.
    const notes = recordSession(record, S.day, answers, now)
    return {
      changes: notes.map(({ text }) => text).join(' '),
      stored: notes.length ? '' : `روز ${persianDigits(S.day)} ثبت شد.`,
    }
  },
}
