/*
 * Runs the page in a real browser and checks both what is on screen and what is left in storage.
 * Each test opens the app with records of its own, finds buttons by their Persian labels and
 * compares the stored session at the points that matter. Long runs of answers go through the
 * __psych object of the page instead of taps. Pages of one context share their storage, which the
 * tests use for a phone that was off and for a second tab.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { KEYS } from '../../frame/stored-keys.ts'
import type { PersonPatch } from '../../person/person.ts'
import { accessibilityFaults, cutOffTexts } from '../../testing/accessibility.ts'
import { type AppOptions, openApp, stored } from '../../testing/app.ts'
import { OMID, profileRecord, psychRecord, SARA, sampleRecords } from '../../testing/records.ts'
import { PsychEngine } from '../engine/psych-engine.ts'
import type { PsychSession, PsychStore } from '../session/psych-session.ts'

declare const TarnovelDC: { updateProfile(patch: PersonPatch): void }
declare const __psych: { session: PsychSession; answer(dots: number): void }

/**
 * A text has to match the whole name and a pattern only a part of it. Otherwise the label for a
 * plain start would also find the longer one that starts a new session.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' })
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name })

const openPage = (options: AppOptions = {}) => openApp({ path: '/psychological?from=/', ...options })

/**
 * Reads what is stored, not what the page holds in memory, and expects that a session has been
 * saved.
 */
const current = async (page: Page) => ((await stored(page, KEYS.psych)) as PsychStore).current!

const counter = (page: Page) => page.locator('.q-top span').textContent()

/** Answers so many items from the one on screen on; the one that checks attention gets what it asks for. */
const answerItems = (page: Page, count: number) =>
  page.evaluate(async items => {
    const text = () => document.getElementById('qText')?.textContent
    for (let i = 0; i < items; i++) {
      const shown = text()
      // Apart from the attention item the answers go 1, 2, 3, 4, 5 and then from 1 again, counted
      // from the start of this call.
      __psych.answer(shown?.includes('«') ? 5 : 1 + (i % 5))
      // Waits until another item is shown, so that no answer hits the same item twice. After the
      // last item the text is gone, which ends the wait as well.
      while (text() === shown) await new Promise(requestAnimationFrame)
    }
  }, count)

/** Someone who had this many years on their last birthday. */
function personOfAge(years: number) {
  const birth = new Date()
  // The birth date lies 20 days before today's date in that year, so the birthday has surely
  // passed. A day below 1 rolls back into the month before.
  birth.setFullYear(birth.getFullYear() - years, birth.getMonth(), birth.getDate() - 20)
  const iso = birth.toISOString().slice(0, 10)
  return { ...profileRecord(SARA), age: years, birth: { jy: 1390, jm: 1, jd: 1, iso } }
}

test('a parent answers for a child of seven, goes on after the phone was off, and reaches the report', async () => {
  const { page, context, server, errors } = await openApp({ records: { [KEYS.profile]: personOfAge(7) } })
  // Both visits take the same way through the hub, the second one on a new page.
  const enter = async (at: Page) => {
    await button(at, 'استعدادیابی').tap()
    await button(at, /روان‌سنجی/).tap()
    await at.waitForURL(/psychological/)
  }
  await enter(page)
  expect(await page.locator('.u2s-person').textContent()).toContain('پدر یا مادر بر پایه رفتارها')
  await button(page, 'شروع').tap()
  expect(await page.locator('#quiz').textContent()).toContain('درباره فرزند شما')
  await button(page, 'اغلب').tap()
  // The next item does not come at once after a tap, so the counter is asked until it has changed.
  await expect.poll(() => counter(page)).toBe('۲ از ۲۱')
  // With the tap before, this makes 8 answers, so the button offers 8 of 21 later and the ninth
  // item is shown.
  await answerItems(page, 7)
  await page.goBack()
  await heading(page, 'استعدادیابی').waitFor()
  await page.close()

  // A new page in the same context finds the storage of the closed one, but nothing of its memory.
  const later = await context.newPage()
  await later.goto(server.url)
  await enter(later)
  await button(later, 'ادامه‌ی پرسشنامه (۸ از ۲۱)').tap()
  expect(await counter(later)).toBe('۹ از ۲۱')
  // The 8 answers from before and these 13 make up the 21 of the form, which finishes it.
  await answerItems(later, 13)

  await heading(later, 'تجربه‌های ورزشی پیشنهادی').waitFor()
  expect(await later.locator('.u2s-fit').first().textContent()).toMatch(/ورزش‌های مرتبط: .*٪/s)
  const session = await current(later)
  expect(session).toMatchObject({
    form: 'c:parent6_8',
    pos: 21,
    participant: { ageYears: 7, sex: 'F', source: 'birth_date', respondent: 'parent' },
    scored: { quality: { valid: true } },
    sport_fit: { valid: true, engine: 'zelu-psych-child@1.0.2', kind: 'probable_fit' },
  })
  expect(session.sport_fit!.top[0]).toMatchObject({ family: true })
  // Every item has its reading time, including those answered before the page was closed.
  expect(Object.keys(session.rts)).toHaveLength(21)
  const events = (await server.requests('/api/datacenter')).map(({ body }) => body as Record<string, unknown>)
  // The lists must have the same length, so this also proves that the finished questionnaire was
  // sent exactly once.
  expect(events.filter(event => event.module === 'psychological')).toMatchObject([
    {
      data: {
        form: 'c:parent6_8',
        responses: session.responses,
        module_version: '2.1.0',
        engine_version: '2.1.1',
      },
    },
  ])

  await button(later, 'کارنامه جامع استعدادیابی').tap()
  await later.waitForURL(url => !url.pathname.includes('psychological'))
  await later.locator('.rp-screen').waitFor()
  expect(errors).toEqual([])
})

