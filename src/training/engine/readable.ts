// Stored records may be damaged anywhere, or come from another release. Whatever of them can be read stays.
import { isRecord, type Json } from '../../lib/record.ts'

/** Gives what can be read of a stored value; undefined when that is nothing, which counts as not given. */
export type Reader = (value: unknown) => unknown

const when =
  (readable: (value: unknown) => boolean): Reader =>
  value =>
    readable(value) ? value : undefined

export const text: Reader = when(value => typeof value === 'string')
export const amount: Reader = when(Number.isFinite)
export const between = (least: number, most: number): Reader =>
  when(value => Number.isInteger(value) && Number(value) >= least && Number(value) <= most)
export const oneOf = (...known: readonly unknown[]): Reader => when(value => known.includes(value))
export const keyOf = (table: object): Reader => oneOf(...Object.keys(table))

/** For values that may be stored as null, such as a test that was not taken. */
export const orNone =
  (read: Reader): Reader =>
  value =>
    value === null ? null : read(value)

export const listOf =
  (read: Reader): Reader =>
  value =>
    Array.isArray(value) ? value.map(read).filter(item => item !== undefined) : undefined

/** A list that says nothing when it is empty. */
export const someOf = (read: Reader): Reader => {
  const list = listOf(read)
  return value => {
    const found = list(value) as unknown[] | undefined
    return found?.length ? found : undefined
  }
}

/** A record with any names. */
export const tableOf =
  (read: Reader): Reader =>
  value =>
    isRecord(value)
      ? Object.fromEntries(
          Object.entries(value).flatMap(([name, part]) => {
            const found = read(part)
            return found === undefined ? [] : [[name, found]]
          }),
        )
      : undefined

export type FieldReaders<T> = { [F in keyof T]?: Reader }

/** A record with these fields. What else it holds stays as it is: another release may know it. */
export const fields =
  <T extends object>(readers: FieldReaders<T>) =>
  (value: unknown): Json | undefined => {
    if (!isRecord(value)) return undefined
    const readable = { ...value }
    for (const [name, read] of Object.entries<Reader | undefined>(readers)) {
      const found = read!(value[name])
      if (found === undefined) delete readable[name]
      else readable[name] = found
    }
    return readable
  }
