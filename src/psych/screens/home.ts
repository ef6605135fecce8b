/*
 * Draws the start page of the questionnaire and handles what is tapped or typed on it. The drawing
 * functions read the shared session, the handlers change it, and psyHome then draws the page anew;
 * while somebody types, only the start button is updated. The main button runs psyStart, which
 * starts or continues a form through beginForm, or first asks for consent when a finished session
 * or one of another person has to be archived. Outside research mode, age and sex belong to the
 * profile, and the session follows it.
 */
import './home.css'
import { act, on, value } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { persianDigits, round } from '../../lib/number.ts'
import { ZeluIntro } from '../../look/clips/intro.ts'
import type { Age } from '../../person/person.ts'
import { age } from '../../person/stored-profile.ts'
import { u2sConfirm } from '../../sub-page/confirm-card.ts'
import { introCard, showPage } from '../../sub-page/page-frame.ts'
import {
  ageRow,
  choiceRow,
  fieldRow,
  redrawWhenLeft,
  startAgeRow,
  storeSex,
} from '../../sub-page/person-rows.ts'
import { profileReady } from '../../sub-page/start.ts'
import { RESEARCH } from '../../sub-page/texts.ts'
import { AGE_MAX, AGE_MIN, type AskedForm, ageOk, answeredCount, formForAge, formOf } from '../forms.ts'
import {
  archiveAndReset,
  isOtherPerson,
  saveSession,
  session,
  syncAssessmentPerson,
} from '../session/current-session.ts'
import { normBanner, normControls } from './norm-controls.ts'
import { startQuiz } from './questionnaire.ts'

/** The home of the page: who is asked, and the way into the questionnaire or to its result. */

declare module '../../frame/ops.ts' {
  interface Ops {
    psyHome(): void
    psyStart(): void
    psyBegin(): void
    psySex(sex: 'M' | 'F'): void
    psyCode(text: string): void
  }
}

declare global {
  interface Window {
    /** The clip of the first visit was seen in this visit. */
    __zlIntroDone?: boolean
  }
}

/**
 * Decides whether a questionnaire may begin. The code counts only in research mode, and one made
 * of spaces alone is taken as empty.
 */
const participantValid = () => {
  const { participant } = session
  return (
    ageOk(participant.ageYears) && participant.sex !== null && (!RESEARCH || participant.code.trim() !== '')
  )
}

/**
 * A session that was started but has no answer yet does not count as in progress, so its form may
 * still follow the age.
 */
const inProgress = () => !session.scored && answeredCount(session) > 0

/** The questionnaire that the main button opens: the one that waits to be continued, or the one for the age. */
function formAhead(): AskedForm | null {
  // Participants of a collection are not the person of the profile, so only the age in the session
  // counts.
  if (RESEARCH) return formForAge(session.participant.ageYears)
  // Such a session is about to be replaced, so the form follows the present age in the profile and
  // not the age kept with the old answers.
  if (session.scored || isOtherPerson()) return formForAge(age()?.years ?? null)
  // Open answers hold on to their form, even if a birthday in between would now lead to another
  // one.
  return inProgress() ? formOf(session.form) : formForAge(session.participant.ageYears)
}

/** The age by the birth date of the profile, with its months while they belong to the same year. */
function knownAge(): Age | null {
  const { ageYears, source } = session.participant
  // An age that was typed in has no birth date behind it, so there are no months to show.
  if (ageYears === null || source !== 'birth_date') return null
  const now = age()
  // If the session says 11 and the profile by now gives 12 years and 2 months, this shows 11 years
  // and 0 months; the 2 months belong to the twelfth birthday.
  return { years: ageYears, months: now?.years === ageYears ? now.months : 0 }
}