test('an adult corrects an answer, leaves, comes back and repeats the questionnaire', async () => {
  const { page, errors } = await openPage({ records: { [KEYS.profile]: personOfAge(34) } })
  const published = ['TarnovelDC', 'PsychEngine', 'PsychSportFit']
  // Lists the names that are missing from the window, so an empty list means that all three are
  // there.
  expect(await page.evaluate(names => names.filter(name => !(name in window)), published)).toEqual([])
  await button(page, 'شروع').tap()
  expect(await page.locator('.q-turns :disabled').count(), 'neither back nor on').toBe(2)
  expect(await accessibilityFaults(page)).toEqual([])
  await answerItems(page, 3)
  const first = await current(page)

  // Goes back from the fourth item to the third, the one with the id M3.
  await button(page, '‹ پرسش قبل').tap()
  // A correction and "next" in one go must not jump over an item that nobody has seen.
  await page.evaluate(() => {
    __psych.answer(5)
    // This second answer comes before the page has moved on and must leave no trace, neither on M3
    // nor on the item after it.
    __psych.answer(1)
    const [, next] = document.querySelectorAll<HTMLElement>('.q-turns button')
    next!.click()
  })
  // A fixed wait, because the test is about a jump that must not happen, and there is no sign to
  // wait for.
  await page.waitForTimeout(300)
  expect(await counter(page)).toBe('۴ از ۳۴')
  const corrected = await current(page)
  // Only M3 has changed, to the 5 of the first call; the 1 that followed was not stored anywhere.
  expect(corrected.responses).toEqual({ ...first.responses, M3: 5 })
  expect(corrected.rts, 'only the first reading is timed').toEqual(first.rts)

  await button(page, 'ذخیره و خروج').tap()
  // Choosing to continue in the dialog closes it and leaves the same item on screen.
  await button(page, 'ادامه آزمون').tap()
  expect(await counter(page)).toBe('۴ از ۳۴')
  await button(page, 'ذخیره و خروج').tap()
  // The button on the page and the one in the dialog have the same label, so the search is limited
  // to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'ذخیره و خروج' }).tap()
  await page.reload()
  expect(await button(page, 'پسر').isDisabled(), 'the person stays as they were').toBe(true)
  await button(page, 'ادامه‌ی پرسشنامه (۳ از ۳۴)').tap()
  // The 3 answers that survived the reload and these 31 complete the 34.
  await answerItems(page, 31)

  await heading(page, 'مهارت‌های روانی').waitFor()
  expect(await page.evaluate(() => document.activeElement?.localName), 'reading goes on there').toBe('h1')
  const done = await current(page)
  expect(done).toMatchObject({
    form: 'v2',
    engine_version: 'zelu-psych-v2@2.0.2',
    sport_fit: { valid: true },
  })
  expect(await page.locator('.u2s-fit').count()).toBe(done.sport_fit!.top.length)

  await button(page, 'انجام مجدد').tap()
  await button(page, 'تکمیل مجدد').tap()
  await button(page, 'انصراف').tap()
  // Cancelling must leave the finished session in place; only the consent further down replaces
  // it.
  expect((await current(page)).session_id).toBe(done.session_id)
  await button(page, 'تکمیل مجدد').tap()
  await button(page, 'تأیید').tap()
  expect(await counter(page)).toBe('۱ از ۳۴')
  const { archive } = (await stored(page, KEYS.psych)) as PsychStore
  // The archive holds the replaced session and nothing else, so the cancelled attempt left no
  // copy.
  expect(archive.map(session => session.session_id)).toEqual([done.session_id])
  expect(errors).toEqual([])
})

