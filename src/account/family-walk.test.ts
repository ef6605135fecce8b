import { afterEach, expect, test, vi } from 'vitest'
import { emptyRecords } from '../../server/records.ts'
import { answer } from '../../server/routes.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { mulberry32 } from '../lib/random.ts'
import { assessmentPerson } from '../person/assessment-person.ts'
import { changeNamed, storeProfile, updateProfile } from '../person/change-profile.ts'
import { findOwn, putInPlace, storeOwn } from '../person/own-records.ts'
import type { Sex } from '../person/person.ts'
import { profile, type StoredProfile, weightKg } from '../person/stored-profile.ts'
import { memoryStore } from '../testing/memory-store.ts'
import { createAccountSync } from './account-sync.ts'

/**
 * Random walks of a family through two phones of one account, which are without a network at times, or nearly full.
 * Everybody trains on one of them, and must find what they have trained, and nothing of anybody else.
 */

const PHONE = '09120000001'
const START = Date.UTC(2026, 10, 1)
const KEY = KEYS.homeProgress

type Somebody = Required<Pick<StoredProfile, 'name' | 'gender' | 'birth'>>
const somebody = (name: string, gender: Sex, iso: string): Somebody => ({
  name,
  gender,
  birth: { jy: 1380, jm: 1, jd: 1, iso },
})
const FAMILY = [
  somebody('مریم', 'girl', '1988-05-02'),
  somebody('رضا', 'boy', '1981-05-22'),
  somebody('امید', 'boy', '2011-09-03'),
  somebody('سارا', 'girl', '2017-09-03'),
  somebody('پروین', 'girl', '1956-09-03'),
]

afterEach(() => vi.unstubAllGlobals())

/** Fills the profile form in and saves it. */
function fillIn(changes: Somebody): boolean {
  const before = profile()
  const after = { ...before, ...changes }
  changeNamed(after, {}, before)
  return storeProfile(before, after)
}

async function walk(seed: number, { room = Number.POSITIVE_INFINITY, corrections = false }): Promise<void> {
  const dice = mulberry32(seed)
  const random = (below: number) => Math.floor(dice() * below)
  const records = emptyRecords()
  records.sessions.set('token', { phone: PHONE, expires: Number.POSITIVE_INFINITY })
  let now = START

  const phones = [0, 1].map(() => {
    const store = memoryStore(
      new Map([[KEYS.auth, JSON.stringify({ token: 'token', phone: PHONE })]]),
      () => room,
    )
    const phone = { store, online: true }
    const sync = createAccountSync({
      store,
      async api(method, token, body) {
        const headers = { authorization: `Bearer ${token}` }
        const call = {
          method,
          path: '/api/auth/state',
          headers,
          query: new URLSearchParams(),
          body: body ?? {},
        }
        const { status, body: said } = answer({ ...call, now, log() {} } as never, records)
        return { status, body: said } as never
      },
      wait: () => new Promise(() => {}),
      online: () => phone.online,
      forgetPhotos() {},
      onRefused() {},
    })
    sync.claim(PHONE)
    return Object.assign(phone, { sync })
  })
  const use = ({ store }: (typeof phones)[number]) =>
    vi.stubGlobal('localStorage', {
      get length() {
        return store.keys().length
      },
      key: (i: number) => store.keys()[i] ?? null,
      getItem: store.read,
      removeItem: store.remove,
      setItem(key: string, text: string) {
        if (!store.write(key, text)) throw new Error('full')
      },
    })

  const people = FAMILY.map(person => ({ person, phone: random(2), trained: 0 }))
  for (const { sync } of phones) await sync.pull(true)
  for (let step = 0; step < 60; step++) {
    now += 3_600_000
    const at = random(2)
    const phone = phones[at]!
    use(phone)
    const what = random(corrections ? 11 : 10)
    const next = people[random(people.length)]!
    if (what < 5 && next.phone === at && fillIn(next.person)) {
      putInPlace(KEY)
      const { name, gender } = next.person
      const plan = findOwn(KEY, assessmentPerson())?.record
      expect([plan?.name ?? name, plan?.trained ?? 0], `walk ${seed}, step ${step}`).toEqual([
        name,
        next.trained,
      ])
      expect(weightKg() !== null, 'weighed before').toBe(next.trained > 0)
      updateProfile({ weightKg: 60 })
      const trained = next.trained + 1
      const more = { cfg: { age: 30, sex: gender }, lastSessionDate: new Date(now).toISOString() }
      if (storeOwn(KEY, { name, trained, ...more, notes: '-'.repeat(1000) })) next.trained = trained
    } else if (what === 5) {
      // A wrong date on a page without names, and the right one again.
      const { birth } = profile()
      updateProfile({ birth: next.person.birth })
      updateProfile({ birth })
    } else if (what < 9) {
      phone.online = true
      await phone.sync.push()
      if (random(2)) await phone.sync.pull(false)
    } else if (what === 9) phone.online = false
    else {
      // Somebody finds a wrong date beside their name.
      const shown = profile()
      const here = people.find(
        ({ person, phone }) =>
          phone === at && person.name === shown.name && person.birth?.iso === shown.birth?.iso,
      )
      const iso = `${1940 + random(80)}-01-${10 + random(20)}`
      const right = here && { ...here.person, birth: { ...here.person.birth!, iso } }
      if (right && fillIn(right)) here.person = right
    }
  }
}

test.each([
  ['', {}],
  [', with birth dates that are put right', { corrections: true }],
  [', with little room', { room: 8000 }],
])('everybody finds their own plan on two phones%s', async (_, troubles) => {
  for (let seed = 1; seed <= 100; seed++) await walk(seed, troubles)
})
