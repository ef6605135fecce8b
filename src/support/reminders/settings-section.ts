import './settings-section.css'
import { ops } from '../../frame/ops.ts'
import { about } from '../../i18n/about.ts'
import { html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { onwardIcon } from '../../look/icons.ts'
import { allowed, blocked, channel, forgetDelivered, usable } from './delivery.ts'
import { openInbox, unread } from './inbox.ts'
import { changeReminders, REMINDER_TYPES, readReminders } from './stored-settings.ts'
import { readUsage } from './usage-log.ts'
import { usualHour } from './usual-hour.ts'
import type { ReminderType } from './worker-plan.ts'

const labels = (): Record<ReminderType, [label: string, description: string]> => ({
  resume: ['ارزیابی‌ها', 'ادامه ارزیابی نیمه‌تمام و گام بعدی مسیر'],
  result: ['کارنامه', 'وقتی کارنامه استعدادیابی آماده است'],
  train: [about('یادآور', 'تمرین'), 'وقت تمرین برنامه‌ای که دنبال می‌کنید'],
  back: ['بازگشت به زلو', 'اگر مدتی از زلو دور مانده باشید'],
})

const hourText = (hour: number): string => {
  const text = `${String(hour).padStart(2, '0')}:00`
  return document.documentElement.lang === 'fa' ? persianDigits(text) : text
}

const switchLine = (action: string, label: string, description: string, on: boolean, off = false) => html`
  <div class="p2-row">
    <span><b>${label}</b><small>${description}</small></span>
    <button type="button" class="switch" role="switch" aria-checked="${String(on)}" aria-label="${label}" data-rem="${action}" ${off && html`disabled`}></button>
  </div>`

function hourLine(): Markup {
  const settings = readReminders()
  const auto = settings.hourMode === 'auto'
  const usual = html`خودکار: ساعتی که معمولاً از زلو استفاده می‌کنید <bdi dir="ltr" data-no-i18n>(${hourText(usualHour(settings, readUsage()))})</bdi>`
  const option = (value: string | number, text: string, selected: boolean) =>
    html`<option value="${value}" ${selected && html`selected`}>${text}</option>`
  return html`
    <div class="p2-row">
      <span><b>ساعت یادآوری</b><small>${auto ? usual : 'ساعتی که خودتان انتخاب کرده‌اید'}</small></span>
      <select data-rem="hour" aria-label="ساعت یادآوری">
        ${option('auto', 'خودکار', auto)}
        ${Array.from({ length: 24 }, (_, hour) => option(hour, hourText(hour), !auto && hour === settings.hour))}
      </select>
    </div>`
}

function note(): Markup | null {
  if (blocked())
    return html`اعلان‌های زلو در تنظیمات گوشی یا مرورگر مسدود شده است. برای دریافت یادآور، ابتدا آن را در تنظیمات دستگاه آزاد کنید.`
  switch (channel()) {
    case 'ios-install':
      return html`در آیفون، یادآورها پس از نصب زلو روی صفحه اصلی فعال می‌شوند. <button type="button" class="rem-link" data-rem="install">راهنمای نصب</button>`
    case 'old-app':
      return html`برای دریافت یادآور، برنامه زلو را به آخرین نسخه به‌روز کنید.`
    case 'none':
      return html`این مرورگر از یادآور پشتیبانی نمی‌کند؛ پیام‌ها در صندوق پیام‌ها می‌مانند.`
    default:
      return null
  }
}

export function reminderSection(): Markup {
  const { on, types } = readReminders()
  const shown = on && allowed()
  const count = unread()
  const more = note()
  return html`
    <h2>اعلان‌ها</h2>
    <div class="p2-rowlist rem-list">
      <button type="button" class="p2-row" data-rem="inbox">
        <b>صندوق پیام‌ها</b>${count > 0 && html`<span class="zlt-count">${persianDigits(count)}</span>`}<span class="chev">${onwardIcon}</span>
      </button>
      ${switchLine('on', 'یادآورها', 'حداکثر یک یادآور در روز و سه یادآور در هفته', shown, !usable() || blocked())}
      ${shown && REMINDER_TYPES.map(type => switchLine(`t:${type}`, ...labels()[type], types[type]))}
      ${shown && hourLine()}
    </div>
    ${more && html`<p class="rem-note">${more}</p>`}`
}

/** Wires the section; whatever changes the reminders plans them anew. */
export function bindReminderSection(section: HTMLElement): void {
  const change = (settings: Parameters<typeof changeReminders>[0]) => {
    changeReminders(settings)
    forgetDelivered()
    ops.ZeluSettings.render()
    void ops.ZeluNotify?.plan()
  }
  section.addEventListener('click', ({ target }) => {
    const control = (target as Element).closest<HTMLButtonElement>('button[data-rem]')
    const action = control?.dataset.rem
    if (action === 'inbox') openInbox()
    if (action === 'install') ops.ZeluInstall?.open()
    if (action === 'on') {
      control!.disabled = true
      void (readReminders().on && allowed() ? ops.ZeluNotify?.disable() : ops.ZeluNotify?.enable())
    }
    const type = REMINDER_TYPES.find(each => action === `t:${each}`)
    const { types } = readReminders()
    if (type) change({ types: { ...types, [type]: !types[type] } })
  })
  section.addEventListener('change', ({ target }) => {
    const { value } = target as HTMLSelectElement
    change(value === 'auto' ? { hourMode: 'auto' } : { hourMode: 'manual', hour: Number(value) })
  })
}
