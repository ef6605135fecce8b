import { act, on, value } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { about } from '../../../i18n/about.ts'
import { type Child, html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { PageOptions } from '../../../look/page/inner-page.ts'
import { levelOf, nextLevel } from '../../engine/levels.ts'
import { ownAct } from '../../frame/glue.ts'
import { movedMeasure, typedMeasure } from '../../frame/levels/measure.ts'
import { betterOrWorse, panel, table } from '../../frame/levels/records.ts'
import { stepField } from '../../frame/levels/step-field.ts'
import { startTestClock, stopTestClock, testClock } from '../../frame/levels/test-fields.ts'
import { checkTestPage } from '../../frame/levels/test-wizard.ts'
import { banner, bullets, numbered } from '../../frame/page.ts'
import { programmeOf, type TestPage, type TestRules, type TestState } from '../../frame/programme.ts'
import { PAIN_WORDS } from '../../frame/session/pain-score.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { shortNumber } from '../../frame/words.ts'
import { TESTS, type TestId } from '../data/level-tests.ts'
import { LEVEL_FA } from '../engine/calendar.ts'
import { compareTests, scoreTest, type TestRow, type TestSpec, testsFor } from '../engine/level-tests.ts'
import type { CorrectiveRecord } from '../engine/progress-record.ts'

/** What people measure on themselves on days 1 and 30, each test with a figure that shows it. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Keeps the answer that was chosen and goes on to the next test. */
    cxTSet(id: TestId, chosen: number): void
    cxTSlide(rating: number, id: string, done: boolean): void
    /** Moves a measure up or down. */
    cxTStep(id: TestId, by: number, low: number, high: number | null): void
    cxTType(id: TestId, typed: string, low: number, high: number | null): void
    cxTRunTimer(id: TestId): void
    cxTStopTimer(): void
    cxTSkip(id: TestId): void
    cxValFa: typeof valueText
  }
}

const CX = { key: 'cx' } as const
const cx = () => programmeOf('cx')

type Raw = Partial<Record<TestId, number | null>>
const rawOf = ({ raw }: TestState) => raw as Raw
const open = () => ops.state.cxT!
const answers = () => rawOf(open())

type Valued = Pick<TestRow, 'unit' | 'unitFa' | 'options'>

export function valueText({ unit, unitFa, options }: Valued, measured?: number | null): string {
  if (measured === null || measured === undefined) return '—'
  if (options) return options.find(([option]) => option === measured)?.[1] ?? persianDigits(measured)
  if (unit === 'yn') return measured ? 'بله' : 'خیر'
  return [shortNumber(measured), unitFa].filter(part => part).join(' ')
}

const RATING_WORDS = PAIN_WORDS.map((word, i) => `${persianDigits(i)} — ${word}`)

/** Measures how long something is held, or runs down while something is counted. */
function clock({ run }: TestState, { id, seconds }: TestSpec, measured: number | null | undefined): Child {
  const start = act('cxTRunTimer', id)
  const begin = { label: seconds ? `شروع ${persianDigits(seconds)} ثانیه` : 'شروع زمان', action: start }
  const stop = { label: 'خراب‌شدن فرم / توقف', action: act('cxTStopTimer'), main: true }
  return testClock({
    programme: cx(),
    left: run?.left ?? seconds ?? measured ?? 0,
    buttons: [run ? (seconds ? { label: about('آزمون', 'تکرار'), action: start } : stop) : begin],
  })
}

/** How a test is answered. */
function entry(test: TestState, spec: TestSpec): Child {
  const { id, fa, unit, unitFa, options, min = 0, max = null, step = 1 } = spec
  const measured = rawOf(test)[id]
  const choices =
    unit === 'yn'
      ? ([
          [1, 'بله'],
          [0, 'خیر'],
        ] as const)
      : options
  if (choices) {
    const chips = choices.map(([option, label]) => ({
      label,
      on: measured === option,
      action: act('cxTSet', id, option),
    }))
    return html`<div class="cx-choice">${choiceChips(chips)}</div>`
  }
  if (unit === 'nrs')
    return html`
      <section class="p2-card">
        ${ops.zlSlider({
          min: 0,
          max: 10,
          value: measured ?? null,
          words: RATING_WORDS,
          ticks: true,
          aria: fa,
          fn: 'cxTSlide',
          arg: id,
        })}
      </section>`
  return [
    (unit === 'sec' || spec.seconds) && clock(test, spec, measured),
    stepField({
      id: 'cxTValue',
      label: fa,
      unit: unitFa,
      value: measured,
      decimal: unit === 'cm',
      less: act('cxTStep', id, -step, min, max),
      more: act('cxTStep', id, step, min, max),
      onInput: on('input', 'cxTType', id, value, min, max),
    }),
  ]
}

function preparation({ day }: TestState, tests: readonly TestSpec[]): TestPage {
  return {
    short: 'آماده‌سازی',
    title: day === 1 ? 'آزمون آغازین' : 'آزمون پایانی',
    body: [
      banner([
        day === 1 && 'این اندازه‌ها نقطه شروع شما است و در روز ۳۰ تکرار می‌شود. ',
        'برای اندازه‌گیری‌های با خط‌کش، از کمک همراه استفاده کنید؛ هر بار در همان ساعت از روز، با همان کفش (یا پابرهنه) و به همان روش اندازه بگیرید.',
      ]),
      numbered(
        tests.map(
          ({ fa, helper }) => html`<b>${fa}</b>${helper && html` <span class="cx-helper">با همراه</span>`}`,
        ),
      ),
    ],
    next: 'شروع',
    ready: true,
  }
}

