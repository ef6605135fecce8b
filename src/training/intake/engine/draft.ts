// The answers of a running intake. Every programme has its own; they share most of their fields.
import type { AssessmentPerson } from '../../../person/person.ts'
import type { Region } from '../../engine/regions.ts'
import type { PersonalIntake } from '../../frame/record/personal-answers.ts'
import type { CardItem, ExtraItem } from '../data/health-items.ts'

export interface IntakeDraft extends PersonalIntake, SharedAnswers {
  /** Where the person is; there while the intake runs. */
  ti?: PageState
  filledBy?: 'self' | 'guardian' | null
  minutes?: number | string | null
  daysPerWeek?: number | null
  goals?: readonly string[]
  health?: Record<string, boolean>
  /** The ticked items behind each health answer, in their own words. */
  ticked?: Record<string, string[]>
  /** Painful regions by the names that the programme's engine knows. */
  injuries?: readonly string[]
  // at home
  sessionsWeek?: number | null
  currentSport?: string | null
  literacy?: boolean | null
  space?: string | null
  // in the gym
  access?: string | null
  recentTraining?: boolean | null
  coach?: boolean | null
  trainMode?: 'general' | 'sport' | null
  /** The sport that another programme's intake told. */
  sportHint?: string | null
  // corrective
  cats?: readonly string[]
  /** Pain of a problem from 0 to 10; in the core programme the painful regions. */
  pain?: Record<string, number> | readonly string[]
  catQ?: Record<string, boolean>
  micro?: boolean | null
  cog?: boolean | null
  equip?: readonly string[] | null
  wrist?: boolean
  // core
  goal?: string | null
}

/** Answers that are asked once for all programmes. */
export interface SharedAnswers {
  trainingAge?: string | null
  fitnessSelf?: string | null
  noJumping?: boolean | null
  floor?: boolean | null
}

/** What a person answers about a list: none of it, or at least one. */
export type AnyOf = 'yes' | 'no'

export interface PageState {
  /** Place in the list of pages, which is made anew from the answers at every draw. */
  i: number
  /** Who answers. */
  person?: AssessmentPerson
  /** Age and sex are being changed. */
  who?: boolean
  /** The shared answers are being changed. */
  shEdit?: boolean
  /** «هیچ‌کدام» was chosen among the problems of posture or pain. */
  none_posture?: boolean
  none_pain?: boolean
  /** Ticked on the health card: items and painful regions. */
  hsel: CardItem[]
  psel: Region[]
  /** The card is being changed. */
  hcEdit?: boolean
  /** At least one item applies, so the page to choose them follows. */
  hcNo?: boolean
  /** The answer that is shown as pressed. */
  hcPick?: AnyOf | null
  /** The same four for the items that only this programme asks. */
  xsel: ExtraItem[]
  hxShow?: boolean
  hxNo?: boolean
  hxPick?: AnyOf | null
  /** The whole list of the card is open. */
  sheet?: boolean
}
