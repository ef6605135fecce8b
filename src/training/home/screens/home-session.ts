import { act } from '../../../frame/actions.ts'
import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { install, ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { markDay } from '../../engine/calendar.ts'
import { goTo, keep, own } from '../../frame/glue.ts'
import {
  type FormRules,
  type Player,
  type PlayRules,
  programmeOf,
  type StepPage,
} from '../../frame/programme.ts'
import {
  type ExercisePageOptions,
  exercisePage,
  sideCaption,
  taskBox,
} from '../../frame/session/exercise-card.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { secondsSince } from '../../frame/session/rating-form.ts'
import { REGION_KEYS, type Region } from '../data/regions.ts'
import { type HomeAnswers, recordSession } from '../engine/adaptation.ts'
import type { HomeRecord } from '../engine/progress-record.ts'
import type { SessionItem } from '../engine/session/items.ts'
import type { HomeSession } from '../engine/session/session.ts'
import { createStimulus } from '../engine/stimulus.ts'

/** A session at home: exercises with mental tasks, things to remember, and the form as its last step. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** How many things somebody remembered at the end. */
    tpRecall(count: number): void
    /** Names a place that hurts, or takes it back. */
    tpPain(region: Region): void
    /** Ends a rest day or its active game. */
    tpFinishRest(): void
  }
}

const HOME = { key: 'tp' } as const

type HomeStep =
  | { kind: 'item'; sec: string; it: SessionItem }
  | { kind: 'rest'; sec: string; sec2: number; next: SessionItem; roundBreak: boolean }
  /** Asks what was to be remembered. */
  | { kind: 'recall'; sec: string }
  /** The end of a rest day or of its active game; a training day ends with the form. */
  | { kind: 'restdone' }
  | { kind: 'post' }

export interface HomePlayer extends Player<HomeSession, HomeStep> {
  /** Shown before the exercise, to be asked for during it. */
  memo?: readonly string[] | null
}

declare module '../../frame/session/player-state.ts' {
  interface Players {
    tp: HomePlayer
  }
}

const item = (sec: string, it: SessionItem): HomeStep => ({ kind: 'item', sec, it })
const pause = (sec: string, sec2: number, next: SessionItem, roundBreak = false): HomeStep => ({
  kind: 'rest',
  sec,
  sec2,
  next,
  roundBreak,
})

/** Whether one round, or one pair of exercises, ends between two items. */
const roundEnds = (now: SessionItem, next: SessionItem): boolean =>
  next.round !== now.round || (!!now.block && !!next.block && now.block[0] !== next.block[0])

function skillSteps(S: HomeSession): HomeStep[] {
  const n = S.skill.length
  return S.skill.flatMap((it, i) => {
    const next = S.skill[i + 1] ?? S.sportBlock[0] ?? S.main[0] ?? S.finisher[0]
    const step = item(`مهارت و واکنش — ${persianDigits(i + 1)} از ${persianDigits(n)}`, it)
    return next ? [step, pause('استراحت کامل', S.skillRest, next)] : [step]
  })
}

function sportSteps(S: HomeSession): HomeStep[] {
  return S.sportBlock.flatMap((it, i) => {
    const next = S.sportBlock[i + 1] ?? S.main[0] ?? S.finisher[0]
    const set = (it.sets ?? 1) > 1 ? ` • نوبت ${persianDigits(it.setNo)} از ${persianDigits(it.sets)}` : ''
    const step = item(`ویژه ${S.sport!.name} — ${it.sportCap}${set}`, it)
    return next ? [step, pause('استراحت', it.restAfter || S.restSec, next)] : [step]
  })
}

/** What one does on a rest day: one exercise after the other, without rests. */
const LIGHT: Partial<Record<HomeSession['kind'], string>> = {
  rest: 'بازیابی فعال',
  aerobic: 'فعالیت هوازی بازی‌محور',
}

