import { ops } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { isNum, mean, persianDigits } from '../../../lib/number.ts'
import { levelOf } from '../../engine/levels.ts'
import type { ProgrammeRecord, UnlockVerdict } from '../../engine/programme-engine.ts'
import { actGoTo, field, type Glue, goTo, keep, own, ownAct } from '../glue.ts'
import { levelToCome } from '../month/level-tiles.ts'
import { banner, bullets, hero, numbered, programmePage, toMonth } from '../page.ts'
import type { Answers, Programme } from '../programme.ts'

/** What follows 30 days: the check, the next level or the next cycle, or the last two weeks again. */

function keepVerdict(programme: Programme, record: ProgrammeRecord, open: boolean): void {
  const { levels, engine } = programme
  if (levels.keep) levels.keep(record, open)
  else record.unlockedNext = open && !!engine.nextLevel(levelOf(record))
}

function verdictTitle(programme: Programme, record: ProgrammeRecord, { ok }: UnlockVerdict): string {
  const { engine, levels } = programme
  const next = levelToCome(programme, record)
  const cycle = engine.cycleOf(record)
  if (!ok) return 'هنوز تکمیل نشده است.'
  if (next) return `سطح ${engine.LEVEL_FA[next]} برای شما فعال شد.`
  if (cycle > 1) return `دوره تمرینی ${persianDigits(cycle)} با موفقیت به پایان رسید.`
  return levels.allDone ?? `سطح ${engine.LEVEL_FA[levelOf(record)]} را با موفقیت به پایان رساندید.`
}

/** Whether the last sessions felt easy to the person, however the tests went. */
function feltEasy({ form }: Programme, { sessions }: ProgrammeRecord): boolean {
  const efforts = sessions.slice(-6).map(session => (session as Answers)[form.effort])
  const mid = mean(efforts.filter(isNum))
  return mid !== null && mid <= 5
}

/** Begins 30 new days when the engine allows it, and shows the month in any case. */
function begin(programme: Programme, begun: boolean, message: string | null = null): void {
  if (begun) {
    own(programme, 'SaveProg')()
    keep(programme, { T: null, Unlock: null, Play: null, Toast: message })
  }
  goTo(programme, 'home')
}

export const levelGlue = (programme: Programme): Partial<Glue> => {
  const { engine, levels } = programme
  const record = () => own(programme, 'Prog')()!
  const now = () => own(programme, 'Now')()
  return {
    CheckUnlock() {
      const verdict = engine.checkUnlock(record())
      keepVerdict(programme, record(), verdict.ok)
      own(programme, 'SaveProg')()
      keep(programme, { Unlock: verdict, T: null })
      goTo(programme, 'unlock')
    },

    UnlockScreen() {
      if (!record()) return own(programme, 'Welcome')()
      const verdict = field(programme, 'Unlock') ?? engine.checkUnlock(record())
      const next = levelToCome(programme, record())
      const name = next ? engine.LEVEL_FA[next] : ''
      const advice = levels.advice?.(verdict) ?? []
      const again = verdict.ok && verdict.hard && (next || levels.againAtEnd)
      const home = { label: 'بازگشت به برنامه', action: actGoTo(programme, 'home') }
      const onward = next
        ? { label: `شروع سطح ${name}`, action: actGoTo(programme, 'level') }
        : { label: 'شروع دوره بعد', action: ownAct(programme, 'StartCycle') }
      return programmePage(programme, {
        title: verdictTitle(programme, record(), verdict),
        hero: hero(programme.name),
        body: [
          advice.length > 0 && banner(bullets(advice), 'warn'),
          verdict.ok
            ? [
                levels.done && banner(levels.done(verdict), 'good'),
                !next && banner(levels.goOn),
                ops.lvNotesHTML(verdict),
                ops.lvEaseHTML(verdict, name, feltEasy(programme, record())),
              ]
            : numbered(verdict.reasons),
        ],
        primary: verdict.ok ? onward : home,
        links: [
          again && { label: 'تکرار دو هفته پایانی', action: ownAct(programme, 'RepeatWeeks') },
          verdict.ok && home,
        ],
      })
    },

    RepeatWeeks() {
      engine.repeatLastWeeks(record())
      keepVerdict(programme, record(), false)
      begin(
        programme,
        true,
        `دو هفته پایانی دوباره فعال شد؛ از روز ${persianDigits(levels.again)} ادامه دهید.`,
      )
    },

    LevelIntro() {
      if (!record()) return own(programme, 'Welcome')()
      const next = levelToCome(programme, record())
      if (!next) return own(programme, 'Home')()
      const name = engine.LEVEL_FA[next]
      const rows = (levels.intro[next] ?? []).map(([title, text]) => html`<b>${title}</b><p>${text}</p>`)
      return programmePage(programme, {
        ...toMonth(programme),
        title: `سطح ${name}: ۳۰ روز جدید`,
        hero: hero(programme.name),
        body: [rows.length > 0 && numbered(rows), levels.introNotes(record(), next)],
        primary: { label: `شروع سطح ${name}`, action: ownAct(programme, 'StartNextLevel') },
      })
    },

    StartNextLevel() {
      const next = engine.nextLevel(levelOf(record()))
      begin(programme, !!next && engine.startLevel(record(), next, now()))
    },

    StartCycle: () => begin(programme, engine.continueCycle(record(), now()), 'دوره بعد شروع شد.'),
  }
}
