import './chat-page.css'
import { install, ops } from '../../frame/ops.ts'
import { apiBase } from '../../frame/settings.ts'
import { state } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { html, type Markup } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { requestJson } from '../../lib/request.ts'
import { readText, writeText } from '../../lib/store.ts'
import { sendIcon } from '../../look/icons.ts'
import { showUnread } from '../../look/page/top-bar.ts'
import { type AssistantReply, type TopicAnswer, ZeluSupportBot } from '../assistant/assistant.ts'
import { ZeluNet } from '../connectivity.ts'
import { ZeluPage } from '../page-stack.ts'
import { bubble, topicButton } from './bubbles.ts'
import { chatText } from './chat-texts.ts'
import { context } from './context.ts'
import { joined, type SupportMessage, without } from './conversation.ts'
import { progressLine } from './progress.ts'
import { followShortcut } from './shortcuts.ts'
import { createSupportLine } from './support-line.ts'

/** The support chat: first the automatic assistant, on request a person of the support. */

declare module '../../frame/ops.ts' {
  interface Ops {
    /** Comes with the sections. */
    ZeluSupport?: typeof ZeluSupport
  }
}

const POLL_MS = 10_000
const FIRST_CHECK_MS = 2500
const MAX_LENGTH = 2000
/** A message that got no answer can safely be sent again, so nobody has to wait for ever. */
const GIVE_UP_MS = 60_000

interface OpenChat {
  body: HTMLElement
  input: HTMLInputElement
  /** Markup of the bubbles on show. */
  drawn: string[]
  /** Screen from which the chat was opened. */
  from: string
  /** Whose conversation is on show. */
  phone: string | null
  poll?: ReturnType<typeof setInterval>
}

let chat: OpenChat | null = null
let unread = 0

function setUnread(count: number): void {
  unread = count
  showUnread()
  for (const mark of document.querySelectorAll<HTMLElement>('.zlt-count')) {
    mark.textContent = persianDigits(count)
    mark.hidden = !count
  }
}

let turn = Promise.resolve()

/** Over all tabs; old browsers can only keep the order within one. */
function inTurn(run: () => Promise<void>): Promise<void> {
  if (navigator.locks) return navigator.locks.request(KEYS.support, run)
  turn = turn.then(run, run)
  return turn
}

const line = createSupportLine({
  read: () => readText(KEYS.support),
  write: text => void writeText(KEYS.support, text),
  phone: ops.ZELU_AUTH.phone,
  token: ops.ZELU_AUTH.token,
  online: ZeluNet.online,
  request: (path, options) =>
    requestJson(`${apiBase()}/api/support${path}`, { ...options, timeout: GIVE_UP_MS }),
  now: () => new Date().toISOString(),
  inTurn,
  context: () => context(chat?.from ?? ''),
  notice: chatText,
  serverNotice: () => chatText('ack'),
  watched: () => chat !== null && !document.hidden,
  changed(arrived) {
    if (chat) for (const text of arrived) chat.input.value = without(chat.input.value, text)
    draw()
    takeDraft()
  },
  unread: setUnread,
})

const modeBar = (human: boolean): Markup =>
  human
    ? html`<span>گفت‌وگو با کارشناس پشتیبانی</span><button type="button" class="zls-link" data-mode="bot">بازگشت به دستیار خودکار</button>`
    : html`<button type="button" class="btn-secondary" data-mode="human">نیاز به صحبت با کارشناس پشتیبانی دارم</button>`

const PLACEHOLDERS = { bot: 'پرسش خود را بنویسید…', human: 'پیام خود را برای کارشناس بنویسید…' }

function toEnd(list: Element): void {
  list.scrollTop = list.scrollHeight
}

/** Only bubbles that have changed are drawn, so that screen readers read out no more than those. */
function drawBubbles({ body, drawn }: OpenChat, messages: readonly SupportMessage[]): void {
  const list = body.querySelector('.zls-list')!
  const bubbles = messages.map(message => bubble(message).text.trim())
  const same = bubbles.findIndex((markup, i) => markup !== drawn[i])
  const keep = same < 0 ? bubbles.length : same
  while (list.children.length > keep) list.lastElementChild!.remove()
  list.insertAdjacentHTML('beforeend', bubbles.slice(keep).join(''))
  drawn.splice(keep, drawn.length, ...bubbles.slice(keep))
  toEnd(list)
}

function draw(): void {
  if (!chat) return
  const { body, input } = chat
  const { msgs, mode } = line.current()
  drawBubbles(chat, msgs)
  const bar = body.querySelector('.zls-mode')!
  const markup = modeBar(mode === 'human').text
  if (bar.innerHTML !== markup) bar.innerHTML = markup
  input.placeholder = window.ZeluI18n.tr(PLACEHOLDERS[mode])
  body.querySelector('form')!.classList.toggle(
    'busy',
    msgs.some(({ pending }) => pending),
  )
}

/**
 * What could not be sent comes back into the box, before what was typed since. The text is either there or in the
 * store, so that two tabs cannot both send it; and only where somebody sees it, since a page that ends loses its box.
 */
function takeDraft(): void {
  const { draft } = line.current()
  if (!chat || !draft || document.hidden) return
  chat.input.value = joined(draft, chat.input.value)
  line.change(conversation => {
    delete conversation.draft
  })
}

