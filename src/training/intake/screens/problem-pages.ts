import { actOn } from '../../../frame/actions.ts'
import { ops } from '../../../frame/ops.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { knownCats } from '../../corrective/data/problems.ts'
import { CorrectiveEngine } from '../../corrective/engine/corrective-engine.ts'
import { PAIN_WORDS } from '../../frame/session/pain-score.ts'
import { FOLLOW_UPS } from '../data/follow-ups.ts'
import { isAnswer } from '../engine/questions.ts'
import { cxFig } from './drawings.ts'
import {
  answerTile,
  answerTiles,
  continueButton,
  intakePage,
  noticeBox,
  pressed,
  type View,
} from './intake-page.ts'
import { withKnown } from './question-page.ts'
import './problem-pages.css'

const { CATS, CAT_ORDER, CAT_Q, catAgeNote } = CorrectiveEngine

export type ProblemGroup = 'posture' | 'pain'

const TITLES = {
  posture: 'ناهنجاری‌های وضعیتی و حرکتی',
  pain: 'دردها و مشکلات عضلانی و اسکلتی',
}

/** Without what stands in brackets or after a stroke. */
const shortName = (name: string): string => name.replace(/ \(.*?\)/, '').replace(/ \/ .*/, '')

/** How people recognise a chosen problem, and what their age means for it. */
function problemNote({ draft }: View, cat: keyof typeof CATS): Markup {
  const note = catAgeNote(cat, Number(draft.age))
  return noticeBox(
    note?.kind === 'refer' ? 'warn' : 'good',
    html`<b>${CATS[cat].fa}</b>: ${CATS[cat].self}${note && html`<br>${note.text}`}`,
  )
}

export function problemPage(view: View, group: ProblemGroup): Markup {
  const { key, draft } = view
  const chosen = knownCats(draft.cats)
  const here = chosen.some(cat => CATS[cat].group === group)
  const none = !here && !!draft.ti[`none_${group}`]
  const nothing = group === 'pain' && !chosen.length
  const problem = (cat: keyof typeof CATS) => {
    const rank = chosen.indexOf(cat) + 1
    return html`
      <button type="button" class="ti-tile ti-problem" ${pressed(rank > 0)} ${actOn('TI.cat', key, cat)}>
        ${cxFig(cat)}
        <span><b>${shortName(CATS[cat].fa)}</b></span>
        ${rank > 0 && html`<i>${persianDigits(rank)}</i>`}
      </button>`
  }
  const body = html`
    ${answerTiles('three', CAT_ORDER.filter(cat => CATS[cat].group === group).map(problem))}
    ${answerTiles('one', answerTile({ label: 'هیچ‌کدام' }, none, actOn('TI.noneCat', key, group)))}
    ${chosen.map(cat => problemNote(view, cat))}
    ${
      nothing &&
      none &&
      noticeBox(
        'warn',
        'برای ساخت برنامه اصلاحی، دست‌کم یک ناهنجاری یا مشکل انتخاب کنید؛ برای تمرین عمومی از برنامه تمرین در منزل استفاده کنید.',
      )
    }`
  return intakePage(view, {
    title: TITLES[group],
    sub: 'در مجموع حداکثر دو مورد انتخاب کنید؛ اگر در این گروه موردی ندارید، «هیچ‌کدام» را بزنید.',
    body: group === 'posture' ? withKnown(view, body) : body,
    primary: continueButton('next', key, (here || none) && !nothing),
  })
}

export function painPage(view: View, cat: keyof typeof CATS): Markup {
  const { key, draft } = view
  const value = (draft.pain as Record<string, number> | undefined)?.[cat]
  return intakePage(view, {
    title: `شدت ${CATS[cat].fa} را در هفته گذشته مشخص کنید.`,
    sub: 'عدد صفر یعنی بدون درد و عدد ده یعنی شدیدترین درد.',
    body: html`
      <div class="p2-card ti-scale">${ops.zlSlider({
        min: 0,
        max: 10,
        value,
        fn: 'tiPain',
        arg: `${key}|${cat}`,
        aria: 'شدت درد',
        ticks: true,
        lab: ['بدون درد', PAIN_WORDS[5]!, 'شدیدترین درد'],
        words: PAIN_WORDS.map((word, i) => `${persianDigits(i)} — ${word}`),
      })}</div>`,
    primary: continueButton('go', key, value !== undefined),
  })
}

export function followUpPage(view: View, question: string): Markup {
  const { key, draft } = view
  const cat = CAT_ORDER.find(id => CAT_Q[id]?.some(row => row.key === question))!
  const wording = FOLLOW_UPS[question] ?? CAT_Q[cat]!.find(row => row.key === question)!
  const yes = !('yes' in wording)
  const answer = draft.catQ?.[question]
  const option = (label: string, value: boolean) =>
    answerTile({ label }, isAnswer(answer, { value, label }), actOn('TI.pick', key, `cq:${question}`, value))
  return intakePage(view, {
    title: wording.fa,
    sub: 'اندازه‌گیری دقیق‌تر در آزمون روز ۱ انجام می‌شود.',
    body: html`
      <div class="ti-about">${cxFig(cat)}<b>${CATS[cat].fa}</b></div>
      ${answerTiles('text', [option('بله', yes), option('خیر', !yes)])}`,
    taps: true,
  })
}
