import { html } from '../../lib/html.ts'
import { fitRow } from '../../sub-page/result-parts.ts'
import type { Preference } from '../data/form-12-plus.ts'
import { PsychEngine } from '../engine/psych-engine.ts'
import { V2 } from '../engine/questionnaire-12-plus.ts'
import type { PsychSession } from '../session/psych-session.ts'
import { fiveSteps, LIKINGS, reasonOf, relativeCard } from './result-rows.ts'
import { qualityNotices, type ShownResult, sportsCard } from './shown-result.ts'

/** The result of everyone from twelve years on. */

/** What a low and a high liking mean. */
const PREF_POLES: Record<Preference, readonly [low: string, high: string]> = {
  social: ['تمرین انفرادی', 'تمرین همراه دیگران'],
  competition: ['بدون رقابت', 'رقابتی'],
  variety: ['یک نوع فعالیت', 'تنوع فعالیت'],
  precision: ['کم', 'دقت و تکرار'],
  sustained: ['کوتاه و متناوب', 'تلاش ممتد'],
  stimulation: ['محیط آرام', 'محیط پرهیجان'],
  choreography: ['کم', 'حرکات هماهنگ پیاپی'],
  selfPace: ['ریتم بیرونی', 'ریتم دلخواه خود'],
}

const SKILL_LEVELS = { hi: 'نقطه قوت نسبی', lo: 'جای رشد بیشتر', mid: 'هم‌سطح بقیه' }

const ABOUT_FIT =
  'درصد تناسب روی مقیاس مشترک همه بخش‌های زلوست: ۰٪ یعنی نشانه‌ای از تناسب ویژه با آن رشته دیده نمی‌شود و هرچه بیشتر، تناسب بیشتر. درصد بر پایه همخوانی ترجیحات ورزشی و مهارت‌های روانی شما با ویژگی‌های هر رشته، نسبت به همسالان است. این عدد احتمال موفقیت نیست.'

export function skillsResult({ responses, participant }: PsychSession): ShownResult {
  const { ageYears } = participant
  const scored = V2.score(responses, { ageYears })
  const fit = V2.fit(scored, { age: ageYears })

  const skills = V2.ACTIVE.flatMap(id => {
    const { complete, mean } = scored.scales[id]!
    const { name, high, low } = PsychEngine.SCALES[id]
    const texts = { hi: high, lo: low, mid: 'هم‌سطح میانگین مهارت‌های روانی شما.' }
    return complete ? [{ name, value: mean!, text: (level: keyof typeof texts) => texts[level] }] : []
  })
  const likings = V2.PREFS.flatMap(({ id, name }) => {
    const value = scored.preferences[id]
    const [low, high] = PREF_POLES[id]
    const texts = { hi: `گرایش به «${high}»`, lo: `گرایش به «${low}»`, mid: 'بدون گرایش روشن' }
    return value === undefined ? [] : [{ name, value, text: (level: keyof typeof texts) => texts[level] }]
  })

  const sports =
    fit &&
    html`
      ${fit.lean && html`<p>گرایش: ${fit.lean}</p>`}
      <p class="note">${ABOUT_FIT}</p>
      <ol class="u2s-fits">${fit.top.map(({ name, pct, drivers }, i) => fitRow(i + 1, name, pct, reasonOf(drivers, 'psy')))}</ol>`

  return {
    scored,
    engine: scored.engine,
    fit,
    top: (fit?.top ?? []).map(({ id, name, pct }) => ({ id, name, pct })),
    copied: { fit },
    body: [
      qualityNotices(
        scored,
        'پاسخ پرسش کنترلی با گزینه خواسته‌شده یکی نبود. برای دریافت نتیجه، پرسشنامه را یک بار دیگر با آرامش و دقت تکمیل کنید.',
      ),
      relativeCard(
        'مهارت‌های روانی',
        'در مقایسه با سایر مهارت‌های خودتان',
        skills,
        fiveSteps(SKILL_LEVELS),
        'میانگین مهارت‌های خودتان',
      ),
      relativeCard(
        'ترجیحات ورزشی',
        'در مقایسه با سایر علاقه‌های خودتان',
        likings,
        LIKINGS,
        'میانگین علاقه‌های خودتان',
      ),
      sportsCard(fit?.top.length ?? 0, sports),
    ],
  }
}
