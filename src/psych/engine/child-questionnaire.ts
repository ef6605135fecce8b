/*
 * Scores the answers of a child form and turns a valid result into ranked families of play and a
 * ranked list of sports. At load, the demands of each family are averaged from its sports and each
 * form gets its own scorer, so later calls only look these up by form id. A caller picks a form by
 * age, passes its id with the answers to `score`, and hands the resulting record to `fit`, which
 * finds the scorer again through the form id stored in it. Unknown forms and unusable records give
 * null instead of an error. Wording stays apart from scoring: texts are joined to the items only
 * in `wordedForms`.
 */
import { isNum, sum } from '../../lib/number.ts'
import { shownTop } from '../../scoring/evidence-scoring.ts'
import { CHILD_FORMS, CHILD_ITEMS, DOMAINS, FREQUENCIES, PLAY_PREFERENCES } from '../data/child-forms.ts'
import { PLAY_FAMILIES } from '../data/play-families.ts'
import { SPORT_DEMANDS } from '../data/sport-demands.ts'
import { createMatch, leanOf, ranked, whyOf } from './preference-match.ts'
import { type Answers, type FormScore, scoreForm } from './questionnaire-scoring.ts'
import { BASIS } from './scale.ts'

/**
 * Children of 4 to 11 years: behaviour and likings in play. Their fit ranks kinds of play, because a child should
 * try several before choosing a sport; every sport then takes the number of its best kind of play.
 */

const MODEL = 'zelu-psych-child' as const
const VERSION = '1.0.2'
const ENGINE = `${MODEL}@${VERSION}`
/**
 * Shares of the likings and of the behaviour links in the match; they add up to 1.
 */
const MIX = { pref: 0.85, beh: 0.15 }
const SECONDS_PER_ITEM = 8

export interface ChildScore extends FormScore {
  model: typeof MODEL
  engine: string
  instrument: string
  formVersion: string
  form: string
  group: string
  respondent: 'parent' | 'self'
  ageYears: number | null
  weights: number[]
  normsApplied: false
  scientificallyValidated: false
}

/** What a kind of play asks for is the mean of what its sports ask for. */
const FAMILIES = PLAY_FAMILIES.map(({ id, name, description, sports, links }) => {
  // The `!` only quiets the type checker: a sport id without a row in SPORT_DEMANDS would make the
  // next line throw while the module loads.
  const members = sports.map(sport => SPORT_DEMANDS.find(row => row.id === sport)!)
  // Column j of a sport's `d` has to mean the liking at index j of PLAY_PREFERENCES, so both
  // tables must keep one order. Two sports asking 2 and 4 in a column give the family 3. A family
  // needs at least one sport, or this divides by zero.
  const d = PLAY_PREFERENCES.map((_, j) => sum(members.map(member => member.d[j]!)) / members.length)
  return { id, name, description, sports, sportNames: members.map(member => member.name), d, links }
})
const familyById = new Map(FAMILIES.map(family => [family.id, family]))

/** The three forms with what scores them: the same items, other weights. */
const scorers = new Map(
  CHILD_FORMS.map(form => {
    const items = CHILD_ITEMS.map(item => {
      const { id, kind } = item
      // Testing `item.kind` and not the unpacked `kind` is what lets the type checker narrow
      // `item` to the variant that has `domain` or `expected`.
      if (item.kind === 'behavior') return { id, kind, scale: item.domain }
      if (item.kind === 'attention') return { id, kind, expected: item.expected }
      // Weights are found by position, so `form.weights` must follow the order of
      // PLAY_PREFERENCES. A liking that the form weighs at 0 has its item marked optional.
      const weight = form.weights[PLAY_PREFERENCES.findIndex(liking => liking.id === item.feature)]
      return { id, kind, feature: item.feature, optional: weight === 0 }
    })
    const match = createMatch({
      seed: 20261129,
      items,
      scales: DOMAINS,
      preferences: PLAY_PREFERENCES,
      weights: form.weights,
      targets: FAMILIES,
      mix: { preferences: MIX.pref, links: MIX.beh },
      sig: 'beh',
      sigName: 'رفتارهای مرتبط با این نوع بازی',
    })
    return [form.id, { form, items, match }]
  }),
)

/** The form of an age in whole years, or null. */
const formFor = (age: unknown): string | null =>
  (isNum(age) && CHILD_FORMS.find(({ ageMin, ageMax }) => ageMin <= age && age <= ageMax)?.id) || null

/**
 * Returns null for an unknown form. The age in `ctx` is only recorded, as null unless it is a
 * number; it neither selects the form nor is checked against the form's range.
 */
function score(formId: string, responses: Answers, ctx?: { ageYears?: unknown } | null): ChildScore | null {
  const scorer = scorers.get(formId)
  if (!scorer) return null
  const { form, items } = scorer
  const { scales, preferences, quality, flags } = scoreForm(items, DOMAINS, 'child', responses)
  // `weights` is a copy, because the form's own array is shared by every result and by the scorer.
  return {
    model: MODEL,
    engine: ENGINE,
    instrument: form.instrument,
    formVersion: form.version,
    form: form.id,
    group: form.group,
    respondent: form.respondent,
    ageYears: isNum(ctx?.ageYears) ? ctx.ageYears : null,
    scales,
    preferences,
    weights: [...form.weights],
    quality,
    flags,
    normsApplied: false,
    scientificallyValidated: false,
  }
}

