import { actOn, on, value } from '../../../frame/actions.ts'
import { ops } from '../../../frame/ops.ts'
import { html, type Markup, raw } from '../../../lib/html.ts'
import { SPORTS } from '../../../scoring/sports.ts'
import { birthHandler } from '../../frame/programme.ts'
import { YOUNGEST } from '../data/youngest.ts'
import { continueButton, intakePage, noticeBox, pressed, type View } from './intake-page.ts'

export function whoPage(view: View): Markup {
  const { key, draft } = view
  const sexButton = (sex: 'boy' | 'girl', label: string) =>
    html`<button type="button" ${pressed(draft.sex === sex)} ${actOn('TI.sex', key, sex)}>${label}</button>`
  return intakePage(view, {
    title: 'سن و جنسیت',
    sub: 'این اطلاعات از نمایه شما خوانده می‌شود و در همه بخش‌های زلو به کار می‌رود.',
    body: html`
      <div class="p2-card">
        ${ops.progAgeFieldHTML(draft, birthHandler(key))}
        <div class="zl-row">
          <span class="zl-lab">جنسیت</span>
          <div class="zl-seg">${sexButton('boy', 'پسر / مرد')}${sexButton('girl', 'دختر / زن')}</div>
        </div>
      </div>`,
    primary: continueButton('next', key, !!draft.age && !!draft.sex && !draft.editBirth),
  })
}

/** For people whom the programme is not made for yet. */
export function youngPage(view: View): Markup {
  const { fa } = YOUNGEST[view.key]
  return intakePage(view, {
    title: 'سن را بررسی کنید.',
    body: noticeBox('warn', fa),
    primary: { label: 'تغییر سن', action: actOn('TI.who', view.key) },
    links: [{ label: 'بازگشت', action: actOn('TI.exit', view.key) }],
  })
}

export function sportPage(view: View): Markup {
  const { key, draft } = view
  const chosen = draft.currentSport
  const option = (id: string, name: string) =>
    html`<option value="${id}" ${raw(id === (chosen ?? '') ? 'selected' : '')}>${name}</option>`
  return intakePage(view, {
    title: 'رشته ورزشی خود را انتخاب کنید.',
    sub: 'برنامه اختصاصی براساس نیازهای این رشته تنظیم می‌شود.',
    body: html`
      <div class="p2-card">
        <select class="select-input" aria-label="رشته ورزشی" ${on('change', 'tiSport', value)}>
          ${option('', 'انتخاب رشته…')}
          ${SPORTS.map(({ id, name }) => option(id, name))}
        </select>
        ${
          chosen &&
          chosen === ops.gyTalentSportId() &&
          html`<p class="ti-hint">این رشته براساس نتیجه استعدادیابی شما انتخاب شده و قابل تغییر است.</p>`
        }
      </div>`,
    primary: continueButton('next', key, !!chosen),
  })
}
