/** Text that is already markup. Only `html` and `raw` make it, so every other value gets escaped. */
export class Markup {
  constructor(readonly text: string) {}
  toString(): string {
    return this.text
  }
}

const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

/** Text made safe for markup text and quoted attribute values; no value gives ''. */
export const escapeText = (value: unknown): string =>
  value === null || value === undefined ? '' : String(value).replace(/[&<>"']/g, c => ENTITIES[c]!)

export type Child = Markup | string | number | boolean | null | undefined | readonly Child[]

function show(value: Child): string {
  if (value instanceof Markup) return value.text
  if (Array.isArray(value)) return value.map(show).join('')
  if (value === true || value === false) return ''
  return escapeText(value)
}

/** Markup template: values are escaped unless they are markup; lists are joined; null, true and false vanish. */
export const html = (parts: TemplateStringsArray, ...values: Child[]): Markup =>
  new Markup(parts.reduce((text, part, i) => text + show(values[i - 1]) + part))

/** Marks text as markup. Only for markup that this program made itself, such as a drawing from a table. */
export const raw = (text: string): Markup => new Markup(text)
