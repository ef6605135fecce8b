import '../../look/parts/fold.css'
import './test-page.css'
import { act, on, value } from '../../frame/actions.ts'
import { afterDraw } from '../../frame/draw/after-draw.ts'
import { install, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'
import { U2_TEXT } from '../../i18n/shell-texts.ts'
import { fillText } from '../../lib/fill-text.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { persianDigits, round } from '../../lib/number.ts'
import { backIcon, onwardIcon } from '../../look/icons.ts'
import { shell } from '../../look/page/inner-page.ts'
import { COMPONENTS } from '../data/components.ts'
import { type FitnessTest, TESTS } from '../data/tests.ts'
import { goOnMoving } from '../figures/moving-picture.ts'
import { toolRuns } from '../tools/field-tools.ts'
import { fillBox, inShownDigits, recordBox, typedRecord } from './record-box.ts'
import { findClip, testDemo } from './test-clips.ts'
import { testOnScreen } from './test-on-screen.ts'

/** One field test: how it is done, the tool that measures it, and the box for its record. */

declare module '../../frame/ops.ts' {
  interface Ops {
    ftRenderTest(): Markup
    /** Changes the record by one step. */
    ftStep(direction: -1 | 1): void
  }
}

/** What has to be measured out before a run. */
const FT_DISTANCE: Partial<Record<string, string>> = {
  FT07: 'فاصله دو خط: ۵ متر — ۱۰ بار (۵ رفت‌وبرگشت)',
  FT08: 'مسافت: ۳۰ متر',
  FT09: 'فاصله دو خط: ۲۰ متر',
}

const eyebrow = ({ comp }: FitnessTest) => {
  const ability = COMPONENTS.find(({ id }) => id === comp)!.fa
  return fillText(U2P_TEXT.ftStepOf, {
    sec: `${U2_TEXT.mods.fit} · ${ability}`,
    i: persianDigits(state.ftIdx + 1),
    n: persianDigits(TESTS.length),
  })
}

/** A step a sentence. */
const steps = ({ how }: FitnessTest) => how.match(/[^.]+\./g)!.map(step => html`<li>${step.trim()}</li>`)

/** A redraw leaves the steps open, or the button under the finger would move away. */
const stepsOpen = ({ id }: FitnessTest) =>
  document.querySelector<HTMLDetailsElement>(`.ft-how[data-test="${id}"]`)?.open

const demo = (test: FitnessTest, next: string) => html`
  <section class="p2-card ft-demo">
    ${testDemo(test)}
    ${FT_DISTANCE[test.id] && html`<p class="ft-distance">📏 ${FT_DISTANCE[test.id]}</p>`}
    <div class="ft-turns">
      <button type="button" class="u2-round" aria-label="آزمون قبل" ${raw(state.ftIdx ? '' : 'disabled')} ${act('ftPrev')}>${backIcon}</button>
      <p>${test.ask}</p>
      <button type="button" class="u2-round" aria-label="${next}" ${act('ftNext')}>${onwardIcon}</button>
    </div>
    <details class="ft-how fold" data-test="${test.id}" ${raw(stepsOpen(test) ? 'open' : '')}><summary>${U2P_TEXT.ftHow}</summary><ol>${steps(test)}</ol></details>
  </section>`

const toolCard = (test: FitnessTest) =>
  test.tool &&
  html`
    <section class="p2-card p2-tool">
      ${ops.ftToolHTML(test)}
      <p class="ft-tool-name">${U2P_TEXT.ftTool}</p>
    </section>`

/** What was typed and not stored yet, else the stored record. */
function boxText({ id }: FitnessTest): string {
  const draft = state.ftDraftFor === id ? state.ftDraft : undefined
  return inShownDigits(draft ?? ops.ftCurrent()?.records[id])
}

const recordCard = (test: FitnessTest) => html`
  <section class="p2-card ft-record">
    <p><label for="ftInput">${U2P_TEXT.ftRecord}</label> <span id="ftUnit" class="ft-unit">${test.unit}</span></p>
    <div class="ft-box">
      <button type="button" aria-label="کاهش" ${act('ftStep', -1)}>−</button>
      <input id="ftInput" dir="ltr" inputmode="${test.signed ? 'text' : 'decimal'}" autocomplete="off" enterkeyhint="done" placeholder="؟"
        aria-describedby="ftUnit ftErr" value="${boxText(test)}" ${on('input', 'ftOnInput', value)}>
      <button type="button" aria-label="افزایش" ${act('ftStep', 1)}>+</button>
    </div>
    <p id="ftErr" class="ft-err" role="alert">${state.ftErr}</p>
  </section>`

install({
  ftRenderScreen() {
    if (state.screen === 'ft-test') return ops.ftRenderTest()
    return state.screen === 'ft-result' ? ops.ftRenderResult() : ops.ftRenderWelcome()
  },

  ftMount() {
    const onTest = state.screen === 'ft-test'
    const test = testOnScreen()
    if (onTest && state.ftDraftFor !== test.id)
      Object.assign(state, { ftDraftFor: test.id, ftDraft: undefined })
    const next = TESTS[state.ftIdx + 1]
    afterDraw(() => {
      goOnMoving() // the drawing of a new screen comes only now
      void findClip(test)
      if (onTest && next) void findClip(next)
    })
    goOnMoving()
  },

  ftRenderTest() {
    const test = testOnScreen()
    const next = ops.nextTestCaption(TESTS[state.ftIdx + 1]?.fa)
    const last = state.ftIdx === TESTS.length - 1
    return shell({
      cls: `ft-screen ft-test ${toolRuns(test.id) ? 'ft-running' : ''}`,
      back: act('ftExit'),
      eyebrow: eyebrow(test),
      title: test.fa,
      progress: [state.ftIdx + 1, TESTS.length],
      body: [html`<div class="ft-stage">${demo(test, next)}${toolCard(test)}</div>`, recordCard(test)],
      primary: { label: last ? U2P_TEXT.ftLast : next, action: act('ftNext') },
      links: [{ label: U2P_TEXT.ftSkip, action: act('ftSkip') }],
    })
  },

  ftStep(direction) {
    const { step, signed } = testOnScreen()
    const before = Number.parseFloat(typedRecord(recordBox()!.value)) || 0
    const changed = round(before + direction * step, 1)
    fillBox(signed ? changed : Math.max(0, changed))
  },
})
