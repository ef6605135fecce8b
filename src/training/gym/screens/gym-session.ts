import { act, on, value } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits, persianNumber, round } from '../../../lib/number.ts'
import { markDay } from '../../engine/calendar.ts'
import { levelOf } from '../../engine/levels.ts'
import { ownAct } from '../../frame/glue.ts'
import type { FormRules, Player, PlayRules, Step, StepPage } from '../../frame/programme.ts'
import { programmeOf } from '../../frame/programme.ts'
import { exerciseCard, exercisePage } from '../../frame/session/exercise-card.ts'
import { moveOn, showSeconds } from '../../frame/session/player.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { secondsSince } from '../../frame/session/rating-form.ts'
import type { ExerciseId } from '../data/cues.ts'
import { EX, type LoadType } from '../data/exercises.ts'
import { REGION_KEYS, type Region } from '../data/regions.ts'
import { type GymAnswers, recordSession } from '../engine/adaptation.ts'
import { loadUnitFa, roundLoad } from '../engine/load-model.ts'
import { nextSetKg } from '../engine/load-updates.ts'
import type { GymRecord, SetLog } from '../engine/progress-record.ts'
import type { GymSession, LiftingSession } from '../engine/session/session.ts'
import type { LiftItem, SessionItem } from '../engine/session-item.ts'
import { setSwap, swapItem } from '../engine/swaps.ts'

/** A session at the gym: every set is logged, since the loads of later sessions come from nothing else. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    gyCurStep(): Step
    gyBeginSet(): void
    gyBeginTimed(): void
    gyTarget(item: LiftItem): number | null
    gyAdj(field: 'kg' | 'reps', direction: 1 | -1): void
    /** Keeps a typed load or number of repetitions. */
    gyType(field: 'kg' | 'reps', typed: string): void
    gyRirSlide(rir: number, arg: string, done: boolean): void
    gyLogSet(timed?: boolean): void
    gyAddRest(seconds: number): void
    gySkipExercise(): void
    gySkipOptional(): void
    gyOpenSwap(): void
    gyDoSwap(exercise: ExerciseId): void
    gyPain(region: Region): void
  }
}

const GYM = { key: 'gy' } as const
const gym = () => programmeOf('gy')
const record = () => ops.gyProg() as GymRecord
const number = persianDigits

/** One set as it was done; a timed one has only seconds. */
type LoggedSet = SetLog & { sec?: number }

interface GymPlayer extends Player<GymSession> {
  logs: Partial<Record<ExerciseId, LoggedSet[]>>
  /** What stands in the place of an exercise until the session is over. */
  swapped: Partial<Record<ExerciseId, LiftItem>>
  /** The set that is being logged; empty until its page was drawn. */
  cur: SetLog
  swapOpen?: boolean
}
const player = () => ops.pePlay('gy') as GymPlayer

/** Loads that are entered with every set. */
const WEIGHED: ReadonlySet<LoadType> = new Set(['bb', 'db1', 'db2', 'mach', 'cable', 'kb', 'mb', 'bwplus'])

const shown = <I extends SessionItem>(it: I, { swapped }: Pick<GymPlayer, 'swapped'>): I =>
  (swapped[it.id] as unknown as I | undefined) ?? it

const rest = (sec2: number, next: SessionItem | null, roundBreak = false): Step => ({
  kind: 'rest',
  sec2,
  next,
  roundBreak,
})
const timedStep = (sec: string, it: SessionItem, optional = false): Step => ({
  kind: 'timed',
  sec,
  it,
  optional,
})
const setStep = (sec: string, it: LiftItem, setNo: number): Step => ({ kind: 'set', sec, it, setNo })

/** Two exercises in turn, with a rest after each round. */
function pairSteps(a: LiftItem, b: LiftItem, next: LiftItem | undefined): Step[] {
  const rounds = Math.max(a.sets, b.sets)
  const sec = `سوپرست ${a.superset}`
  return Array.from({ length: rounds }, (_, i) => i + 1).flatMap(round => [
    ...[a, b].filter(it => round <= it.sets).map(it => setStep(sec, it, round)),
    rest(b.rest || a.rest || 60, round < rounds ? a : (next ?? null), true),
  ])
}

