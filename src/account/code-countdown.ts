import { persianDigits } from '../lib/number.ts'
import { TEXT } from './login-texts.ts'

let timer: ReturnType<typeof setInterval> | undefined

/** Lets the button ask for a new code at once. */
export function endCountdown(button?: HTMLButtonElement): void {
  clearInterval(timer)
  if (!button) return
  button.disabled = false
  button.textContent = TEXT.resend
}

/** Blocks the resend button for so many seconds and shows what is left. Only one countdown runs at a time. */
export function countdown(button: HTMLButtonElement, seconds: number): void {
  clearInterval(timer)
  const end = Date.now() + seconds * 1000
  const tick = () => {
    const left = Math.ceil((end - Date.now()) / 1000)
    if (left <= 0) return endCountdown(button)
    button.disabled = true
    const rest = String(left % 60).padStart(2, '0')
    button.textContent = TEXT.resendIn + persianDigits(`${Math.floor(left / 60)}:${rest}`)
  }
  tick()
  timer = setInterval(tick, 1000)
}
