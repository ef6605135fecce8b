import { mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import { EX as CORE_EXERCISES } from '../src/training/core/data/exercises.ts'
import { EX as CORRECTIVE_EXERCISES } from '../src/training/corrective/data/exercises.ts'
import { CoreMotion } from '../src/training/figures/core-motion.ts'
import { CorrectiveMotion } from '../src/training/figures/corrective-motion.ts'
import { GymMotion } from '../src/training/figures/gym-motion.ts'
import { TPMotion } from '../src/training/figures/home-motion.ts'
import { EX as GYM_EXERCISES } from '../src/training/gym/data/exercises.ts'
import { EX as HOME_EXERCISES } from '../src/training/home/data/exercises.ts'
import { needChromium } from './chromium.ts'

/**
 * Prints contact sheets of the exercise figures, to be looked at after a pose was changed: the key poses of every
 * exercise, and the middle of its first movement. `npm run figures -- G0 W1` prints only ids that begin so.
 */

const FOLDER = 'node_modules/.cache/figures'
const PER_SHEET = 14

const MODULES = {
  home: { motion: TPMotion, names: HOME_EXERCISES },
  corrective: { motion: CorrectiveMotion, names: CORRECTIVE_EXERCISES },
  core: { motion: CoreMotion, names: CORE_EXERCISES },
  gym: { motion: GymMotion, names: GYM_EXERCISES },
}

type Motion = (typeof MODULES)[keyof typeof MODULES]['motion']

const MOST = 5

/** Pictures of an animation in order, each pose once. */
function pictures(motion: Motion, id: string): string[] {
  const { frames, steady } = motion._animFor(id)!
  const length = frames.reduce((sum, [, ms]) => sum + ms, 0)
  let time = 0
  const keys = frames.flatMap(([, ms], i) => {
    const begin = time
    time += ms
    return i ? [begin] : [begin, begin + ms / 2]
  })
  const moments = steady ? Array.from({ length: MOST }, (_, i) => (i * length) / MOST) : keys
  return [...new Set(moments.map(moment => motion.frameSVG(id, moment / length, 'girl')!))].slice(0, MOST)
}

const STYLE = `
  body { margin: 0; padding: 8px; width: 1584px; font: 15px Vazirmatn, sans-serif; display: grid; gap: 8px; grid-template-columns: 1fr 1fr; background: #dde4ee }
  figure { margin: 0; background: #fff; border-radius: 8px; padding: 4px }
  figure div { display: grid; grid-template-columns: repeat(auto-fit, minmax(0, 1fr)); grid-auto-flow: column; height: 132px }
  figcaption { direction: rtl; text-align: center }`

const wanted = process.argv.slice(2)
const browser = await chromium.launch({ executablePath: needChromium() })
const page = await browser.newPage({ viewport: { width: 1600, height: 100 } })
await mkdir(FOLDER, { recursive: true })
for (const [programme, { motion, names }] of Object.entries(MODULES)) {
  const ids = motion.ids().filter(id => !wanted.length || wanted.some(start => id.startsWith(start)))
  for (let sheet = 0; sheet * PER_SHEET < ids.length; sheet++) {
    const figures = ids.slice(sheet * PER_SHEET, (sheet + 1) * PER_SHEET).map(id => {
      const name = (names as Record<string, { fa: string }>)[id.split(':')[0]!]?.fa
      return `<figure><div>${pictures(motion, id).join('')}</div><figcaption><b>${id}</b> ${name}</figcaption></figure>`
    })
    await page.setContent(`<style>${STYLE}</style>${figures.join('')}`)
    const path = join(FOLDER, `${programme}-${sheet + 1}.png`)
    await page.screenshot({ path, fullPage: true })
    console.log(path)
  }
}
await browser.close()
