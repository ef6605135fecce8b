import './safety.css'
import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { afterDraw } from '../../../frame/draw/after-draw.ts'
import { ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { madeForAnotherAge, needsDoctor } from '../../../person/may-train.ts'
import { personHere } from '../../../person/person-here.ts'
import { GUARDIAN_MISSING } from '../../engine/guardian.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { type Glue, goTo, own, ownAct } from '../glue.ts'
import { banner, checked, hero, outOf, programmePage } from '../page.ts'
import type { Programme, SafetyTick } from '../programme.ts'
import { goWhereOneStands } from '../record/entry.ts'
import { planAhead } from './plan-card.ts'

/** What the health answers mean for the programme, and who has to agree before it opens. */

const boxOf = ({ key }: Pick<Programme, 'key'>, id: SafetyTick['id']) =>
  document.getElementById(`${key}${id}`) as HTMLInputElement | null

/** A box that somebody has to tick before the programme opens. */
export const safetyBox = (
  { key }: Pick<Programme, 'key'>,
  id: SafetyTick['id'],
  on: unknown,
  text: string,
): Markup =>
  html`<label class="tp-tick"><input type="checkbox" id="${key}${id}" ${checked(on)}><span>${text}</span></label>`

/** The consent of a guardian. */
export const GUARDIAN_TICK: SafetyTick = {
  id: 'Guard',
  sets: 'guardianOk',
  missing: GUARDIAN_MISSING,
}

/** Draws the screen anew with the boxes as they were ticked; nothing of them is stored before the button below. */
export function redrawSafety(): void {
  const ticked = [...document.querySelectorAll<HTMLInputElement>('.tp-tick input:checked')].map(
    ({ id }) => id,
  )
  ops.render()
  for (const id of ticked) (document.getElementById(id) as HTMLInputElement).checked = true
}

/** An emergency is told in every programme, whichever one has asked about it. */
const emergency = ({ safety }: ProgrammeRecord & { safety: { urgent?: boolean } }): Markup | false =>
  (safety.urgent || ops.emergencyTicked()) &&
  html`<div class="tp-urgent" role="alert"><b>فوری:</b> بی‌حسی در ناحیه میان پاها یا تغییر اخیر در کنترل ادرار یا مدفوع ممکن است نشانه فشار بر ریشه‌های عصبی باشد؛ همین امروز به اورژانس یا پزشک مراجعه کنید.</div>`

/** What programmes with exercises on the floor leave out in a pregnancy; it follows the age group. */
export const NOT_LYING = ' • بارداری: حرکات خوابیده به پشت و دمر حذف شد'

/** Said to whoever keeps no answer that this programme looks at; the health card may still tell of an illness. */
export const nothingFound = (): Markup =>
  ops.doctorAdvised()
    ? banner('مشورت با پزشک پیش از شروع توصیه می‌شود.', 'warn')
    : banner('در پرسش‌های ایمنی مورد نگران‌کننده‌ای مشاهده نشد.', 'good')

/** Shows a box that still waits for its tick. It may lie below the fold, and gets the focus back when the word is read. */
export function showBox(box: HTMLElement | null): void {
  box?.focus()
  box?.scrollIntoView({ block: 'center' })
}

/** Tells what still keeps the programme closed, and leads to its box; those on the screen come first. */
function tellMissing(programme: Programme, record: ProgrammeRecord): void {
  const { ticks } = programme.safety
  const safety = record.safety as Record<string, unknown>
  const open = ticks.filter(({ sets }) => !safety[sets])
  const first = open.find(({ id }) => boxOf(programme, id)) ?? open[0]
  if (!first) return
  showBox(boxOf(programme, first.id))
  alert(first.missing)
}

/** Shown in place of the results of questions that somebody of another age has answered. */
const askedAgain = (programme: Programme): Markup =>
  programmePage(programme, {
    ...outOf(programme),
    title: 'پرسش‌ها را دوباره پاسخ دهید.',
    hero: hero(programme.name),
    body: banner(
      'این برنامه برای سن دیگری تنظیم شده است. پس از چند پرسش کوتاه، با سن شما هماهنگ می‌شود و تمرین‌های انجام‌شده باقی می‌ماند.',
    ),
    primary: { label: 'ادامه', action: ownAct(programme, 'StartIntake') },
  })

export const safetyGlue = (programme: Programme): Partial<Glue> => ({
  Safety() {
    const record = own(programme, 'Prog')()
    if (!record) return own(programme, 'Welcome')()
    const { safety } = programme
    if (madeForAnotherAge(record, personHere())) return askedAgain(programme)
    const unfit = safety.unfit(record)
    if (unfit) return programmePage(programme, { title: '', hero: hero(programme.name), ...unfit })
    const closed = needsDoctor(record)
    afterDraw(() => planAhead(programme))
    return programmePage(programme, {
      ...outOf(programme),
      title: closed ? 'پیش از شروع، با پزشک مشورت کنید.' : safety.title,
      body: [emergency(record), safety.body(record)],
      primary: { label: 'ادامه', action: ownAct(programme, 'ConfirmSafety') },
      links: [{ label: 'ویرایش پاسخ‌ها', action: ownAct(programme, 'StartIntake') }],
    })
  },

  ConfirmSafety() {
    const record = own(programme, 'Prog')()
    if (!record) return
    // Another phone has told of a stop meanwhile, which asks for a word of its own.
    if (record.stopped) return goWhereOneStands(programme)
    const { safety, engine, out } = programme
    for (const { id, sets } of safety.ticks) {
      const box = boxOf(programme, id)
      if (box) Object.assign(record.safety, { [sets]: box.checked })
    }
    if (safety.unfit(record)) {
      if (out.screen === 'home') ops.goHome()
      else own(programme, 'Go')(out.screen)
      return
    }
    if (safety.savesTicks) own(programme, 'SaveProg')()
    if (engine.isLocked(record)) return tellMissing(programme, record)
    safety.confirmed?.(record)
    if (!own(programme, 'SaveProg')()) storageFailure()
    goTo(programme, 'home')
  },
})

/** Questions that were answered with yes, and advice, as parts of one sentence. */
export const asStatements = (reasons: readonly string[]): string[] =>
  reasons.map(reason => reason.replace(/^آیا |\.$/g, ''))