/** From now on the browser refuses to store what holds this text. */
const refuse = (page: Page, text: string) =>
  page.evaluate(refused => {
    // The real method is kept and called for all other values, so only the chosen write fails.
    const { setItem } = Storage.prototype
    Storage.prototype.setItem = function (key, value) {
      if (value.includes(refused)) throw new Error('full')
      setItem.call(this, key, value)
    }
  }, text)

test('sessions of other questionnaires and of other people can be continued, shown or replaced', async () => {
  const store = (changes: object, record = psychRecord(OMID)) => ({
    ...sampleRecords(OMID, []),
    [KEYS.psych]: { ...record, current: { ...record.current, ...changes } },
  })
  // A questionnaire that nobody knows any more: no result, and its answers go to the archive.
  const unknown = await openPage({
    path: '/psychological?from=/&view=results',
    records: store({ form: 'v9' }),
  })
  // Without a known form there is nothing to explain the answers with, so the button for the
  // result is left out although the session is scored.
  expect(await button(unknown.page, 'مشاهده نتیجه').count()).toBe(0)
  await button(unknown.page, 'تکمیل مجدد').tap()
  await button(unknown.page, 'تأیید').tap()
  expect(await counter(unknown.page)).toBe('۱ از ۳۴')
  const { archive } = (await stored(unknown.page, KEYS.psych)) as PsychStore
  // The session went to the archive with all its answers, even though its form is unknown.
  expect(Object.keys(archive[0]!.responses)).toHaveLength(34)

  // The older questionnaire, half done: its answers stay, and it goes on.
  const half = { form: 'self', responses: { E1: 4, F1: 2 }, pos: 2, scored: null, finished_at: null }
  const older = await openPage({ records: store(half) })
  // The profile's age would lead to the form with 34 items, but open answers keep their form with
  // 50.
  await button(older.page, 'ادامه‌ی پرسشنامه (۲ از ۵۰)').tap()
  expect(await counter(older.page)).toBe('۳ از ۵۰')
  expect((await current(older.page)).responses).toEqual(half.responses)

  // Somebody else's, with a store that takes no archive: nothing is lost, nothing begins.
  const other = await openPage({ records: store({ assessmentPerson: { birth: '2001-01-01', sex: 'girl' } }) })
  const before = await stored(other.page, KEYS.psych)
  // Hits the write that would leave the store without a current session, as happens while the old
  // one is archived. Other writes still succeed.
  await refuse(other.page, '"current":null')
  await button(other.page, 'شروع جلسه جدید').tap()
  await button(other.page, 'تأیید').tap()
  await other.page.getByRole('alert').waitFor()
  expect(await other.page.locator('#quiz').isHidden()).toBe(true)
  expect(await stored(other.page, KEYS.psych)).toEqual(before)
  // The changed setItem lived in the page only, so after the reload storing works again and the
  // same steps succeed.
  await other.page.reload()
  await button(other.page, 'شروع جلسه جدید').tap()
  await button(other.page, 'تأیید').tap()
  expect(await current(other.page)).toMatchObject({ assessmentPerson: { birth: OMID.birth.iso, sex: 'boy' } })
})

test('the age decides on the questionnaire, and changes only when the profile took the birth date', async () => {
  const { page } = await openPage({ records: { [KEYS.profile]: personOfAge(5) } })
  // The pressed buttons come in the order of the panel, sex first and respondent after it, so the
  // last one tells who answers.
  const who = () => page.locator('.u2s-person [aria-pressed="true"]').last().textContent()
  const length = () => page.locator('.psy-length').textContent()
  expect([await who(), await length()]).toEqual([
    'پدر یا مادر',
    expect.stringMatching(/^۲۱ عبارت، حدود ۴ دقیقه/),
  ])

  await button(page, 'تغییر').tap()
  // The Persian year 1378 begins in March 1999, so a profile with that birth date holds this text
  // and is refused. The year 1379 begins in March 2000 and gets through.
  await refuse(page, '1999')
  await page.getByLabel('سال تولد').selectOption('1378')
  await button(page, 'تأیید تاریخ').tap()
  await page.getByRole('alert').waitFor()
  expect(await page.getByLabel('سال تولد').inputValue(), 'the choice stays open').toBe('1378')
  // The session must not run ahead of the profile: after the refusal the form is still the one for
  // a child of five.
  expect(await who()).toBe('پدر یا مادر')
  await page.getByLabel('سال تولد').selectOption('1379')
  await button(page, 'تأیید تاریخ').tap()
  expect([await who(), await length()]).toEqual([
    'خودِ ورزشکار',
    expect.stringMatching(/^۳۴ عبارت، حدود ۶ دقیقه/),
  ])
  expect(await stored(page, KEYS.profile)).toMatchObject({ birth: { jy: 1379 } })
  // Choosing a birth date alone does not start the questionnaire, so the person can still be
  // changed.
  expect(await current(page)).toMatchObject({ participant: { source: 'birth_date' }, started_at: null })
})

