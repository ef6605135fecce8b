/** A list with an entry added at the end, or taken out when it is there already. */
export const toggled = <T>(list: readonly T[], entry: T): T[] =>
  list.includes(entry) ? list.filter(other => other !== entry) : [...list, entry]
