import type { Answer } from '../../lib/request.ts'

/**
 * Sends the newest snapshot of every kind, one request a kind at a time, and none twice. Everything belongs to one
 * account: when the token changes, whatever waits is forgotten, and late answers count for nothing.
 */

/** These answers come again for the same snapshot, so it is given up. */
const GIVE_UP = [404, 413, 422]

export interface SnapshotQueue {
  /** Takes the place of an older snapshot of the kind that still waits. */
  add(kind: string, data: object): void
  /** Tries again to send what waits. */
  flush(): void
  /** The token that everything belongs to now. */
  account(): string | null
}

export function createSnapshotQueue(deps: {
  token(): string | null
  send(token: string, body: object): Promise<Answer>
  /** The account has changed. */
  changed(): void
}): SnapshotQueue {
  const pending = new Map<string, string>()
  const accepted = new Map<string, string>()
  const inFlight = new Set<string>()
  let owner: string | null = null

  function account(): string | null {
    const token = deps.token()
    if (token === owner) return token
    owner = token
    for (const memory of [pending, accepted, inFlight]) memory.clear()
    deps.changed()
    return token
  }

  async function send(kind: string): Promise<void> {
    const token = account()
    const text = pending.get(kind)
    if (!token || text === undefined || inFlight.has(kind)) return
    if (text === accepted.get(kind)) {
      pending.delete(kind)
      return
    }
    inFlight.add(kind)
    const status = await deps.send(token, JSON.parse(text)).then(
      answer => answer.status,
      () => 0,
    )
    if (account() !== token) return
    inFlight.delete(kind)
    if (!(status >= 200 && status < 300) && !GIVE_UP.includes(status)) return
    accepted.set(kind, text)
    await send(kind)
  }

  return {
    account,
    add(kind, data) {
      if (!account()) return
      pending.set(kind, JSON.stringify({ kind, data }))
      void send(kind)
    },
    flush() {
      account()
      for (const kind of pending.keys()) void send(kind)
    },
  }
}