function itemSteps(it: LiftItem, next: LiftItem | undefined): Step[] {
  if (it.minutes) return [timedStep('هوازی', it)]
  const sec = `حرکت ${it.roleFa ?? 'تمرین'}`
  return Array.from({ length: it.sets }, (_, i) => i + 1).flatMap(set => {
    const follows = set < it.sets ? it : next
    return [setStep(sec, it, set), ...(it.rest && follows ? [rest(it.rest, follows)] : [])]
  })
}

function steps(S: GymSession): Step[] {
  const items = S.items as LiftItem[]
  const main: Step[] = []
  for (let i = 0; i < items.length; i++) {
    const [it, next] = [items[i]!, items[i + 1]]
    if (it.superset && next?.superset === it.superset) main.push(...pairSteps(it, next, items[++i + 1]))
    else main.push(...itemSteps(it, next))
  }
  const { finisher } = S as LiftingSession
  return [
    ...(S.warmup ?? []).map(it => timedStep('گرم‌کردن', it)),
    ...main,
    ...(finisher ? [timedStep('بخش پایانی هوازی', finisher)] : []),
    ...(S.cooldown ?? []).map(it => timedStep('سردکردن (اختیاری)', it, true)),
    { kind: 'post' },
  ]
}

const runsByClock = ({ unit }: SessionItem) => unit !== 'reps'
const secondsOf = ({ minutes, dose = 0, perSide }: SessionItem) =>
  minutes ? minutes * 60 : dose * (perSide ? 2 : 1)

function timedPage({ it, optional }: Step, playing: GymPlayer): StepPage {
  const { name, cue, protocol, minutes } = it as SessionItem
  const page = exercisePage(gym(), playing, {
    exercise: { name, dose: ops.gyDoseFa(it), cue: [protocol, cue].filter(part => part).join(' — ') },
    clock: runsByClock(it) ? { caption: minutes ? 'دقیقه:ثانیه' : 'ثانیه', minutes: true } : null,
  })
  return {
    ...page,
    // Drills that are counted have no start.
    ...(runsByClock(it) ? {} : { primary: { label: 'انجام شد', action: ownAct(GYM, 'Next') } }),
    links: [!!optional && { label: 'رد شدن از سردکردن', action: act('gySkipOptional') }],
  }
}

export const GY_RIR_WORDS = [
  '۰ — هیچ تکرار دیگری ممکن نبود',
  '۱ تکرار در ذخیره',
  '۲ تکرار در ذخیره',
  '۳ تکرار در ذخیره',
  '۴ تکرار یا بیشتر در ذخیره',
] as const

const stepper = (field: 'kg' | 'reps', label: string, entered: number | null | undefined): Markup => html`
  <div class="gy-step">
    <span id="gy-${field}">${label}</span>
    <button type="button" aria-label="کمتر" ${act('gyAdj', field, -1)}>−</button>
    <input type="text" inputmode="${field === 'kg' ? 'decimal' : 'numeric'}" aria-labelledby="gy-${field}" value="${persianNumber(entered)}" ${on('input', 'gyType', field, value)}>
    <button type="button" aria-label="بیشتر" ${act('gyAdj', field, 1)}>+</button>
  </div>`

function entryPanel(it: LiftItem, { cur }: GymPlayer): Markup {
  const side = it.perSide ? ' (هر طرف)' : ''
  return html`
    <section class="p2-card gy-entry">
      ${WEIGHED.has(it.load) && stepper('kg', loadUnitFa(EX[it.id]), cur.kg)}
      ${stepper('reps', `تکرار انجام‌شده${side}`, cur.reps)}
      ${
        !it.power &&
        html`
          <p>چند تکرار دیگر می‌توانستید انجام دهید؟</p>
          ${ops.zlSlider({
            min: 0,
            max: 4,
            value: cur.rir ?? null,
            words: GY_RIR_WORDS,
            ticks: true,
            tickLab: ['۰', '۱', '۲', '۳', '۴+'],
            aria: 'تکرار باقی‌مانده در ذخیره',
            fn: 'gyRirSlide',
          })}`
      }
    </section>`
}

