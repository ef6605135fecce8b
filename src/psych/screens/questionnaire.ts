import './questionnaire.css'
import { act } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, raw } from '../../lib/html.ts'
import { persianDigits, round } from '../../lib/number.ts'
import { submit } from '../../research/uploaded-events.ts'
import { askToSaveAndExit } from '../../sub-page/confirm-card.ts'
import { RESEARCH } from '../../sub-page/texts.ts'
import type { ResponseOption } from '../data/older-scales.ts'
import { PsychEngine } from '../engine/psych-engine.ts'
import { type AskedForm, formOf } from '../forms.ts'
import { saveSession, session } from '../session/current-session.ts'
import { MODULE_VERSION } from '../session/psych-session.ts'

/** Asks one item at a time on a layer of its own; every answer is stored at once. */

declare module '../../frame/ops.ts' {
  interface Ops {
    answer(itemId: string, value: number): void
    previousItem(): void
    nextItem(): void
    /** Back to the home of the page, which then offers to go on. */
    leaveQuiz(): void
  }
}

/** The chosen answer is seen for a moment before the next item comes. */
const PAUSE = 220

const HINT = {
  self: 'اگر هنوز در ورزش رقابتی شرکت نمی‌کنید، بازی‌ها و مسابقه‌های مدرسه یا بازی با دوستان را در نظر بگیرید.',
  parent:
    'اگر فرزند شما هنوز در ورزش رقابتی شرکت نمی‌کند، بازی‌ها و مسابقه‌های مدرسه یا بازی با دوستان را در نظر بگیرید.',
}

const ASK = {
  child: {
    self: 'در چهار هفته اخیر، چند وقت یک بار این‌طور بوده‌ای؟',
    parent: 'در چهار هفته اخیر، این را چند وقت یک بار در فرزندتان دیده‌اید؟',
  },
  other: {
    self: 'با این عبارت درباره خودتان تا چه اندازه موافقید؟',
    parent: 'با این عبارت درباره فرزندتان تا چه اندازه موافقید؟',
  },
}

const layer = () => document.getElementById('quiz')!
const page = () => document.getElementById('app')!

/** The draw that follows an answer. While it is on its way, further taps on answers do nothing. */
let coming: ReturnType<typeof setTimeout> | undefined
/** When the item on screen appeared, by the page's fine clock. */
let shownAt = 0
let finished = false

function cancelDraw(): void {
  clearTimeout(coming)
  coming = undefined
}

const dots = (filled: number) =>
  html`<span class="q-dots" aria-hidden="true">${[1, 2, 3, 4, 5].map(dot => (dot <= filled ? html`<i class="on"></i>` : html`<i></i>`))}</span>`

const option = (itemId: string, { v, label }: ResponseOption) => html`
  <button type="button" class="opt" aria-pressed="${String(session.responses[itemId] === v)}" ${act('answer', itemId, v)}>
    <span>${label}</span>${dots(v)}
  </button>`

function itemMarkup({ items, options, respondent, kind }: AskedForm) {
  const { pos, responses } = session
  const { id, text, competing } = items[pos]!
  const ask = ASK[kind === 'child' ? 'child' : 'other'][respondent]
  return html`
    <div class="q-page">
      <header class="q-top">
        <p><b>${respondent === 'parent' ? 'درباره فرزند شما' : 'درباره شما'}</b><span>${persianDigits(pos + 1)} از ${persianDigits(items.length)}</span></p>
        <button type="button" class="q-exit" ${act('leaveQuiz')}>ذخیره و خروج</button>
      </header>
      <div class="p2-prog q-progress" aria-hidden="true"><i style="width:${round((100 * pos) / items.length, 1)}%"></i></div>
      <section class="card q-card">
        ${competing && html`<p class="q-hint">${HINT[respondent]}</p>`}
        <h1 id="qText" tabindex="-1">${text}</h1>
      </section>
      <p class="q-ask" id="qAsk">${ask}</p>
      <div class="q-options" role="group" aria-labelledby="qAsk">${[...options].reverse().map(entry => option(id, entry))}</div>
      <nav class="q-turns">
        <button type="button" ${raw(pos ? '' : 'disabled')} ${act('previousItem')}>‹ پرسش قبل</button>
        <button type="button" ${raw(responses[id] === undefined ? 'disabled' : '')} ${act('nextItem')}>بعدی ›</button>
      </nav>
    </div>`
}

/** Draws the item that comes next, or ends the questionnaire after the last one. */
function renderItem(): void {
  cancelDraw()
  const form = formOf(session.form)!
  if (session.pos >= form.items.length) {
    finish(form)
    return
  }
  const quiz = layer()
  quiz.innerHTML = itemMarkup(form).text
  quiz.scrollTop = 0
  // What had the focus is gone; keyboard and screen reader go on at the new question.
  document.getElementById('qText')!.focus({ preventScroll: true })
  shownAt = performance.now()
}

export function startQuiz(): void {
  finished = false
  layer().hidden = false
  page().inert = true
  renderItem()
}

export function closeQuiz(): void {
  cancelDraw()
  layer().hidden = true
  layer().innerHTML = ''
  page().inert = false
}

/** Keyboard and screen reader go on at the heading of what comes after the questions. */
function leaveFor(draw: () => void): void {
  closeQuiz()
  draw()
  const heading = page().querySelector('h1')!
  heading.tabIndex = -1
  heading.focus({ preventScroll: true })
}

function finish(form: AskedForm): void {
  if (finished) return
  finished = true
  session.finished_at = new Date().toISOString()
  session.scored = form.score(session)
  saveSession()
  leaveFor(ops.psyResults)
  if (!RESEARCH) report()
}

/** Sends the finished questionnaire for research, when there is consent. */
function report(): void {
  const { session_id, form, started_at, finished_at, responses, rts, scored } = session
  const { ageYears, sex, respondent } = session.participant
  submit('psychological', {
    session_id,
    module_version: MODULE_VERSION,
    engine_version: PsychEngine.VERSION,
    form,
    participant: { ageYears, sex, respondent },
    started_at,
    finished_at,
    responses,
    rts,
    scored,
  })
}

function turnTo(pos: number): void {
  session.pos = pos
  saveSession()
  renderItem()
}

install({
  answer(itemId, value) {
    if (coming !== undefined) return
    // Only the first time is measured; whoever comes back has read the item already.
    session.rts[itemId] ??= round(performance.now() - shownAt)
    session.responses[itemId] = value
    const { options } = formOf(session.form)!
    for (const [i, button] of layer().querySelectorAll('.opt').entries())
      button.setAttribute('aria-pressed', String(options.at(-1 - i)!.v === value))
    session.pos++
    saveSession()
    coming = setTimeout(renderItem, PAUSE)
  },

  previousItem: () => turnTo(session.pos - 1),
  // An answer that was just given has moved on already.
  nextItem: () => turnTo(coming === undefined ? session.pos + 1 : session.pos),

  leaveQuiz() {
    askToSaveAndExit(() => {
      // The last answer may have ended the questionnaire meanwhile.
      if (layer().hidden) return
      saveSession()
      leaveFor(ops.psyHome)
    })
  },
})