function mainSteps(S: HomeSession): HomeStep[] {
  const light = LIGHT[S.kind]
  const between = S.format === 'paired' ? 'استراحت پس از هر جفت' : 'استراحت میان دو دور'
  return S.main.flatMap((it, i) => {
    const round =
      S.rounds > 1 ? `بخش اصلی — دور ${persianDigits(it.round)} از ${persianDigits(S.rounds)}` : 'بخش اصلی'
    const step = item(light ?? it.label ?? round, it)
    const next = S.main[i + 1] ?? S.finisher[0]
    const seconds = it.restAfter ?? S.restSec
    if (light || !next || !seconds) return [step]
    const ends = roundEnds(it, next)
    return [step, pause(ends ? between : 'استراحت', seconds, next, ends)]
  })
}

const finisherSteps = (S: HomeSession): HomeStep[] =>
  S.finisher.flatMap((it, i) => {
    const step = item(it.label ?? 'بخش پایانی قلبی‌ـ‌تنفسی', it)
    const next = S.finisher[i + 1]
    return next && it.restAfter ? [step, pause('استراحت', it.restAfter, next)] : [step]
  })

const steps = (S: HomeSession): HomeStep[] => [
  ...S.warmup.map(it => item('گرم‌کردن', it)),
  ...skillSteps(S),
  ...sportSteps(S),
  ...mainSteps(S),
  ...finisherSteps(S),
  ...(S.game ? [item('تمرین همزمان ذهنی و حرکتی', S.game)] : []),
  ...S.cooldown.map(it => item('سردکردن', it)),
  ...(S.recall ? [{ kind: 'recall' as const, sec: 'تمرین حافظه' }] : []),
  { kind: LIGHT[S.kind] ? 'restdone' : 'post' },
]

const ARROWS: Record<string, string | undefined> = { جلو: '↑', عقب: '↓', راست: '→', چپ: '←' }

/** Things to remember, made once for each step. */
function sequenceOf(it: SessionItem, player: HomePlayer): readonly string[] | null {
  if (player.memo === undefined) {
    const made =
      it.stim === 'pre' && it.challenge
        ? createStimulus(it.challenge, it.level ?? 1, Date.now() % 100_000)
        : null
    player.memo = made?.kind === 'pre' ? made.sequence.map(String) : null
  }
  return player.memo
}

const sequenceCard = (sequence: readonly string[]): Markup => html`
  <section class="p2-card">
    <p>به این ترتیب به خاطر بسپارید (از راست به چپ).</p>
    <ol class="tp-seq">${sequence.map(
      (element, i) =>
        html`<li>${ARROWS[element] && html`<span aria-hidden="true">${ARROWS[element]}</span>`}<b>${persianDigits(element)}</b><small>${persianDigits(i + 1)}</small></li>`,
    )}</ol>
  </section>`

const isTimed = ({ unit }: SessionItem) => unit === 'sec'
const runsByClock = (step: HomeStep) => step.kind === 'item' && isTimed(step.it)

const mentalTask = (it: SessionItem) =>
  it.challenge
    ? {
        mark: it.sportSwap ? '🎯' : '🧠',
        name: `${it.challengeName}${it.sportSwap ? ` • ${it.sportSwap}` : ''}`,
        level: it.level ?? 1,
        instruction: it.instruction,
      }
    : null

function itemPage(it: SessionItem, player: HomePlayer): StepPage {
  const before = player.phase === 'ready' ? sequenceOf(it, player) : null
  const options: ExercisePageOptions = {
    exercise: {
      name: it.name,
      dose: it.doseText,
      cue: it.cue,
      note: it.note,
      tip: it.tip,
      task: mentalTask(it),
      live: it.stim === 'live',
      more: !it.challenge && it.instruction !== it.cue && html`<p class="tp-brain">${it.instruction}</p>`,
    },
    clock: isTimed(it) ? { caption: sideCaption(player, it.per_side) } : null,
    count: it.challenge && `${persianDigits(it.responses)} پاسخ = ${it.doseText}`,
    more: before && sequenceCard(before),
    ...(before ? { start: 'به خاطر سپردم؛ شروع' } : {}),
  }
  return exercisePage(programmeOf('tp'), player, options)
}

