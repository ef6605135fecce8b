import { act, on, self, value } from '../../../frame/actions.ts'
import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { install, ops } from '../../../frame/ops.ts'
import { about } from '../../../i18n/about.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { PageOptions } from '../../../look/page/inner-page.ts'
import { markDay } from '../../engine/calendar.ts'
import { levelOf, nextLevel } from '../../engine/levels.ts'
import { actGoTo, goTo, ownAct } from '../../frame/glue.ts'
import { panel, signed, table } from '../../frame/levels/records.ts'
import {
  numberField,
  startTestClock,
  stopTestClock,
  testClock,
  tickBox,
} from '../../frame/levels/test-fields.ts'
import { checkTestPage } from '../../frame/levels/test-wizard.ts'
import { banner } from '../../frame/page.ts'
import { programmeOf, type TestPage, type TestRules, type TestState } from '../../frame/programme.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { shortNumber } from '../../frame/words.ts'
import { FORM_CHECK, type PushVariant, SERIAL, TESTS } from '../data/level-tests.ts'
import { LEVEL_FA } from '../engine/calendar.ts'
import { compareTests, scoreTests } from '../engine/level-tests.ts'
import { placeLevel, placementAfterTest } from '../engine/placement.ts'
import type { HomeRecord, TestRecord } from '../engine/progress-record.ts'

/** The six tests of days 1 and 30. Whoever is alone leaves out the one that somebody else has to count. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    tpTSetHelper(there: boolean): void
    tpTVariant(variant: PushVariant): void
    /** Keeps what somebody types. */
    tpTNum(key: NumberKey, typed: string): void
    /** Starts a clock: down from 30 seconds, or up until it is stopped. */
    tpTRun(seconds: number | null, direction: 'up' | 'down', key: string): void
    tpTStop(key: string): void
    /** Leaves a test without a result, for whoever it would hurt. */
    tpTSkip(test: TestKey): void
    /** Closes day 1 without its short session. */
    tpSkipIntro(): void
    /** Begins at the next level, since the first test already meets its measure. */
    tpPlaceAfterTest(): void
    tpSetForm(box: HTMLInputElement): void
    tpSigned: typeof signed
  }
}

const HOME = { key: 'tp' } as const
const home = () => programmeOf('tp')
const record = () => ops.tpProg() as HomeRecord

type NumberKey = 'T1' | 'T2' | 'T5last' | 'T6squat' | 'T6last' | 'T6err'
/** The tests that ask something of the body. */
type TestKey = 'T1' | 'T2' | 'T3' | 'T4' | 'T6'
/** Counts, which cannot be below 0. */
const COUNTS: ReadonlySet<NumberKey> = new Set(['T1', 'T2', 'T6squat', 'T6err'])

type Raw = TestRecord & { T4: (number | null)[] }
const rawOf = ({ raw }: TestState) => raw as Raw

const PUSH_UPS: Record<PushVariant, { name: string; short: string; clip: number }> = {
  wall: { name: 'شنای دیواری', short: 'دیواری', clip: 1 },
  knee: { name: 'شنای روی زانو', short: 'زانو', clip: 2 },
  full: { name: 'شنای کامل', short: 'کامل', clip: 0 },
}
const pushUp = ({ T2variant }: Raw) => (T2variant ? PUSH_UPS[T2variant].name : 'شنا')
const howTo = (id: string) => html`<p class="p2-p">${TESTS.find(test => test.id === id)!.how}</p>`
const demoBox = () => ops.tpDemoHTML('tpDemo')

const typed = (raw: Raw, key: NumberKey, label: string, hint?: string): Markup =>
  numberField({
    id: `tp${key}`,
    label,
    value: raw[key],
    onInput: on('input', 'tpTNum', key, value),
    ...(hint ? { hint } : {}),
  })

/** The half minute of most tests. */
const countdown = ({ run }: TestState, key = ''): Markup =>
  testClock({
    programme: home(),
    left: run?.left ?? 30,
    buttons: [
      {
        label: run ? about('آزمون', 'تکرار') : `شروع ${persianDigits(30)} ثانیه`,
        action: act('tpTRun', 30, 'down', key),
      },
    ],
  })

const stopwatch = (
  { run }: TestState,
  key: string,
  measured: number | null | undefined,
  labels: { start: string; stop: string },
): Markup =>
  testClock({
    programme: home(),
    left: run?.left ?? measured ?? 0,
    buttons: run
      ? [{ label: labels.stop, action: act('tpTStop', key), main: true }]
      : [{ label: labels.start, action: act('tpTRun', null, 'up', key) }],
  })

const skip = (test: TestKey) => [{ label: 'نمی‌توانم انجام دهم / رد شود', action: act('tpTSkip', test) }]

