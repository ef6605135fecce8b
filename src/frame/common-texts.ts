import { toJalaali } from 'jalaali-js'
import { about } from '../i18n/about.ts'
import { escapeText } from '../lib/html.ts'
import { persianDigits } from '../lib/number.ts'
import { install } from './ops.ts'

declare module './ops.ts' {
  interface Ops {
    fa: typeof persianDigits
    escHtml: typeof escapeText
    nextTestCaption: typeof nextTestCaption
    bandLabel: typeof bandLabel
    safeDate: typeof safeDate
  }
}

/** Label of a button that leads to the next test. */
const nextTestCaption = (name?: string | null): string => (name ? `آزمون بعدی: ${name}` : 'مشاهده نتیجه')

/** Words for how much somebody likes something, from the least on. */
export const likingWords = (): string[] =>
  ['بسیار کم', 'کم', 'متوسط', 'زیاد', 'بسیار زیاد'].map(word => about('علاقه', word))

/** The word for a liking between 0 and 100. */
export function bandLabel(liking: number): string {
  return likingWords()[Math.max(0, Math.ceil(liking / 20) - 1)]!
}

/**
 * Today's date in the display language. The browser's own calendars take a phone longer to start than a whole screen
 * to draw.
 */
function safeDate(): string {
  const { lang } = window.ZeluI18n
  const today = new Date()
  const [year, month, day] = [today.getFullYear(), today.getMonth() + 1, today.getDate()]
  if (lang === 'en') return [day, month, year].map(part => String(part).padStart(2, '0')).join('/')
  // The mark keeps the parts in the order of Arabic.
  if (lang === 'ar') return [day, month, year].join('\u200f/')
  const { jy, jm, jd } = toJalaali(today)
  return persianDigits(`${jy}/${jm}/${jd}`)
}

install({ fa: persianDigits, escHtml: escapeText, nextTestCaption, bandLabel, safeDate })
