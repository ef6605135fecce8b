import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openApp } from '../../testing/app.ts'
import { tapTwice } from '../../testing/double-tap.ts'
import type { TestId } from '../engine/protocol.ts'
import {
  addRunners,
  openRunners,
  outcomeOf,
  type Runners,
  type Start,
  startTest,
} from './runner-page.fixture.ts'

declare const runners: Runners

async function begin(id: TestId, options?: Start) {
  const opened = await openRunners()
  await startTest(opened.page, id, options)
  await opened.page.locator('.cta').tap()
  return opened
}

/** What a run that came to its end hands over. */
async function finished(page: Page) {
  const outcome = await outcomeOf(page)
  if (outcome === 'left') throw new Error('the run was left')
  return outcome
}
const records = async (page: Page) => (await finished(page)).trials
const column = (trials: Record<string, unknown>[], name: string) => trials.map(trial => trial[name])

const tapAnywhere = (page: Page) => page.touchscreen.tap(195, 300)
const said = (page: Page) => page.locator('.fb:not(.off)').textContent()

/** A frame, in which a stimulus appears. */
const FRAME = 20
const READY = 1400

test('flanker: right, wrong and missing answers, and touches beside the buttons', async () => {
  const { page, pass } = await begin('C05', { cfg: { practice: 2, trials: 4 } })
  const answer = async (right: boolean) => {
    await pass(400 + FRAME)
    const middle = await page.locator('.flk .flk-row:not(.off)').getAttribute('data-middle')
    await tapAnywhere(page)
    await pass(500)
    await page.locator(`.rbtn[data-k=${right ? middle : middle === 'L' ? 'R' : 'L'}]`).tap()
  }
  await answer(true)
  expect(await said(page)).toBe('درست')
  await pass(450)
  await pass(400 + FRAME + 1800)
  expect(await said(page)).toBe('پاسخ دیرهنگام')
  await pass(450 + READY)
  for (const right of [true, false, true]) {
    await answer(right)
    await pass(300)
  }
  await pass(400 + FRAME + 1800 + 300)
  const trials = await records(page)
  expect(column(trials, 'practice')).toEqual([true, true, false, false, false, false])
  expect(column(trials, 'correct')).toEqual([true, false, true, false, true, false])
  expect(trials.at(-1)).toMatchObject({ response: null, rt: null })
  for (const i of [0, 2, 3, 4]) expect(Math.abs((trials[i]!.rt as number) - 510)).toBeLessThanOrEqual(10)
})

test('a touch counts by when it happened, not by when the page learned of it', async () => {
  const { page } = await openApp({ path: '/cognitive?research=1' })
  await addRunners(page)
  const replies = await page.evaluate(async () => {
    const { answerTo, evTime } = runners
    const on = document.getElementById('app')!
    /** Touches stamped so many milliseconds after the onset, all delivered together. */
    const reply = async (...stamps: number[]) => {
      const { rt } = await answerTo(
        () => {
          const onset = performance.now()
          setTimeout(() => {
            for (const stamp of stamps) {
              const event = new PointerEvent('pointerdown', { cancelable: true })
              Object.defineProperty(event, 'timeStamp', { value: onset + stamp })
              on.dispatchEvent(event)
            }
          }, 10)
        },
        { on, within: 500 },
      )
      return rt === null ? null : Math.round(rt)
    }
    const now = performance.now()
    const foreign = [0, now - 5000, Date.now()].map(timeStamp => Math.abs(evTime({ timeStamp }) - now) < 500)
    return {
      early: await reply(-5, 40),
      late: await reply(510),
      none: await reply(),
      foreign,
      kept: evTime({ timeStamp: now - 30 }) === now - 30,
    }
  })
  expect(replies).toEqual({ early: 40, late: null, none: null, foreign: [true, true, true], kept: true })
})

test('simple reaction: a touch before the signal is told, and the trial begins anew', async () => {
  const { page, pass } = await begin('C01', { cfg: { practice: 1, trials: 2, isiMin: 1000, isiMax: 1000 } })
  await pass(1000 + FRAME + 300)
  await tapAnywhere(page)
  expect(await said(page)).toMatch(/^۳[۰-۹]{2} میلی‌ثانیه$/)
  await pass(500 + READY + 300)
  await tapAnywhere(page)
  expect(await said(page)).toContain('لمس زودهنگام')
  await pass(900 + 1000 + FRAME + 250)
  await tapAnywhere(page)
  await pass(1000 + FRAME + 1500)
  const trials = await records(page)
  expect(column(trials, 'anticipation')).toEqual([false, true, false, false])
  expect(trials.map(({ rt }) => rt !== null)).toEqual([true, false, true, false])
})

