// What a lifting session is made of, before it is fitted to week and time.
import type { ExerciseId } from '../../data/cues.ts'
import { EX } from '../../data/exercises.ts'
import type { SlotPattern } from '../../data/patterns.ts'
import { SPLITS } from '../../data/splits.ts'
import { EMPH_FA, type Emphasis } from '../../data/sport.ts'
import { type Role, type TemplateId, TPL } from '../../data/templates.ts'
import { bandOf } from '../age-profile.ts'
import { liftDays, sessionType } from '../calendar.ts'
import { prescribe } from '../dosing.ts'
import { pickFor } from '../exercise-choice.ts'
import { isLoaded } from '../load-model.ts'
import { type GymRecord, hasGoal } from '../progress-record.ts'
import { sportEmphasis } from '../sport-focus.ts'
import type { LiftItem, SlotTag } from './items.ts'

interface Slot {
  pat: SlotPattern
  role: Role
  tag?: SlotTag
}

/** Legs on their own days and on every other full-body day, arms and trunk otherwise. */
function powerPattern(tpl: TemplateId, k: number, pats: readonly Emphasis[]): SlotPattern {
  const { body } = TPL[tpl]
  if (body === 'lower' || (body === 'full' && k % 2 === 1)) return 'power_lo'
  return pats.includes('power_rot') ? 'power_rot' : 'power_up'
}

/** The template's slots with those that power, sport and balance add. */
export function slotsOf(tpl: TemplateId, k: number, record: GymRecord): Slot[] {
  const { pats } = sportEmphasis(record.cfg.sport)
  const slots: Slot[] = TPL[tpl].slots.map(([pat, role]) => ({ pat, role }))
  const explosive = pats.includes('power_lo') || pats.includes('power_rot')
  if (hasGoal(record, 'power') || explosive)
    slots.unshift({ pat: powerPattern(tpl, k, pats), role: 'main', tag: 'power' })
  for (const pat of pats) {
    if (pat.startsWith('power')) continue
    const accessory = slots.findIndex(({ role }) => role === 'acc')
    slots.splice(accessory < 0 ? slots.length : accessory, 0, { pat, role: 'acc', tag: 'sport' })
  }
  if (bandOf(record).balance) slots.push({ pat: 'balance', role: 'acc', tag: 'balance' })
  return slots
}

function tipOf({ pat, tag }: Slot, record: GymRecord): string | undefined {
  if (tag === 'sport') return `ویژه ${record.cfg.sport!.name}: ${EMPH_FA[pat as Emphasis]}`
  return tag === 'balance' ? 'تمرین تعادل برای پیشگیری از زمین‌خوردن (۶۵ سال به بالا)' : undefined
}

/** Where too little is left, these are tried in turn. */
// biome-ignore format: list
const FILL_INS: SlotPattern[] = ['glute', 'h_pull', 'v_pull', 'h_push', 'rear', 'core_ar', 'core_ae', 'carry', 'calf', 'biceps', 'triceps']
const FEWEST = 4

/** Chooses an exercise for every slot that can have one; none comes twice. */
export function fillSlots(slots: readonly Slot[], k: number, record: GymRecord): LiftItem[] {
  const { dup } = sessionType(k, record)
  const variant = Math.floor((k - 1) / SPLITS[liftDays(record)].seq.length) % 2
  const items: LiftItem[] = []
  const add = (slot: Slot, priority: number) => {
    const used: ExerciseId[] = items.map(({ id }) => id)
    const id = pickFor(slot.pat, record, used, variant, slot.role)
    if (!id) return
    const tip = tipOf(slot, record)
    const item = prescribe(id, slot.role, record, dup)
    const place = { dup, order: items.length + 1, priority, ...(slot.tag && { tag: slot.tag }) }
    items.push(Object.assign(item, place, tip && { tip }))
  }
  slots.forEach(add)
  FILL_INS.forEach((pat, i) => {
    if (items.filter(({ power }) => !power).length < FEWEST) add({ pat, role: 'acc', tag: 'fill' }, 51 + i)
  })
  return withMain(items, record)
}

/** Every session has a main lift: without one the most suitable exercise becomes it. */
function withMain(items: LiftItem[], record: GymRecord): LiftItem[] {
  if (items.some(({ role }) => role === 'main')) return items
  const counted = items.filter(({ power, unit }) => !power && unit === 'reps')
  const chosen =
    items.find(({ role }) => role === 'sec') ??
    counted.find(({ id, iso }) => !iso && isLoaded(EX[id])) ??
    counted[0]
  return items.map(item => {
    if (item !== chosen) return item
    const { dup, order, priority, tag } = item
    return { ...prescribe(item.id, 'main', record, dup!), dup, order, priority, ...(tag && { tag }) }
  })
}
