/*
 * Turns a finished bundle and its report into markup and leaves putting it on the page to the
 * caller. The rows of the first table come from the report, so a test without a norm still shows
 * its counts and the reason. The table of ages comes from the norms alone and thus leaves such
 * tests out. Both are sorted by test id.
 */
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { TestId } from '../../engine/protocol.ts'
import { MIN_TOTAL } from '../candidate-norm.ts'
import type { BundledNorm, CandidateBundle, NormBuildReport, TestReport } from '../norm-builder.ts'

/** What a build came to: a summary, a row for each test, and how many people of each age there were. */

const TNAME: Partial<Record<TestId, string>> = {
  C01: 'زمان واکنش ساده',
  C02: 'واکنش انتخابی',
  C03: 'Go/No-Go',
  C05: 'فلنکر',
  C08: 'Corsi',
  C09: 'ردیابی توپ‌ها',
  C10: 'چشم و انگشت',
  C11: 'رنگ یا شکل',
  C13: 'پیش‌بینی زمان',
}

const GROUPS = { M: 'پسر', F: 'دختر', X: 'همه' }
type Group = keyof typeof GROUPS

/**
 * Ids are compared as text, which puts C05 before C10 because the numbers have two digits. Keys of
 * one object differ, so the comparison needs no case for equality.
 */
const byId = <T>(table: Partial<Record<TestId, T>>) =>
  (Object.entries(table) as [TestId, T][]).sort(([a], [b]) => (a < b ? -1 : 1))

/**
 * Reads the pooled group when there is one and otherwise M, so a norm must hold one of the two.
 * Both ends are rounded down: 8.25 to 12.25 is shown as 8 to 12.
 */
function ageRange({ groups }: BundledNorm): string {
  const { ageMin, ageMax } = (groups.X ?? groups.M)!
  return `${persianDigits(Math.floor(ageMin))} تا ${persianDigits(Math.floor(ageMax))}`
}

/**
 * A norm takes precedence over any error. The last line serves too_few and also a test whose runs
 * were all set aside, which has no error at all.
 */
function verdict({ error }: TestReport, norm: BundledNorm | undefined): string {
  if (norm)
    return `نامزد پژوهشی؛ ${persianDigits(norm.cohortsBelowTarget.length)} گروه سنی با کمتر از ۱۰۰ نفر`
  if (error === 'adaptive_path_requires_joint_model') return 'ردیابی: مدل مشترک دقت و مسیر سرعت لازم است.'
  if (error === 'mixed_devices') return 'تدوین نشد: داده‌های دستگاه‌های مختلف را جداگانه بررسی کنید.'
  return `تدوین نشد: داده سازگار کافی نیست (حداقل ${persianDigits(MIN_TOTAL)})`
}

function testRow(test: TestId, counts: TestReport, norm?: BundledNorm): Markup {
  const sexes = norm && (norm.pooledSexes ? 'ادغام دو جنسیت' : 'جدا برای دختر و پسر')
  return html`
    <tr>
      <th scope="row">${TNAME[test] ?? test} (${test})</th>
      <td><bdi>${norm?.metric ?? '—'}</bdi></td>
      <td>${persianDigits(counts.used)}</td>
      <td>${persianDigits(counts.excluded_quality)}</td>
      <td>${norm ? ageRange(norm) : '—'}</td>
      <td>${sexes ?? '—'}</td>
      <td class="warn verdict">${verdict(counts, norm)}</td>
    </tr>`
}

function cohortTable(norms: CandidateBundle['norms'], target: number): Markup {
  const rows = byId(norms).flatMap(([test, { groups }]) =>
    (Object.keys(groups) as Group[]).map(group => ({ test, group, cohorts: groups[group]!.cohorts })),
  )
  // Collects the ages of all rows so that they share the same columns. Object keys are text, hence
  // the conversion: sorted as text, 10 would come before 8.
  const ages = [...new Set(rows.flatMap(({ cohorts }) => Object.keys(cohorts).map(Number)))].sort(
    (a, b) => a - b,
  )
  // An age that only other groups contain arrives here as 0 and, with a target above 0, is marked
  // like any count below it.
  const cell = (count: number) => html`<td class="${count < target && 'warn'}">${persianDigits(count)}</td>`
  return html`
    <div class="wide"><table>
      <thead><tr><th>آزمون / گروه</th>${ages.map(age => html`<th>${persianDigits(age)} سال</th>`)}</tr></thead>
      <tbody>${rows.map(
        ({ test, group, cohorts }) =>
          html`<tr><th scope="row">${test} ${GROUPS[group]}</th>${ages.map(age => cell(cohorts[age] ?? 0))}</tr>`,
      )}</tbody>
    </table></div>`
}

const COLUMNS = [
  'آزمون',
  'متغیر',
  'تعداد استفاده‌شده',
  'کنارگذاشته‌شده (کیفیت)',
  'بازه سنی',
  'مدل جنسیت',
  'وضعیت',
]

export function buildResult(bundle: CandidateBundle, report: NormBuildReport, target: number): Markup {
  const { norms, n_sessions } = bundle
  const { sessions_in, duplicates, no_age_sex, tests } = report
  return html`
    <p>جلسه‌های دریافتی: ${persianDigits(sessions_in)}، تکراری: ${persianDigits(duplicates)}، بدون سن یا جنسیت: ${persianDigits(no_age_sex)}، جلسه‌های منحصربه‌فرد استفاده‌شده: ${persianDigits(n_sessions)}. هنجار تدوین‌شده برای ${persianDigits(Object.keys(norms).length)} آزمون.</p>
    <div class="wide"><table>
      <thead><tr>${COLUMNS.map(name => html`<th>${name}</th>`)}</tr></thead>
      <tbody>${byId(tests).map(([test, counts]) => testRow(test, counts, norms[test]))}</tbody>
    </table></div>
    <h3>تعداد در هر سال سنی (هدف برنامه‌ریزی‌شده: ۱۰۰ نفر؛ معیار تأیید علمی نیست)</h3>
    ${cohortTable(norms, target)}`
}
