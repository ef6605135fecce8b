import { html } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { fitRow, resultCard } from '../../sub-page/result-parts.ts'
import { CH } from '../engine/child-questionnaire.ts'
import type { PsychSession } from '../session/psych-session.ts'
import { fiveSteps, LIKINGS, reasonOf, relativeCard } from './result-rows.ts'
import { qualityNotices, type ShownResult } from './shown-result.ts'

/** The result of a child: kinds of play to try, not single sports. */

const BEHAVIOUR_LEVELS = { hi: 'نقطه قوت نسبی', lo: 'کمتر دیده شده', mid: 'هم‌سطح بقیه' }

const ABOUT_FIT =
  'در این سن، تجربه چند نوع بازی و ورزش بر انتخاب زودهنگام یک رشته برتری دارد؛ برای همین نتیجه به‌صورت گروه‌های تجربه نشان داده می‌شود. درصد روی مقیاس مشترک همه بخش‌های زلوست: ۰٪ یعنی نشانه‌ای از تناسب ویژه دیده نمی‌شود. این عدد احتمال موفقیت نیست و ملاک کنار گذاشتن هیچ ورزشی نیست.'

export function childResult({ form, responses, participant }: PsychSession): ShownResult {
  const { ageYears } = participant
  const scored = CH.score(form!, responses, { ageYears })!
  const fit = CH.fit(scored, { age: ageYears })

  const behaviour = CH.DOMAINS.flatMap(({ id, name }) => {
    const { complete, mean } = scored.scales[id]!
    const text = () => 'توصیف رفتار در چهار هفته اخیر؛ تشخیص یا نمره رشد نیست.'
    return complete ? [{ name, value: mean!, text }] : []
  })
  const likings = CH.PREFS.flatMap(({ id, name }, i) => {
    const value = scored.preferences[id]
    return value === undefined || !scored.weights[i] ? [] : [{ name, value, text: () => '' }]
  })

  const families = fit
    ? html`
      <p class="note">${ABOUT_FIT}</p>
      <ol class="u2s-fits">${fit.top.map(({ name, pct, drivers, sportNames }, i) => {
        const reason = reasonOf(drivers, 'beh')
        return fitRow(i + 1, name, pct, `${reason && `${reason} — `}ورزش‌های مرتبط: ${sportNames.join('، ')}`)
      })}</ol>`
    : html`<p class="note">براساس این پاسخ‌ها، گروهی پیشنهاد نمی‌شود؛ پرسشنامه را یک بار دیگر با دقت تکمیل کنید.</p>`

  return {
    scored,
    engine: scored.engine,
    fit,
    top: (fit?.top ?? []).map(({ id, name, pct }) => ({ id, name, pct, family: true as const })),
    copied: null,
    body: [
      qualityNotices(
        scored,
        'پاسخ پرسش کنترلی با گزینه خواسته‌شده یکی نبود. برای دریافت نتیجه، پرسشنامه را یک بار دیگر با دقت تکمیل کنید.',
      ),
      relativeCard(
        'رفتار در بازی',
        'در مقایسه با سایر رفتارهای همین کودک',
        behaviour,
        fiveSteps(BEHAVIOUR_LEVELS),
        'میانگین رفتارهای همین کودک',
      ),
      relativeCard(
        'علاقه‌مندی‌ها در بازی',
        'در مقایسه با سایر علاقه‌های همین کودک',
        likings,
        LIKINGS,
        'میانگین علاقه‌های همین کودک',
      ),
      resultCard(
        'تجربه‌های ورزشی پیشنهادی',
        fit ? `${persianDigits(fit.top.length)} گروه بازی` : '',
        families,
      ),
    ],
  }
}
