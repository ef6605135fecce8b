import { drawNextPage } from '../../../frame/draw/router.ts'
import { state } from '../../../frame/state.ts'
import { sameAssessmentPerson } from '../../../person/assessment-person.ts'
import { personHere } from '../../../person/person-here.ts'
import { field, keep, own } from '../../frame/glue.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import { completeDraft, sharedAfter } from '../engine/answers.ts'
import type { IntakeDraft, PageState } from '../engine/draft.ts'
import { healthOf } from '../engine/health-mapping.ts'
import { allPages, hasValue, pageList } from '../engine/page-list.ts'
import { hadIntake, knownAnswers, loadShared, saveShared } from '../records.ts'
import type { View } from './intake-page.ts'

/** Where an intake is, and how it moves from page to page. */

/** The answers of the running intake. */
export const draftOf = (key: ProgrammeKey): IntakeDraft | null => field({ key }, 'Draft') ?? null

/** A first intake shows nothing as chosen that the person has not chosen. */
function begin(key: ProgrammeKey, draft: IntakeDraft): PageState {
  const { card, shared } = knownAnswers()
  if (!hadIntake(key)) {
    draft.daysPerWeek = null
    if (key === 'ab') Object.assign(draft, { floor: null, noJumping: null })
  }
  const known = Object.entries(shared ?? {}).filter(([, value]) => hasValue(value))
  Object.assign(draft, Object.fromEntries(known))
  const ti: PageState = { i: 0, person: personHere(), xsel: [], ...ticksOf(card) }
  draft.ti = ti
  return ti
}

/** What a stored card shows as ticked. */
export const ticksOf = (card: View['card']): Pick<PageState, 'hsel' | 'psel'> => ({
  hsel: Object.entries(card?.items ?? {}).flatMap(([key, yes]) =>
    yes === true ? [key] : [],
  ) as PageState['hsel'],
  psel: [...(card?.pain ?? [])],
})

/** The answers of the person in the profile. When age or sex have made somebody else of them, the intake begins anew. */
function ownDraft(key: ProgrammeKey): IntakeDraft | null {
  const { ti } = draftOf(key) ?? {}
  if (ti && !ti.who && !sameAssessmentPerson(ti.person, personHere()))
    keep({ key }, { Draft: own({ key }, 'Prefill')() })
  return draftOf(key)
}

/** The running intake of a programme as it stands now; null when there is none. */
export function running(key: ProgrammeKey): View | null {
  const draft = ownDraft(key)
  if (!draft) return null
  const ti = draft.ti ?? begin(key, draft)
  const known = knownAnswers()
  const pages = pageList(key, draft, known)
  ti.i = Math.min(Math.max(ti.i, 0), pages.length - 1)
  return { key, draft: Object.assign(draft, { ti }), pages, i: ti.i, ...known }
}

/** How long an answer is seen as pressed before the next page comes. */
const SEEN = 230

/** The move that waits for that; there is never more than one. */
let pending: number | undefined

export function stay(): void {
  clearTimeout(pending)
  pending = undefined
}

/** Does something when the pressed answer was seen, unless the person has left the intake or begun anew by then. */
export function whenSeen(key: ProgrammeKey, go: () => void): void {
  const ti = draftOf(key)?.ti
  pending = window.setTimeout(() => {
    pending = undefined
    if (ti && draftOf(key)?.ti === ti && state.screen === `${key}-intake`) go()
  }, SEEN)
}

function finish({ key, draft, card }: View): void {
  Object.assign(draft, healthOf(key, draft, card))
  // Before the defaults are set: they are no answers.
  const shared = sharedAfter(loadShared(), allPages(key, draft, card), draft)
  if (shared) saveShared(shared)
  completeDraft(key, draft)
  const { ti } = draft
  delete (draft as IntakeDraft).ti
  try {
    own({ key }, 'FinishIntake')()
  } catch (error) {
    draft.ti = ti
    throw error
  }
}

function nextPage(key: ProgrammeKey): void {
  const view = running(key)
  if (!view) return
  if (view.i < view.pages.length - 1) {
    view.draft.ti.i++
    drawNextPage()
  } else finish(view)
}

/** One page on: after a tap when its answer was seen, after a button at once. A second request meanwhile is dropped. */
export function advance(key: ProgrammeKey, after: 'tap' | 'button'): void {
  if (pending !== undefined) return
  if (after === 'tap') whenSeen(key, () => nextPage(key))
  else nextPage(key)
}
