/*
 * Replaces placeholder comments in the text of the report with table rows and figures computed
 * from the engine's data. fillReport looks up the name in a placeholder in TABLES or FIGURES and
 * calls the function found there, so a table is computed only when the text asks for it. The
 * tables hand plain values to row, which makes the first one a heading and writes numbers in
 * Persian digits.
 */
import { html, type Markup, raw } from '../../lib/html.ts'
import { persianNumber, round, sum } from '../../lib/number.ts'
import type { RawEvidenceCell } from '../../scoring/types.ts'
import { FLAG_TEXT } from '../data/flag-text.ts'
import { CONFIG } from '../data/test-parameters.ts'
import type { TestId } from '../engine/protocol.ts'
import { score } from '../engine/score.ts'
import type { Better } from '../engine/test-description.ts'
import type { Ability } from '../fit/data/abilities.ts'
import { CogSportFit } from '../fit/engine/cog-sport-fit.ts'

/** The tables of the research document, written from the engine's own data when the site is built. */

const { CELLS, CORE, FAMILY, NAMES, QREF, REFERENCE, RELIABILITY, SIGNALS_DEF, TEMPER, TIER_LABEL, WEIGHT } =
  CogSportFit
/**
 * sportRow writes its ability cells in this order, so a changed order moves the columns.
 */
const ABILITIES = Object.keys(SIGNALS_DEF) as Ability[]

type Cell = Markup | string | number
/**
 * show is declared below, which works because row is first called after the module has loaded.
 */
const row = ([head, ...cells]: readonly Cell[]): Markup =>
  html`<tr><th scope="row">${show(head!)}</th>${cells.map(cell => html`<td>${show(cell)}</td>`)}</tr>`
const show = (cell: Cell) => (typeof cell === 'number' ? persianNumber(cell) : cell)

/** Names and notes that are not Persian. */
const code = (text: string): Markup => html`<code>${text}</code>`
const source = (text: string): Markup => html`<span lang="en" dir="ltr">${text}</span>`

const direction = (better: Better) => (better === 'higher' ? 'بیشتر بهتر' : 'کمتر بهتر')
const DOCUMENTED_DIRECTION = 'فقط جهت'
/**
 * A z that is missing, 0 or negative gives only the direction; 0.12345 would be written as 0.123.
 */
const target = ({ z = 0 }: RawEvidenceCell): string =>
  z > 0 ? persianNumber(round(z, 3)) : DOCUMENTED_DIRECTION

function sportRow(id: string): Markup {
  const { family, cells } = CELLS[id]!
  const abilities = ABILITIES.map(ability => {
    const cell = cells[ability]
    return cell
      ? html`<span class="tier ${cell.tier}">${target(cell)}</span>`
      : html`<span class="none">نامشخص</span>`
  })
  // Sums the tier weights of the cells that exist; an ability without a cell adds nothing.
  const declared = sum(Object.values(cells).map(({ tier }) => WEIGHT[tier]))
  return row([NAMES[id]!, code(id), FAMILY[family]!.name, ...abilities, declared])
}

/** Every source note with the sports whose cells carry it. */
function sources(): Map<string, Set<string>> {
  // Holds a set for each note, since several cells of one sport may carry the same note while the
  // sport should be named once.
  const found = new Map<string, Set<string>>()
  for (const [id, { cells }] of Object.entries(CELLS))
    for (const { src } of Object.values(cells)) found.set(src, (found.get(src) ?? new Set()).add(NAMES[id]!))
  return found
}

const bySex = { M: 'پسر', F: 'دختر', X: 'همه' }

/**
 * Keyed by the name used in a placeholder. A name without an entry makes fillReport throw instead
 * of leaving a gap in the document.
 */
