import './gym-level-tests.css'
import { act, on, self, value } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits, persianNumber } from '../../../lib/number.ts'
import type { PageOptions } from '../../../look/page/inner-page.ts'
import { levelOf, nextLevel } from '../../engine/levels.ts'
import { ownAct } from '../../frame/glue.ts'
import { signed, table } from '../../frame/levels/records.ts'
import { numberField, tickBox } from '../../frame/levels/test-fields.ts'
import { checkTestPage } from '../../frame/levels/test-wizard.ts'
import { banner, bullets, folded, numbered } from '../../frame/page.ts'
import { programmeOf, type TestPage, type TestRules, type TestState } from '../../frame/programme.ts'
import { exerciseCard } from '../../frame/session/exercise-card.ts'
import { shortNumber } from '../../frame/words.ts'
import type { ExerciseId } from '../data/cues.ts'
import { EX, isExercise } from '../data/exercises.ts'
import { TECH } from '../data/level-tests.ts'
import { bandOf } from '../engine/age-profile.ts'
import { LEVEL_FA } from '../engine/calendar.ts'
import { compareTests, scoreTest, type TestInput } from '../engine/level-tests.ts'
import { loadUnitFa } from '../engine/load-model.ts'
import type { GymRecord, SetLog, TestRecord } from '../engine/progress-record.ts'
import type { LiftItem } from '../engine/session/items.ts'
import { buildSession } from '../engine/session/session.ts'
import { reserveSlider } from './set-page.ts'

/** One heavy set of each test lift, on days 1 and 30. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Keeps the typed load or repetitions of a lift. */
    gyTSet(lift: ExerciseId, field: 'kg' | 'reps', typed: string): void
    gyTBody(field: 'bodyKg' | 'waistCm', typed: string): void
    gyTRirSlide(rir: number, lift: string, done: boolean): void
    gyTForm(lift: ExerciseId, box: HTMLInputElement): void
    gyTSkip(lift: ExerciseId): void
    gyTestLiftValid(entry: SetLog | undefined): boolean
    gyTestStart(): void
  }
}

const GYM = { key: 'gy' } as const

interface GymInput extends TestInput {
  lifts: Partial<Record<ExerciseId, SetLog>>
  technique: Record<string, boolean>
}
const inputOf = ({ raw }: TestState) => raw as GymInput
const input = () => inputOf(ops.state.gyT!)

const above0 = (x: number | null | undefined) => Number.isFinite(x) && x! > 0

function preparation(test: TestState, session: ReturnType<typeof buildSession>): TestPage {
  const { bodyKg, waistCm } = inputOf(test)
  return {
    short: 'آماده‌سازی',
    title: session.title,
    body: [
      banner(session.protocol!.fa),
      folded(
        'راهنما',
        bullets([
          ...session.why,
          'ابتدا ۵ دقیقه گرم کنید، سپس برای هر حرکت ۲ تا ۳ نوبت سبک‌تر با تکرار کمتر انجام دهید و وزنه را به‌تدریج افزایش دهید.',
        ]),
      ),
      html`
        <div class="gy-pair">
          ${numberField({
            id: 'gyBody',
            label: 'وزن امروز (کیلوگرم)',
            value: bodyKg,
            decimal: true,
            onInput: on('input', 'gyTBody', 'bodyKg', value),
          })}
          ${numberField({
            id: 'gyWaist',
            label: 'دور کمر (اختیاری؛ سانتی‌متر)',
            value: waistCm,
            decimal: true,
            onInput: on('input', 'gyTBody', 'waistCm', value),
          })}
        </div>`,
      html`<h2>حرکات آزمون</h2>`,
      numbered(session.lifts!.map(({ name }) => name)),
    ],
    next: 'شروع',
    ready: true,
  }
}

function rampText({ kg, ramp }: LiftItem): string {
  const sets = ramp.flatMap(set =>
    set.kg ? `${persianNumber(set.kg)} کیلوگرم × ${persianDigits(set.reps)}` : [],
  )
  return kg && sets.length ? sets.join('، ') : '۲ تا ۳ نوبت سبک با ۸، ۵ و ۲ تکرار و افزایش تدریجی وزنه'
}

function liftPage(test: TestState, lift: LiftItem, next: LiftItem | undefined, record: GymRecord): TestPage {
  const { lifts, technique } = inputOf(test)
  const { id, reps, rir, perSide, name, cue, pat } = lift
  // What somebody skipped has no entry; coming back to it begins a new one.
  lifts[id] ??= { kg: lift.kg, reps: null, rir: rir ?? 2 }
  const entry = lifts[id]
  const witness = bandOf(record).supervise === 'required' ? 'تأیید مربی' : 'تأیید خودم / همراه / مربی'
  return {
    short: name,
    title: name,
    body: [
      html`
        <div class="gy-set">
          ${exerciseCard(
            programmeOf('gy'),
            {
              name,
              dose: `${persianDigits(reps![0])} تا ${persianDigits(reps![1])} تکرار، ${persianDigits(rir)} تکرار در ذخیره`,
              cue,
              note: `گرم‌کردن: ${rampText(lift)}`,
            },
            'ready',
          )}
        </div>`,
      html`
        <div class="gy-pair">
          ${numberField({
            id: 'gyTKg',
            label: loadUnitFa(EX[id]),
            value: entry.kg,
            decimal: true,
            onInput: on('input', 'gyTSet', id, 'kg', value),
          })}
          ${numberField({
            id: 'gyTReps',
            label: `تکرار کامل${perSide ? ' (هر طرف)' : ''}`,
            value: entry.reps,
            onInput: on('input', 'gyTSet', id, 'reps', value),
          })}
        </div>`,
      reserveSlider(entry.rir, 'gyTRirSlide', id),
      test.day === 30 &&
        tickBox(
          'gyTForm',
          !!technique[id],
          `${TECH[pat] ?? 'فرم صحیح'} — ${witness}.`,
          on('change', 'gyTForm', id, self),
        ),
    ],
    demo: { id },
    next: ops.nextTestCaption(next?.name),
    ready: ops.gyTestLiftValid(entry),
    links: [{ label: 'این حرکت را نمی‌توانم انجام دهم.', action: act('gyTSkip', id) }],
  }
}

