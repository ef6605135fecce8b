import { html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import type { TopicOption } from '../assistant/assistant.ts'
import type { SupportMessage } from './conversation.ts'

const SENDERS: Readonly<Record<string, string>> = { bot: 'دستیار خودکار', staff: 'پشتیبانی زلو' }

function timeOf(ts: string): string {
  const time = new Date(ts)
  if (Number.isNaN(time.getTime())) return ''
  const text = [time.getHours(), time.getMinutes()].map(n => String(n).padStart(2, '0')).join(':')
  return window.ZeluI18n.alt ? text : persianDigits(text)
}

export const topicButton = ({ id, q }: TopicOption): Markup =>
  html`<button type="button" class="zls-option" data-topic="${id}" data-no-i18n>${q}</button>`

/** Who wrote it, the text as it was typed, what it offers, and when. */
export const bubble = ({ s, t, ts, go, opts, pending }: SupportMessage): Markup => html`
  <div class="zls-bubble ${s} ${pending && 'pending'}">
    ${SENDERS[s] && html`<b>${SENDERS[s]}</b>`}
    <p dir="auto" data-no-i18n data-latin>${t}</p>
    ${go && html`<button type="button" class="zls-go" data-go="${go.fn}" data-no-i18n>${go.label}</button>`}
    ${opts?.map(topicButton)}
    ${s !== 'system' && html`<time data-latin data-no-i18n>${timeOf(ts)}</time>`}
  </div>`