const TABLES: Record<string, () => Markup[]> = {
  tests: () =>
    CORE.map(id => {
      // No trials are needed here: an empty run is scored just to learn the key and direction of
      // the primary metric.
      const { key, better } = score(id, []).primary
      const abilities = ABILITIES.filter(ability => SIGNALS_DEF[ability].tests.some(([test]) => test === id))
      return row([
        CONFIG[id].name,
        code(id),
        abilities.map(ability => SIGNALS_DEF[ability].name).join('، '),
        code(key),
        direction(better),
      ])
    }),

  flags: () => Object.entries(FLAG_TEXT).map(([flag, text]) => row([code(flag), text])),

  abilities: () =>
    ABILITIES.map(ability => {
      const { name, tests } = SIGNALS_DEF[ability]
      // May be missing for an ability; a dash then stands in for the number.
      const loading = CogSportFit.DEFAULT_LAMBDA[ability]
      return row([
        name,
        code(ability),
        tests.length
          ? html`${tests.map(([test, metric]) => html`<div>${code(`${test}.${metric}`)}</div>`)}`
          : 'در این مجموعه سنجیده نمی‌شود',
        loading === undefined ? '—' : round(loading, 2),
      ])
    }),

  reliability: () =>
    Object.entries(RELIABILITY).map(([key, { rho, labTrials, appTrials, src }]) => {
      // Keys have the form test.metric, so neither part may contain a dot.
      const [test, metric] = key.split('.') as [TestId, string]
      const loading = round(CogSportFit.metricLambda(test, metric), 2)
      return row([code(key), rho, labTrials, appTrials, loading, source(src)])
    }),

  // The tiers are listed by hand, which fixes their order; a new tier has to be added here as
  // well.
  tiers: () =>
    (['quant', 'qual', 'extrap'] as const).map(tier =>
      row([TIER_LABEL[tier]!, code(tier), WEIGHT[tier], TEMPER[tier]]),
    ),

  families: () =>
    Object.values(FAMILY).map(({ name, sports }) => row([name, sports.map(id => NAMES[id]).join('، ')])),

  sports: () => CogSportFit.CATALOG_IDS.map(sportRow),

  futsal: () =>
    Object.entries(CELLS['SP-032']!.cells).map(([ability, cell]) =>
      row([
        SIGNALS_DEF[ability as Ability].name,
        code(ability),
        target(cell),
        TIER_LABEL[cell.tier]!,
        source(cell.src),
      ]),
    ),

  // Values are written as JSON, so that lists and objects stay readable; text therefore appears in
  // quotation marks.
  parameters: () =>
    Object.entries(CONFIG).flatMap(([id, { name, ...parameters }]) =>
      Object.entries(parameters).map(([key, value]) =>
        row([name, code(id), code(key), code(JSON.stringify(value))]),
      ),
    ),

  // When lo equals hi, one number is enough: 8 and 8 give 8, not a range.
  quantiles: () =>
    Object.entries(QREF).flatMap(([key, { bands }]) =>
      bands.map(({ lo, hi, sex, p10, p50, p90 }) =>
        row([
          code(key),
          lo === hi ? persianNumber(lo) : `${persianNumber(lo)} تا ${persianNumber(hi)}`,
          bySex[sex],
          p10,
          p50,
          p90,
        ]),
      ),
    ),

  // Uses only the rows with sex M. The product is formed from the unrounded values: 250.4 and 0.1
  // give 25.04.
  means: () =>
    Object.entries(REFERENCE).flatMap(([test, { metric, rows }]) =>
      rows
        .filter(({ sex }) => sex === 'M')
        .map(({ age, M, S }) => row([code(`${test}.${metric}`), age, round(M, 2), round(M * S, 2)])),
    ),

  sources: () =>
    [...sources()]
      .sort(([a], [b]) => (a < b ? -1 : 1))
      .map(([note, sports]) => row([source(note), [...sports].join('، ')])),
}

export const FIGURES: Record<string, () => number> = {
  tests: () => CORE.length,
  abilities: () => ABILITIES.length,
  sports: () => CogSportFit.CATALOG_IDS.length,
  // Counts the cells that exist over all sports, not sports times abilities.
  cells: () => sum(Object.values(CELLS).map(({ cells }) => Object.keys(cells).length)),
}

/** The document with its tables and figures written out. */
export const fillReport = (text: string): string =>
  text
    .replace(/<!-- rows: (\w+) -->/g, (_, name) => html`${TABLES[name]!()}`.text)
    .replace(/<!-- figure: (\w+) -->/g, (_, name) => raw(persianNumber(FIGURES[name]!())).text)
