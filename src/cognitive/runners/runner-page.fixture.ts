import { resolve } from 'node:path'
import * as esbuild from 'esbuild'
import type { Page } from 'playwright-core'
import { openApp } from '../../testing/app.ts'
import type { CONFIG } from '../data/test-parameters.ts'
import type { TestId } from '../engine/protocol.ts'
import type { ctl, RunnerOutput, run } from './frame/run.ts'
import type * as stage from './frame/stage.ts'
import type { evTime } from './frame/touch.ts'
import type { answerTo } from './frame/touch-runner.ts'
import type { RUNNERS } from './runners.ts'

/** The runners alone on a page, without the store and the checks of the page that carries them. */

export interface Runners {
  answerTo: typeof answerTo
  evTime: typeof evTime
  CONFIG: typeof CONFIG
  RUNNERS: typeof RUNNERS
  run: typeof run
  ctl: typeof ctl
  stage: typeof stage
  /** What the running test came to: its output, or "left". */
  outcome: Promise<RunnerOutput | 'left'>
}
declare const runners: Runners

const ENTRY = `
  export { CONFIG } from '../data/test-parameters.ts'
  export { RUNNERS } from './runners.ts'
  export { run, ctl } from './frame/run.ts'
  export * as stage from './frame/stage.ts'
  export { answerTo } from './frame/touch-runner.ts'
  export { evTime } from './frame/touch.ts'
`

async function bundle(): Promise<{ script: string; style: string }> {
  const { outputFiles } = await esbuild.build({
    stdin: { contents: ENTRY, resolveDir: resolve('src/cognitive/runners') },
    bundle: true,
    write: false,
    outdir: 'out',
    format: 'iife',
    globalName: 'runners',
    external: ['/fonts/*'],
  })
  const text = (ending: string) => outputFiles.find(({ path }) => path.endsWith(ending))!.text
  return { script: text('.js'), style: text('.css') }
}

/** Puts the runners on an open page. */
export async function addRunners(page: Page): Promise<void> {
  const { script, style } = await bundle()
  await page.addStyleTag({ content: style })
  await page.evaluate(() => {
    document.getElementById('stage')?.remove()
    document.body.insertAdjacentHTML('beforeend', '<div id="stage" hidden></div>')
  })
  await page.evaluate(`${script}; window.runners = runners`)
}

/** A page whose clock stands still unless the test lets time pass, so that every answer comes at its moment. */
export async function openRunners() {
  const { page } = await openApp({ path: '/cognitive?research=1' })
  // The stopped clock draws a frame every 16 ms from here on.
  const time = Date.now()
  await page.clock.install({ time })
  await addRunners(page)
  await page.clock.pauseAt(time + 16 * 250_000)
  return { page, pass: (ms: number) => page.clock.runFor(ms) }
}

export interface Start {
  /** Level of a mind game. */
  level?: number
  /** Parameters that make a run short. */
  cfg?: Record<string, unknown>
}

export const startTest = (page: Page, id: TestId, { level, cfg }: Start = {}): Promise<void> =>
  page.evaluate(
    ([test, at, changes]) => {
      const { CONFIG: all, RUNNERS: table, run: state, stage: layer } = runners
      Object.assign(all[test], changes)
      Object.assign(state, { id: test, level: at, briefShown: false })
      layer.openStage(test)
      runners.outcome = table[test]().catch(error => {
        if (error.abort) return 'left' as const
        throw error
      })
    },
    [id, level ?? null, cfg] as const,
  )

/** What the running test came to, once it is over. */
export const outcomeOf = (page: Page) => page.evaluate(() => runners.outcome)
