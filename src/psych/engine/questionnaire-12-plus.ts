/*
 * Scores one set of answers to the form and turns the score into a ranking of sports. The raw
 * answers go through `scoreForm` in `score`, which stamps the result with model and engine; `fit`
 * takes that stamped record rather than the answers, so `score` has to come first. A single
 * matcher, built when the module loads from the same items, scales and sport demands, serves every
 * call. The wording stays out of scoring: `wordedItems` joins texts to the items by id, and `V2`
 * carries items with empty texts.
 */
import { isNum } from '../../lib/number.ts'
import { shownTop } from '../../scoring/evidence-scoring.ts'
import { FORM_ITEMS, PREFERENCES, SCALE_NAMES, SKILLS } from '../data/form-12-plus.ts'
import { SPORT_DEMANDS } from '../data/sport-demands.ts'
import { createMatch, leanOf, whyOf } from './preference-match.ts'
import { type Answers, type FormScore, scoreForm, uniformShare } from './questionnaire-scoring.ts'
import { BASIS } from './scale.ts'

/**
 * The questionnaire of everyone from 12 years on: six mental skills and eight likings, answered once for all
 * 34 sports. Nothing in it has norms, so nothing in its results compares a person with others of their age.
 */

const MODEL = 'zelu-psych-v2' as const
const VERSION = '2.0.2'
/**
 * Stamped on scores and fits. `fit` compares the model alone, so a stored score with another
 * version number is still accepted.
 */
const ENGINE = `${MODEL}@${VERSION}`
const INSTRUMENT = 'zelu-psych-12-17-pilot-34-fa-v2'
const FORM_VERSION = '2.0.0'
const FORM = { id: 'v2', order: FORM_ITEMS.map(({ id }) => id) }
const COEF = { pref: 0.8, psy: 0.2, slope: 0.5, variant: 'C_directional' }
const SECONDS_PER_ITEM = 8

/**
 * The literal `false` types make the compiler reject a score that claims norms or validation.
 */
export interface SkillScore extends FormScore {
  model: typeof MODEL
  engine: string
  instrument: string
  formVersion: string
  form: string
  ageYears: number | null
  normsApplied: false
  scientificallyValidated: false
}

const scales = SKILLS.map(id => ({ id, name: SCALE_NAMES[id]! }))
/**
 * A negative key marks a reversed item, for which `scoreForm` counts 6 minus the answer: a 2
 * becomes a 4. Attention items get neither scale nor feature and so add to no score.
 */
const scoredItems = FORM_ITEMS.map(item => {
  const { id, kind } = item
  if (item.kind === 'psych') return { id, kind, scale: item.scale, reversed: item.key < 0 }
  if (item.kind === 'preference') return { id, kind, feature: item.feature }
  return { id, kind, expected: item.expected }
})

const match = createMatch({
  seed: 20261128,
  items: scoredItems,
  scales,
  preferences: PREFERENCES,
  weights: PREFERENCES.map(() => 1),
  targets: SPORT_DEMANDS.map(({ id, d, p }) => ({ id, d, links: p })),
  mix: { preferences: COEF.pref, links: COEF.psy },
  sig: 'psy',
  sigName: 'مهارت‌های روانی مرتبط با این رشته',
})

/**
 * An incomplete form still yields a record, with `quality.valid` false. The age is stored but has
 * no influence on the scores; anything but a number becomes null.
 */
function score(responses: Answers, ctx?: { ageYears?: unknown } | null): SkillScore {
  const { scales: skills, preferences, quality, flags } = scoreForm(scoredItems, scales, 'v2', responses)
  return {
    model: MODEL,
    engine: ENGINE,
    instrument: INSTRUMENT,
    formVersion: FORM_VERSION,
    form: FORM.id,
    ageYears: isNum(ctx?.ageYears) ? ctx.ageYears : null,
    scales: skills,
    preferences,
    quality,
    flags,
    normsApplied: false,
    scientificallyValidated: false,
  }
}

/**
 * Built from the same list as the matcher's targets, which is why `fit` can look up each returned
 * id without a check.
 */
const demandsById = new Map(SPORT_DEMANDS.map(sport => [sport.id, sport]))

/** Null unless the record is a valid one of this questionnaire. */
function fit(scored: SkillScore | null | undefined, opts?: { age?: unknown } | null) {
  // Validity means that every item is answered and the attention item passed, so the matcher never
  // sees a half-filled form.
  if (scored?.model !== MODEL || !scored.quality?.valid) return null
  const person = match.fit(scored)
  if (!person) return null
  const all = person.rows.map(({ id, pct, fitZ, peerZ, drivers, rank }) => {
    // `p` holds the skills linked to the sport. With none, the row rests on likings alone and its
    // evidence is 1 instead of 2.
    const { name, p } = demandsById.get(id)!
    return {
      id,
      name,
      assessable: true,
      pct,
      fitZ,
      peerZ,
      basis: p.length ? 'preferences+psych' : 'preferences',
      linkedScales: [...p],
      evidence: p.length ? 2 : 1,
      confidence: 'پایین',
      drivers,
      why: whyOf(drivers),
      rank,
    }
  })
  // An age given in the options goes before the one stored with the score.
  return {
    engine: ENGINE,
    model: MODEL,
    kind: BASIS,
    method: 'common-fit-scale over archive candidate C (directional)',
    predictiveReady: true,
    valid: true,
    age: isNum(opts?.age) ? opts.age : scored.ageYears,
    z: {} as Record<string, number>,
    basis: {} as Record<string, string>,
    profile: person.profile,
    general: person.general,
    all,
    top: shownTop(all),
    assessableCount: all.length,
    lean: leanOf(scored.preferences, 'تیمی', 'انفرادی'),
  }
}

/** The items with their wording; a page that only computes fits carries none and leaves the texts empty. */
export function wordedItems(texts: Readonly<Record<string, string>>) {
  // A missing text becomes an empty string, so the items keep their number and order whatever is
  // passed in.
  const ITEMS = FORM_ITEMS.map(({ id, kind, ...rest }) => ({ id, kind, text: texts[id] ?? '', ...rest }))
  const ITEM = Object.fromEntries(
    FORM_ITEMS.map(item => {
      const text = texts[item.id] ?? ''
      // `scale` and `feature` are present on every entry, null where they don't apply, while `key`
      // and `expected` exist just on their own kinds.
      const entry = {
        id: item.id,
        kind: item.kind,
        scale: item.kind === 'psych' ? item.scale : null,
        feature: item.kind === 'preference' ? item.feature : null,
        ...(item.kind === 'psych' && { key: item.key }),
        ...(item.kind === 'attention' && { expected: item.expected }),
        self: text,
        parent: text,
      }
      return [item.id, entry]
    }),
  )
  return { ITEMS, ITEM }
}

export const V2 = {
  MODEL,
  VERSION,
  INSTRUMENT,
  FORM_VERSION,
  MIN_AGE: 12,
  ...wordedItems({}),
  FORM,
  ACTIVE: SKILLS,
  SCALE_NAMES,
  PREFS: PREFERENCES,
  SPORTS: SPORT_DEMANDS,
  COEF,
  score,
  // Not rounded: 50 items would give 400 seconds, or about 6.67 minutes.
  estimateMinutes: () => (FORM_ITEMS.length * SECONDS_PER_ITEM) / 60,
  uniformShare,
  fit,
  components: (psych01: Record<string, number>, pref: Record<string, number>) =>
    match.components(psych01, pref),
  _reference: match._reference,
}