function respondentNote(): string {
  const { ageYears } = session.participant
  const form = formForAge(ageYears)
  // Has to come first: the age in the session is that of another person, and the hints below would
  // speak about the wrong one.
  if (isOtherPerson()) return 'مشخصات مربوط به زمان اجرای این جلسه است.'
  if (ageYears === null)
    return RESEARCH
      ? 'برای انتخاب فرم مناسب، سن را وارد کنید.'
      : 'برای انتخاب فرم مناسب، تاریخ تولد را وارد کنید.'
  if (!form)
    return `این پرسشنامه برای سنین ${persianDigits(AGE_MIN)} تا ${persianDigits(AGE_MAX)} سال طراحی شده است.`
  if (form.kind !== 'child') return 'ورزشکار خود پاسخ می‌دهد.'
  return form.respondent === 'parent'
    ? 'برای کودکان زیر ۹ سال، پدر یا مادر بر پایه رفتارها و انتخاب‌هایی که در چهار هفته اخیر از کودک دیده‌اند پاسخ می‌دهد، نه علاقه یا انتظار خودشان.'
    : 'در ۹ تا ۱۱ سالگی، کودک خودش پاسخ می‌دهد؛ بزرگسال فقط می‌تواند عبارت‌ها را برایش بخواند.'
}

/** Person and form stay as they are from the first start on, until a new session begins. */
function participantPanel(): Markup {
  const { sex, code, ageYears } = session.participant
  // Without a form for this age it is undefined, and then neither of the two answers is chosen and
  // both are disabled.
  const respondent = formForAge(ageYears)?.respondent
  const answers = (who: 'self' | 'parent', label: string) => ({
    label,
    chosen: who === respondent,
    // The age decides who answers.
    more: raw(who === respondent ? '' : 'disabled'),
  })
  return html`
    <h2 class="u2s-section">مشخصات</h2>
    <fieldset class="card u2s-person" ${raw(!RESEARCH && session.started_at ? 'disabled' : '')}>
      ${ageRow(knownAge(), ageYears)}
      ${choiceRow('جنسیت', [
        { label: 'پسر', chosen: sex === 'M', more: act('psySex', 'M') },
        { label: 'دختر', chosen: sex === 'F', more: act('psySex', 'F') },
      ])}
      ${choiceRow('پاسخ‌دهنده', [answers('self', 'خودِ ورزشکار'), answers('parent', 'پدر یا مادر')])}
      ${
        RESEARCH &&
        fieldRow(
          'کد شرکت‌کننده (بدون نام)',
          html`<input class="u2s-input" autocomplete="off" data-latin value="${code}" ${on('input', 'psyCode', value)} ${redrawWhenLeft}>`,
        )
      }
      <p class="note">${respondentNote()}</p>
    </fieldset>`
}

function lengthLine(): Markup {
  const form = formAhead()
  // While no form is known, the line still shows a rough length of 50 items and 7 minutes.
  const count = form?.items.length ?? 50
  // One minute is added to the time of the form, and the result is never below 3: a form of 1
  // minute gives 2, which is raised to 3.
  const minutes = form ? Math.max(3, round(form.minutes + 1)) : 7
  return html`<p class="note psy-length">${persianDigits(count)} عبارت، حدود ${persianDigits(minutes)} دقیقه. هر عبارت را بخوانید و نخستین پاسخی را که به ذهنتان می‌رسد انتخاب کنید.</p>`
}

function startLabel(): string {
  // Asked before the progress, because a session of another person may be half answered and must
  // not be offered for continuing.
  if (isOtherPerson()) return 'شروع جلسه جدید'
  if (inProgress())
    return `ادامه‌ی پرسشنامه (${persianDigits(answeredCount(session))} از ${persianDigits(formOf(session.form)!.items.length)})`
  return session.scored ? 'تکمیل مجدد' : 'شروع'
}

function mainButton(): Markup {
  // Stays closed while the birth date is being edited. A session of another person keeps it open
  // even with incomplete details, since the tap leads to a new session.
  const closed = window.__zlEditBirth || (!participantValid() && !isOtherPerson())
  return html`<button type="button" class="btn-primary" ${raw(closed ? 'disabled' : '')} ${act('psyStart')}>${startLabel()}</button>`
}

/** While somebody types, the field must stay; only the button follows. */
function openStart(): void {
  // Needs the home to be on screen, because the button is looked up in the page and taken for
  // granted.
  document.querySelector<HTMLButtonElement>('.u2s-main .btn-primary')!.disabled = !participantValid()
}

const missingNote = () =>
  RESEARCH ? 'برای شروع، سن و جنسیت را وارد کنید.' : 'برای شروع، تاریخ تولد و جنسیت را وارد کنید.'

