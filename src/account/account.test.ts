import { expect, test } from 'vitest'
import { emptyRecords } from '../../server/records.ts'
import { answer } from '../../server/routes.ts'
import { KEYS } from '../core/keys.ts'
import type { Answer, RequestOptions } from '../lib/request.ts'
import { memoryStore } from '../testing/memory-store.ts'
import { createAccount } from './account.ts'
import { changesSince, hash } from './account-copy.ts'
import { normPhone } from './phone-number.ts'
import { readSession } from './session.ts'

const PHONE = '09120000001'
const RECORD = 'tarnovel_tp_progress_v1'

type Send = (path: string, options: RequestOptions) => Promise<Answer>

/** A server and pages of the app that talk to it; `around` can hold back, lose or change their requests. */
function world() {
  const records = emptyRecords()
  const send: Send = async (path, { method = 'GET', headers = {}, body = {} }) =>
    answer(
      {
        method,
        path: `/api/auth${path}`,
        query: new URLSearchParams(),
        headers: { authorization: headers.Authorization },
        body: structuredClone(body) as Record<string, unknown>,
        size: 0,
        now: Date.now(),
        log() {},
      },
      records,
    )

  async function login(phone: string) {
    await send('/otp/send', { method: 'POST', body: { phone } })
    const { code } = records.codes.get(phone)!
    const { body } = await send('/otp/verify', { method: 'POST', body: { phone, code } })
    return body as { token: string; phone: string; expires_at: string }
  }

  function openPage(store = memoryStore(), around: (send: Send) => Send = s => s) {
    const events: string[] = []
    const note = (what: string) => () => void events.push(what)
    const account = createAccount({
      store,
      visit: memoryStore(),
      served: true,
      request: around(send),
      now: Date.now,
      wait: () => new Promise(() => {}),
      online: () => true,
      forgetPhotos: note('photos'),
      page: {
        askForPhone: note('phone step'),
        askForTerms: note('terms step'),
        unlock: note('unlock'),
        reload: note('reload'),
        leave: note('leave'),
        announce: note('login'),
        startSaving() {},
        confirmLoss: async () => {
          events.push('question')
          return false
        },
        storageRefused: note('refused'),
      },
    })
    account.start()
    return { account, events, store }
  }
  return { records, login, openPage }
}

const settled = () => new Promise(done => setTimeout(done, 20))

test('phone numbers are taken in every usual form', () => {
  for (const typed of [
    '+98 912 123 4567',
    '00989121234567',
    '989121234567',
    '9121234567',
    '0912-123 4567',
    '۰۹۱۲۱۲۳۴۵۶۷',
  ])
    expect(normPhone(typed), typed).toBe('09121234567')
  for (const typed of ['98912123456', '0121234567', '091212345678', '', 'abc'])
    expect(normPhone(typed), typed).toBeNull()
})

test('only records travel, and a change is found by the hash of its text', () => {
  expect([hash('abc'), hash(''), hash('ب')]).toEqual(['7aigaz.3', 'ztntfp.0', 'chv0nr.1'])
  const texts = new Map([
    ['tarnovel_profile_v1', '{}'],
    ['tarnovel_outbox_v1', '[]'],
    ['tarnovel_outbox_v1_old', 'kept'],
    ['tarnovel_psych_research_v1', '{}'],
    ['zelu_auth_v1', '{}'],
  ])
  expect(changesSince(memoryStore(texts), { tarnovel_gone_v1: 'x' })).toEqual({
    tarnovel_profile_v1: '{}',
    tarnovel_outbox_v1_old: 'kept',
    tarnovel_gone_v1: null,
  })
})

test('what another device recorded later is not undone by a page that closed before its answer came', async () => {
  const { records, login, openPage } = world()
  const phone = openPage()
  await phone.account.signIn(await login(PHONE), null)
  const tablet = openPage()
  await tablet.account.signIn(await login(PHONE), null)

  // The last page of the phone sends on its way out and never hears back.
  const last = openPage(phone.store, send => (path, options) => {
    const reply = send(path, options)
    return options.method === 'PUT' ? reply.then(() => new Promise(() => {})) : reply
  })
  await settled()
  phone.store.write(RECORD, 'monday')
  last.account.push()
  await settled()
  expect(records.accounts.get(PHONE)!.data[RECORD]).toBe('monday')

  openPage(tablet.store)
  await settled()
  tablet.store.write(RECORD, 'monday, tuesday')
  await openPage(tablet.store).account.push()

  openPage(phone.store)
  await settled()
  expect(phone.store.read(RECORD)).toBe('monday, tuesday')
  expect(records.accounts.get(PHONE)!.data[RECORD]).toBe('monday, tuesday')
})

test('signing out asks when the records have never reached the account', async () => {
  const { login, openPage } = world()
  const page = openPage(
    memoryStore(),
    send => (path, options) =>
      path === '/state' ? Promise.reject(new Error('no network')) : send(path, options),
  )
  await page.account.signIn(await login(PHONE), null)
  expect(page.events).toEqual(['phone step', 'login', 'unlock'])
  page.store.write(RECORD, 'monday')
  await page.account.signOut()
  expect(page.events.at(-1)).toBe('question')
  expect(page.store.read(RECORD)).toBe('monday')
})

test('a late refusal of an earlier session leaves the new one alone', async () => {
  const { records, login, openPage } = world()
  const first = openPage()
  await first.account.signIn(await login(PHONE), null)
  records.sessions.clear()

  let answerNow = () => {}
  const page = openPage(first.store, send => async (path, options) => {
    const reply = await send(path, options)
    if (path === '/me') await new Promise<void>(done => (answerNow = done))
    return reply
  })
  await settled()
  await page.account.signIn(await login(PHONE), null)
  answerNow()
  await settled()
  expect(readSession(page.store)?.phone).toBe(PHONE)
  expect(page.events).not.toContain('phone step')
})

test('records and photos of another person go before the page asks for anything', async () => {
  const { login, openPage } = world()
  const session = { ...(await login(PHONE)), terms: 'old' }
  const texts = new Map([
    [KEYS.auth, JSON.stringify(session)],
    [KEYS.sync, JSON.stringify({ phone: '09129999999', rev: 3, h: {} })],
    [RECORD, 'of somebody else'],
  ])
  const { events } = openPage(memoryStore(texts))
  await settled()
  expect(texts.has(RECORD)).toBe(false)
  expect(events).toEqual(['terms step', 'photos', 'reload'])
})
