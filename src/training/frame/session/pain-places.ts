import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import type { Markup } from '../../../lib/html.ts'
import { PAIN_PLACES, type Region } from '../../engine/regions.ts'
import { toggled } from '../../engine/toggled.ts'
import { choiceChips } from './rating-controls.ts'

/** Where it hurt, for programmes that go by the place and not by a score. */

type Placed = 'tp' | 'gy'

declare module '../../../frame/ops.ts' {
  /** They name a place that hurts, or take it back. */
  interface Ops extends Record<`${Placed}Pain`, (region: Region) => void> {}
}

const placesOf = (key: Placed): string[] => {
  const { pain } = ops.pePlay(key).ans
  return Array.isArray(pain) ? pain : []
}

/** All places that can hurt; it belongs into the part of the form that asks about pain. */
export const painPlaces = (key: Placed): Markup =>
  choiceChips(
    PAIN_PLACES.map(([label, region]) => ({
      label,
      on: placesOf(key).includes(region),
      action: act(`${key}Pain`, region),
    })),
  )

const pick = (key: Placed) => (region: Region) => {
  ops.pePlay(key).ans.pain = toggled(placesOf(key), region)
  ops.render()
}

install({ tpPain: pick('tp'), gyPain: pick('gy') })