const estimates = (test: TestRecord): Child[][] =>
  Object.entries(test.lifts).map(([id, set]) => [
    // A later version may know exercises that this one does not.
    isExercise(id) ? EX[id].fa : id,
    html`${shortNumber(set.kg)}×${persianDigits(set.reps)} <i class="gy-gives">→</i> ${shortNumber(set.e1rm)} کیلوگرم${set.rel && html` <small>(${shortNumber(set.rel)}× وزن)</small>`}`,
  ])

const change = (pct: number | null): Markup =>
  html`<span class="${pct && (pct > 0 ? 'tp-rise' : 'tp-fall')}">${signed(pct, '٪')}</span>`

const toProgramme = () => ({ label: 'بازگشت به برنامه', action: ownAct(GYM, 'TestDone') })

function firstResult({ refused }: TestState, { tests }: GymRecord): Partial<PageOptions> {
  const rows = estimates(tests.d1!)
  return {
    title: refused ? 'آزمون آغازین' : 'آزمون آغازین ثبت شد.',
    body: [
      table(
        ['حرکت', 'وزنه × تکرار ← یک‌تکرار بیشینه برآوردی'],
        rows.length ? rows : [['حرکتی ثبت نشد.', '—']],
      ),
      banner(
        'از جلسه بعد، وزنه این حرکات براساس همین اعداد محاسبه می‌شود؛ برای سایر حرکات، وزنه نوبت نخست را خودتان تعیین می‌کنید و برنامه نوبت‌های بعد را تنظیم می‌کند.',
      ),
    ],
    primary: toProgramme(),
  }
}

function lastResult(record: GymRecord): Partial<PageOptions> {
  const { rows, body, waist } = compareTests(record.tests.d1 ?? null, record.tests.d30 ?? null)
  const next = nextLevel(levelOf(record))
  // A bare 0 would read as what somebody weighs.
  const since = (difference: number, unit: string) =>
    difference ? html`${signed(difference)} ${unit}` : html`<span>بدون تغییر</span>`
  const girth = waist !== null && html` • دور کمر: ${since(waist, 'سانتی‌متر')}`
  return {
    title: 'دوره ۳۰ روزه به پایان رسید.',
    body: [
      table(
        ['حرکت (برآورد یک‌تکرار بیشینه)', 'روز ۱', 'روز ۳۰', 'تغییر'],
        rows.map(({ fa, d1, d30, pct }) => [fa, shortNumber(d1), shortNumber(d30), change(pct)]),
      ),
      body !== null && banner(html`وزن: ${since(body, 'کیلوگرم')}${girth}`),
    ],
    primary: {
      label: next ? `بررسی فعال‌شدن سطح ${LEVEL_FA[next]}` : 'ثبت پایان سطح',
      action: ownAct(GYM, 'CheckUnlock'),
    },
    links: [toProgramme()],
  }
}

export const TEST: TestRules<GymRecord> = {
  fresh: (_, { cfg }) => ({ lifts: {}, bodyKg: cfg.bodyKg ?? null, waistCm: null, technique: {} }),

  pages(test, record) {
    const session = buildSession(test.day, record)
    const lifts = session.lifts ?? []
    const open = lifts[test.step - 1]
    // Drawing the page of a lift begins its entry, so only the open one is made.
    return [
      preparation(test, session),
      ...lifts.map((lift, i) =>
        lift === open
          ? liftPage(test, lift, lifts[i + 1], record)
          : { short: lift.name, title: lift.name, body: null, next: '', ready: false },
      ),
    ]
  },

  mayLeave({ step, raw }) {
    const { bodyKg, waistCm } = raw as GymInput
    const measured = above0(bodyKg) && (waistCm === null || above0(waistCm))
    if (step > 0 || measured) return true
    alert('وزن بدن و دور کمر باید عدد مثبت باشند؛ دور کمر را می‌توانید خالی بگذارید.')
    return false
  },

  event: 'training_gym_test',
  score: (test, record, now) => ({ scores: scoreTest(record, test.day, inputOf(test), now) }),
  result: (test, record) => (test.day === 1 ? firstResult(test, record) : lastResult(record)),
}

install({
  gyTestLiftValid: entry => above0(entry?.kg) && above0(entry?.reps) && Number.isInteger(entry?.reps),
  gyTestStart: () => ops.gyTestStep(1),

  gyTSet(lift, field, typed) {
    input().lifts[lift] = { ...input().lifts[lift], [field]: ops.gyNum(typed) }
    checkTestPage(programmeOf('gy'))
  },

  gyTBody(field, typed) {
    // An empty waist was not measured; anything else that is no number shall not pass.
    input()[field] = typed.trim() === '' ? null : (ops.gyNum(typed) ?? Number.NaN)
  },

  gyTRirSlide(rir, lift, done) {
    const { lifts } = input()
    lifts[lift as ExerciseId] = { ...lifts[lift as ExerciseId], rir }
    if (done) ops.render()
  },

  gyTForm(lift, { checked }) {
    input().technique[lift] = checked
  },

  gyTSkip(lift) {
    delete input().lifts[lift]
    ops.gyTestStep(1)
  },
})
