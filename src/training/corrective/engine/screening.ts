// Who should see a doctor first, and why.
import { persianDigits } from '../../../lib/number.ts'
import { answeredYes } from '../../engine/answers.ts'
import {
  AGE_NOTES,
  type AgeNote,
  BODY_GROUPS,
  type BodyGroup,
  CAT_Q,
  HEALTH_Q,
  type ScreeningQuestion,
} from '../data/health.ts'
import { CATS, type CategoryId, knownCats } from '../data/problems.ts'
import type { CorrectiveIntake } from './intake.ts'

export interface SafetyResult {
  status: 'red' | 'amber' | 'ok'
  /** See a doctor today. */
  urgent: boolean
  reasons: string[]
  /** Advice to have something examined. */
  refer: string[]
  flags: { osteo?: boolean; preg?: boolean }
  /** Closed until a specialist has ruled out a structural scoliosis. */
  scLock: boolean
  /** What the person confirms before the programme opens. */
  cleared: boolean
  guardianOk: boolean
  supervisedOk: boolean
}

const needsGroup = (cats: readonly string[], group: BodyGroup): boolean =>
  BODY_GROUPS[group].some(id => cats.includes(id))

/** Whether a question is for this person. */
export function showQ({ showIf }: Pick<ScreeningQuestion, 'showIf'>, intake: CorrectiveIntake): boolean {
  if (!showIf) return true
  const adult = Number(intake.age) >= 18
  if (showIf === 'adult') return adult
  if (showIf === 'adultFemale') return adult && intake.sex === 'girl'
  return needsGroup(intake.cats ?? [], showIf)
}

/** What the person's age means for a problem. */
export function catAgeNote(cat: string, age: number): AgeNote | null {
  const fits = ({ from = 0, under = Number.POSITIVE_INFINITY }) => age >= from && age < under
  const note = AGE_NOTES.find(row => row.cat === cat && fits(row))
  return note ? { kind: note.kind, text: note.text } : null
}

/** Advice that comes with a problem: by the questions about it, then by age. */
function referralsOf(cat: CategoryId, { catQ, age }: CorrectiveIntake): string[] {
  const asked = (CAT_Q[cat] ?? []).flatMap(({ key, amber, invert }) =>
    amber && !invert && catQ?.[key] === true ? amber : [],
  )
  const note = catAgeNote(cat, Number(age))
  return note?.kind === 'refer' ? [...asked, note.text] : asked
}

const SEVERE_PAIN = 7

export function evaluateSafety(intake: CorrectiveIntake): SafetyResult {
  const { health, catQ, pain } = intake
  const cats = knownCats(intake.cats)
  const { red, amber, yes } = answeredYes(HEALTH_Q, intake, question => showQ(question, intake))
  const refer = cats.flatMap(cat => referralsOf(cat, intake))
  const scLock = cats.includes('SC') && catQ?.scDx !== true
  for (const cat of cats) {
    const score = Number(pain?.[cat])
    if (CATS[cat].group === 'pain' && score >= SEVERE_PAIN)
      amber.push(
        `درد ${CATS[cat].fa} شدید است (${persianDigits(score)} از ۱۰)؛ توصیه می‌شود پیش از شروع، به متخصص (پزشک یا فیزیوتراپیست) مراجعه کنید.`,
      )
  }
  if (health?.radiate === true)
    refer.push(
      'درد منتشرشونده تا پایین زانو یا آرنج بهتر است معاینه شود؛ اگر هنگام تمرین، درد به سمت پایین گسترش یافت، آن حرکت را کنار بگذارید.',
    )
  return {
    status: red.length ? 'red' : amber.length || refer.length || scLock ? 'amber' : 'ok',
    urgent: yes.some(question => question.urgent),
    reasons: red.length ? red : amber,
    refer: [...new Set(refer)],
    flags: Object.fromEntries(yes.flatMap(({ flag }) => (flag ? [[flag, true]] : []))),
    scLock,
    cleared: false,
    guardianOk: false,
    supervisedOk: false,
  }
}
