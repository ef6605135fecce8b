import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { ops } from '../../../frame/ops.ts'
import { field, type Glue, goTo, keep, own } from '../glue.ts'
import { hero, programmePage } from '../page.ts'
import type { Player, Programme } from '../programme.ts'

/** Whole seconds since a session began. */
export const secondsSince = ({ startedAt }: Pick<Player, 'startedAt'>): number =>
  Math.round((Date.now() - startedAt) / 1000)

/** The form at the end of a session. Nothing of the session is stored before it is sent off. */
export const formGlue = (programme: Programme): Partial<Glue> => ({
  Post() {
    const player = field(programme, 'Play')
    if (!player) return own(programme, 'Home')()
    const { form, key } = programme
    const questions = form.parts(player)
    return programmePage(programme, {
      title: form.title?.(player) ?? 'جلسه به پایان رسید. ارزیابی شما چیست؟',
      hero: questions.length ? null : hero(programme.name),
      body: [questions, ops.peFinishBtn(`${key}SavePost`)],
    })
  },

  SavePost() {
    const player = field(programme, 'Play')
    const record = own(programme, 'Prog')()
    if (!player || !record) return
    player.ans[programme.form.effort] ??= 5
    const { changes, stored } = programme.form.save(player, record, own(programme, 'Now')())
    const kept = own(programme, 'SaveProg')()
    if (!kept) storageFailure()
    const message = [kept && stored, changes].filter(text => text).join(' ')
    keep(programme, { Play: null, Toast: message || null })
    goTo(programme, record.stopped ? 'stop' : 'home')
  },
})