function loggedSet({ sec, kg, reps, rir }: LoggedSet): string {
  if (sec) return `${number(sec)} ثانیه`
  const reserve = rir === null || rir === undefined ? '' : ` (ذخیره ${number(rir)})`
  return reps ? `${kg ? `${persianNumber(kg)}×` : ''}${number(reps)}${reserve}` : 'انجام شد'
}

function rampChips(it: LiftItem, working: number | null | undefined): Markup {
  const weight = (pct: number | null, kg: number | null) => {
    if (kg) return `${persianNumber(kg)} کیلوگرم`
    const share = pct ?? 50
    return working
      ? `${persianNumber(roundLoad((working * share) / 100, EX[it.id]))} کیلوگرم`
      : `${number(share)}٪ وزنه کاری`
  }
  return html`
    <div class="gy-ramp">
      <p>نوبت‌های گرم‌کردن (ثبت نمی‌شود):</p>
      <ul>${it.ramp.map(({ kg, pct, reps }) => html`<li>${weight(pct, kg)} × ${number(reps)}</li>`)}</ul>
    </div>`
}

function swapPanel({ alts }: LiftItem): Markup {
  return html`
    <section class="p2-card">
      <p>حرکت جایگزین (در صورت اشغال دستگاه، نبود وسیله یا درد):</p>
      ${alts.map(({ id, name }) => html`<button type="button" class="btn-secondary" ${act('gyDoSwap', id)}>↺ ${name}</button>`)}
      <label class="tp-tick"><input type="checkbox" id="gySwapAlways"><span>از این پس همواره از همین حرکت جایگزین استفاده شود.</span></label>
    </section>`
}

/** What a set begins with: the load that the last one speaks for, and the repetitions of the plan. */
function prefillEntry(it: LiftItem, playing: GymPlayer): void {
  if (Object.keys(playing.cur).length) return
  playing.cur = {
    kg: WEIGHED.has(it.load) ? ops.gyTarget(it) : null,
    reps: it.repsTarget ?? null,
    rir: it.rir === null || it.rir === undefined ? 2 : Math.min(4, it.rir),
  }
}

function setPage({ it: planned, setNo }: Step, playing: GymPlayer): StepPage {
  const it = shown(planned as LiftItem, playing)
  const seconds = runsByClock(it)
  const ready = playing.phase === 'ready'
  prefillEntry(it, playing)
  const { cur } = playing
  const reserve = ops.gyRirFa(it.rir)
  const chooses = WEIGHED.has(it.load) && !cur.kg
  const logged = playing.logs[it.id] ?? []
  return {
    title: it.name,
    card: exerciseCard(
      gym(),
      {
        name: it.name,
        dose: ops.gyDoseFa(it),
        cue: it.cue,
        tip: it.tip ?? null,
        note: it.spot ? 'با حضور کمک‌یار یا استفاده از قفل ایمنی تمرین کنید.' : null,
        more: [
          html`<p class="tp-count">${[`نوبت ${number(setNo)} از ${number(it.sets)}`, reserve].filter(part => part).join(' • ')}</p>`,
          setNo === 1 && it.ramp?.length > 0 && rampChips(it, cur.kg),
          chooses &&
            html`<p class="note">وزنه‌ای انتخاب کنید که با آن ${ops.gyDoseFa(it)} انجام دهید و ${reserve} باقی بماند؛ اگر نوبت نخست بسیار آسان یا دشوار بود، برنامه وزنه نوبت بعد را پیشنهاد می‌دهد.</p>`,
        ],
      },
      playing.phase,
    ),
    ...(seconds && !ready ? { clock: { caption: 'ثانیه' } } : {}),
    primary:
      seconds && ready
        ? { label: `شروع ${number(it.dose)} ثانیه`, action: act('gyBeginSet') }
        : { label: seconds ? 'ثبت' : 'ثبت نوبت', action: act('gyLogSet', seconds) },
    more: [
      !seconds && entryPanel(it, playing),
      logged.length > 0 &&
        html`<ul class="gy-done-sets">${logged.map((set, i) => html`<li>نوبت ${number(i + 1)}: ${loggedSet(set)}</li>`)}</ul>`,
      html`
        <div class="gy-other">
          ${it.alts?.length > 0 && html`<button type="button" class="btn-ghost" ${act('gyOpenSwap')}>تعویض حرکت</button>`}
          <button type="button" class="btn-ghost" ${act('gySkipExercise')}>رد شدن از این حرکت</button>
        </div>`,
      playing.swapOpen && swapPanel(it),
    ],
  }
}