test('precued choice and Go / No-Go: what is touched, and what is left alone', async () => {
  const waits = { itiMin: 400, itiMax: 400 }
  const { page, pass } = await begin('C03', { cfg: { ...waits, nGo: 2, nNoGo: 1 } })
  const comments: (string | null)[] = []
  for (const tapped of [true, false, false, true]) {
    await pass(400 + FRAME)
    if (tapped) await tapAnywhere(page)
    // However fast the answer, the trial lasts its whole window.
    await pass(800)
    comments.push(await said(page))
    await pass(500)
  }
  expect(comments).toEqual(['درست', 'درست', 'لمس لازم بود', 'لمس لازم نبود'])
  await pass(READY + 3 * (400 + FRAME + 800))
  expect(column(await records(page), 'responded')).toEqual([true, false, false, true, false, false, false])

  await startTest(page, 'C02', { cfg: { ...waits, nNoCue: 1, nValid: 0, nInvalid: 1 } })
  await page.locator('.cta').tap()
  for (let i = 0; i < 8; i++) {
    await pass(i === 6 ? READY : 0)
    await pass(400 + FRAME)
    if (await page.locator('.grid .cued').count()) await pass(500 + FRAME)
    // The last answer is wrong.
    await page.locator(i < 7 ? '.grid .target' : '.grid .cell:not(.target) >> nth=0').tap()
    await pass(i < 6 ? 600 : 0)
  }
  const trials = await records(page)
  expect(column(trials, 'correct')).toEqual([...Array(7).fill(true), false])
  for (const { cue, cuePos, target } of trials)
    expect(cue).toBe(cuePos === null ? 'none' : cuePos === target ? 'valid' : 'invalid')
})

test('colour or shape: each rule has its side', async () => {
  const { page, pass } = await begin('C11', { cfg: { practicePure: 1, practiceMixed: 1, mixed: 3 } })
  for (let i = 0; i < 6; i++) {
    // The rules are mixed from here on.
    if (i === 2) await page.locator('.cta').tap()
    if (i === 3) await pass(READY)
    await pass(300 + FRAME)
    const rule = await page.locator('.rule-card .cue').getAttribute('data-rule')
    const look = await page.locator('.rule-card .thing:not(.off)').getAttribute(`data-${rule}`)
    const left = look === 'red' || look === 'circle'
    // The last answer is wrong.
    await page
      .locator('.rbtn')
      .nth(left === i < 5 ? 0 : 1)
      .tap()
    await pass(i < 3 ? 450 : 300)
  }
  const trials = await records(page)
  expect(column(trials, 'correct')).toEqual([true, true, true, true, true, false])
  expect(column(trials, 'transition').slice(0, 4)).toEqual(['pure', 'pure', 'first', 'first'])
})

test('block span: a right answer leads on, two wrong ones of a length end the test', async () => {
  const { page, pass } = await begin('C08')
  await page.evaluate(() => {
    const lit: string[] = []
    Object.assign(window, { lit })
    new MutationObserver(changes => {
      for (const { target } of changes)
        if ((target as Element).classList.contains('lit')) lit.push((target as HTMLElement).dataset.i!)
    }).observe(document.getElementById('stage')!, { attributeFilter: ['class'], subtree: true })
  })
  const answer = async (length: number, right: boolean) => {
    await pass(700 + 2000 * length)
    expect(await said(page)).toBe('به همان ترتیب لمس کنید.')
    const lit = await page.evaluate(() => (window as unknown as { lit: string[] }).lit.splice(0))
    const [first, ...others] = lit.map(i => page.locator(`.blk[data-i="${i}"]`))
    // A block also answers to the keyboard. One that is touched again counts again, unless it was a double tap.
    await first!.press('Enter')
    await first!.tap()
    await pass(400)
    for (const block of right ? others : [first!, ...others.slice(1)]) await block.tap()
    expect(await said(page)).toBe(right ? 'درست' : 'نادرست')
    await pass(length === 2 ? 800 : 450)
  }
  await answer(2, true)
  await page.locator('.cta').tap()
  await answer(3, false)
  await answer(3, true)
  await answer(4, false)
  await answer(4, false)
  const trials = await records(page)
  expect(column(trials, 'length')).toEqual([2, 3, 3, 4, 4])
  expect(column(trials, 'correct')).toEqual([true, false, true, false, false])
})

