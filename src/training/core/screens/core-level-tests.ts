/*
 * Builds the pages of the core level tests, takes what is measured on them, and shows the results
 * of days 1 and 30. Pages are drawn from the state in ops.state.abT; their buttons and fields lead
 * to actions that write into its raw values, and most of these then render again. Scoring passes
 * the raw values to scoreTest and leaves the outcome on the same state, where the result page of
 * day 1 reads it. So score has to run before that page is drawn. A suggested level is taken only
 * when its button is pressed.
 */
import { act, on, value } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { about } from '../../../i18n/about.ts'
import { type Child, html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { PageOptions } from '../../../look/page/inner-page.ts'
import { type LevelKey, levelOf, nextLevel } from '../../engine/levels.ts'
import { goTo, keep, ownAct } from '../../frame/glue.ts'
import { movedMeasure, typedMeasure } from '../../frame/levels/measure.ts'
import { betterOrWorse, panel, table } from '../../frame/levels/records.ts'
import { stepField } from '../../frame/levels/step-field.ts'
import { numberField, startTestClock, stopTestClock, testClock } from '../../frame/levels/test-fields.ts'
import { checkTestPage } from '../../frame/levels/test-wizard.ts'
import { banner, bullets, numbered } from '../../frame/page.ts'
import { programmeOf, type TestPage, type TestRules, type TestState } from '../../frame/programme.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { shortNumber } from '../../frame/words.ts'
import { TESTS, type TestId } from '../data/level-tests.ts'
import { LEVEL_FA } from '../data/levels.ts'
import { checkUnlock } from '../engine/level-end.ts'
import {
  type CoreTestCard,
  changeLevelAfterTest,
  compareTests,
  scoreTest,
  type TestOutcome,
  type TestRow,
  testsFor,
} from '../engine/level-tests.ts'
import type { CoreRecord } from '../engine/progress-record.ts'

/** What the middle of the body can do on days 1 and 30. The first day sets how hard each exercise begins. */

type Variant = 'full' | 'knee'

declare module '../../../frame/ops.ts' {
  interface Ops {
    abTVariant(id: TestId, variant: Variant): void
    /** Starts the clock of a test: up until it is stopped, or down from a number of seconds. */
    abTRun(id: TestId, direction: 'up' | 'down', seconds: number | null): void
    /**
     * Keeps the counted seconds as the result of the test, unless the clock had none to give.
     */
    abTStop(id: TestId): void
    /**
     * A null for `high` means no upper limit, as for repetitions.
     */
    abTType(id: TestId, typed: string, low: number, high: number | null): void
    /** Moves a typed value up or down. */
    abTStep(id: TestId, by: number, low: number, high: number | null): void
    /** Last number that was counted right. */
    abTLast(typed: string): void
    /**
     * Drops the value measured so far and goes on to the next page.
     */
    abTSkip(id: TestId): void
    abValFa: typeof valueText
    /**
     * Saves the new level at once and leaves the tests for the home screen.
     */
    abChangeLevel(level: LevelKey): void
  }
}

interface CoreTest extends TestState {
  /**
   * A missing key and null both mean that there is no value yet, while 0 is a result. The variant
   * of a test stands beside its value under the id with a v, as T2v beside T2.
   */
  raw: Partial<Record<TestId | 'T6last', number | null> & Record<`${TestId}v`, Variant>>
  /**
   * Absent until score has run.
   */
  outcome?: TestOutcome
}

const CORE = { key: 'ab' } as const
const core = () => programmeOf('ab')
/**
 * Looks the state up at each call, so a clock that ends later writes to the test that is open at
 * that moment.
 */
const open = () => ops.state.abT as CoreTest

const UNITS = { sec: 'ثانیه', cm: 'سانتی‌متر', reps: 'تکرار' }

export function valueText(
  { unit }: Pick<TestRow, 'unit'>,
  measured?: number | null,
  variant?: Variant | null,
): string {
  // Zero is a result and is shown with its unit; only a missing value becomes a dash.
  if (measured === null || measured === undefined) return '—'
  return `${shortNumber(measured)} ${UNITS[unit]}${variant === 'knee' ? ' (زانو)' : ''}`
}

/**
 * Until somebody chooses, the full variant is shown as chosen, though nothing is stored in raw for
 * it.
 */
const variantChips = ({ id }: CoreTestCard, { raw }: CoreTest) =>
  choiceChips(
    (
      [
        ['full', 'کامل'],
        ['knee', 'روی زانو'],
      ] as const
    ).map(([variant, label]) => ({
      label,
      on: (raw[`${id}v`] ?? 'full') === variant,
      action: act('abTVariant', id, variant),
    })),
  )

/** Held as long as possible. */
function stopwatch({ id, dual }: CoreTestCard, { run, raw }: CoreTest): Child {
  // While the clock runs, its own time is shown; afterwards the stored result, or 0 before the
  // first try. A stored 0 counts as a try too, so the button then offers another one.
  const measured = raw[id]
  const again = measured === null || measured === undefined ? 'شروع زمان' : about('آزمون', 'تکرار')
  return [
    testClock({
      programme: core(),
      left: run ? run.left : (measured ?? 0),
      buttons: [
        run
          ? { label: 'خراب‌شدن فرم / توقف', action: act('abTStop', id), main: true }
          : { label: again, action: act('abTRun', id, 'up', null) },
      ],
    }),
    dual &&
      numberField({
        id: 'abTLast',
        label: 'آخرین عدد درست گفته‌شده',
        value: raw.T6last,
        onInput: on('input', 'abTLast', value),
      }),
  ]
}

/** A number that somebody counts or measures, from `low` to `high`. */
function typed({ id, unit }: CoreTestCard, { raw }: CoreTest): Child {
  // Every unit but cm is treated as repetitions here, so a further unit would need its own limits.
  // A waist moves by 0.5 between 30 and 250, and repetitions move by 1 from 0 upwards.
  const [label, low, high, step] =
    unit === 'cm' ? (['دور کمر', 30, 250, 0.5] as const) : (['تعداد تکرار کامل', 0, null, 1] as const)
  return stepField({
    id: 'abTValue',
    label,
    unit: UNITS[unit],
    value: raw[id],
    decimal: unit === 'cm',
    less: act('abTStep', id, -step, low, high),
    more: act('abTStep', id, step, low, high),
    onInput: on('input', 'abTType', id, value, low, high),
  })
}

/** Counted while the clock runs down. */
function countdown({ id, timer }: CoreTestCard, { run }: CoreTest): Child {
  // One number serves as the time shown before the start, the label of the button and the length
  // of the run, so the three cannot differ. This clock measures nothing: the count is typed into
  // the field beneath it.
  const window = timer ?? 60
  return testClock({
    programme: core(),
    left: run ? run.left : window,
    buttons: [
      {
        label: run ? about('آزمون', 'تکرار') : `شروع ${persianDigits(window)} ثانیه`,
        action: act('abTRun', id, 'down', window),
      },
    ],
  })
}

/**
 * Asks for no value, so the person can go on from it at once.
 */
function preparation({ day }: TestState, tests: readonly CoreTestCard[]): TestPage {
  return {
    short: 'آماده‌سازی',
    title: day === 1 ? 'آزمون آغازین' : 'آزمون پایانی',
    body: [
      banner([
        day === 1
          ? 'نتیجه این آزمون‌ها نقطه شروع هر حرکت (آسان‌تر یا دشوارتر) را تعیین می‌کند و در روز ۳۰ تکرار می‌شود. '
          : 'همان آزمون‌های روز ۱؛ نتایج در کنار هم نمایش داده می‌شود. ',
        'پس از ۵ دقیقه گرم‌کردن (راه‌رفتن درجا و چرخش لگن) انجام دهید. میان آزمون‌ها ۱ تا ۲ دقیقه استراحت کنید.',
      ]),
      numbered(tests.map(({ fa }) => html`<b>${fa}</b>`)),
    ],
    next: 'شروع',
    ready: true,
  }
}

/** On the knees another exercise shows how. */
const demoOf = ({ id, ex }: CoreTestCard, { raw }: CoreTest) =>
  raw[`${id}v`] === 'knee' ? (id === 'T2' ? 'S01' : 'A01') : ex

/**
 * A timed test has only the stopwatch, whose result is stored when it is stopped. Repetitions have
 * a countdown and a field, and a waist has the field alone.
 */
function testPage(test: CoreTest, card: CoreTestCard, i: number, cards: readonly CoreTestCard[]): TestPage {
  const { id, fa, how, unit, variant } = card
  // The next button waits for this to be neither null nor undefined, so 0 is enough. A timed test
  // must also have stopped its clock, because on a second try the earlier value is still here
  // while the clock runs.
  const measured = test.raw[id]
  const demo = demoOf(card, test)
  return {
    // Some names take two lines; the title is enough for them.
    short: `مورد ${persianDigits(i + 1)} از ${persianDigits(cards.length)}`,
    title: fa,
    body: [
      demo && ops.abDemoHTML('abDemo'),
      html`<p class="p2-p">${how}</p>`,
      variant && variantChips(card, test),
      unit === 'sec' ? stopwatch(card, test) : [unit === 'reps' && countdown(card, test), typed(card, test)],
    ],
    demo: demo ? { id: demo } : null,
    next: ops.nextTestCaption(cards[i + 1]?.fa),
    ready: measured !== null && measured !== undefined && !(unit === 'sec' && test.run),
    links: [{ label: 'نمی‌توانم انجام دهم / رد شود', action: act('abTSkip', id) }],
  }
}

const home = (label: string) => ({ label, action: ownAct(CORE, 'TestDone') })

/**
 * With a suggested level, moving to it is the main button and staying becomes a link; otherwise
 * the main button leads back to the programme.
 */
function firstResult({ refused, outcome }: CoreTest, { tests }: CoreRecord): Partial<PageOptions> {
  // There is no day 30 yet, so null stands in its place and only the values of day 1 are shown.
  const { rows } = compareTests(tests.d1, null)
  // Set by score on this same state; without it the page cannot be built.
  const { changes, suggest } = outcome!
  return {
    title: refused ? 'آزمون آغازین' : 'آزمون آغازین ثبت شد.',
    body: [
      panel(
        rows.length ? rows.map(row => [row.fa, valueText(row, row.d1, row.v1)]) : [['آزمونی ثبت نشد.', '—']],
      ),
      suggest && banner(suggest.text, 'warn'),
      banner(
        changes.length
          ? ['برنامه براساس نتیجه شما تنظیم شد:', bullets(changes)]
          : 'براساس اطلاعات ثبت‌شده، تغییری در نقطه شروع حرکات اعمال نشد؛ برنامه از تنظیمات پایه این سطح آغاز می‌شود.',
      ),
    ],
    primary: suggest
      ? { label: `انتقال به سطح ${LEVEL_FA[suggest.level]}`, action: act('abChangeLevel', suggest.level) }
      : home('بازگشت به برنامه'),
    links: [suggest && home('ادامه در همین سطح')],
  }
}

function lastResult(record: CoreRecord): Partial<PageOptions> {
  const { d1, d30 } = record.tests
  // After the last level there is none, and the main button then speaks of the end of the course.
  // Its action is the same either way.
  const next = nextLevel(levelOf(record))
  return {
    title: 'دوره ۳۰ روزه به پایان رسید.',
    body: [
      table(
        ['آزمون', 'روز ۱', 'روز ۳۰', 'تغییر'],
        compareTests(d1, d30).rows.map(row => [
          row.fa,
          valueText(row, row.d1, row.v1),
          valueText(row, row.d30, row.v30),
          betterOrWorse(row.better, 'کمتر ▼'),
        ]),
      ),
      html`<p class="note">در مورد دور کمر، کاهش به معنای بهبود است. تفاوت‌های بسیار اندک (۳ ثانیه یا نیم سانتی‌متر) «بدون تغییر» محسوب می‌شود.</p>`,
    ],
    primary: { label: next ? `سطح ${LEVEL_FA[next]}` : 'پایان دوره', action: ownAct(CORE, 'CheckUnlock') },
    links: [home('بازگشت به برنامه')],
  }
}

export const TEST: TestRules<CoreRecord> = {
  fresh: () => ({}),

  pages(test, record) {
    // The tests depend on the record, so the number on a page is its place among the chosen ones
    // and not part of the test's id.
    const tests = testsFor(record)
    return [preparation(test, tests), ...tests.map((card, i) => testPage(test as CoreTest, card, i, tests))]
  },

  event: 'training_core_test',

  score(test, record, now) {
    const { day, raw } = test as CoreTest
    const outcome = scoreTest(record, day, raw, now)
    // Kept on the test and not on the record, since firstResult needs it for the page that
    // follows.
    Object.assign(test, { outcome })
    // Both conditions are needed: at the last level checkUnlock may agree, yet there is nothing to
    // unlock. Day 1 leaves the flag as it was.
    if (day === 30) record.unlockedNext = checkUnlock(record).ok && !!nextLevel(levelOf(record))
    // A copy of the adjustments, so that later changes to the record do not alter the reported
    // scores.
    return { scores: outcome.rec, adj: { ...record.adj } }
  },

  result: (test, record) => (test.day === 1 ? firstResult(test as CoreTest, record) : lastResult(record)),
}

install({
  abValFa: valueText,

  abTVariant(id, variant) {
    open().raw[`${id}v`] = variant
    ops.render()
  },

  abTRun(id, direction, seconds) {
    // The callback runs when a countdown is over. Counting up passes null for the seconds,
    // whatever the caller gave, and ends through abTStop.
    startTestClock(core(), { key: id, seconds: direction === 'down' ? seconds : null }, () => {
      // Has to come before the render, or the page would still draw a running clock. With it gone,
      // a countdown shows its full window again, ready for another try.
      open().run = null
      ops.render()
      ops.abBeep()
      ops.abSpeak('تمام')
    })
  },

  abTStop(id) {
    const seconds = stopTestClock(core(), id)
    // Nothing was counted, so an earlier result stays as it is.
    if (seconds === null) return
    open().raw[id] = seconds
    ops.render()
  },

  abTType(id, text, low, high) {
    // Only repetitions must be whole: 85.5 is accepted for a waist, but 25.5 repetitions are not.
    open().raw[id] = typedMeasure(text, { low, high, whole: TESTS[id].unit === 'reps' })
    // There is no render here, unlike in the stepping buttons, so this action does not redraw the
    // field in the middle of typing.
    checkTestPage(core())
  },

  abTStep(id, by, low, high) {
    const { raw } = open()
    // The step starts from the stored value, which is undefined while nothing has been typed;
    // movedMeasure has to cope with that.
    raw[id] = movedMeasure(raw[id], by, low, high)
    ops.render()
  },

  abTLast(text) {
    // The page does not wait for this number, so nothing is checked or drawn again.
    open().raw.T6last = ops.abNum(text)
  },

  abTSkip(id) {
    // Deleted before going on, so that a try made earlier on this page is not scored after the
    // person has skipped it.
    delete open().raw[id]
    ops.abTestStep(1)
  },

  abChangeLevel(level) {
    const record = ops.abProg() as CoreRecord
    // The record is changed and saved before the screen moves, so the home screen finds the new
    // level. Day 1 stays done: somebody who moves to the intermediate level goes on with day 2.
    changeLevelAfterTest(record, level, ops.abNow())
    ops.abSaveProg()
    keep(CORE, { T: null, Toast: `سطح ${LEVEL_FA[level]} آغاز شد؛ نتیجه آزمون روز ۱ حفظ شد.` })
    goTo(CORE, 'home')
  },
})