const isEntered = (x: unknown) => x !== null && x !== undefined
const nextTest = (name?: string) => ops.nextTestCaption(name)

function preparation({ day, raw }: TestState): TestPage {
  const first = day === 1
  const { helper, T2variant } = raw as Raw
  return {
    short: 'آماده‌سازی',
    title: first ? 'آزمون آغازین' : 'آزمون پایانی',
    body: [
      html`<p class="p2-p">۶ آزمون کوتاه (حدود ۸ دقیقه). نتیجه فقط با عملکرد خود شما در روز ${first ? '۳۰' : '۱'} مقایسه می‌شود، نه با دیگران. به یک صندلی و یک زمان‌سنج (همین دستگاه) نیاز دارید.</p>`,
      html`<h2>آیا فردی برای شمارش تکرارها در کنار شما حضور دارد؟</h2>`,
      choiceChips([
        { label: 'بله، همراه دارم', on: helper === true, action: act('tpTSetHelper', true) },
        { label: 'خیر، تنها هستم', on: helper === false, action: act('tpTSetHelper', false) },
      ]),
    ],
    more: first
      ? [
          html`<h2>کدام نوع شنا را با فرم صحیح انجام می‌دهید؟</h2>`,
          choiceChips(
            (Object.keys(PUSH_UPS) as PushVariant[]).map(variant => ({
              label: PUSH_UPS[variant].name,
              on: variant === T2variant,
              action: act('tpTVariant', variant),
            })),
          ),
        ]
      : banner(html`نوع شنا مشابه روز ۱: <b>${PUSH_UPS[T2variant!].short}</b>`),
    next: nextTest('اسکوات ۳۰ ثانیه'),
    ready: isEntered(helper) && isEntered(T2variant),
  }
}

function balance(test: TestState): TestPage {
  const { T4 } = rawOf(test)
  const [right, left] = T4 as [number | null, number | null]
  const second = isEntered(right)
  return {
    short: 'تعادل',
    title: `تعادل یک‌پا، ${second ? 'پای چپ' : 'پای راست'}`,
    body: [
      demoBox(),
      howTo('T4'),
      second &&
        !isEntered(left) &&
        !test.run &&
        html`<div class="tp-banner good" role="status">پای خود را عوض کنید؛ اکنون نوبت پای چپ است.</div>`,
      stopwatch(test, 'T4', second ? left : right, { start: 'شروع', stop: 'تماس پا با زمین / توقف' }),
      html`<p class="note">راست: ${shortNumber(right)} • چپ: ${shortNumber(left)}</p>`,
    ],
    demo: { id: 'M19' },
    next: nextTest('شمارش معکوس (نشسته)'),
    ready: second && isEntered(left) && !test.run,
    links: skip('T4'),
  }
}

function pages(test: TestState, { bandId }: HomeRecord): TestPage[] {
  const raw = rawOf(test)
  const serial = SERIAL[bandId ?? 'D']
  const steps =
    serial.step === 1 ? 'یکی‌یکی' : `${persianDigits(serial.step)}تا ${persianDigits(serial.step)}تا`
  const clip = raw.T2variant ? PUSH_UPS[raw.T2variant].clip : 2
  const full = raw.T2variant === 'full'
  return [
    preparation(test),
    {
      short: 'اسکوات',
      title: 'اسکوات ۳۰ ثانیه',
      body: [demoBox(), howTo('T1'), countdown(test), typed(raw, 'T1', 'تعداد اسکوات کامل', 'برای نمونه ۱۴')],
      demo: { id: 'T1' },
      next: nextTest(`${pushUp(raw)} ۳۰ ثانیه`),
      ready: isEntered(raw.T1),
      links: skip('T1'),
    },
    {
      short: 'شنا',
      title: `${pushUp(raw)} ۳۰ ثانیه`,
      body: [
        demoBox(),
        html`<p class="p2-p">فقط تکرارهای کامل با بدن صاف شمرده شود.</p>`,
        countdown(test, 'T2'),
        typed(raw, 'T2', 'تعداد', 'برای نمونه ۱۰'),
      ],
      demo: full ? { id: 'M28' } : { id: 'M06', variant: clip },
      next: nextTest('پلانک ساعدی'),
      ready: isEntered(raw.T2),
      links: skip('T2'),
    },
    {
      short: 'پلانک',
      title: 'پلانک ساعدی',
      body: [
        demoBox(),
        howTo('T3'),
        stopwatch(test, 'T3', raw.T3, {
          start: isEntered(raw.T3) ? about('آزمون', 'تکرار') : 'شروع',
          stop: 'خراب‌شدن فرم / توقف',
        }),
      ],
      demo: { id: 'M10', variant: 3 },
      next: nextTest('تعادل یک‌پا'),
      ready: isEntered(raw.T3) && !test.run,
      links: skip('T3'),
    },
    balance(test),
    {
      short: 'شمارش معکوس',
      title: 'شمارش معکوس (نشسته)',
      body: [
        html`<div class="tp-brain"><p>از ${persianDigits(serial.start1)}، ${steps} با صدای بلند و با بیشترین سرعت ممکن معکوس بشمارید.</p></div>`,
        countdown(test),
        typed(raw, 'T5last', 'آخرین عدد درست گفته‌شده'),
      ],
      next: raw.helper ? nextTest('اسکوات + شمارش معکوس') : 'ادامه',
      ready: isEntered(raw.T5last),
    },
    raw.helper
      ? {
          short: 'دوتکلیفی',
          title: 'اسکوات + شمارش معکوس',
          body: [
            demoBox(),
            html`<div class="tp-brain"><p>۳۰ ثانیه اسکوات انجام دهید و همزمان از ${persianDigits(serial.start2)}، ${steps} معکوس بشمارید. همراه شما تعداد اسکوات‌ها را می‌شمارد.</p></div>`,
            countdown(test),
            typed(raw, 'T6squat', 'تعداد اسکوات کامل (همراه)'),
            typed(raw, 'T6last', 'آخرین عدد درست'),
            typed(raw, 'T6err', 'تعداد خطاها', '۰'),
          ],
          demo: { id: 'T1' },
          next: nextTest(),
          ready: isEntered(raw.T6squat) && isEntered(raw.T6last),
          links: skip('T6'),
        }
      : {
          short: 'دوتکلیفی',
          title: 'نیازمند حضور همراه',
          body: html`<p class="p2-p">این آزمون بدون همراه اجرا نمی‌شود و «ثبت‌نشده» باقی می‌ماند.</p>`,
          next: nextTest(),
          ready: true,
        },
  ]
}

