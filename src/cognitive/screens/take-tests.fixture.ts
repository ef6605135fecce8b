import type { Page } from 'playwright-core'
import type { CogEngine } from '../engine/cog-engine.ts'
import type { MindTraining } from '../games/engine/mind-training.ts'

/** Takes the five tests with real touches, as somebody who makes no mistakes. */

declare global {
  interface Window {
    CogEngine: typeof CogEngine
    MindTraining: typeof MindTraining
    /** Blocks that lit up since the last answer. */
    lit: string[]
    /** Whether the last card was sorted right. */
    sortedWell: boolean
  }
}

/** Runs as short as the scoring allows. */
export const shortenTests = (page: Page): Promise<void> =>
  page.evaluate(() => {
    const { C05, C08, C14, C15, C16 } = window.CogEngine.CONFIG
    Object.assign(C05, { practice: 1, trials: 4, fixMs: 100, iti: 50, minRt: 0 })
    Object.assign(C08, { onMs: 120, gapMs: 60, maxLenFwd: 3 })
    Object.assign(C14, { targets: 6, practiceTargets: 2 })
    Object.assign(C15, { seeds: [-0.2, -0.05, -0.05], feedbackMs: 50 })
    Object.assign(C16, { runLength: 2, maxCategories: 2, feedbackMs: 50 })
  })

export const begin = (page: Page): Promise<void> => page.locator('#stage .cta').tap()

/** A call comes in as soon as the test shows what the selector finds, and is over at once. */
export const callDuring = (page: Page, selector: string): Promise<void> =>
  page.evaluate(shown => {
    const look = () => {
      if (!document.querySelector(`#stage ${shown}`)) return requestAnimationFrame(look)
      for (const hidden of [true, false]) {
        Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
      }
    }
    look()
  }, selector)

/** `always`: touches one side without looking. */
async function flanker(page: Page, always?: 'L'): Promise<void> {
  await begin(page)
  const buttons = await page.locator('.rbtn').all()
  const [left, right] = await Promise.all(buttons.map(button => button.boundingBox()))
  const arrows = page.locator('.flk-row:not(.off)')
  for (let trial = 0; trial < 5; trial++) {
    // An answer has to come in time, whatever the machine is busy with.
    const middle = await arrows.getAttribute('data-middle')
    const { x, y } = (always ?? middle) === 'L' ? left! : right!
    await page.touchscreen.tap(x + 20, y + 20)
    await arrows.waitFor({ state: 'hidden' })
  }
}

async function blockSpan(page: Page): Promise<void> {
  for (const length of [2, 3]) {
    await begin(page)
    await page.locator('.blk').first().waitFor()
    await page.evaluate(() => {
      window.lit = []
      new MutationObserver(changes => {
        for (const { target } of changes) {
          const { classList, dataset } = target as HTMLElement
          if (classList.contains('lit') && window.lit.at(-1) !== dataset.i) window.lit.push(dataset.i!)
        }
      }).observe(document.querySelector('.board')!, { subtree: true, attributeFilter: ['class'] })
    })
    await page.locator('.fb.above:not(.off)').waitFor()
    const order = await page.evaluate(() => window.lit)
    if (order.length !== length) throw new Error(`saw ${order.length} of ${length} blocks`)
    for (const i of order) await page.locator(`.blk[data-i="${i}"]`).tap()
  }
}

async function trailMaking(page: Page): Promise<void> {
  await begin(page)
  const hint = page.locator('.fb:not(.good)')
  for (const circles of [2, 2, 6, 6]) {
    await hint.waitFor()
    await hint.waitFor({ state: 'detached' })
    for (let i = 0; i < circles; i++) await page.locator('.stop').nth(i).tap()
  }
}

async function timeWall(page: Page): Promise<void> {
  await begin(page)
  const button = (name: string) => page.locator('#stage').getByRole('button', { name, exact: true })
  await button('شروع').tap()
  for (let trial = 0; trial < 3; trial++) {
    await button('اکنون').waitFor()
    await page.waitForFunction(() => {
      const [mover, notch] = ['.mover', '.notch'].map(part =>
        document.querySelector(part)!.getBoundingClientRect(),
      )
      return mover!.bottom > notch!.top
    })
    await button('اکنون').tap()
  }
}

/** Stays with a rule as long as it is right, until the test is over. */
async function cardSort(page: Page): Promise<void> {
  await begin(page)
  const card = page.locator('.shown:not(.off)')
  const over = page.locator('#stage[hidden]')
  const rules = ['color', 'shape', 'number'] as const
  await page.evaluate(() => {
    window.sortedWell = true
    new MutationObserver(changes => {
      for (const { addedNodes } of changes)
        for (const node of addedNodes)
          if (node instanceof Element && node.matches('.fb')) window.sortedWell = node.matches('.good')
    }).observe(document.querySelector('.st-area')!, { childList: true })
  })
  for (let tried = 0; ; ) {
    await card.or(over).first().waitFor({ state: 'attached' })
    if (await over.count()) return
    if (!(await page.evaluate(() => window.sortedWell))) tried++
    const pile = await card.evaluate(
      (element, rule) => {
        const piles = {
          color: ['red', 'green', 'yellow', 'blue'],
          shape: ['triangle', 'star', 'cross', 'circle'],
          number: ['1', '2', '3', '4'],
        }
        return piles[rule].indexOf((element as HTMLElement).dataset[rule]!)
      },
      rules[tried % 3]!,
    )
    // The next card may be there before anybody could see this one go.
    await page.locator('.key').nth(pile).tap()
  }
}

/** In the order of the page. */
export const TAKE = { C05: flanker, C08: blockSpan, C14: trailMaking, C15: timeWall, C16: cardSort }
