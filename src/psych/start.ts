import { ops } from '../frame/ops.ts'
import { consentDecided, onOtherTab, opensAnew, profileReady, watchPerson } from '../sub-page/start.ts'
import { RESEARCH } from '../sub-page/texts.ts'
import { PsychEngine } from './engine/psych-engine.ts'
import { PsychSportFit } from './engine/psych-sport-fit-worded.ts'
import { formOf } from './forms.ts'
import { closeQuiz } from './screens/questionnaire.ts'
import { othersSession, prefillParticipant, restoreSession, session } from './session/current-session.ts'

const showsResults = () => document.querySelector('.brand-sub') !== null

/** Norms that a server may provide; a result on screen is drawn again with them. */
async function fetchNorms(): Promise<void> {
  try {
    const answer = await fetch('psych-norms.json', { cache: 'no-store' })
    if (!answer.ok || !PsychEngine.setNorms(await answer.json())) return
    if (showsResults()) ops.psyResults()
  } catch {
    // Without them results use the published references.
  }
}

/** Shows the stored session, or a new one for the person of the profile; false when the page leaves instead. */
function openSession(results: boolean): boolean {
  restoreSession(form => formOf(form) !== null)
  // A result can be read whatever the profile says by now.
  if (!session.scored && !profileReady('psy')) return false
  prefillParticipant()
  if (results) ops.psyResults()
  else ops.psyHome()
  return true
}

export function startPage(): void {
  if (!consentDecided('psy')) return
  if (!openSession(new URLSearchParams(location.search).get('view') === 'results')) return
  if (opensAnew()) ops.psyStart()
  void fetchNorms()
  publishHandle()
  // Person and session may have changed on the main page since the browser put this one aside.
  addEventListener('pageshow', ({ persisted }) => persisted && takeUpAgain())
  const somebodyElse = watchPerson()
  onOtherTab(() => {
    // What somebody has begun they also end.
    if (somebodyElse() && !session.started_at) takeUpAgain()
    else follow()
  })
}

function takeUpAgain(): void {
  closeQuiz()
  openSession(showsResults())
}

function follow(): void {
  const newer = othersSession()
  // To draw a result may store it; two tabs of different releases would follow each other for ever.
  const sameResult = showsResults() && newer?.session_id === session.session_id
  if (newer && !sameResult) takeUpAgain()
}

/** For walks through the page by a program: on a developer's machine, and where data are collected. */
function publishHandle(): void {
  if (!RESEARCH && !['localhost', '127.0.0.1', ''].includes(location.hostname)) return
  const __psych = {
    get session() {
      return session
    },
    E: PsychEngine,
    SF: PsychSportFit,
    renderHome: () => ops.psyHome(),
    renderResults: () => ops.psyResults(),
    /** Taps the answer with so many dots. */
    answer(dots: number) {
      const options = [...document.querySelectorAll<HTMLElement>('#quiz .opt')]
      options.find(option => option.querySelectorAll('.on').length === dots)?.click()
    },
  }
  Object.assign(window, { __psych })
}
