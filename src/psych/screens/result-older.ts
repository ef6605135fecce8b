import { html, type Markup } from '../../lib/html.ts'
import { clamp, isNum, persianDigits, round } from '../../lib/number.ts'
import { bar, fitRow, resultCard } from '../../sub-page/result-parts.ts'
import type { ScaleKey } from '../data/older-scales.ts'
import type { Trait } from '../data/trait-evidence.ts'
import type { OlderScaleScore } from '../engine/older-questionnaire.ts'
import { PsychEngine } from '../engine/psych-engine.ts'
import { PsychSportFit, traitFit } from '../engine/psych-sport-fit.ts'
import type { TraitFitRow } from '../engine/trait-fit.ts'
import type { PsychSession } from '../session/psych-session.ts'
import { type Level, levelRow, notice, redoNotice, TOLD_FROM } from './result-rows.ts'
import { type ShownResult, sportsCard } from './shown-result.ts'

/** The result of the older questionnaire, which is no longer asked; the stored sessions stay readable. */

/** What lies at both ends of a scale, for people in the middle. */
const POLES: Record<ScaleKey, readonly [low: string, high: string]> = {
  ext: ['درون‌گرا', 'برون‌گرا'],
  agr: ['مستقل و رقابتی', 'همدل و اهل همکاری'],
  con: ['منعطف و خودانگیخته', 'منظم و برنامه‌ریز'],
  est: ['حساس', 'آرام و باثبات'],
  opn: ['واقع‌گرا', 'خیال‌پرداز و کنجکاو'],
  ss: ['محتاط', 'ماجراجو'],
  mot: ['کم‌تلاش', 'پرتلاش و هدف‌محور'],
  fnd: ['باور اندک به خود', 'مطمئن و تاب‌آور'],
  perf: ['آشفتگی زیر فشار', 'آرام و متمرکز زیر فشار'],
  ipr: ['ارتباط محدود', 'ارتباط مؤثر با تیم'],
  slf: ['بدون خودگویی', 'خودگویی فعال'],
  img: ['بدون تصویرسازی', 'تصویرسازی فعال'],
}

const LEVEL_TXT = { hi: 'بالا', lo: 'پایین', mid: 'در حد معمول' }

const ABOUT_FIT =
  'درصد تناسب روی مقیاس مشترک همه بخش‌های زلوست: ۰٪ یعنی نشانه‌ای از تناسب ویژه با آن رشته دیده نمی‌شود و هرچه بیشتر، تناسب بیشتر. درصد بر پایه نقاط قوت نیمرخ نسبت به همسالان است و سطح کلی بالاتر آن را بیشتر می‌کند. این عدد احتمال موفقیت نیست. رشته‌هایی که شواهد روانی یکسان دارند، عدد یکسان می‌گیرند و «هم‌تراز» نمایش داده می‌شوند.'

const between = (x: number, low: number, high: number): Level => (x >= high ? 'hi' : x <= low ? 'lo' : 'mid')

/** Against people of the same age where there is a z value, otherwise by the place between the ends of the scale. */
export const levelOf = (z: number | undefined, pomp: number | null): Level =>
  isNum(z) ? between(z, -1, 1) : between(pomp ?? 50, 25, 75)

export function scaleRow(key: ScaleKey, { pomp }: OlderScaleScore, z: number | undefined): Markup {
  const { name, high, low } = PsychEngine.SCALES[key]
  const level = levelOf(z, pomp)
  const [lowPole, highPole] = POLES[key]
  const texts = { hi: high, lo: low, mid: `در حد معمول؛ میان «${lowPole}» و «${highPole}».` }
  const peers = isNum(z) ? clamp(round(100 * PsychSportFit._normCdf(z)), 1, 99) : null
  const side =
    peers === null
      ? `${persianDigits(round(pomp ?? 0))} از ۱۰۰`
      : `بالاتر از ${persianDigits(peers)} نفر از هر ۱۰۰ همسال`
  return levelRow(name, level, LEVEL_TXT[level], side, bar(Math.max(2, peers ?? pomp ?? 0)), texts[level])
}