test('trail making: wrong circles count as touches and draw no line, a double tap is one touch', async () => {
  const { page, pass } = await begin('C14', { cfg: { practiceTargets: 2, targets: 4 } })
  const trail = async (...stops: number[]) => {
    await pass(1300)
    for (const i of stops) {
      await pass(400)
      await tapTwice(page.locator('.stop').nth(i))
    }
    await pass(600)
  }
  await trail(0, 1)
  await trail(0, 1)
  await pass(READY)
  await trail(2, 0, 0, 3, 1, 2, 3)
  await trail(0, 1, 2, 3)
  const trials = await records(page)
  expect(column(trials, 'clicks')).toEqual([2, 2, 6, 4])
  expect(column(trials, 'hits')).toEqual([2, 2, 4, 4])
  expect(column(trials, 'part')).toEqual(['A', 'B', 'A', 'B'])
  expect(column(trials, 'time_ms')).toEqual([400, 400, 2000, 1200])
})

test('card sort: the rule changes after enough right cards, and the time ends the test', async () => {
  const { page, pass } = await begin('C16', { cfg: { runLength: 2, maxCategories: 9 } })
  const keys = {
    color: ['red', 'green', 'yellow', 'blue'],
    shape: ['triangle', 'star', 'cross', 'circle'],
    number: ['1', '2', '3', '4'],
  }
  // By colour until it was right twice, and on as if the rule had not changed.
  for (let card = 0; card < 12; card++) {
    await pass(FRAME)
    const color = await page.locator('.shown:not(.off)').getAttribute('data-color')
    await page.locator('.key').nth(keys.color.indexOf(color!)).tap()
    await pass(500)
  }
  await pass(60_000)
  const { trials, meta } = await finished(page)
  expect(meta).toEqual({ timedOut: true, timeLimitMs: 60_000 })
  expect(trials).toHaveLength(12)
  let right = 0
  for (const trial of trials) {
    const { rule, choice, correct, categoriesDone } = trial as { rule: keyof typeof keys } & typeof trial
    expect(correct).toBe(keys[rule][choice as number] === String(trial[rule]))
    if (correct) right++
    expect(categoriesDone).toBe(Math.floor(right / 2))
  }
})

test('time wall and arrival: touches before, at and long after the moment', async () => {
  const { page, pass } = await begin('C15', { cfg: { seeds: [0, 0, 0] } })
  const button = page.locator('.rbtn')
  // The second half of a double tap on the start is no answer.
  await tapTwice(button, () => pass(FRAME + 200))
  await pass(1500)
  await button.tap()
  expect(await said(page)).toBe('زودهنگام — ۱٫۷ ثانیه به‌جای ۲٫۰')
  await pass(1000 + FRAME + 1990)
  await button.tap()
  expect(await said(page)).toBe('دقیق')
  await pass(1000 + FRAME + 5000)
  expect(await said(page)).toBe('پاسخی ثبت نشد')
  await pass(1000)
  const trials = await records(page)
  expect(column(trials, 'practice')).toEqual([true, false, false])
  expect(trials[2]).toEqual({ practice: false, seed: 0, target_ms: 2000, resp_ms: null })

  await startTest(page, 'C13', { cfg: { perSpeed: 1, delayMin: 400, delayMax: 400 } })
  await page.locator('.cta').tap()
  await pass(400 + FRAME + 1900)
  await tapAnywhere(page)
  expect(await said(page)).toMatch(/میلی‌ثانیه زودتر$/)
  await pass(700 + 400 + FRAME + 1400 + 700)
  expect(await said(page)).toBe('لمسی ثبت نشد')
  await pass(700 + 400 + FRAME + 900 + 700 + 700 + READY + 3 * 3500)
  const throws = await records(page)
  expect(column(throws, 'speed').slice(0, 3)).toEqual(['slow', 'med', 'fast'])
  expect(throws[0]!.error).toBeLessThan(-70)
  expect(column(throws, 'error').slice(1)).toEqual(Array(5).fill(null))
})

test('aimed tapping: a miss leaves the target where it is, a double tap beside it is one miss', async () => {
  const { page, pass } = await begin('C10', { cfg: { practice: 1, targets: 2 } })
  const target = page.locator('.aim')
  await pass(FRAME)
  await target.tap()
  await pass(READY + FRAME)
  const before = (await target.boundingBox())!
  const beside = before.x > 195 ? before.x - 60 : before.x + 160
  for (let half = 0; half < 2; half++) await page.touchscreen.tap(beside, before.y)
  expect(await target.boundingBox()).toEqual(before)
  await target.tap()
  expect(await target.boundingBox()).not.toEqual(before)
  await pass(300)
  await target.tap()
  const { trials, meta } = await finished(page)
  const main = trials.filter(trial => !trial.practice)
  expect(column(main, 'hit')).toEqual([false, true, true])
  expect(column(main, 'targetIndex')).toEqual([0, 0, 1])
  expect(meta).toEqual({ nTargets: 2, firstOnset: expect.any(Number) })
  expect((main[2]!.t as number) - (main[1]!.t as number)).toBe(300)
})

