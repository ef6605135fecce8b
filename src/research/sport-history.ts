/*
 * Lets people enter a sport they practise, with weekly hours, duration and liking, then stores it
 * and queues it for upload. The answers live in `state.trialDraft`: controls write to it through
 * `setTrial` and `trialEnjoy`, and the form is drawn from it anew. `complete` decides both whether
 * the button is enabled and whether `saveTrial` does anything.
 */
import './sport-history.css'
import { act, on, value } from '../frame/actions.ts'
import { likingWords } from '../frame/common-texts.ts'
import { install, ops } from '../frame/ops.ts'
import { state } from '../frame/state.ts'
import { html, raw } from '../lib/html.ts'
import { inDictionary } from '../lib/persian-order.ts'
import { timedId } from '../lib/timed-id.ts'
import { zlSlider } from '../look/parts/slider.ts'
import { SPORTS } from '../scoring/sports.ts'
import { consentGiven } from './consent.ts'
import { type SportTrial, toApiTrial } from './uploaded-records.ts'

/** The form on which people enter a sport that they practise, how much, for how long, and how they like it. */

interface TrialDraft {
  sportId: string
  hours: string
  since: string
  /** 0 until it is chosen. */
  enjoy: number
}

declare module '../frame/ops.ts' {
  interface Ops {
    openTrial(): void
    setTrial(field: 'sportId' | 'hours' | 'since', value: string): void
    trialEnjoy(value: number, argument: string, done: boolean): void
    saveTrial(): void
  }
}

declare module '../frame/state.ts' {
  interface State {
    /**
     * Missing before the first use and null after saving; `draft` starts a new one in both cases.
     */
    trialDraft?: TrialDraft | null
  }
}

type Choices = readonly (readonly [code: string, label: string])[]

// biome-ignore format: table
const TRIAL_HOURS: Choices = [
  ['0-1', 'تا ۱ ساعت در هفته'],
  ['1-3', '۱ تا ۳ ساعت'],
  ['3-5', '۳ تا ۵ ساعت'],
  ['5+', '۵ ساعت یا بیشتر'],
]

// biome-ignore format: table
const TRIAL_SINCE: Choices = [
  ['<1', 'کمتر از ۱ ماه'],
  ['1-3', '۱ تا ۳ ماه'],
  ['3-6', '۳ تا ۶ ماه'],
  ['6-12', '۶ تا ۱۲ ماه'],
  ['12+', 'بیشتر از ۱ سال'],
]

/**
 * Hours and duration start with a valid choice. Sport and liking start unset, so these are the two
 * that a person has to fill in.
 */
const newDraft = (): TrialDraft => ({ sportId: '', hours: '1-3', since: '<1', enjoy: 0 })
/**
 * Gives the object in the state itself, not a copy, so writing to the result changes the draft.
 */
const draft = () => (state.trialDraft ??= newDraft())

/**
 * Sorts a copy, because `sort` works in place and would reorder the shared list for other users of
 * it.
 */
const byName = () => [...SPORTS].sort((a, b) => inDictionary(a.name, b.name))

/**
 * `field` is at once the key in the draft, a class name and the argument for `setTrial`, so the
 * three must agree. The title already says that hours are per week, so the label drops those
 * words: «تا ۱ ساعت در هفته» becomes «تا ۱ ساعت».
 */
const tiles = (field: 'hours' | 'since', title: string, choices: Choices) => html`
  <fieldset class="trial-field">
    <legend class="zl-lab">${title}</legend>
    <div class="trial-tiles ${field}">
      ${choices.map(
        ([code, label]) =>
          html`<button type="button" aria-pressed="${String(draft()[field] === code)}" ${act('setTrial', field, code)}>${label.replace(' در هفته', '')}</button>`,
      )}
    </div>
  </fieldset>`

/**
 * Each redraw builds a new select, so the chosen option has to be marked from the draft or the
 * choice would vanish from view.
 */
const sportSelect = () => html`
  <label class="trial-field">
    <span class="zl-lab">رشته ورزشی</span>
    <select class="select-input" ${on('change', 'setTrial', 'sportId', value)}>
      <option value="">انتخاب کنید…</option>
      ${byName().map(({ id, name }) => html`<option value="${id}" ${raw(id === draft().sportId ? 'selected' : '')}>${name}</option>`)}
    </select>
  </label>`

/**
 * An unset liking of 0 lies outside the range of 1 to 5 and is passed as null, so that it does not
 * look like an answer.
 */
const enjoySlider = () => html`
  <div class="trial-field">
    <span class="zl-lab">میزان رضایت از این ورزش</span>
    ${zlSlider({ min: 1, max: 5, value: draft().enjoy || null, words: likingWords(), lab: likingWords(), aria: 'میزان رضایت', fn: 'trialEnjoy' })}
  </div>`

const complete = () => consentGiven() && draft().sportId !== '' && draft().enjoy > 0

install({
  openTrial() {
    // Opening the form discards whatever an earlier visit left unsaved.
    state.trialDraft = newDraft()
    state.screen = 'trial'
    ops.render()
  },

  renderTrialForm: () => html`
    <div class="screen fade-in">
      <button type="button" class="back-btn" ${act('goProfileTab')}>‹ بازگشت به نمایه</button>
      <h1 class="trial-title">سابقه ورزشی</h1>
      ${!consentGiven() && html`<p class="note">برای ذخیره سوابق ورزشی، والدین باید در آغاز آزمون اجازه ذخیره داده را صادر کنند.</p>`}
      <div class="card trial-form">
        ${sportSelect()}
        ${tiles('hours', 'میزان تمرین در هفته', TRIAL_HOURS)}
        ${tiles('since', 'مدت فعالیت', TRIAL_SINCE)}
        ${enjoySlider()}
        <button type="button" class="btn-primary" ${raw(complete() ? '' : 'disabled')} ${act('saveTrial')}>ذخیره</button>
      </div>
    </div>`,

  setTrial(field, chosen) {
    draft()[field] = chosen
    ops.render()
  },

  // While `done` is false the value is kept without a redraw, which would replace the slider under
  // the finger. The final call redraws and so enables the button.
  trialEnjoy(enjoy, _argument, done) {
    draft().enjoy = enjoy
    if (done) ops.render()
  },

  saveTrial() {
    // Checked again here, since the action can be called without the button, and consent may be
    // gone since the last drawing.
    if (!complete()) return
    const { sportId, hours, since, enjoy } = draft()
    const trial: SportTrial = {
      trialId: timedId('t', 4),
      childId: ops.ensureChildId(),
      ts: new Date().toISOString(),
      sportId,
      weeklyHours: hours,
      since,
      enjoyment: enjoy,
    }
    // The form stays as it was filled in, so that nothing has to be entered again.
    if (!ops.saveTrialRecord(trial)) return
    // Queued after the local record is stored: if storing fails, the form stays open and a second
    // try cannot send the same sport twice.
    ops.enqueue('trials', trial.childId, toApiTrial(trial))
    state.trialDraft = null
    state.screen = 'profileView'
    ops.render()
  },
})
