import '../../frame/levels/step-field.css'
import './set-page.css'
import { act, on, self, value } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits, persianNumber, round } from '../../../lib/number.ts'
import { programmeOf, type StepPage } from '../../frame/programme.ts'
import { exerciseCard } from '../../frame/session/exercise-card.ts'
import { EX } from '../data/exercises.ts'
import { rampTo } from '../engine/dosing.ts'
import { loadUnitFa } from '../engine/load-model.ts'
import { nextSetKg } from '../engine/load-updates.ts'
import type { SetLog } from '../engine/progress-record.ts'
import type { LiftItem } from '../engine/session/items.ts'
import {
  current,
  type GymPlayer,
  isWeighed,
  type LoggedSet,
  player,
  record,
  runsByClock,
  type SetStep,
  shown,
} from './gym-player.ts'
import { endFixing, lastSet, loggedSets } from './logged-sets.ts'

/**
 * One set on the screen, made for ninety seconds between two machines: everything is filled in as it was planned, so
 * that a set that went well is logged with one tap and any other one with two.
 */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** The load for the next set of an item. */
    gyTarget(item: LiftItem): number | null
    gyAdj(field: 'kg' | 'reps', direction: 1 | -1): void
    /** Keeps a typed load or number of repetitions. */
    gyType(field: 'kg' | 'reps', typed: string): void
    gyRirSlide(rir: number, arg: string, done: boolean): void
    gyLogSet(timed?: boolean): void
  }
}

const GY_RIR_WORDS = [
  '۰ — هیچ تکرار دیگری ممکن نبود',
  '۱ تکرار در ذخیره',
  '۲ تکرار در ذخیره',
  '۳ تکرار در ذخیره',
  '۴ تکرار یا بیشتر در ذخیره',
] as const

/** How many repetitions somebody could still have done. */
export const reserveSlider = (
  rir: number | null | undefined,
  fn: 'gyRirSlide' | 'gyTRirSlide',
  arg = '',
): Markup => html`
  <div class="gy-reserve">
    <p>چند تکرار دیگر می‌توانستید انجام دهید؟</p>
    ${ops.zlSlider({
      min: 0,
      max: 4,
      value: rir ?? null,
      words: GY_RIR_WORDS,
      ticks: true,
      tickLab: ['۰', '۱', '۲', '۳', '۴+'],
      aria: 'تکرار باقی‌مانده در ذخیره',
      fn,
      arg,
    })}
  </div>`

const stepper = (field: 'kg' | 'reps', label: string, entered: number | null | undefined): Markup => html`
  <div class="tp-step">
    <button type="button" aria-label="کاهش ${label}" ${act('gyAdj', field, -1)}>−</button>
    <label>
      <input type="text" id="gy-${field}" inputmode="${field === 'kg' ? 'decimal' : 'numeric'}" enterkeyhint="done" autocomplete="off"
        value="${persianNumber(entered)}" ${act('typeAnew', self)} ${on('input', 'gyType', field, value)}>
      <span>${label}</span>
    </label>
    <button type="button" aria-label="افزایش ${label}" ${act('gyAdj', field, 1)}>+</button>
  </div>`

const entryPanel = (it: LiftItem, { kg, reps, rir }: SetLog): Markup => html`
  <section class="p2-card gy-entry">
    ${isWeighed(it) && stepper('kg', loadUnitFa(EX[it.id]), kg)}
    ${stepper('reps', `تکرار انجام‌شده${it.perSide ? ' (هر طرف)' : ''}`, reps)}
    ${!it.power && reserveSlider(rir, 'gyRirSlide')}
  </section>`

/** Warm-up sets. Where the plan knows no load, they follow the one that was entered. */
function rampChips({ id, ramp }: LiftItem, working: number | null | undefined): Markup {
  const sets = working
    ? rampTo(
        working,
        EX[id],
        ramp.map(({ pct, reps }) => [pct ?? 50, reps]),
        working,
      )
    : []
  const weight = (i: number) => {
    const kg = ramp[i]!.kg ?? sets[i]?.kg
    return kg ? `${persianNumber(kg)} کیلوگرم` : `${persianDigits(ramp[i]!.pct ?? 50)}٪ وزنه کاری`
  }
  return html`${ramp.map(({ reps }, i) => html`<li>${weight(i)} × ${persianDigits(reps)}</li>`)}`
}

const warmUp = (it: LiftItem, working: number | null | undefined) => html`
  <div class="gy-ramp">
    <p>نوبت‌های گرم‌کردن (ثبت نمی‌شود):</p>
    <ul id="gyRamp">${rampChips(it, working)}</ul>
  </div>`

/** What a set begins with: the load that the last one speaks for, and the repetitions of the plan. */
function prefill(it: LiftItem, playing: GymPlayer): void {
  if (Object.keys(playing.cur).length) return
  // Where nothing is proposed, the load of the last set or session stays; a pull-up needs none beside the body.
  const last = playing.logs[it.id]?.at(-1)?.kg ?? record().ex[it.id]?.lastKg
  const kg = ops.gyTarget(it) ?? last ?? (it.load === 'bwplus' ? 0 : null)
  playing.cur = {
    kg: isWeighed(it) ? kg : null,
    reps: it.repsTarget ?? null,
    rir: Math.min(4, it.rir ?? 2),
  }
}

