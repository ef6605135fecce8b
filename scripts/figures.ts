import { mkdir, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import { EX as CORE_EXERCISES } from '../src/training/core/data/exercises.ts'
import { EX as CORRECTIVE_EXERCISES } from '../src/training/corrective/data/exercises.ts'
import { TESTS } from '../src/training/corrective/data/level-tests.ts'
import { CoreMotion } from '../src/training/figures/core-motion.ts'
import { CorrectiveMotion } from '../src/training/figures/corrective-motion.ts'
import { HOME_TEST_LIBRARY, SELF_TEST_LIBRARY } from '../src/training/figures/data/level-tests.ts'
import { GymMotion } from '../src/training/figures/gym-motion.ts'
import { TPMotion } from '../src/training/figures/home-motion.ts'
import { EX as GYM_EXERCISES } from '../src/training/gym/data/exercises.ts'
import { EX as HOME_EXERCISES } from '../src/training/home/data/exercises.ts'
import { TESTS as HOME_TESTS } from '../src/training/home/data/level-tests.ts'
import { needChromium } from './chromium.ts'

/**
 * Prints sheets of the exercise figures, to be held against the text that the person reads beside them: the key poses
 * of every exercise, and the middle of each movement. `npm run figures -- G0 W1` prints only ids that begin so.
 */

const FOLDER = 'node_modules/.cache/figures'
/** Pictures of a sheet, and of one exercise on it. */
const PER_SHEET = 30
const MOST = 6
/** Of a picture. */
const WIDTH = 200

const SELF_TESTS = Object.fromEntries(
  Object.entries(TESTS).map(([id, { fa, how }]) => [id, { fa, cue: how }]),
)

const MODULES = {
  home: {
    motion: TPMotion,
    texts: {
      ...HOME_EXERCISES,
      ...Object.fromEntries(HOME_TESTS.map(({ id, fa, how }) => [id, { fa, cue: how }])),
    },
  },
  corrective: { motion: CorrectiveMotion, texts: { ...CORRECTIVE_EXERCISES, ...SELF_TESTS } },
  core: { motion: CoreMotion, texts: CORE_EXERCISES },
  gym: { motion: GymMotion, texts: GYM_EXERCISES },
}

type Motion = (typeof MODULES)[keyof typeof MODULES]['motion']

/** Pictures of an animation in order, each pose once. */
function pictures(motion: Motion, id: string): string[] {
  const { frames, steady } = motion._animFor(id)!
  const length = frames.reduce((sum, [, ms]) => sum + ms, 0)
  let time = 0
  const keys = frames.flatMap(([, ms]) => {
    const begin = time
    time += ms
    return [begin, begin + ms / 2]
  })
  const moments = steady ? [0.1, 0.3, 0.5, 0.7, 0.9].map(share => share * length) : keys
  return [...new Set(moments.map(moment => motion.frameSVG(id, moment / length, 'girl')!))].slice(0, MOST)
}

const STYLE = `
  body { margin: 4px; font: 13px/1.4 Vazirmatn, sans-serif; background: #dde4ee; display: flex; flex-wrap: wrap }
  figure { box-sizing: border-box; outline: 2px solid #dde4ee; background: #fff; margin: 0; display: flex; flex-wrap: wrap; flex-grow: 1 }
  figure svg { width: ${WIDTH}px; height: ${0.7 * WIDTH}px }
  figcaption { box-sizing: border-box; direction: rtl; width: 100%; padding: 0 8px 4px }`

const wanted = process.argv.slice(2)
const browser = await chromium.launch({ executablePath: needChromium() })
const page = await browser.newPage({ viewport: { width: 6 * WIDTH + 8, height: 100 } })
await rm(FOLDER, { recursive: true, force: true })
await mkdir(FOLDER, { recursive: true })
for (const [programme, { motion, texts }] of Object.entries(MODULES)) {
  const others = Object.keys({ home: HOME_TEST_LIBRARY, corrective: SELF_TEST_LIBRARY }[programme] ?? {})
  const ids = [...motion.ids(), ...others].filter(
    id => !wanted.length || wanted.some(start => id.startsWith(start)),
  )
  const sheets: string[] = []
  let room = 0
  for (const id of ids) {
    const { fa, cue } = (texts as Record<string, { fa: string; cue: string }>)[id.split(':')[0]!]!
    const drawn = pictures(motion, id)
    room -= drawn.length
    if (room < 0) {
      sheets.push('')
      room = PER_SHEET - drawn.length
    }
    sheets[sheets.length - 1] +=
      `<figure style="width: ${WIDTH * drawn.length}px">${drawn.join('')}<figcaption><b>${id} ${fa}</b> ${cue}</figcaption></figure>`
  }
  for (const [i, figures] of sheets.entries()) {
    await page.setContent(`<style>${STYLE}</style>${figures}`)
    const path = join(FOLDER, `${programme}-${i + 1}.png`)
    await page.screenshot({ path, fullPage: true })
    console.log(path)
  }
}
await browser.close()