const ABOUT =
  'چند عبارت کوتاه درباره شخصیت، انگیزه و مهارت‌های روانی. پاسخ درست یا نادرست وجود ندارد؛ مشخص کنید با هر عبارت تا چه اندازه موافقید. نتیجه، توصیف پاسخ‌های فعلی و راهنمایی برای تجربه محیط‌های ورزشی است، نه پیش‌بینی استعداد یا رتبه‌بندی قطعی رشته‌ها.'

const TITLE = 'روان‌سنجی'

const introduction = () => html`
  ${introCard(TITLE, ZeluIntro.html('psy', html`<p>${ABOUT}</p>`))}
  <div class="u2s-main"><button type="button" class="btn-primary" ${act('psyBegin')}>شروع کنید</button></div>`

const home = () => html`
  ${introCard(TITLE, ZeluIntro.on('psy') ? '' : html`<p>${ABOUT}</p>`)}
  ${RESEARCH && normBanner()}
  ${participantPanel()}
  ${lengthLine()}
  <div class="u2s-main">
    ${mainButton()}
    ${!participantValid() && html`<p class="note">${missingNote()}</p>`}
  </div>
  ${
    // Answers to a questionnaire that nobody knows any more have no result to show.
    session.scored &&
    formOf(session.form) &&
    html`<button type="button" class="btn-secondary" ${act('psyResults')}>مشاهده نتیجه</button>`
  }
  ${RESEARCH && normControls()}`

/** Starts a questionnaire, or goes on with the one that is open. */
function beginForm(form: AskedForm | null): void {
  // After a reset the new session may lack a sex or a fitting age; then the home is drawn again
  // and nothing is started.
  if (!form || !participantValid()) {
    ops.psyHome()
    return
  }
  // Answers, times and position belong to the items of one form, so another form begins with none.
  // With the same form they stay, and this is how an open questionnaire goes on.
  if (session.form !== form.id) Object.assign(session, { form: form.id, responses: {}, rts: {}, pos: 0 })
  session.participant.respondent = form.respondent
  // Going on later keeps the time of the first start. Outside research mode this value also locks
  // the person panel.
  session.started_at ??= new Date().toISOString()
  saveSession()
  startQuiz()
}

/** A new session in place of the one whose result goes to the archive. */
function startOver(): void {
  // If archiving fails, the old session stays and nothing begins. The form is chosen only after
  // the reset, so that it is the one for the new session.
  if (archiveAndReset()) beginForm(formAhead())
}

/** After a change of birth date or sex, which the profile has too. */
function followProfile(): void {
  if (RESEARCH) return
  syncAssessmentPerson()
  saveSession()
}

install({
  psyHome() {
    // The introduction is only for someone with neither answers nor a result; whoever has either
    // goes straight to the home.
    const firstVisit =
      ZeluIntro.on('psy') && !RESEARCH && !window.__zlIntroDone && !session.scored && !answeredCount(session)
    showPage(firstVisit ? 'intro' : 'home', {
      back: act('backToHub'),
      body: firstVisit ? introduction() : home(),
    })
  },

  psyBegin() {
    // Kept on the window and not in storage, so it lasts until the page is loaded again.
    window.__zlIntroDone = true
    ops.psyHome()
  },

  psyStart() {
    if (!profileReady('psy')) return
    if (session.scored || isOtherPerson())
      u2sConfirm('آیا نتیجه قبلی بایگانی و پرسشنامه از ابتدا آغاز شود؟', startOver)
    else beginForm(formAhead())
  },

  psySex(sex) {
    // When the profile did not take the sex, the session keeps its old one too, so the two cannot
    // drift apart.
    if (!storeSex(sex)) return
    session.participant.sex = sex
    followProfile()
    ops.psyHome()
  },

  psyCode(text) {
    // Not stored with each letter; saveSession in beginForm writes it when the questionnaire
    // starts.
    session.participant.code = text
    openStart()
  },
})

startAgeRow({
  byBirth({ years }) {
    Object.assign(session.participant, { ageYears: years, source: 'birth_date' })
    followProfile()
  },
  typed(years) {
    Object.assign(session.participant, { ageYears: years, source: 'manual' })
    openStart()
  },
  redraw: () => ops.psyHome(),
})