/** Keeps a set under the exercise that was really done; false, with a word why, when something is missing. */
function logSet(it: LiftItem, playing: GymPlayer, timed: boolean): boolean {
  const { kg, reps, rir } = playing.cur
  const weighed = WEIGHED.has(it.load)
  if (!timed && !(Number.isInteger(reps) && reps! > 0)) {
    alert('تعداد تکرار باید یک عدد صحیح مثبت باشد.')
    return false
  }
  const least = it.load === 'bwplus' ? 0 : Number.MIN_VALUE
  if (!timed && weighed && !(Number.isFinite(kg) && kg! >= least)) {
    alert('وزن معتبر حرکت را وارد کنید.')
    return false
  }
  const set: LoggedSet = timed
    ? { sec: it.dose ?? 0 }
    : { kg: weighed ? (kg ?? null) : null, reps: reps!, rir: it.power ? 4 : (rir ?? null) }
  playing.logs[it.id] = [...(playing.logs[it.id] ?? []), set]
  return true
}

export const PLAY: PlayRules<GymRecord, GymSession> = {
  steps,
  fresh: () => ({ logs: {}, swapped: {}, cur: {}, ans: { pain: [], formBreak: [] } }),
  question: 'آیا جلسه را زودتر به پایان می‌رسانید؟ نوبت‌های ثبت‌شده ذخیره می‌شود.',

  page: (step, playing) =>
    step.kind === 'set' ? setPage(step, playing as GymPlayer) : timedPage(step, playing as GymPlayer),

  rest({ next, sec2, roundBreak }, playing) {
    const it = next && shown(next as LiftItem, playing as GymPlayer)
    const load = it?.load && ops.gyLoadFa({ ...it, kg: ops.gyTarget(it) })
    return {
      ...(it ? { name: it.name, dose: [ops.gyDoseFa(it), load].filter(part => part).join(' • ') } : {}),
      next: 'بعدی',
      caption: `${roundBreak ? 'استراحت پس از سوپرست' : 'استراحت'} • ${ops.gyRestFa(sec2!)}`,
      extra: html`<button type="button" class="btn-secondary" ${act('gyAddRest', 30)}>+۳۰ ثانیه</button>`,
    }
  },

  demo({ it, next }, playing) {
    const item: SessionItem | null = it ?? next
    return item && { id: shown(item, playing as GymPlayer).id }
  },

  timed: ({ it }, playing) => runsByClock(shown(it, playing as GymPlayer)),

  begin({ kind, it: planned }, playing) {
    const it = shown(planned as SessionItem, playing as GymPlayer)
    return kind === 'set'
      ? { phase: 'active', remain: it.dose ?? 0, say: 'شروع' }
      : { phase: 'active', remain: secondsOf(it) }
  },

  turn({ kind, it }, playing) {
    if (kind === 'rest') return { beep: true, say: 'نوبت بعد' }
    if (kind === 'set') logSet(shown(it, playing as GymPlayer), playing as GymPlayer, true)
    return { beep: true, say: 'تمام' }
  },

  left(_, playing) {
    Object.assign(playing, { cur: {}, swapOpen: false })
  },

  /** The other sets of a skipped exercise, and the rests that lead to them. */
  passes: ({ kind, it, next }, _, skipped) => !!skipped && (kind === 'rest' ? next : it) === skipped.it,
}

