import { answeredYes } from '../../engine/answers.ts'
import { ADVICE, type CoreQuestion, HEALTH_Q, type HealthFlag } from '../data/health.ts'
import type { CoreIntake } from './intake.ts'

export interface CoreSafety {
  status: 'red' | 'amber' | 'ok'
  reasons: string[]
  /** Advice for the person's condition. */
  refer: string[]
  flags: Partial<Record<HealthFlag, true>>
  /** Confirmed on the safety screen: a doctor agrees, a guardian agrees, an adult attends every session. */
  cleared: boolean
  guardianOk: boolean
  supervisedOk: boolean
}

/** Whether a question concerns the person. */
export function showQ({ showIf }: CoreQuestion, intake?: CoreIntake | null): boolean {
  const age = Number(intake?.age)
  if (showIf === 'female12') return intake?.sex === 'girl' && age >= 12
  return showIf !== 'adult' || age >= 18
}

export function evaluateSafety(intake?: CoreIntake | null): CoreSafety {
  const { red, amber, yes } = answeredYes(HEALTH_Q, intake, question => showQ(question, intake))
  const flags: CoreSafety['flags'] = {}
  for (const { flag } of yes) if (flag) flags[flag] = true
  return {
    status: red.length ? 'red' : amber.length ? 'amber' : 'ok',
    reasons: red.length ? red : amber,
    refer: ADVICE.flatMap(({ flag, fa }) => (flags[flag] ? fa : [])),
    flags,
    cleared: false,
    guardianOk: false,
    supervisedOk: false,
  }
}