const chooseLoad = (it: LiftItem) =>
  html`<p class="note">وزنه‌ای انتخاب کنید که با آن ${ops.gyDoseFa(it)} انجام دهید و ${ops.gyRirFa(it.rir)} باقی بماند؛ اگر نوبت نخست بسیار آسان یا دشوار بود، برنامه وزنه نوبت بعد را پیشنهاد می‌دهد.</p>`

export function setPage({ it: planned, setNo }: SetStep, playing: GymPlayer): StepPage {
  const it = shown(planned, playing)
  const seconds = runsByClock(it)
  const ready = playing.phase === 'ready'
  prefill(it, playing)
  const { kg } = playing.cur
  const { fixing, steps, i } = playing
  // In a superset no rest shows what was just logged.
  const before = steps[i - 1]
  const partner = before?.kind === 'set' && before.it !== planned
  const place = [
    `نوبت ${persianDigits(fixing ? fixing.index + 1 : setNo)} از ${persianDigits(it.sets)}`,
    ops.gyRirFa(it.rir),
  ]
  // Whoever looks for another exercise, or puts a set right, does not prepare for this one.
  const prepares = !playing.swapOpen && !fixing
  const more: Child[] = [
    html`<p class="tp-count">${place.filter(part => part).join(' • ')}</p>`,
    prepares && setNo === 1 && it.ramp?.length > 0 && warmUp(it, kg),
    prepares && isWeighed(it) && it.load !== 'bwplus' && !kg && chooseLoad(it),
  ]
  return {
    // Nobody logs while holding a plank, and the phone lies on the floor.
    ...(seconds ? {} : { cls: 'gy-set' }),
    title: it.name,
    card: exerciseCard(
      programmeOf('gy'),
      {
        name: it.name,
        dose: ops.gyDoseFa(it),
        cue: it.cue,
        tip: it.tip ?? null,
        note: it.spot ? 'با حضور کمک‌یار یا استفاده از قفل ایمنی تمرین کنید.' : null,
        more,
      },
      playing.phase,
    ),
    ...(seconds && !ready ? { clock: { caption: 'ثانیه' } } : {}),
    primary:
      seconds && ready
        ? { label: `شروع ${persianDigits(it.dose)} ثانیه`, action: act('gyBeginSet') }
        : { label: seconds ? 'ثبت' : fixing ? 'ثبت ویرایش' : 'ثبت نوبت', action: act('gyLogSet', seconds) },
    more: [
      !fixing &&
        html`
        <div class="tp-other">
          ${it.alts?.length > 0 && html`<button type="button" aria-expanded="${String(!!playing.swapOpen)}" ${act('gyOpenSwap')}>تعویض حرکت</button>`}
          <button type="button" ${act('gySkipExercise')}>رد شدن از این حرکت</button>
        </div>`,
      playing.swapOpen && ops.gySwapHTML(it),
      !seconds && entryPanel(it, playing.cur),
      !fixing && [partner && lastSet(playing), loggedSets(it, playing, 'all')],
    ],
  }
}

/** Keeps a set under the exercise that was really done; false, with a word why, when something is missing. */
export function logSet(it: LiftItem, playing: GymPlayer, timed: boolean): boolean {
  const { kg, reps, rir } = playing.cur
  if (!timed && !(Number.isInteger(reps) && reps! > 0)) {
    alert('تعداد تکرار باید یک عدد صحیح مثبت باشد.')
    return false
  }
  const enough = it.load === 'bwplus' ? kg! >= 0 : kg! > 0
  if (!timed && isWeighed(it) && !(Number.isFinite(kg) && enough)) {
    alert('وزن معتبر حرکت را وارد کنید.')
    return false
  }
  const set: LoggedSet = timed
    ? { sec: it.dose ?? 0 }
    : { kg: isWeighed(it) ? kg! : null, reps: reps!, rir: it.power ? 4 : (rir ?? null) }
  const sets = [...(playing.logs[it.id] ?? [])]
  sets[playing.fixing?.index ?? sets.length] = set
  playing.logs[it.id] = sets
  return true
}

install({
  gyTarget(it) {
    const sets = player().logs[it.id]
    return sets?.length ? nextSetKg(it, sets) : it.kg
  },

  gyAdj(field, direction) {
    const { cur } = player()
    const step = field === 'kg' ? (current().inc ?? 2.5) : 1
    cur[field] = Math.max(0, round((cur[field] ?? 0) + direction * step, 1))
    ops.render()
  },

  gyType(field, typed) {
    const { cur } = player()
    cur[field] = ops.gyNum(typed)
    // The field keeps the focus, so only the warm-up follows the new load.
    const ramp = field === 'kg' && document.getElementById('gyRamp')
    if (ramp) ramp.innerHTML = rampChips(current(), cur.kg).text
  },

  gyRirSlide(rir, _, done) {
    player().cur.rir = rir
    if (done) ops.render()
  },

  gyLogSet(timed = false) {
    const playing = player()
    if (!logSet(current(), playing, timed)) return
    if (playing.fixing) return endFixing(playing)
    ops.gyBeep()
    ops.gyNext()
  },
})