/** Each region once, by the first name that people choose it with. */
const PAIN_PLACES = Object.entries(REGION_KEYS).filter(
  ([, region], i, all) => all.findIndex(([, other]) => other === region) === i,
)

export const FORM: FormRules<GymRecord, GymSession> = {
  effort: 'srpe',

  parts: ({ ans }) => [
    ops.peEffortHTML('gy', 'srpe'),
    ops.pePainHTML('gy', [
      html`<p class="note">درد تیز یا مفصلی (به‌جز سوزش عادی عضله). محل درد را مشخص کنید.</p>`,
      choiceChips(
        PAIN_PLACES.map(([label, region]) => ({
          label,
          on: Array.isArray(ans.pain) && ans.pain.includes(region),
          action: act('gyPain', region),
        })),
      ),
    ]),
  ],

  save(playing, progress, now) {
    const { S, ans, complete, logs } = playing as GymPlayer
    const { day } = S
    const durationSec = secondsSince(playing)
    if (S.kind === 'cardio') {
      if (complete) markDay(progress, day, true, now)
      else progress.lastSessionDate = now
      const entry = {
        day,
        date: now,
        level: levelOf(progress),
        complete,
        srpe: ans.srpe ?? null,
        durationSec,
      }
      progress.sessions.push({ ...entry, cardio: true })
      return {
        changes: '',
        stored: complete ? 'جلسه هوازی ثبت شد.' : 'تمرین هوازی ناتمام ذخیره شد؛ این روز هنوز تکمیل نشده است.',
      }
    }
    // Sets by the clock tell nothing about loads.
    const counted = Object.entries(logs)
      .map(([id, sets]) => [id, sets!.filter(({ reps }) => reps)] as const)
      .filter(([, sets]) => sets.length)
    const answers = { ...ans, complete, durationSec, logs: Object.fromEntries(counted) } as GymAnswers
    const notes = recordSession(progress, day, answers, now)
    const unfinished = 'جلسه ناتمام و نوبت‌های انجام‌شده ذخیره شد؛ این روز هنوز تکمیل نشده است.'
    return {
      changes: notes.map(({ text }) => text).join(' '),
      stored: complete ? (notes.length ? '' : `روز ${number(day)} ثبت شد.`) : unfinished,
    }
  },
}

const current = () => shown(ops.gyCur().it as LiftItem, player())

install({
  gyCurStep: () => ops.gyCur(),
  gyBeginSet: () => ops.gyBegin(),
  gyBeginTimed: () => ops.gyBegin(),
  gySkipExercise: () => ops.gySkipItem(),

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
    player().cur[field] = ops.gyNum(typed)
  },

  gyRirSlide(rir, _, done) {
    player().cur.rir = rir
    if (done) ops.render()
  },

  gyLogSet(timed = false) {
    if (!logSet(current(), player(), timed)) return
    ops.gyBeep()
    ops.gyNext()
  },

  gyAddRest(seconds) {
    const playing = player()
    playing.remain += seconds
    showSeconds(gym(), playing.remain)
  },

  gySkipOptional() {
    const playing = player()
    ops.gyClear?.()
    playing.i = playing.steps.length - 2
    moveOn(gym(), null)
  },

  gyOpenSwap() {
    const playing = player()
    playing.swapOpen = !playing.swapOpen
    ops.render()
  },

  gyDoSwap(exercise) {
    const playing = player()
    const planned = ops.gyCur().it as LiftItem
    const always = document.getElementById('gySwapAlways') as HTMLInputElement | null
    playing.swapped[planned.id] = swapItem(record(), current(), exercise, playing.S.day)
    if (always?.checked) {
      setSwap(record(), planned.id, exercise)
      ops.gySaveProg()
    }
    Object.assign(playing, { cur: {}, swapOpen: false })
    ops.render()
  },

  gyPain(region) {
    const { ans } = player()
    const places = Array.isArray(ans.pain) ? ans.pain : []
    ans.pain = places.includes(region) ? places.filter(place => place !== region) : [...places, region]
    ops.render()
  },
})
