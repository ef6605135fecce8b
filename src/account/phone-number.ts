import { latinDigits } from '../lib/number.ts'

/** The number in the form 09xxxxxxxxx, however it was typed, or null when it is no mobile number. */
export function normPhone(text: string): string | null {
  let number = latinDigits(text).replace(/[\s()-]/g, '')
  if (number.startsWith('+98')) number = `0${number.slice(3)}`
  else if (number.startsWith('0098')) number = `0${number.slice(4)}`
  else if (number.startsWith('98') && number.length === 12) number = `0${number.slice(2)}`
  else if (number.startsWith('9') && number.length === 10) number = `0${number}`
  return /^09\d{9}$/.test(number) ? number : null
}
