/** The template with every word in braces replaced by its value; a word without one vanishes. */
export const fillText = (
  template: string,
  values: Record<string, string | number | null | undefined>,
): string => template.replace(/\{(\w+)\}/g, (_, word: string) => String(values[word] ?? ''))
