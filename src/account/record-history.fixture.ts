/**
 * What people did to their records, and which text knew of which: the measure by which a walk tells a loss.
 *
 * Every text and every removal is a version that knows what stood there before it. Three things must hold:
 * - An account never goes back: what arrives may be built on the account's version or made without knowing of it,
 *   but is never one that this was built on. Of two versions that did not know of each other the later arrival stays.
 * - A version leaves a device only when what replaces it knows of it.
 * - What was written for one person never stands in another one's account.
 */
export interface Version {
  id: number
  of: string
  key: string
  gone: boolean
  /** Scripts have only brought the text into another form. */
  form: boolean
  /** Saved after its person had gone, or before the first copy came: may be lost, but must not reach anybody else. */
  late: boolean
  knows: Version[]
}

export type Versions = Map<string, Version>

/** Records whose fate is watched; consents are written anew at every sign-in. */
export const watched = (key: string): boolean => /^tarnovel_r\d/.test(key)

export class History {
  readonly versions: Version[] = []
  /** Phone -> key -> what stands in the account. */
  readonly accounts = new Map<string, Versions>()

  add(version: Omit<Version, 'id' | 'knows'>, before: Version | undefined): Version {
    const added = { ...version, id: this.versions.length, knows: before ? [before] : [] }
    this.versions.push(added)
    return added
  }

  read(text: string | null | undefined): Version | undefined {
    return text ? this.versions[JSON.parse(text).id] : undefined
  }

  account(phone: string): Versions {
    const account = this.accounts.get(phone) ?? new Map()
    this.accounts.set(phone, account)
    return account
  }

  /** A write that the server has accepted. */
  arrived(phone: string, key: string, version: Version | undefined): void {
    const account = this.account(phone)
    const before = account.get(key)
    if (version === before) return
    if (!version) throw new Error(`vanished: ${key} of ${phone}, which nobody has removed`)
    if (version.of !== phone) throw new Error(`moved: ${key} of ${version.of} to ${phone}`)
    if (before && knows(before, version))
      throw new Error(`fell back: ${key} of ${phone} from ${name(before)} to ${name(version)}`)
    if (before && !knows(version, before)) {
      if (version.form && knows(before, made(version)))
        throw new Error(
          `rewritten: ${key} of ${phone}, ${name(before)} gave way to the form ${name(version)}`,
        )
      version.knows.push(before)
    }
    account.set(key, version)
  }
}

export const name = (version: Version | undefined): string =>
  version ? `${version.gone ? 'removal' : 'text'} ${version.id}` : 'nothing'

/** Whether a version was made by somebody who had the other one before them. */
export function knows(version: Version | undefined, other: Version | undefined): boolean {
  if (!other || version === other) return true
  if (!version) return false
  const seen = new Set([version])
  for (const { knows } of seen) {
    if (knows.includes(other)) return true
    for (const older of knows) seen.add(older)
  }
  return false
}

/** The last version behind this one that a person has made. */
export function made(version: Version | undefined): Version | undefined {
  while (version?.form) version = version.knows[0]
  return version
}
