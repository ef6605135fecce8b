import './login.css'
import { settings } from '../frame/settings.ts'
import { html, type Markup } from '../lib/html.ts'
import { latinDigits, persianDigits } from '../lib/number.ts'
import type { Answer } from '../lib/request.ts'
import type { AcceptedCode } from './account.ts'
import { countdown, endCountdown } from './code-countdown.ts'
import { TERMS_TEXT, TEXT } from './login-texts.ts'
import { normPhone } from './phone-number.ts'

const CODE_LENGTH = 5
const NOT_DIGITS = /[^0-9۰-۹٠-٩]/g

export interface LoginServices {
  /** Both reject when no answer arrives. A refusal may tell with `resend_after` in how many seconds a code can be had. */
  sendCode(phone: string): Promise<Answer>
  checkCode(phone: string, code: string): Promise<Answer>
  /**
   * Goes on with a confirmed login; the card shows meanwhile that something happens. False when the device has no room
   * for the sign-in.
   */
  signIn(accepted: AcceptedCode, agreedAt: string | null): Promise<boolean>
  /** False when the session has ended meanwhile. */
  acceptTerms(): boolean
}

const termsText = () => TERMS_TEXT[window.ZeluI18n.lang]

/** A positive whole number of an answer, or what stands in for it. */
const amount = (value: unknown, otherwise: number) =>
  typeof value === 'number' && value > 0 ? Math.ceil(value) : otherwise

const serverText = (value: unknown): string => (typeof value === 'string' ? value : '')

const netErr = () => (navigator.onLine === false ? TEXT.offline : TEXT.noServer)

const link = (address: string, text: string) =>
  address ? html`<a href="${address}" target="_blank" rel="noopener">${text}</a>` : text

function termsHTML(): Markup {
  const [before, terms, between, policy, after] = termsText().consent
  return html`
    <label class="login-consent" data-no-i18n>
      <input type="checkbox" name="consent">
      <span>${before}${link(settings.termsUrl, terms)}${between}${link(settings.privacyUrl, policy)}${after}</span>
    </label>`
}

