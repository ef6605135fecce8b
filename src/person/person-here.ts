import { state } from '../frame/state.ts'
import type { Json } from '../lib/record.ts'
import { assessmentPerson } from './assessment-person.ts'
import { findOwn } from './own-records.ts'
import type { AssessmentPerson } from './person.ts'

/** Whom the main page shows. Another tab or phone may have put the next person into the stored profile meanwhile. */
export const personHere = (): AssessmentPerson => assessmentPerson(state.profile)

/** Their record of those that belong to one person's training. */
export const ownRecord = (key: string): Json | null => findOwn(key, personHere())?.record ?? null
