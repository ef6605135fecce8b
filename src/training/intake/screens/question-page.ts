import { actOn } from '../../../frame/actions.ts'
import { ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { ageText } from '../../../person/birth/birth-selects.ts'
import type { QuestionPage } from '../data/questions.ts'
import { DAY_NAMES } from '../data/weekday-names.ts'
import { changeableExtra, extraMissing } from '../engine/health-card.ts'
import { allPages, isAnswered } from '../engine/page-list.ts'
import { answerIndex, isAnswer, type Question, questionOf } from '../engine/questions.ts'
import { intakeIcon } from './drawings.ts'
import { answerTile, answerTiles, continueButton, editLink, intakePage, type View } from './intake-page.ts'

const SEX = { girl: 'دختر / زن', boy: 'پسر / مرد' }

/** Whom the intake is for. */
function whoLine({ key, draft }: View): Markup {
  const age = ops.profAge() ?? { years: Number(draft.age), months: 0 }
  const sex = draft.sex && SEX[draft.sex === 'girl' ? 'girl' : 'boy']
  return html`
    <div class="ti-who">
      <span>${[ageText(age), sex].filter(part => part).join(' • ')}</span>
      <button type="button" ${actOn('TI.who', key)}>تغییر</button>
    </div>`
}

/** Ways to change what is not asked again. */
function editLinks({ key, draft, card, shared }: View): Markup | null {
  const known = !draft.ti.shEdit && allPages(key, draft, card).some(page => isAnswered(page, shared))
  // Which items the corrective programme asks depends on the problems.
  const extra =
    changeableExtra(key, draft, card).length > 0 &&
    (key !== 'cx' || draft.cats?.length) &&
    !extraMissing(key, draft, card)
  const links = [
    card && !draft.ti.hcEdit && editLink('کارت سلامت ثبت شده است • ویرایش', actOn('TI.editHC', key)),
    known && editLink('سابقه و آمادگی ثبت شده است • ویرایش', actOn('TI.editShared', key)),
    extra && editLink('ویرایش اطلاعات پزشکی تکمیلی', actOn('TI.editHX', key), false),
  ].filter(link => !!link)
  return links.length ? html`<div class="ti-links">${links}</div>` : null
}

const BEFORE_QUESTIONS = ['who', 'hc', 'hcSel', 'hx', 'hxSel']

/** The first question tells whom it is for, and how to change what is known already. */
export function withKnown(view: View, inner: Markup): Markup {
  const { pages, i } = view
  if (i > 0 && !BEFORE_QUESTIONS.includes(pages[i - 1]!)) return inner
  return html`${whoLine(view)}${inner}${editLinks(view)}`
}

/** Days of an example week by their number; each programme's calendar places its own. */
const TRAINING_DAYS: Record<number, readonly number[]> = {
  2: [1, 4],
  3: [0, 2, 4],
  4: [0, 1, 3, 4],
  5: [0, 1, 2, 4, 5],
  6: [0, 1, 2, 3, 4, 5],
}

export function weekPicture(days: number | null | undefined): Markup {
  const language = (window.ZeluI18n as { lang?: string } | undefined)?.lang
  const names = DAY_NAMES[language === 'en' || language === 'ar' ? language : 'fa']
  const training = TRAINING_DAYS[days ?? 0] ?? []
  return html`
    <div class="ti-week" aria-hidden="true" data-no-i18n>${names.map((name, day) =>
      training.includes(day)
        ? html`<span class="on"><b>${name}</b>${intakeIcon('dumb')}</span>`
        : html`<span><b>${name}</b></span>`,
    )}</div>
    <p class="ti-hint">${
      days
        ? `${persianDigits(days)} روز تمرین و ${persianDigits(7 - days)} روز استراحت؛ روزهای تمرین در برنامه قابل جابه‌جایی است.`
        : 'تعداد روزها را انتخاب کنید.'
    }</p>`
}

function slider({ key, draft }: View, page: QuestionPage, question: Question): Markup {
  const { title, options } = question
  const chosen = answerIndex(question)
  return html`
    <div class="p2-card ti-scale">
      ${ops.zlSlider({
        min: 0,
        max: options.length - 1,
        value: chosen < 0 ? null : chosen,
        fn: 'tiSlide',
        arg: `${key}|${page}`,
        aria: title,
        words: options.map(({ label, small }) => (small ? `${label} ${small}` : label)),
        ticks: true,
        tickLab: options.map(({ label }) => label),
      })}
      ${page === 'days' && html`<div id="tiWeek">${weekPicture(draft.daysPerWeek)}</div>`}
    </div>`
}

export function questionPage(view: View, page: QuestionPage): Markup {
  const question = questionOf(view.key, page, view.draft)
  const { title, sub, look, options, answer } = question
  if (look === 'slider')
    return intakePage(view, {
      title,
      sub,
      body: withKnown(view, slider(view, page, question)),
      primary: continueButton('go', view.key, answerIndex(question) >= 0),
    })
  const answers = options.map(option =>
    answerTile(option, isAnswer(answer, option), actOn('TI.pick', view.key, page, option.value)),
  )
  return intakePage(view, { title, sub, body: withKnown(view, answerTiles(look, answers)), taps: true })
}