function recallPage({ S, ans }: HomePlayer): StepPage {
  const { k = 3, text } = S.recall!
  const counts = Array.from({ length: k + 1 }, (_, count) => count)
  return {
    title: 'تمرین حافظه',
    card: html`
      <section class="p2-card">
        <p class="tp-recall">${text}</p>
        <h2 class="pe-question">تعداد موارد به‌خاطرآورده</h2>
        ${choiceChips(
          counts.map(count => ({
            label: persianDigits(count),
            on: ans.recall === count,
            action: act('tpRecall', count),
          })),
        )}
      </section>`,
    primary: { label: 'ادامه', action: act('tpNext'), disabled: ans.recall === undefined },
    rank: 'quiet',
  }
}

export const PLAY: PlayRules<HomeRecord, HomePlayer> = {
  steps,
  fresh: () => ({ ans: { pain: [] } }),
  question: 'آیا جلسه را زودتر به پایان می‌رسانید؟ برای ثبت، به چند پرسش کوتاه پاسخ دهید.',

  page(step, player) {
    if (step.kind === 'recall') return recallPage(player)
    if (step.kind === 'item') return itemPage(step.it, player)
    return {
      title: player.S.kind === 'aerobic' ? 'جلسه هوازی به پایان رسید.' : 'روز استراحت ثبت شد.',
      primary: { label: 'بازگشت به برنامه', action: act('tpFinishRest') },
      rank: 'last',
    }
  },

  rest({ next, roundBreak }, { S }) {
    const round = S.format === 'paired' ? 'استراحت • جفت یا نوبت بعد' : 'استراحت • دور بعد'
    const task = mentalTask(next)
    return {
      next: 'حرکت بعدی',
      name: next.name,
      dose: next.doseText,
      more: task && taskBox(task),
      caption: roundBreak ? round : 'استراحت',
    }
  },

  demo(step, { S }) {
    const shown = step.kind === 'item' ? step.it : step.kind === 'rest' ? step.next : null
    return shown ? { id: shown.exercise, variant: shown.anim ?? S.phase } : null
  },

  timed: runsByClock,

  begin: step => (runsByClock(step) ? { phase: 'count', remain: 3 } : { phase: 'active' }),

  turn(step, player) {
    if (step.kind !== 'item') return {}
    const { it } = step
    if (player.phase === 'count') return { phase: 'active', remain: it.dose, say: 'شروع' }
    if (player.phase === 'switch') {
      player.side = 2
      return { phase: 'active', remain: it.dose, say: 'سمت دوم' }
    }
    return it.per_side && player.side === 1 ? { phase: 'switch', remain: 5 } : { say: 'تمام' }
  },

  left(_, player) {
    player.memo = undefined
  },

  /** A skipped exercise takes the rests behind it along. */
  passes: (step, _, skipped) => !!skipped && step.kind === 'rest',

  live: {
    delay: 600,
    stream(step, { phase }, seed) {
      const it = step.kind === 'item' ? step.it : null
      if (it?.stim !== 'live' || (phase !== 'active' && phase !== 'switch')) return null
      const made = createStimulus(it.challenge!, it.level ?? 1, seed, it.tpr)
      return made?.kind === 'live' ? made : null
    },
  },
}

/** Each region once, by the first name that people choose it with. */
const PAIN_PLACES = Object.entries(REGION_KEYS).filter(
  ([, region], i, all) => all.findIndex(([, other]) => other === region) === i,
)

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
  tpRecall(count) {
    ops.pePlay('tp').ans.recall = count
    ops.render()
  },

  tpPain(region) {
    const { ans } = ops.pePlay('tp')
    const places = Array.isArray(ans.pain) ? ans.pain : []
    ans.pain = places.includes(region) ? places.filter(place => place !== region) : [...places, region]
    ops.render()
  },

  tpFinishRest() {
    const player = ops.state.tpPlay!
    const record = ops.tpProg() as HomeRecord
    const now = ops.tpNow()
    const { day } = player.S
    const aerobic = player.S.kind === 'aerobic'
    markDay(record, day, true, now)
    if (aerobic)
      record.aerobic = [...(record.aerobic ?? []), { day, date: now, durationSec: secondsSince(player) }]
    const stored = ops.tpSaveProg()
    if (!stored) storageFailure()
    keep(HOME, { Play: null, Toast: aerobic && stored ? 'جلسه هوازی ثبت شد.' : null })
    own(HOME, 'Clear')()
    goTo(HOME, 'home')
  },
})