/** The full-screen card that covers the app until a phone number is confirmed. */
export function createLoginCard(services: LoginServices) {
  let dialog: HTMLElement | null = null
  /** When the box was ticked, for this page. */
  let agreedAt: string | null = null
  let waitForSms = new AbortController()

  const find = <E extends HTMLElement>(selector: string) => dialog!.querySelector<E>(selector)!

  /** Replaces the card's content. The form's submit button is its one main action. */
  function draw(content: Markup, onSubmit?: () => void): void {
    endCountdown()
    waitForSms.abort()
    const switcher = window.ZeluI18n.switcher?.('co-lang')
    dialog!.innerHTML = html`
      <form class="login-card" novalidate>
        <img class="login-logo" src="brand/zelu-logo-on-light.png" alt="زلو">
        ${content}
      </form>`.text
    if (switcher) find('form').insertAdjacentHTML('beforeend', String(switcher))
    const logo = find<HTMLImageElement>('.login-logo')
    logo.addEventListener('error', () => logo.remove())
    find('form').addEventListener('submit', event => {
      event.preventDefault()
      onSubmit?.()
    })
    // Whoever types or ticks is already mending what the message is about.
    find('form').addEventListener('input', () => say(''))
    dialog!.scrollTop = 0
  }

  /** Shows a message and leads to the field that it is about; an empty one clears the line. */
  function say(message: string, field?: HTMLInputElement): void {
    const line = dialog?.querySelector('.login-error')
    if (!line) return
    line.textContent = persianDigits(message)
    for (const input of dialog!.querySelectorAll('input')) input.removeAttribute('aria-invalid')
    field?.setAttribute('aria-invalid', 'true')
    field?.focus()
    // The message has pushed the button down, perhaps under the keyboard.
    if (message) find('[type=submit]').scrollIntoView({ block: 'nearest' })
  }

  /** Drawing comes first, so that the phone's keyboard opens over the finished card. */
  const focusSoon = (element: HTMLElement) => setTimeout(() => element.isConnected && element.focus(), 50)

  /** Takes no second tap until the function that it gives back is called. */
  function busy(button: HTMLButtonElement, text = button.textContent): () => void {
    const label = button.textContent
    const focused = document.activeElement === button
    button.disabled = true
    button.textContent = text
    return () => {
      button.disabled = false
      button.textContent = label
      if (focused) button.focus()
    }
  }

  /** Asks for a code; `done` runs when the answer is there. A button for another code waits until there can be one. */
  async function send(phone: string, done: () => void, again?: HTMLButtonElement): Promise<void> {
    say('')
    const answer = await services.sendCode(phone).catch(() => null)
    done()
    if (!answer) return say(netErr())
    const { status, body } = answer
    const wait = amount(body.resend_after, body.ok === true ? 120 : body.error === 'wait' ? 60 : 0)
    // The person may have gone back to the number meanwhile.
    if (again && !again.isConnected) return
    if (again && wait) countdown(again, wait)
    if (body.ok === true && again) {
      const field = find<HTMLInputElement>('[name=code]')
      field.value = ''
      field.focus()
    } else if (body.ok === true) stepCode(phone, wait, amount(body.length, CODE_LENGTH))
    else if (body.error === 'wait' && !again) stepCode(phone, wait, CODE_LENGTH)
    else if (wait) say(TEXT.nextCode.join(String(Math.ceil(wait / 60))))
    else say(serverText(body.message) || (status >= 500 ? netErr() : TEXT.sendFailed))
  }

  function stepPhone(prefill = ''): void {
    draw(
      html`
        <h1 id="login-title">${TEXT.phoneTitle}</h1>
        <p id="login-text">${TEXT.phoneText}</p>
        <input class="login-field" name="phone" type="tel" inputmode="numeric" autocomplete="tel-national"
          maxlength="16" placeholder="${TEXT.phonePlaceholder}" value="${prefill}" dir="ltr" autocapitalize="off"
          spellcheck="false" enterkeyhint="send" data-latin aria-labelledby="login-text"
          aria-describedby="login-error">
        ${termsHTML()}
        <p class="login-error" id="login-error" role="alert"></p>
        <button class="btn-primary" type="submit">${TEXT.getCode}</button>`,
      () => {
        const phone = normPhone(field.value)
        if (!phone) return say(TEXT.badPhone, field)
        const box = find<HTMLInputElement>('[name=consent]')
        if (!box.checked) return say(termsText().missing, box)
        agreedAt = new Date().toISOString()
        send(phone, busy(find<HTMLButtonElement>('[type=submit]'), TEXT.sending))
      },
    )
    const field = find<HTMLInputElement>('[name=phone]')
    // Rewriting a field resets phone keyboards, so it happens only to drop what is no digit.
    field.addEventListener('input', () => {
      const digits = field.value.replace(NOT_DIGITS, '')
      if (digits !== field.value) field.value = digits
    })
    focusSoon(field)
  }

  function stepCode(phone: string, wait: number, length: number): void {
    const [before, between, after] = TEXT.codeText
    draw(
      html`
        <h1 id="login-title">${TEXT.codeTitle}</h1>
        <p id="login-text">${before}${persianDigits(length)}${between}<b dir="ltr">${persianDigits(phone)}</b>${after}</p>
        <input class="login-field login-code" name="code" inputmode="numeric" autocomplete="one-time-code"
          maxlength="${length}" placeholder="${'-'.repeat(length)}" dir="ltr" autocapitalize="off" spellcheck="false"
          enterkeyhint="go" data-latin aria-labelledby="login-title" aria-describedby="login-text login-error">
        <p class="login-error" id="login-error" role="alert"></p>
        <button class="btn-primary" type="submit">${TEXT.enter}</button>
        <div class="login-links">
          <button type="button" name="edit">${TEXT.editNumber}</button>
          <button type="button" name="resend" disabled></button>
        </div>`,
      () => {
        const code = latinDigits(field.value)
        if (code.length === length) verify(code)
        else say(TEXT.incomplete, field)
      },
    )
    const field = find<HTMLInputElement>('[name=code]')
    const enter = find<HTMLButtonElement>('[type=submit]')
    const resend = find<HTMLButtonElement>('[name=resend]')
    let verifying = false

    async function verify(code: string): Promise<void> {
      if (verifying) return
      verifying = true
      say('')
      const done = busy(enter, TEXT.checking)
      const answer = await services.checkCode(phone, code).catch(() => null)
      verifying = false
      done()
      const body = answer?.body
      if (body?.ok === true && typeof body.token === 'string' && body.token) {
        preparingStep()
        const expires = typeof body.expires_at === 'string' ? { expires_at: body.expires_at } : {}
        const accepted = { token: body.token, phone: serverText(body.phone) || phone, ...expires }
        if (!(await services.signIn(accepted, agreedAt))) stepPhone(phone)
        return
      }
      // The person may have gone back to the number meanwhile.
      if (!field.isConnected) return
      const message = serverText(body?.message)
      // A server in trouble says nothing about the code: it stays, and the button tries it again.
      if (!answer || (answer.status >= 500 && !message)) return say(netErr())
      field.value = ''
      say(message || TEXT.wrongCode, field)
      const wait = amount(body?.resend_after, 0)
      if (wait) countdown(resend, wait)
      else if (body?.error === 'expired' || body?.error === 'too_many') endCountdown(resend)
    }

    function onTyped(): void {
      const digits = field.value.replace(NOT_DIGITS, '').slice(0, length)
      if (digits !== field.value) field.value = digits
      if (digits.length === length) verify(latinDigits(digits))
    }
    field.addEventListener('input', event => {
      if (!(event as InputEvent).isComposing) onTyped()
    })
    field.addEventListener('compositionend', onTyped)
    find('[name=edit]').addEventListener('click', () => stepPhone(phone))
    resend.addEventListener('click', () => send(phone, busy(resend), resend))
    countdown(resend, wait)
    focusSoon(field)
    readSms(code => {
      if (!field.isConnected) return
      field.value = code.slice(0, length)
      onTyped()
    })
  }

  /** Some browsers hand over the code from the message; any refusal leaves the typing to the person. */
  function readSms(use: (code: string) => void): void {
    if (!('OTPCredential' in window)) return
    waitForSms = new AbortController()
    const asked = { otp: { transport: ['sms'] }, signal: waitForSms.signal } as CredentialRequestOptions
    navigator.credentials
      .get(asked)
      .then(found => use(String((found as unknown as { code?: string } | null)?.code ?? '')))
      .catch(() => {})
  }

  function preparingStep(): void {
    draw(html`
      <div class="login-wait" aria-hidden="true"></div>
      <h1 id="login-title" tabindex="-1">${TEXT.preparingTitle}</h1>
      <p>${TEXT.preparingText}</p>`)
    find('h1').focus()
  }

  function stepTerms(): void {
    const text = termsText()
    draw(
      html`
        <h1 id="login-title" data-no-i18n>${text.title}</h1>
        ${termsHTML()}
        <p class="login-error" id="login-error" role="alert" data-no-i18n></p>
        <button class="btn-primary" type="submit" data-no-i18n>${text.go}</button>`,
      () => {
        const box = find<HTMLInputElement>('[name=consent]')
        if (!box.checked) return say(text.missing, box)
        if (!services.acceptTerms()) stepPhone()
      },
    )
    focusSoon(find('[name=consent]'))
  }

  /** Covers the page; false when the card stands there already, and then its step stays. */
  function open(): boolean {
    if (dialog) return false
    document.documentElement.classList.add('zelu-locked')
    dialog = document.createElement('div')
    dialog.id = 'zelu-otp'
    dialog.dir = window.ZeluI18n.en ? 'ltr' : 'rtl'
    dialog.setAttribute('role', 'dialog')
    dialog.setAttribute('aria-modal', 'true')
    dialog.setAttribute('aria-labelledby', 'login-title')
    document.body.append(dialog)
    return true
  }

  return {
    showGate() {
      if (open()) stepPhone()
    },
    showTermsGate() {
      if (open()) stepTerms()
    },
    close() {
      endCountdown()
      waitForSms.abort()
      dialog?.remove()
      dialog = null
      document.documentElement.classList.remove('zelu-locked')
    },
  }
}
