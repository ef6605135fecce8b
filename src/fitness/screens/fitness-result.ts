import { act } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'
import { html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { card, endLinks, nextPrimary, shell } from '../../look/page/inner-page.ts'
import { sportList } from '../../look/parts/sport-list.ts'
import { canSuggestSports, ratedTests } from '../engine/rated-components.ts'
import { type FitnessPerson, MIN_COMPONENTS } from '../engine/score.ts'
import type { SportFitRow } from '../engine/sport-fit.ts'

declare module '../../frame/ops.ts' {
  interface Ops {
    /** The sports that suit the measured fitness; the welcome while there is no result. */
    ftRenderResult(): Markup
    ftSportRowsHTML(result: { top: readonly SportFitRow[] }): Markup
  }
}

/** Names the tests that count at this age: whoever has taken others would be sent back to them in vain. */
const moreTests = (who: FitnessPerson) => {
  const counting = ratedTests(who).map(({ fa }) => fa)
  return card(
    'پیشنهاد رشته به آزمون‌های بیشتری نیاز دارد.',
    html`
      <p class="p2-p">دست‌کم ${persianDigits(MIN_COMPONENTS)} توانایی متفاوت (برای نمونه پرش طول، درازونشست و یکی از آزمون‌های دویدن) باید ثبت شود. آزمون‌ها را دوباره انجام دهید.</p>
      ${counting.length > 0 && html`<p class="p2-p">آزمون‌هایی که در این سن برای پیشنهاد رشته به حساب می‌آیند: ${counting.join('، ')}</p>`}`,
    'warn',
  )
}

/** For ages at which no number of tests would do. */
const noReferences = () =>
  card(
    'رکوردهای شما ثبت شد.',
    html`<p class="p2-p">برای این سن، مرجع کافی برای مقایسه آمادگی جسمانی وجود ندارد؛ پس این بخش رشته‌ای پیشنهاد نمی‌دهد و به آزمون دیگری نیاز نیست. کارنامه از بخش‌های دیگر تهیه می‌شود.</p>`,
  )

install({
  ftSportRowsHTML: ({ top }) => sportList(top),

  ftRenderResult() {
    const result = ops.ftDisplayResult()
    if (!result) return ops.ftRenderWelcome()
    const who = ops.ftAssessmentWho(ops.ftCurrent())
    const comparable = canSuggestSports(who)
    return shell({
      cls: 'ft-screen',
      home: true,
      back: act('u2GoTalentHub'),
      eyebrow: U2P_TEXT.ftResEyebrow,
      title: U2P_TEXT.ftResTitle,
      hero: { t: U2P_TEXT.ftResHeroT, s: comparable && U2P_TEXT.ftResHeroS },
      body: [
        ops.savedAssessmentNoteHTML(),
        result.top.length
          ? card(U2P_TEXT.ftResList, ops.ftSportRowsHTML(result))
          : comparable
            ? moreTests(who)
            : noReferences(),
      ],
      more: [ops.ZeluCenter?.resultCard('fit')],
      primary: nextPrimary('fit'),
      links: endLinks('fit', { label: U2P_TEXT.ftAgain, action: act('ftRestart') }),
    })
  },
})