/** How much moving and counting lose to each other. */
function dualTask({ DTE_m, DTE_c, dteReliable }: TestRecord): Markup {
  if (!isEntered(DTE_m)) return banner('آزمون دوتکلیفی ثبت نشد (همراه حضور نداشت).')
  if (dteReliable)
    return banner(html`
      <p>اثر دوتکلیفی — حرکت: <b>${signed(DTE_m, '٪')}</b> • ذهن: <b>${signed(DTE_c, '٪')}</b></p>
      <small>عدد منفی یعنی عملکرد آن بخش در اجرای همزمان افت کرده است.</small>`)
  const [motor, mind] = [DTE_m!, DTE_c ?? 0]
  const verdict =
    motor >= -5 && mind >= -5
      ? 'در اجرای همزمان، عملکرد حرکتی و ذهنی تقریباً بدون افت بود.'
      : `در اجرای همزمان، افت بیشتر در عملکرد «${motor < mind ? 'حرکتی' : 'ذهنی'}» بود.`
  return banner(html`
    <p>اثر دوتکلیفی: ${verdict}</p>
    <small>تعداد پاسخ‌ها برای گزارش درصد کافی نبود؛ فقط توصیف کیفی ارائه می‌شود.</small>`)
}

function higherStart(progress: HomeRecord): Child {
  const level = placementAfterTest(progress)
  if (!level) return null
  const name = LEVEL_FA[level]
  return html`
    <section class="p2-card">
      <p>رکوردهای شما از معیار پایان سطح ${LEVEL_FA[levelOf(progress)]} نیز بالاتر است. می‌توانید برنامه را از سطح <b>${about('سطح', name)}</b> شروع کنی (نتیجه‌ی همین آزمون مبنای آن سطح می‌شود).</p>
      <button type="button" class="btn-secondary" ${act('tpPlaceAfterTest')}>شروع از سطح ${name}</button>
    </section>`
}

function firstResult(test: TestState, progress: HomeRecord): Partial<PageOptions> {
  const d1 = progress.tests.d1!
  const [right, left] = d1.T4 ?? []
  const offer = higherStart(progress)
  return {
    // Nobody passes the offer by: the way on comes after it.
    cls: offer ? 'p2-result' : '',
    title: test.refused ? 'آزمون آغازین' : 'نتیجه آزمون آغازین ثبت شد.',
    body: [
      panel([
        ['اسکوات ۳۰ ثانیه', shortNumber(d1.T1)],
        ['شنای سوئدی ۳۰ ثانیه', shortNumber(d1.T2)],
        ['پلانک', `${shortNumber(d1.T3)} ثانیه`],
        ['تعادل (راست / چپ)', `${shortNumber(right)} / ${shortNumber(left)}`],
        ['شمارش معکوس (پاسخ درست)', shortNumber(d1.T5)],
      ]),
      dualTask(d1),
      offer,
      banner('از جلسه بعد، تکرارها و زمان‌ها براساس همین رکوردها محاسبه می‌شود.'),
      html`<p class="p2-p">اکنون یک جلسه آشنایی ۵ دقیقه‌ای: قاعده «هر پاسخ معادل یک تکرار» با ۳ حرکت تمرین می‌شود.</p>`,
    ],
    primary: { label: 'شروع تمرین', action: ownAct(HOME, 'StartPlay', 1) },
    links: [{ label: 'بعداً', action: act('tpSkipIntro') }],
  }
}

