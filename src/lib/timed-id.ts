const DIGITS = '0123456789abcdefghijklmnopqrstuvwxyz'

/**
 * An id for a new record: what says its kind, the time in base 36, and some random base-36 digits, which may stand
 * apart.
 */
export const timedId = (kind: string, randomDigits: number, between = ''): string =>
  kind +
  Date.now().toString(36) +
  between +
  Array.from({ length: randomDigits }, () => DIGITS[Math.floor(Math.random() * 36)]).join('')
