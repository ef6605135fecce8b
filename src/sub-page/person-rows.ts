import './person-rows.css'
import { act, on, value } from '../frame/actions.ts'
import { storageFailure } from '../frame/device/storage-notice.ts'
import { install, ops } from '../frame/ops.ts'
import { html, type Markup } from '../lib/html.ts'
import { latinDigits, persianDigits } from '../lib/number.ts'
import { birthDraft, checkBirth, emptyDraft } from '../person/birth/birth-date.ts'
import {
  ageOrBirth,
  type BirthPart,
  birthCorrectionHTML,
  birthSelectsHTML,
  showBirthCheck,
} from '../person/birth/birth-selects.ts'
import { updateProfile } from '../person/change-profile.ts'
import type { Age, BirthDraft } from '../person/person.ts'
import { birth } from '../person/stored-profile.ts'
import { RESEARCH } from './texts.ts'

/**
 * The rows in which a person says who takes a test. Birth date and sex are those of the central profile, and a change
 * here changes them there; a data collection asks for an age instead and leaves the profile alone.
 */

declare module '../frame/ops.ts' {
  interface Ops {
    /** Opens the selects for the birth date. */
    zlEditBirth(): void
    zlOnBirthPart(part: BirthPart, value: unknown): void
    zlConfirmBirth(): void
    u2sAge(years: string): void
    u2sTyped(): void
  }
}

declare global {
  interface Window {
    /** The selects for the birth date are open. */
    __zlEditBirth?: boolean
  }
}

/** Ages that a birth date may give; which of them are tested is another question. */
const BIRTH_AGES = [3, 100] as const

let draft: BirthDraft = emptyDraft()

interface Choice {
  label: string
  chosen: boolean
  /** Its action, or why it has none. */
  more: Markup
}

export const choiceRow = (name: string, options: readonly Choice[]): Markup => html`
  <div class="zl-row">
    <span class="zl-lab">${name}</span>
    <div class="zl-seg" role="group" aria-label="${name}">
      ${options.map(({ label, chosen, more }) => html`<button type="button" aria-pressed="${String(chosen)}" ${more}>${label}</button>`)}
    </div>
  </div>`

/** A long label gets a line of its own. */
export const fieldRow = (label: string, input: Markup): Markup =>
  html`<label class="zl-row ${label.length > 20 && 'wide'}"><span class="zl-lab">${label}</span>${input}</label>`

/** Stands on fields that are typed into: the page is drawn again only after they were left. */
export const redrawWhenLeft = on('change', 'u2sTyped')

/** `known` is the age by the birth date; `typed` the years that a data collection has so far. */
export function ageRow(known: Age | null, typed: number | null): Markup {
  if (RESEARCH)
    return fieldRow(
      'سن (سال)',
      html`<input class="u2s-input" inputmode="numeric" autocomplete="off" placeholder="برای نمونه ۱۲" value="${persianDigits(typed)}" ${on('input', 'u2sAge', value)} ${redrawWhenLeft}>`,
    )
  const [youngest, oldest] = [BIRTH_AGES[0], BIRTH_AGES[1] - 1]
  return ageOrBirth(window.__zlEditBirth ? null : known, act('zlEditBirth'), () =>
    window.__zlEditBirth
      ? birthCorrectionHTML(draft, 'zlOnBirthPart', youngest, oldest, act('zlConfirmBirth'))
      : birthSelectsHTML(draft, 'zlOnBirthPart', youngest, oldest),
  )
}

/** Takes the sex over into the profile; false when the store refused it. */
export function storeSex(sex: 'M' | 'F'): boolean {
  const gender = sex === 'M' ? 'boy' : 'girl'
  return RESEARCH || updateProfile({ gender }).gender === gender
}

interface AgeTaker {
  /** The person's age by a birth date that the profile now has. */
  byBirth(age: Age): void
  /** Typed in a data collection, sign by sign; null for what is no number. */
  typed(years: number | null): void
  /** Draws the view again. */
  redraw(): void
}

export function startAgeRow({ byBirth, typed, redraw }: AgeTaker): void {
  const { zlEditBirth, zlOnBirthPart } = install({
    zlEditBirth() {
      const { jy, jm, jd } = birth() ?? emptyDraft()
      draft = { jy, jm, jd }
      window.__zlEditBirth = true
      redraw()
    },

    zlOnBirthPart(part, chosen) {
      draft = birthDraft(draft, part, chosen)
      if (window.__zlEditBirth) showBirthCheck(checkBirth(draft, ...BIRTH_AGES))
      else ops.zlConfirmBirth()
    },

    zlConfirmBirth() {
      const checked = checkBirth(draft, ...BIRTH_AGES)
      if (!checked.ok) return
      // A refused write leaves the profile as it was; an age without its birth date would belong to nobody.
      if (updateProfile({ birth: checked.birth }).birth?.iso !== checked.birth.iso) return storageFailure()
      window.__zlEditBirth = false
      byBirth(checked.age)
      redraw()
    },

    u2sAge(text) {
      const years = Number.parseInt(latinDigits(text), 10)
      typed(Number.isNaN(years) ? null : years)
    },

    u2sTyped() {
      // The tap that left the field still has to reach its control, and may lead away from here.
      setTimeout(() => {
        if (document.querySelector('.u2s-person')) redraw()
      }, 200)
    },
  })
  Object.assign(window, { zlEditBirth, zlOnBirthPart })
}
