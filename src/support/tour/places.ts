/** Where the light and the card of a step lie, in pixels of the window. */

export interface Box {
  left: number
  top: number
  width: number
  height: number
}

/** The light reaches a little beyond the control. */
const MARGIN = { round: 8, angular: 6 }
/** Between card and light, and between card and the edge of the window. */
const GAP = 14
const EDGE = 12
/** What the card needs beside its own height. */
const AROUND = 20
/** With less room the card would show little more than its buttons. */
const SMALLEST_CARD = 200

/** A circle or a rectangle around a control. What a circle does not go round within the window gets a rectangle. */
export function lightOn(control: Box, circle: boolean, window: Pick<Box, 'width' | 'height'>) {
  const { left, top, width, height } = control
  const side = Math.max(width, height) + 2 * MARGIN.round
  if (circle && side <= window.width) {
    const middle = { left: left + (width - side) / 2, top: top + (height - side) / 2 }
    return { ...middle, width: side, height: side, round: true }
  }
  const { angular } = MARGIN
  const start = { left: Math.max(angular, left - angular), top: Math.max(angular, top - angular) }
  return {
    ...start,
    width: Math.min(window.width - angular, left + width + angular) - start.left,
    height: Math.min(window.height - angular, top + height + angular) - start.top,
    round: false,
  }
}

/**
 * The card goes below the light, or above it where there is more room. Of a control that fills the window, only the
 * beginning is lit, and the card stands below.
 */
export function cardBeside(light: Box, cardHeight: number, windowHeight: number) {
  const end = light.top + light.height
  const below = windowHeight - end
  const room = Math.max(below, light.top) - AROUND
  if (room < Math.min(cardHeight, SMALLEST_CARD)) {
    const top = windowHeight - cardHeight - EDGE
    return { top, lit: top - MARGIN.angular - light.top }
  }
  const height = room < cardHeight ? room : undefined
  const most = windowHeight - (height ?? cardHeight) - EDGE
  return below >= cardHeight + AROUND || below >= light.top
    ? { top: Math.min(most, end + GAP), height }
    : { bottom: Math.min(most, windowHeight - light.top + GAP), height }
}

/**
 * Where the top of a control may be scrolled to, so that the card finds room beside it: the first place that the page
 * can reach. Bars cover the window from `floor` on.
 */
export function placesWithRoom(height: number, cardHeight: number, windowHeight: number, floor: number) {
  const needed = cardHeight + AROUND + MARGIN.round
  const spare = (windowHeight - height - needed) / 2
  const lowest = floor - MARGIN.round
  return {
    fits: ({ top }: Box) =>
      (top >= 0 && windowHeight - top - height >= needed) || (top >= needed && top + height <= lowest),
    tops: spare < 0 ? [EDGE] : [spare, Math.min(needed + spare, lowest - height)],
  }
}
