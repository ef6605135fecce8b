/** The days of a week from Saturday on, as short as each language writes them. */
export const DAY_NAMES = {
  fa: ['ش', 'ی', 'د', 'س', 'چ', 'پ', 'ج'],
  en: ['Sat', 'Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri'],
  ar: ['س', 'ح', 'ن', 'ث', 'ر', 'خ', 'ج'],
}