function testPage(test: TestState, spec: TestSpec, i: number, tests: readonly TestSpec[]): TestPage {
  const { id, fa, how, anim } = spec
  const measured = rawOf(test)[id]
  return {
    // Some names take two lines; the title is enough for them.
    short: `مورد ${persianDigits(i + 1)} از ${persianDigits(tests.length)}`,
    title: fa,
    body: [anim && ops.cxDemoHTML('cxDemo'), html`<p class="p2-p">${how}</p>`, entry(test, spec)],
    // What is not done like an exercise has a figure of its own.
    demo: anim ? { id: ops.CorrectiveMotion?.has(id) ? id : anim } : null,
    next: ops.nextTestCaption(tests[i + 1]?.fa),
    ready: measured !== null && measured !== undefined && !test.run,
    links: [{ label: 'نمی‌توانم انجام دهم / رد شود', action: act('cxTSkip', id) }],
  }
}

const toProgramme = { label: 'بازگشت به برنامه', action: ownAct(CX, 'TestDone') }

function firstResult({ refused }: TestState, { tests, safety }: CorrectiveRecord): Partial<PageOptions> {
  const { rows } = compareTests(tests.d1, null)
  return {
    title: refused ? 'آزمون آغازین' : 'آزمون آغازین ثبت شد.',
    body: [
      safety.refer.length > 0 && banner(bullets(safety.refer), 'warn'),
      panel(rows.length ? rows.map(row => [row.fa, valueText(row, row.d1)]) : [['آزمونی ثبت نشد.', '—']]),
      banner(
        'همین آزمون‌ها در روز ۳۰ تکرار می‌شوند. تغییر زاویه‌های وضعیتی تدریجی است؛ درد، استقامت و تعادل معمولاً زودتر بهبود می‌یابند.',
      ),
    ],
    primary: toProgramme,
  }
}

function lastResult(record: CorrectiveRecord): Partial<PageOptions> {
  const { d1, d30 } = record.tests
  const next = nextLevel(levelOf(record))
  return {
    title: 'دوره ۳۰ روزه به پایان رسید.',
    body: [
      table(
        ['آزمون', 'روز ۱', 'روز ۳۰', 'تغییر'],
        compareTests(d1, d30).rows.map(row => [
          row.fa,
          valueText(row, row.d1),
          valueText(row, row.d30),
          betterOrWorse(row.better, 'افت ▼'),
        ]),
      ),
      html`<p class="note">«بدون تغییر» یعنی تفاوت در محدوده خطای اندازه‌گیری است (برای نمونه کمتر از نیم سانتی‌متر).</p>`,
    ],
    primary: {
      label: next ? `بررسی فعال‌شدن سطح ${LEVEL_FA[next]}` : 'ثبت پایان سطح',
      action: ownAct(CX, 'CheckUnlock'),
    },
    links: [toProgramme],
  }
}

export const TEST: TestRules<CorrectiveRecord> = {
  fresh: () => ({}),

  pages(test, record) {
    const tests = testsFor(record)
    return [preparation(test, tests), ...tests.map((spec, i) => testPage(test, spec, i, tests))]
  },

  event: 'training_corrective_test',

  score: ({ day, raw }, record, now) => ({
    cats: record.cfg.cats,
    scores: scoreTest(record, day, raw, now),
  }),

  result: (test, record) => (test.day === 1 ? firstResult(test, record) : lastResult(record)),
}

install({
  cxValFa: valueText,

  cxTSet(id, chosen) {
    const { step } = open()
    const tests = testsFor(ops.cxProg() as CorrectiveRecord)
    answers()[id] = chosen
    if (tests[step - 1]?.id === id && step < tests.length) ops.cxTestStep(1)
    else ops.render()
  },

  cxTSlide(rating, id, done) {
    answers()[id as TestId] = rating
    if (done) ops.render()
  },

  cxTStep(id, by, low, high) {
    answers()[id] = movedMeasure(answers()[id], by, low, high)
    ops.render()
  },

  cxTType(id, typed, low, high) {
    answers()[id] = typedMeasure(typed, { low, high, whole: TESTS[id].unit === 'reps' })
    checkTestPage(cx())
  },

  cxTRunTimer(id) {
    const { max, seconds = null } = TESTS[id]
    startTestClock(cx(), { key: id, seconds, ...(max === undefined ? {} : { cap: max }) }, () => {
      if (seconds) {
        open().run = null
        ops.render()
      } else ops.cxTStopTimer()
      // Somebody with closed eyes does not see that it is over.
      ops.cxBeep()
      ops.cxSpeak('تمام')
    })
  },

  cxTStopTimer() {
    const id = open().run?.key as TestId | undefined
    const seconds = id ? stopTestClock(cx(), id) : null
    if (!id || seconds === null) return
    answers()[id] = Math.min(seconds, TESTS[id].max ?? seconds)
    ops.render()
  },

  cxTSkip(id) {
    delete answers()[id]
    ops.cxTestStep(1)
  },
})