test('whoever collects data saves one participant after the other and takes the files away', async () => {
  const { page, server, errors } = await openPage({ path: '/psychological?research=1', signedIn: false })
  await page.getByLabel('سن (سال)').fill('۱۲')
  await button(page, 'پسر').tap()
  // In research mode the start button stays disabled until there is a code, besides age and sex.
  await page.getByLabel('کد شرکت‌کننده (بدون نام)').fill('الف-۱')
  await button(page, 'شروع').tap()
  // From 12 years on the form with 34 items is asked, the same one that adults get.
  await answerItems(page, 34)
  await button(page, 'رونوشت داده‌های کامل (JSON)').tap()
  expect(JSON.parse(await page.locator('.pr-copy textarea').inputValue())).toMatchObject({
    form: 'v2',
    fit: { valid: true },
    sport_fit: null,
  })

  await button(page, 'انجام مجدد').tap()
  const clear = button(page, /^پاک‌کردن داده‌های این دستگاه/)
  // Deleting is locked as long as no copy of the collection has been downloaded.
  expect(await clear.isDisabled()).toBe(true)
  await button(page, /^ذخیره اطلاعات این شرکت‌کننده/).tap()
  // Saving led to a fresh session, so the next participant does not inherit the age.
  expect(await page.getByLabel('سن (سال)').inputValue(), 'nothing of the one before').toBe('')
  expect(await stored(page, KEYS.psychResearch)).toMatchObject({
    format: 'tarnovel-psych-research',
    sessions: [{ code: 'الف-۱', form: 'v2', participant: { ageYears: 12, sex: 'M', respondent: 'self' } }],
  })

  await page.evaluate(() => {
    const { createObjectURL } = URL
    URL.createObjectURL = () => {
      // Puts the real function back before it fails, so just one download is refused and the next
      // one works.
      URL.createObjectURL = createObjectURL
      throw new Error('refused')
    }
  })
  await button(page, 'دریافت همه داده‌های گردآوری‌شده').tap()
  await button(page, 'دریافت فایل انجام نشد.').waitFor()
  // A refused download gave nobody a copy, so it must not unlock the deletion.
  expect(await clear.isDisabled()).toBe(true)
  // The wait has to begin before the tap, or a quick download could be over before anyone listens.
  const file = page.waitForEvent('download')
  await button(page, /^تولید داده پیشنهادی هنجار/).tap()
  expect((await file).suggestedFilename()).toBe('psych-norms.json')
  // One participant is far below the 30 that a group needs, so there are 0 groups, 0 people used
  // and 1 left out.
  await button(page, 'ساخته شد: ۰ گروه پژوهشی تأییدنشده از ۰ نفر (کنارگذاشته‌شده: ۱)').waitFor()
  expect(await clear.isDisabled(), 'norms hold no answers').toBe(true)
  // The button still bears the message of the refused download, so it is found by that text for
  // the second try.
  await button(page, 'دریافت فایل انجام نشد.').tap()
  await button(page, 'فایل دریافت شد.').waitFor()
  // Must be set before the tap: without a listener Playwright dismisses the dialog, and nothing
  // would be deleted.
  page.once('dialog', dialog => dialog.accept())
  await clear.tap()
  expect(await stored(page, KEYS.psychResearch)).toBeNull()
  expect(await stored(page, KEYS.psych)).toBeNull()
  // Answers collected for norms stay on the device; nothing was sent to the server during the
  // whole run.
  expect(await server.requests('/api/datacenter')).toEqual([])
  expect(errors).toEqual([])
})

/** Answers to the older questionnaire as an earlier version of it had stored them. */
function olderRecord() {
  const record = psychRecord(OMID)
  const responses = Object.fromEntries(
    PsychEngine.FORMS.self.order.map((id, i) => [id, id === 'Q0' ? 5 : 1 + ((i * 7) % 5)]),
  )
  // The scores come from the present engine and only the version is set back, which is enough to
  // make the page treat them as outdated.
  const scored = { ...PsychEngine.score('self', responses), engine: '2.0.0' }
  return { ...record, current: { ...record.current, form: 'self', responses, scored } }
}

