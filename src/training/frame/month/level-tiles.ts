import { about } from '../../../i18n/about.ts'
import './level-tiles.css'
import { act } from '../../../frame/actions.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { LEVEL_ORDER, type LevelKey, levelIndex, levelOf } from '../../engine/levels.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { actGoTo, ownAct } from '../glue.ts'
import type { Programme } from '../programme.ts'

export const isFinished = (record: ProgrammeRecord): boolean => (record.lastDoneDay || 0) >= 30

/** The level after this one, as far as people of this age may begin it. */
export function levelToCome({ engine, levels }: Programme, record: ProgrammeRecord): LevelKey | null {
  const next = engine.nextLevel(levelOf(record))
  return next && (levels.allowed?.(record, next) ?? true) ? next : null
}

/** The same, once the check at the end of the level has opened it. */
export function openLevel(programme: Programme, record: ProgrammeRecord): LevelKey | null {
  const { unlocked } = programme.levels
  return (unlocked ? unlocked(record) : record.unlockedNext) ? levelToCome(programme, record) : null
}

interface Tile {
  text: string
  look: 'current' | 'past' | 'open' | 'locked'
  action?: Markup
}

function current({ engine }: Programme, record: ProgrammeRecord): Tile {
  const cycle = engine.cycleOf(record)
  const running = cycle > 1 ? `دوره تمرینی ${persianDigits(cycle)}` : '۳۰ روز'
  return { look: 'current', text: isFinished(record) ? 'تکمیل‌شده' : `${running} • در حال انجام` }
}

function earlier({ key, levels }: Programme, record: ProgrammeRecord, level: LevelKey): Tile {
  return record.archive?.[level]
    ? { look: 'past', text: 'تکمیل‌شده • مشاهده', action: act('lvOpenPast', key, level) }
    : { look: 'past', text: levels.passed }
}

function later(programme: Programme, record: ProgrammeRecord, level: LevelKey): Tile {
  const { engine, levels } = programme
  if (level === openLevel(programme, record))
    return { look: 'open', text: 'آماده شروع', action: actGoTo(programme, 'level') }
  if (isFinished(record) && level === levelToCome(programme, record))
    return { look: 'open', text: 'فعال‌سازی', action: ownAct(programme, 'CheckUnlock') }
  const barred = levels.barred && levels.allowed?.(record, level) === false
  const before = engine.LEVEL_FA[LEVEL_ORDER[levelIndex(level) - 1]!]
  return { look: 'locked', text: `🔒 ${barred ? levels.barred : `پس از ${before}`}` }
}

/** The three levels, with what each can do now. */
export function levelTiles(programme: Programme, record: ProgrammeRecord): Markup {
  const now = levelIndex(levelOf(record))
  const tile = (level: LevelKey, i: number) => {
    const { text, look, action } =
      i === now
        ? current(programme, record)
        : i < now
          ? earlier(programme, record, level)
          : later(programme, record, level)
    const inner = html`<b>${about('سطح', programme.engine.LEVEL_FA[level])}</b><small>${text}</small>`
    return action
      ? html`<button type="button" class="lv-tile ${look}" ${action}>${inner}</button>`
      : html`<div class="lv-tile ${look}" ${look === 'current' && html`aria-current="step"`}>${inner}</div>`
  }
  return html`<div class="lv-row">${LEVEL_ORDER.map(tile)}</div>`
}
