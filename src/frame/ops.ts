/**
 * The page-wide table of operations. Whatever draws, stores or talks to the server is installed here under a
 * name and called by that name at the moment of the call, so that a later module can replace or wrap it.
 * Every module adds its own names to `Ops`; a name marked `?` is one that a page may lack,
 * or that comes only with the sections.
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface Ops {}

export const ops = {} as Ops

export const install = (more: Partial<Ops>): Ops => Object.assign(ops, more)

/** Replaces an installed operation by one that may call the version found. */
export function wrap<K extends keyof Ops>(name: K, around: (before: NonNullable<Ops[K]>) => Ops[K]): void {
  const before = ops[name]
  if (before === undefined) throw new Error(`${String(name)} is not installed, so it cannot be wrapped`)
  ops[name] = around(before as NonNullable<Ops[K]>)
}