/** Where a person leans, between team sports at the start of the line and individual ones at its end. */
export const leanLine = ({ diff, label }: { diff: number; label: string }): Markup => html`
  <div class="pr-lean">
    <span>تیمی</span><span>انفرادی</span>
    <i aria-hidden="true"><b style="inset-inline-start:${clamp(50 - 1.6 * diff, 4, 96)}%"></b></i>
    <p>گرایش روانی: ${label}</p>
  </div>`

/** Why a sport stands where it does, and which ones it cannot be told from. `above` are the rows before it. */
export function olderReason(
  { why, tiedShown = [], sameAs = [] }: Pick<TraitFitRow, 'why' | 'tiedShown' | 'sameAs'>,
  above: readonly { id: string }[],
  nameOf: (id: string) => string,
): string {
  const told = why
    .filter(({ share }) => share > TOLD_FROM)
    .map(({ name, z }) => `${name} ${z >= 0 ? 'بالاتر' : 'پایین‌تر'} از معمول (به سود این رشته)`)
  const reason = told.length ? `دلیل: ${told.join('؛ ')}` : ''
  const twin = above.findIndex(({ id }) => tiedShown.includes(id))
  const more = sameAs.length > 5 ? ` و ${persianDigits(sameAs.length - 5)} رشته‌ی دیگر` : ''
  const tie =
    twin >= 0
      ? `هم‌تراز با رتبه ${persianDigits(twin + 1)}`
      : sameAs.length
        ? `با شواهد یکسان: ${sameAs.slice(0, 5).map(nameOf).join('، ')}${more}`
        : ''
  return [reason, tie].filter(Boolean).join(' — ')
}

export function olderResult({ form, responses, rts, participant }: PsychSession): ShownResult {
  const scored = PsychEngine.score(form!, responses, rts)
  const standardized = PsychEngine.standardizeAll(scored, participant)
  const fit = traitFit(scored, standardized)
  const lean = fit && PsychSportFit.axes(fit.z).teamVsIndividual
  const nameOf = (id: string) => fit?.all.find(row => row.id === id)?.name ?? id

  const groups = Object.entries(PsychEngine.GROUPS).map(([group, title]) => {
    const rows = Object.entries(scored.scales).flatMap(([id, scale]) => {
      const key = id as ScaleKey
      const shown = PsychEngine.SCALES[key].group === group && scale.complete
      return shown ? [scaleRow(key, scale, fit?.z[key as Trait])] : []
    })
    return rows.length > 0 && resultCard(title, '', html`<ul class="pr-rows">${rows}</ul>`)
  })

  const sports =
    fit &&
    html`
      ${lean && leanLine(lean)}
      <p class="note">${ABOUT_FIT}</p>
      <ol class="u2s-fits">${fit.top.map((row, i) =>
        fitRow(
          i + 1,
          html`${row.name}${!!row.tiedShown?.length && html` <span class="pr-tag mid">هم‌تراز</span>`}`,
          row.pct,
          olderReason(row, fit.top.slice(0, i), nameOf),
        ),
      )}</ol>`

  return {
    scored,
    engine: scored.engine,
    fit,
    top: (fit?.top ?? []).map(({ id, name, pct }) => ({ id, name, pct })),
    copied: {
      standardized,
      fit,
      exploration: PsychSportFit.explore(scored),
      development: PsychSportFit.readiness(scored),
    },
    body: [
      scored.quality.review_required &&
        redoNotice('برای نتیجه‌ای دقیق‌تر، پرسشنامه را یک بار دیگر با آرامش و دقت تکمیل کنید.'),
      scored.flags.map(flag => notice(PsychEngine.FLAG_TEXT[flag])),
      groups,
      sportsCard(fit?.top.length ?? 0, sports),
    ],
  }
}
