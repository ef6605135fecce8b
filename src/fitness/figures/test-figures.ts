import { escapeText, type Markup, raw } from '../../lib/html.ts'
import { wantsStillness } from '../../look/stillness.ts'
import type { Child } from './clothes.ts'
import { GROUND } from './moving-picture.ts'
import { rect, stroke } from './props.ts'
import { agilityRun, enduranceRun, sprint } from './running-tests.ts'
import { broadJump, pullUp, pushUp, sitAndReach, sitUp, stork } from './tests-on-the-spot.ts'

/** A drawing for each field test, from which it can be done: 320 units wide, 180 high, the ground at 150. */

const SCENES: Record<string, [caption: string, draw: (child: Child) => string]> = {
  FT01: ['آزمون لک‌لک', stork],
  FT02: ['خم‌شدن به جلو', sitAndReach],
  FT03: ['پرش طول جفت', broadJump],
  FT04: ['شنای سوئدی', pushUp],
  FT05: ['بارفیکس', pullUp],
  FT06: ['درازونشست ۳۰ ثانیه', sitUp],
  FT07: ['دوی رفت‌وبرگشت ۱۰×۵ متر', agilityRun],
  FT08: ['دوی سرعت ۳۰ متر', sprint],
  FT09: ['دوی رفت‌وبرگشت ۲۰ متر (آزمون بیپ)', enduranceRun],
}

const draw = (id: string, child: Child): Markup => {
  const scene = Object.hasOwn(SCENES, id) ? SCENES[id]! : null
  const caption = escapeText(scene ? `${id} · ${scene[0]}` : id)
  return raw(
    `<svg class="ft-figure" viewBox="0 0 320 180" role="img" aria-label="${caption}" fill="none" stroke-linecap="round" stroke-linejoin="round">` +
      rect(0, 0, 320, 180, '#EFF6FC') +
      rect(0, GROUND, 320, 30, '#DCE9D6') +
      stroke(`M0 ${GROUND}H320`, '#9DB894', 2) +
      (scene ? scene[1](child) : '') +
      `<text x="160" y="175" class="ft-caption">${caption}</text></svg>`,
  )
}

const drawn = new Map<string, Markup>()

/** The drawing of a test; another id gives the empty frame. Each is made once, for it names hundreds of poses. */
export function testFigure(id: string, child: Child): Markup {
  const key = [id, child, wantsStillness()].join()
  const figure = drawn.get(key) ?? draw(id, child)
  drawn.set(key, figure)
  return figure
}
