import './inbox.css'
import { ops } from '../../frame/ops.ts'
import { html } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { showUnread } from '../../look/page/top-bar.ts'
import { ZeluPage } from '../page-stack.ts'
import { ZeluSettings } from '../settings-page.ts'
import { changeReminders, INBOX_SIZE, type InboxMessage, readReminders } from './stored-settings.ts'

const DAY = 86_400_000

export const unread = (): number => readReminders().inbox.filter(({ read }) => !read).length

/** Adds a message, unless there is one with its id. */
export function pushMessage(message: Partial<InboxMessage> & { title: string }): void {
  const { inbox } = readReminders()
  const now = Date.now()
  const { id = `m${now}`, type = 'info', title, body = '', go = '' } = message
  if (inbox.some(other => other.id === id)) return
  const added: InboxMessage = { id, type, title, body, ts: now, read: false, go }
  changeReminders({ inbox: [added, ...inbox].slice(0, INBOX_SIZE) })
  showUnread()
  ZeluSettings.render()
}

function age(ts: number): string {
  const days = Math.floor((Date.now() - ts) / DAY)
  if (days <= 0) return 'امروز'
  return days === 1 ? 'دیروز' : `${persianDigits(days)} روز پیش`
}

const messageRow = ({ title, body, ts, read }: InboxMessage) => {
  const { tr } = window.ZeluI18n
  return html`
    <button type="button" class="inbox-message ${!read && 'new'}">
      <b>${tr(title)}</b>${body && html`<span>${tr(body)}</span>`}<small>${age(ts)}</small>
    </button>`
}

const WAYS = { report: () => ops.enterReport(), home: () => ops.goHome() }

export function openInbox(): void {
  const { inbox } = readReminders()
  const body = ZeluPage.open({ title: 'صندوق پیام‌ها', cls: 'inbox' })
  body.innerHTML = (
    inbox.length ? html`${inbox.map(messageRow)}` : html`<p class="inbox-empty">هنوز پیامی ندارید.</p>`
  ).text
  for (const [i, button] of body.querySelectorAll('button').entries()) {
    const go = inbox[i]!.go
    if (!go || !Object.hasOwn(WAYS, go)) continue
    button.addEventListener('click', () => {
      ZeluPage.closeAll()
      WAYS[go]()
    })
  }
  changeReminders({ inbox: inbox.map(message => ({ ...message, read: true })) })
  showUnread()
  ZeluSettings.render()
}
