const DIGITS = '0123456789abcdefghijklmnopqrstuvwxyz'

/** An id for a new record: a letter for its kind, the time in base 36, and some random base-36 digits. */
export const timedId = (kind: string, randomDigits: number): string =>
  kind +
  Date.now().toString(36) +
  Array.from({ length: randomDigits }, () => DIGITS[Math.floor(Math.random() * 36)]).join('')