const change = (diff: number | null) =>
  html`<span class="${diff && (diff > 0 ? 'tp-rise' : 'tp-fall')}">${signed(diff)}</span>`

function lastResult(progress: HomeRecord): Partial<PageOptions> {
  const { d1, d30 } = progress.tests
  const { rows, pattern } = compareTests(d1, d30)
  const level = levelOf(progress)
  const next = nextLevel(level)
  return {
    title: 'دوره ۳۰ روزه به پایان رسید.',
    body: [
      table(
        ['آزمون', 'روز ۱', 'روز ۳۰', 'تغییر'],
        rows.map(row => [row.fa, shortNumber(row.d1), shortNumber(row.d30), change(row.diff)]),
      ),
      pattern ? banner(pattern) : dualTask(d30!),
    ],
    more: [
      html`<h2>فهرست بررسی فرم (توسط همراه؛ اختیاری)</h2>`,
      tickBox(
        'tpForm',
        progress.formChecklist,
        `${FORM_CHECK[level]} انجام می‌شود.`,
        on('change', 'tpSetForm', self),
      ),
    ],
    primary: {
      label: next ? `بررسی فعال‌شدن سطح ${LEVEL_FA[next]}` : 'ثبت پایان سطح',
      action: ownAct(HOME, 'CheckUnlock'),
    },
    links: [{ label: 'بازگشت به برنامه', action: actGoTo(HOME, 'home') }],
  }
}

export const TEST: TestRules<HomeRecord> = {
  fresh: (day, { tests }) => ({
    helper: null,
    T4: [null, null],
    T2variant: day === 30 ? (tests.d1?.T2variant ?? 'knee') : null,
  }),

  pages,
  outOf: 8,
  resumes: true,
  event: 'training_bodyweight_test',

  score({ day, raw }, progress, now) {
    const scores = scoreTests(raw, progress.bandId)
    progress.tests[day === 1 ? 'd1' : 'd30'] = scores
    if (day === 30) markDay(progress, 30, true, now)
    return { band: progress.bandId, scores }
  },

  result: (test, progress) => (test.day === 1 ? firstResult(test, progress) : lastResult(progress)),
}

const open = () => ops.state.tpT!
const answers = () => rawOf(open())

install({
  tpTSetHelper(there) {
    answers().helper = there
    // On the last day nothing else is left to say.
    if (open().day === 30) ops.tpTestStep(1)
    else ops.render()
  },

  tpTVariant(variant) {
    answers().T2variant = variant
    ops.render()
  },

  tpTNum(key, text) {
    const count = ops.tpNum(text)
    const valid = count !== null && Number.isInteger(count) && (count >= 0 || !COUNTS.has(key))
    answers()[key] = valid ? count : null
    checkTestPage(home())
  },

  tpTRun(seconds, direction, key) {
    startTestClock(home(), { key, seconds: direction === 'down' ? (seconds ?? 30) : null }, () => {
      // Somebody doing push-ups has the phone below the chest.
      ops.zlBeep(260, 880, key === 'T2' ? 0.8 : 0.35)
      ops.tpSpeak('تمام')
      navigator.vibrate?.(300)
    })
  },

  tpTStop(key) {
    const seconds = stopTestClock(home(), key)
    if (seconds === null) return
    const raw = answers()
    if (key === 'T3') raw.T3 = seconds
    else raw.T4[isEntered(raw.T4[0]) ? 1 : 0] = seconds
    ops.render()
  },

  tpTSkip(test) {
    const nothing = { T4: { T4: [null, null] }, T6: { T6squat: null, T6last: null, T6err: null } }
    Object.assign(answers(), test === 'T4' || test === 'T6' ? nothing[test] : { [test]: null })
    ops.tpTestStep(1)
  },

  tpSkipIntro() {
    markDay(record(), 1, true, ops.tpNow())
    if (!ops.tpSaveProg()) storageFailure()
    goTo(HOME, 'home')
  },

  tpPlaceAfterTest() {
    const level = placementAfterTest(record())
    if (level) placeLevel(record(), level, ops.tpNow())
    if (!ops.tpSaveProg()) storageFailure()
    ops.render()
  },

  tpSetForm({ checked }) {
    record().formChecklist = checked
    if (!ops.tpSaveProg()) storageFailure()
  },

  tpSigned: signed,
})