/** Null unless the record is a valid one of a form known here. */
function fit(scored: ChildScore | null | undefined, opts?: { age?: unknown } | null) {
  // Records of the older questionnaire carry no `model`, so they end here too, as do null and
  // undefined.
  if (scored?.model !== MODEL || !scored.quality?.valid) return null
  const scorer = scorers.get(scored.form)
  const person = scorer?.match.fit(scored)
  if (!scorer || !person) return null

  // Each id comes from FAMILIES, which were the targets of the match, so the lookup finds its
  // family. The two arrays are copied because FAMILIES is shared and exported.
  const families = person.rows.map(({ id, pct, fitZ, peerZ, drivers, rank }) => {
    const { name, description, sports, sportNames } = familyById.get(id)!
    return {
      id,
      name,
      family: true,
      description,
      sports: [...sports],
      sportNames: [...sportNames],
      pct,
      fitZ,
      peerZ,
      drivers,
      rank,
    }
  })

  // A sport in two kinds of play goes with the better one, which comes first.
  const taken = new Set<string>()
  // Relies on `families` being in rank order. If the first has sports a and b and the second b and
  // c, then a and b carry the numbers of the first and c those of the second. Sorting `families`
  // differently before this step would change which numbers b gets.
  const sports = families.flatMap(family =>
    family.sports.flatMap((id, i) => {
      if (taken.has(id)) return []
      taken.add(id)
      const { pct, fitZ, peerZ, drivers } = family
      return {
        id,
        name: family.sportNames[i]!,
        assessable: true,
        pct,
        fitZ,
        peerZ,
        familyId: family.id,
        familyName: family.name,
        basis: 'family',
        evidence: 1,
        confidence: 'پایین',
        drivers,
        why: whyOf(drivers),
      }
    }),
  )
  // Sports taken from one family enter with equal `pct`, `fitZ` and `peerZ`.
  const all = ranked(sports)

  // A numeric `opts.age` replaces the recorded age in the output only; the match above has not
  // seen it. Group and respondent come from the form table, not from the record.
  return {
    engine: ENGINE,
    model: MODEL,
    kind: BASIS,
    method: 'common-fit-scale over archive candidate C (families)',
    predictiveReady: true,
    valid: true,
    age: isNum(opts?.age) ? opts.age : scored.ageYears,
    group: scorer.form.group,
    respondent: scorer.form.respondent,
    z: {} as Record<string, number>,
    basis: {} as Record<string, string>,
    profile: person.profile,
    general: person.general,
    families,
    top: shownTop(families, undefined, FAMILIES.length),
    all,
    assessableCount: all.length,
    lean: leanOf(scored.preferences, 'گروهی', 'انفرادی'),
  }
}

/** The forms with their wording; a page that only computes fits carries none and leaves the texts empty. */
export function wordedForms(
  texts: Readonly<Record<string, { intro: string; items: Record<string, string> }>>,
) {
  // A missing form or item text becomes an empty string, so the structure is complete even without
  // wording. Items stay in the order of CHILD_ITEMS, on which the lookup by index below depends.
  const GROUPS = CHILD_FORMS.map(form => ({
    ...form,
    intro: texts[form.id]?.intro ?? '',
    response: FREQUENCIES,
    items: CHILD_ITEMS.map(({ id, kind, ...rest }) => ({
      id,
      kind,
      text: texts[form.id]?.items[id] ?? '',
      ...rest,
    })),
  }))
  const FORMS = Object.fromEntries(
    GROUPS.map(({ id, items, respondent, ageMin, ageMax, response, intro }) => [
      id,
      { id, order: items.map(item => item.id), respondent, ageMin, ageMax, response, intro },
    ]),
  )
  const ITEM = Object.fromEntries(
    GROUPS.map(({ id, items }) => [
      id,
      Object.fromEntries(
        CHILD_ITEMS.map((item, i) => {
          // Index i names the same item in both lists only because `items` was mapped from
          // CHILD_ITEMS without filtering or sorting.
          const { text } = items[i]!
          // `expected` exists only on attention items, since spreading `false` adds no key. Both
          // respondents get the same text, as the wording already belongs to one form.
          const entry = {
            id: item.id,
            kind: item.kind,
            domain: item.kind === 'behavior' ? item.domain : null,
            feature: item.kind === 'preference' ? item.feature : null,
            ...(item.kind === 'attention' && { expected: item.expected }),
            self: text,
            parent: text,
          }
          return [item.id, entry]
        }),
      ),
    ]),
  )
  return { GROUPS, FORMS, ITEM }
}

/**
 * Spreading `wordedForms({})` supplies GROUPS, FORMS and ITEM with empty texts, so item order and
 * kinds can be used without loading the wording.
 */
export const CH = {
  MODEL,
  VERSION,
  ...wordedForms({}),
  DOMAINS,
  PREFS: PLAY_PREFERENCES,
  FAMILIES,
  MIX,
  formFor,
  score,
  // Not rounded: 30 items would give 30 * 8 / 60 = 4 minutes. An unknown form gives 0.
  estimateMinutes: (formId: string) =>
    scorers.has(formId) ? (CHILD_ITEMS.length * SECONDS_PER_ITEM) / 60 : 0,
  fit,
  components: (form: { id: string }, beh01: Record<string, number>, pref: Record<string, number>) =>
    scorers.get(form.id)?.match.components(beh01, pref) ?? null,
  _reference: (formId: string) => scorers.get(formId)?.match._reference() ?? null,
}