/** A call comes in, or is over. */
const hide = (page: Page, hidden: boolean) =>
  page.evaluate(value => {
    Object.defineProperty(document, 'hidden', { value, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, hidden)

test.each([
  ['C05', { practice: 1, trials: 2 }],
  ['C15', { practice: 1, seeds: [0, 0] }],
] as const)(
  '%s: after a call in the practice, what counts waits until the person has been told',
  async (id, cfg) => {
    const { page, pass } = await begin(id, { cfg })
    if (id === 'C15') await page.locator('.rbtn').tap()
    await hide(page, true)
    await pass(20_000)
    expect(await page.locator('.fb').count()).toBe(0)
    await hide(page, false)
    await page.evaluate(() => dispatchEvent(new Event('resize')))
    await pass(500)
    expect(await said(page)).toContain('اکنون آزمون اصلی آغاز می‌شود')
    await pass(READY + FRAME)
    const interrupted = () => page.evaluate(() => runners.ctl.interrupted)
    expect(await interrupted()).toBe(false)
    await hide(page, true)
    expect(await interrupted()).toBe(true)
    await pass(20_000)
    expect(column(await records(page), 'practice')).toEqual(
      id === 'C05' ? [true, false, false] : [true, false],
    )
  },
)

test('a higher level reminds once and has no practice; interruptions are noted, the exit ends the run', async () => {
  const { page, pass } = await openRunners()
  await startTest(page, 'C09', { level: 2 })
  await page.locator('.instr.brief').getByText('معیار این مرحله').waitFor()
  await page.locator('.cta').tap()
  expect(await said(page)).toBe('آماده… شروع')
  await pass(900 + 10_000)
  // The targets come first; a second touch takes a choice back.
  const balls = page.locator('.arena i')
  const targets = Number((await said(page))!.replace(/\D/g, digit => `${'۰۱۲۳۴۵۶۷۸۹'.indexOf(digit)}`)[0])
  for (const i of [7, 7, ...Array(targets).keys()]) {
    await pass(400)
    await balls.nth(i).dispatchEvent('pointerdown', await centreOf(page, i))
  }
  expect(await said(page)).toBe('همه پاسخ‌ها درست')

  // A call comes in, then the phone is turned: the run goes on, but counts less.
  const interrupted = () =>
    page.evaluate(() => {
      const before = runners.ctl.interrupted
      runners.ctl.interrupted = false
      return before
    })
  expect(await interrupted()).toBe(false)
  await hide(page, true)
  await hide(page, false)
  expect(await interrupted()).toBe(true)
  await page.setViewportSize({ width: 844, height: 390 })
  await expect.poll(interrupted).toBe(true)
  await page.locator('.st-exit').dispatchEvent('click')
  await pass(3000)
  expect(await outcomeOf(page)).toBe('left')

  // Nothing of it stays with the next run; on its first card the exit works, too.
  await startTest(page, 'C05')
  expect(await page.evaluate(() => runners.ctl.interrupted)).toBe(false)
  await page.locator('.st-exit').dispatchEvent('click')
  expect(await outcomeOf(page)).toBe('left')
})

/** Balls may lie over one another, so they are touched at their own centre. */
async function centreOf(page: Page, ball: number) {
  const { x, y, width, height } = (await page.locator('.arena i').nth(ball).boundingBox())!
  return { clientX: x + width / 2, clientY: y + height / 2 }
}

test('a double tap on the start button sorts no card', async () => {
  const { page } = await openApp({ path: '/cognitive?research=1' })
  await addRunners(page)
  await startTest(page, 'C16')
  const { x, y } = (await page.locator('.cta').boundingBox())!
  const tap = () => page.touchscreen.tap(x + 60, y + 20)
  const comment = page.locator('.fb')
  await tap()
  await page.waitForTimeout(200)
  await tap()
  await page.waitForTimeout(100)
  expect(await comment.count()).toBe(0)
  await page.waitForTimeout(400)
  await tap()
  await comment.waitFor()
})