test('every result can be read and reached, also on a small phone', async () => {
  const results: [string, object, string][] = [
    ['child', psychRecord(SARA), 'تجربه‌های ورزشی پیشنهادی'],
    ['adult', psychRecord(OMID), 'ترجیحات ورزشی'],
    ['careless', psychRecord(OMID, { careless: true }), 'مهارت‌های روانی'],
    ['older', olderRecord(), 'انگیزه و هیجان‌خواهی'],
  ]
  for (const [name, record, title] of results) {
    const { page, errors, close } = await openPage({
      path: '/psychological?from=/&view=results',
      records: { ...sampleRecords(OMID, []), [KEYS.psych]: record },
      viewport: { width: 360, height: 640 },
    })
    await heading(page, title).waitFor()
    const faults = [...(await accessibilityFaults(page)), ...(await cutOffTexts(page)), ...errors]
    // The name stands in both lists, so a failure shows which of the four results it belongs to.
    expect([name, ...faults]).toEqual([name])
    const seen = await current(page)
    await page.reload()
    await heading(page, title).waitFor()
    expect(await current(page), 'whoever looks again stores nothing').toEqual(seen)
    const { sport_fit, legacy_evaluation, scored } = seen
    expect([name, sport_fit!.valid]).toEqual([name, name !== 'careless'])
    // Only the outdated result keeps its old evaluation beside the new one; the others must not
    // have the field filled.
    expect(legacy_evaluation?.scored).toEqual(
      name === 'older' ? expect.objectContaining({ engine: '2.0.0' }) : undefined,
    )
    // The scores themselves were renewed with the present engine, while version 2.0.0 survives in
    // the kept evaluation.
    if (name === 'older') expect(scored!.engine).toBe(PsychEngine.VERSION)
    await button(page, 'انجام مجدد').tap()
    expect([name, ...(await accessibilityFaults(page))]).toEqual([name])
    await close()
  }
})

test('a page that the browser had put aside learns who the profile is about by now', async () => {
  const { page } = await openPage({ records: sampleRecords(OMID, ['psy']) })
  const start = page.locator('.u2s-main .btn-primary')
  const startAfter = async (patch: PersonPatch) => {
    await page.evaluate(change => {
      TarnovelDC.updateProfile(change)
      // Imitates the return from the back-forward cache, where the page is not loaded again and
      // has to compare itself with the profile.
      dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))
    }, patch)
    return start.textContent()
  }
  const dayLater = { jy: 1390, jm: 6, jd: 13, iso: '2011-09-04' }
  // A birth date moved by one day still counts as the same person, so the result stays and can be
  // repeated.
  expect(await startAfter({ birth: dayLater }), 'a day put right').toBe('تکمیل مجدد')
  // Another birth date together with another sex makes the session that of somebody else.
  expect(await startAfter({ birth: SARA.birth, gender: 'girl' })).toBe('شروع جلسه جدید')
})

test('a tab that was left behind follows the one in which the questionnaire was finished', async () => {
  const { page, context } = await openPage({ records: { [KEYS.profile]: personOfAge(34) } })
  await button(page, 'شروع').tap()
  await answerItems(page, 3)
  const finishing = await context.newPage()
  // The second tab reads the 3 answers from the storage that both share and completes the 34
  // there.
  await finishing.goto(page.url())
  await button(finishing, 'ادامه‌ی پرسشنامه (۳ از ۳۴)').tap()
  await answerItems(finishing, 31)
  await heading(finishing, 'مهارت‌های روانی').waitFor()
  const done = await current(finishing)

  // Nothing is tapped or reloaded in the first tab; it has to notice the finished session by
  // itself.
  await button(page, 'مشاهده نتیجه').waitFor()
  // The tab left behind must not write its own state of 3 answers over the finished session.
  expect(await current(page)).toEqual(done)
})

test('whoever has no profile or no account yet gets it first', async () => {
  const unknown = await openPage()
  await unknown.page.waitForFunction(() => document.body.dataset.screen === 'profileEdit')
  expect(new URL(unknown.page.url()).pathname).toBe('/')
  const stranger = await openPage({ signedIn: false, records: { [KEYS.profile]: profileRecord(SARA) } })
  await stranger.page.locator('#zelu-otp').waitFor()
  // Sending somebody to sign in must not leave a session behind in storage.
  expect(await stored(stranger.page, KEYS.psych)).toBeNull()
})
