import { expect, test } from 'vitest'
import { BATTERY, protocolId, type TestId } from '../engine/protocol.ts'
import { score } from '../engine/score.ts'
import { openRunners, outcomeOf, startTest } from './runner-page.fixture.ts'

/**
 * Answers whatever stands on the stage, as somebody who touches everything twice and makes no mistakes but the one that
 * ends the block span.
 */
function play(): void {
  // The same cards and rules each time: whoever always sorts by colour depends on them.
  let drawn = 1
  Math.random = () => {
    drawn = (drawn * 16_807) % 2_147_483_647
    return drawn / 2_147_483_647
  }
  const lit: string[] = []
  const one = (selector: string) => document.querySelector<HTMLElement>(`#stage ${selector}`)
  const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#stage ${selector}`)]
  const press = (clientX: number, clientY: number) => {
    const down = new PointerEvent('pointerdown', { bubbles: true, cancelable: true, clientX, clientY })
    document.elementFromPoint(clientX, clientY)?.dispatchEvent(down)
  }
  /** The finger is on its way, or touches for the second time. */
  let busy = false
  const touch = (target: Element | null | undefined, after = 0) => {
    if (!target) return
    busy = true
    setTimeout(() => {
      const { x, y, width, height } = target.getBoundingClientRect()
      for (const ms of [0, 200]) setTimeout(press, ms, x + width / 2, y + height / 2)
      setTimeout(() => {
        busy = false
      }, 400)
    }, after)
  }
  /** Nobody answers sooner, in milliseconds. */
  const FASTEST = 250
  const side = (left: boolean) => touch(one(`.rbtn[data-k=${left ? 'L' : 'R'}]`), FASTEST)
  const said = () => all('.fb:not(.off)').map(({ textContent }) => textContent)

  const answers: Record<string, () => void> = {
    C01: () => one('.disc.go') && touch(one('.st-area'), FASTEST),
    C03: () => one('.signal.go:not(.off)') && touch(one('.st-area')),
    C05: () => {
      const row = one('.flk .flk-row:not(.off)')
      if (row) side(row.dataset.middle === 'L')
    },
    C08: () => {
      const block = one('.blk.lit')
      if (block && lit.at(-1) !== block.dataset.i) lit.push(block.dataset.i!)
      if (!one('.fb.above:not(.off)')) return
      // Six is as far as this memory reaches.
      const sequence = lit.splice(0)
      if (sequence.length > 6) sequence.reverse()
      for (const [n, i] of sequence.entries()) touch(one(`.blk[data-i="${i}"]`), 400 * n)
    },
    C09: () => {
      if (!said().some(text => text?.includes('توپ هدف'))) return
      touch(all('.arena i').find((ball, i) => i < 4 && !ball.classList.contains('selected')))
    },
    C10: () => touch(one('.aim:not(.off)')),
    C11: () => {
      const thing = one('.rule-card .thing:not(.off)')
      if (!thing) return
      const byColor = one('.rule-card .cue')!.dataset.rule === 'color'
      side(byColor ? thing.dataset.color === 'red' : thing.dataset.shape === 'circle')
    },
    C13: () => {
      const [ball, goal] = [one('.ball:not(.off)'), one('.goal')]
      if (ball && goal && ball.getBoundingClientRect().right > goal.getBoundingClientRect().left)
        touch(one('.st-area'))
    },
    C14: () => said().length || touch(one('.stop:not(.reached)')),
    C15: () => {
      const [mover, notch] = [one('.mover'), one('.notch')]
      const button = one('.rbtn')
      const arrived =
        mover && notch && mover.getBoundingClientRect().bottom > notch.getBoundingClientRect().top - 60
      if (arrived || button?.textContent === 'شروع') touch(button)
    },
    C16: () => {
      const card = one('.shown:not(.off)')
      if (card) touch(all('.key')[['red', 'green', 'yellow', 'blue'].indexOf(card.dataset.color!)])
    },
  }
  setInterval(() => {
    one('.instr .cta')?.click()
    if (!busy) answers[document.getElementById('stage')!.dataset.test!]?.()
  }, 40)
}

/** What a test says of every run. */
const ALWAYS: Partial<Record<TestId, string[]>> = {
  C01: ['device_latency_sensitive'],
  C09: ['short_staircase', 'threshold_unstable', 'screen_size_normalized'],
  C13: ['ce_device_latency_sensitive'],
}

test('whole runs of every test are sound for the scoring, also when the window changes in between', async () => {
  const { page, pass } = await openRunners()
  await page.evaluate(play)
  const flags: Partial<Record<TestId, unknown>> = {}
  for (const id of BATTERY) {
    await page.setViewportSize({ width: 390, height: 844 })
    await startTest(page, id)
    await pass(14_000)
    await page.setViewportSize({ width: 390, height: 420 })
    await pass(170_000)
    const outcome = await outcomeOf(page)
    if (outcome === 'left') throw new Error('the run was left')
    const about = { protocol_id: protocolId(id), device: { device_class: 'touch:390x844:3' } }
    flags[id] = score(id, outcome.trials, { interrupted: false, ...about, ...outcome.meta }).flags
  }
  expect(flags).toEqual(Object.fromEntries(BATTERY.map(id => [id, ALWAYS[id] ?? []])))
})
