/**
 * A Persian word that stands alone and whose translation depends on what it is about. The tables have it with its
 * subject, "متوسط (سطح)"; Persian readers see the word alone.
 */
export const about = (subject: string, word: string): string =>
  window.ZeluI18n.alt ? `${word} (${subject})` : word
