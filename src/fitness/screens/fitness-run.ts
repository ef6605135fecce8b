import { install, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import type { AssessmentPerson, Sex } from '../../person/person.ts'
import { TESTS } from '../data/tests.ts'
import { type RecordFault, validate } from '../engine/record.ts'
import { type FitnessAssessment, type FitnessRecord, ftLoad, ftSave, openTests } from '../fitness-record.ts'
import { loadLocalNorms } from '../local-norms.ts'
import { stopTool } from '../tools/field-tools.ts'
import { finish } from './fitness-finish.ts'
import { recordBox, typedRecord } from './record-box.ts'
import { testOnScreen } from './test-on-screen.ts'

/** The way through the nine field tests: entry, start, records and skips, exit, restart. */

declare module '../../frame/state.ts' {
  interface State {
    /** Shown under the record box. */
    ftErr: string
    /** What stands in the record box of the test `ftDraftFor` and is not stored yet. */
    ftDraft?: string | undefined
    ftDraftFor?: string
  }
}

declare module '../../frame/ops.ts' {
  interface Ops {
    ftClear(): void
    /** Whether the last assessment has come to its result. */
    ftDone(): boolean
    ftStart(): void
    ftRestart(): void
    ftNext(): void
    ftPrev(): void
    ftSkip(): void
    ftExit(): void
    ftOnInput(text: string): void
    /** Decimal years. */
    ftAge(): number | null
    ftSex(): Sex | null
  }
}

state.ftErr = ''

const HISTORY_MAX = 5

const MESSAGES: Record<RecordFault['msg'], string> = {
  check_value: 'این عدد غیرعادی است؛ لطفاً آن را بررسی کنید.',
  positive: 'زمان باید بیشتر از صفر باشد.',
  negative: 'رکورد نمی‌تواند منفی باشد.',
  integer: 'تعداد تکرار یا مسیر باید عدد صحیح باشد.',
  empty: 'یک عدد معتبر وارد کنید.',
  'unknown test': 'یک عدد معتبر وارد کنید.',
}

/** Every change of screen goes through here, so that no tool runs on behind another test. */
function ftGo(screen: string): void {
  stopTool()
  state.screen = screen
  ops.render()
}

function dropDraft(): void {
  state.ftDraft = undefined
  state.ftErr = ''
}

const now = () => new Date().toISOString()

/** Whom the tests on this page were started for. */
let tested: AssessmentPerson | undefined

/** Whether another tab has begun the tests of somebody else; what is measured here is not theirs. */
function givesWay(): boolean {
  if (ops.TarnovelDC.sameAssessmentPerson(ops.ftCurrent()?.assessmentPerson, tested)) return false
  ops.refreshProfile()
  dropDraft()
  ftGo('ft-welcome')
  return true
}

/** The record with an open assessment in it. */
function openRecord(): { record: FitnessRecord; current: FitnessAssessment } {
  const record = ftLoad()
  record.current ??= { started_at: now(), records: {}, skipped: {} }
  return { record, current: record.current }
}

/** Stores a change of the open assessment. Without one, a message says why the person is still on this test. */
function keep({ record, current }: ReturnType<typeof openRecord>, refused: string): boolean {
  current.updated_at = now()
  if (ftSave(record)) return true
  state.ftErr = refused
  return false
}

/** Stores what stands in the record box; tells whether the test has its answer now. */
function commit(): boolean {
  const { id } = testOnScreen()
  const typed = typedRecord(recordBox()?.value ?? state.ftDraft ?? '')
  const open = openRecord()
  const { records, skipped } = open.current
  if (!typed) {
    // Emptying the box takes nothing back.
    if (id in records || id in skipped) return true
    state.ftErr =
      'رکورد خود را وارد کنید یا در صورت انجام‌ندادن این آزمون، گزینه «انجام نمی‌دهم» را انتخاب کنید.'
    return false
  }
  const checked = validate(id, typed)
  if (!checked.ok) {
    state.ftErr = MESSAGES[checked.msg]
    return false
  }
  records[id] = checked.value
  delete skipped[id]
  return keep(open, 'رکورد ذخیره نشد؛ فضای حافظه مرورگر یا مجوز ذخیره‌سازی را بررسی و دوباره تلاش کنید.')
}

/** The next test, or after the last one the result. */
function leadOn(): void {
  dropDraft()
  if (state.ftIdx < TESTS.length - 1) {
    state.ftIdx++
    ftGo('ft-test')
  } else if (finish()) ftGo('ft-result')
  else {
    state.ftErr = 'نتیجه ذخیره نشد؛ دوباره تلاش کنید.'
    ops.render()
  }
}

install({
  enterFitness() {
    if (!ops.requireConsent(ops.enterFitness)) return
    loadLocalNorms()
    // Whoever opened the birth date without changing it gets on this way.
    state.ftEditBirth = false
    ftGo(ops.ftDone() ? 'ft-result' : 'ft-welcome')
  },

  ftClear: stopTool,

  ftDone() {
    const current = ops.ftCurrent()
    return !!current?.finished_at && !!current.result
  },

  ftStart() {
    if (!ops.requireParticipant(ops.ftStart)) return
    const assessmentPerson = ops.TarnovelDC.assessmentPerson(state.profile)
    const current = openTests() ?? { started_at: now(), records: {}, skipped: {}, assessmentPerson }
    current.who ??= ops.ftAssessmentWho(current)
    if (!ftSave({ ...ftLoad(), current })) return
    tested = current.assessmentPerson
    const open = TESTS.findIndex(({ id }) => !(id in current.records) && !(id in current.skipped))
    state.ftIdx = Math.max(0, open)
    dropDraft()
    ftGo('ft-test')
  },

  ftRestart() {
    if (!ops.requireParticipant(ops.ftRestart)) return
    const { current, history } = ftLoad()
    const { assessmentPerson, sameAssessmentPerson } = ops.TarnovelDC
    const same = sameAssessmentPerson(current?.assessmentPerson, assessmentPerson(state.profile))
    const finished = current && ops.ftDone() ? [current] : []
    if (!ftSave({ v: 1, current: null, history: [...finished, ...history].slice(0, HISTORY_MAX) })) return
    if (same) return ops.ftStart()
    // Another person confirms age, sex and the safety notes anew.
    Object.assign(state, { ftSafe: false, ftInfoOk: false })
    ftGo('ft-welcome')
  },

  ftNext() {
    if (givesWay()) return
    if (commit()) leadOn()
    else ops.render()
  },

  ftPrev() {
    if (!state.ftIdx) return
    dropDraft()
    state.ftIdx--
    ftGo('ft-test')
  },

  ftSkip() {
    if (givesWay()) return
    const { id } = testOnScreen()
    const open = openRecord()
    delete open.current.records[id]
    open.current.skipped[id] = true
    if (keep(open, 'ذخیره انجام نشد؛ دوباره تلاش کنید.')) leadOn()
    else ops.render()
  },

  ftExit() {
    const question = 'آیا از آزمون‌ها خارج می‌شوید؟ رکوردهای ثبت‌شده حفظ می‌شود و می‌توانید بعداً ادامه دهید.'
    if (!confirm(question)) return
    dropDraft()
    ftGo('ft-welcome')
  },

  ftOnInput(text) {
    state.ftDraft = text
    state.ftDraftFor = testOnScreen().id
    if (!state.ftErr) return
    state.ftErr = ''
    const message = document.getElementById('ftErr')
    if (message) message.textContent = ''
  },

  ftAge() {
    const age = ops.profAge()
    return age && age.years + age.months / 12
  },

  ftSex: () => ops.profSex(),
})
