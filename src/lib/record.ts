/** A record: an object with named fields, such as JSON carries it. Nothing is known of its fields yet. */
export type Json = Record<string, unknown>

export const isRecord = (v: unknown): v is Json => typeof v === 'object' && v !== null && !Array.isArray(v)

/** The record that a JSON text holds; null for anything else. */
export function parseRecord(text: string | null): Json | null {
  try {
    const value: unknown = JSON.parse(text ?? '')
    return isRecord(value) ? value : null
  } catch {
    return null
  }
}

/** A record as it is; an empty one for anything else. */
export const fieldsOf = (value: unknown): Json => (isRecord(value) ? value : {})

/** How many fields a record has; 0 for anything else. */
export const fieldCount = (value: unknown): number => (isRecord(value) ? Object.keys(value).length : 0)