/** What stands in the box is kept for the next look at the chat: phones end what lies in the background. */
function keepDraft({ input, phone }: OpenChat): void {
  const typed = input.value
  if (!typed || phone !== ops.ZELU_AUTH.phone()) return
  input.value = ''
  line.change(conversation => {
    conversation.draft = joined(conversation.draft, typed)
  })
}

const language = () => window.ZeluI18n.lang

function sayAnswer(answer: TopicAnswer, greeting = ''): void {
  const { text, dyn, id, go, offerHuman } = answer
  const more = dyn ? progressLine(language()) : ''
  if (offerHuman)
    line.change(conversation => {
      conversation.offer = true
    })
  line.say('bot', `${greeting && `${greeting}.\n`}${text}${more && `\n\n${more}`}`, {
    topic: id,
    ...(go ? { go } : {}),
  })
}

function sayReply(reply: AssistantReply): void {
  if (reply.type === 'answer') sayAnswer(reply, reply.greetText)
  else if (reply.type === 'small') line.say('bot', reply.text)
  else if (reply.type === 'clarify') line.say('bot', chatText('clarify'), { opts: reply.options })
  else {
    const opts = reply.type === 'empty' ? ZeluSupportBot.suggestions(language()).slice(0, 3) : reply.options
    line.say('bot', chatText('fallback'), { opts })
  }
}

function submit(): void {
  const { input } = chat!
  const typed = input.value.trim()
  const text = typed.slice(0, MAX_LENGTH)
  // Only texts that were given back can be longer.
  input.value = typed.slice(MAX_LENGTH)
  suggest([])
  if (!text) return
  if (line.current().mode === 'human') {
    void line.send(text).then(startPoll)
    return
  }
  line.say('user', text)
  sayReply(ZeluSupportBot.reply(text, language()))
}

function pickTopic(id: string): void {
  const answer = ZeluSupportBot.byId(id, language())
  suggest([])
  if (!answer) return
  line.say('user', answer.q)
  sayAnswer(answer)
}

function switchTo(mode: 'bot' | 'human'): void {
  line.change(conversation => {
    conversation.mode = mode
  })
  const notice = mode === 'bot' ? 'backBot' : ZeluNet.online() ? 'askHuman' : 'offline'
  line.say('system', chatText(notice))
  if (mode === 'bot') return
  startPoll()
  chat!.input.focus()
}

function suggest(options: ReturnType<typeof ZeluSupportBot.suggestions>): void {
  chat!.body.querySelector('.zls-suggest')!.innerHTML = options
    .map(option => topicButton(option).text)
    .join('')
}

function startPoll(): void {
  if (!chat || chat.poll) return
  chat.poll = setInterval(() => {
    const { lastId, mode } = line.current()
    if (!document.hidden && (lastId || mode === 'human')) void line.fetchNew()
  }, POLL_MS)
}

const page = () => html`
  <div class="zls-list" role="log" aria-live="polite"></div>
  <div class="zls-suggest"></div>
  <div class="zls-mode"></div>
  <form class="zls-form">
    <label class="visually-hidden" for="zlsInput">پیام</label>
    <input id="zlsInput" type="text" maxlength="${MAX_LENGTH}" enterkeyhint="send" autocomplete="off" data-latin>
    <button type="submit" aria-label="ارسال پیام">${sendIcon}</button>
  </form>`

function wire(body: HTMLElement): void {
  // The keyboard that opens takes its room from the conversation.
  new ResizeObserver(([list]) => toEnd(list!.target)).observe(body.querySelector('.zls-list')!)
  body.querySelector('form')!.addEventListener('submit', event => {
    event.preventDefault()
    submit()
  })
  body.addEventListener('click', ({ target }) => {
    const { topic, go, mode } = (target as Element).closest<HTMLElement>('button')?.dataset ?? {}
    if (topic) pickTopic(topic)
    else if (go) followShortcut(go)
    else if (mode) switchTo(mode as 'bot' | 'human')
  })
}

export const ZeluSupport = {
  open(): void {
    const body = ZeluPage.open({
      title: 'پشتیبانی',
      sub: 'دستیار خودکار زلو · پاسخ فوری',
      cls: 'zls',
      onClose() {
        const closed = chat!
        clearInterval(closed.poll)
        chat = null
        keepDraft(closed)
      },
    })
    body.innerHTML = page().text
    const input = body.querySelector('input')!
    chat = { body, input, drawn: [], from: String(state.screen ?? ''), phone: ops.ZELU_AUTH.phone() }
    if (!line.current().msgs.length) line.say('bot', chatText('hello'))
    const { msgs, lastId, mode } = line.current()
    if (msgs.length <= 1) suggest(ZeluSupportBot.suggestions(language()))
    draw()
    takeDraft()
    wire(body)
    if (lastId || mode === 'human') startPoll()
    void line.fetchNew()
    void line.resume()
  },

  /** Asks the server for answers that nobody has read, and sends what a page that ended left behind. */
  async check(): Promise<void> {
    if (ops.ZELU_AUTH.token() && ZeluNet.online()) await Promise.all([line.check(), line.resume()])
  },

  unread: (): number => unread,
}

install({ ZeluSupport })
Object.assign(window, { ZeluSupport, ZeluSupportBot })

const check = () => void ZeluSupport.check()
setTimeout(check, FIRST_CHECK_MS)
addEventListener('online', check)
document.addEventListener('visibilitychange', () => {
  if (!document.hidden) {
    takeDraft()
    check()
  } else if (chat) keepDraft(chat)
})
// Another tab goes on with the same conversation.
addEventListener('storage', ({ key }) => key === KEYS.support && draw())
