/** Proportions of the two pictures: height by width. */
const HEAD = 172 / 522
const BODY = 704 / 522
const WIDEST = 460
const NARROWEST = 300
/** The one button on the head must stay tall enough for a finger. */
const BUTTON_SHARE = 0.669

/**
 * The size at which all twelve buttons fit into one view: first the head shrinks, then the whole tree, and below 300 px
 * the page scrolls a little.
 */
export function treeSize(room: { width: number; height: number }): { width: number; head: number } {
  const { height } = room
  let width = Math.min(room.width, WIDEST)
  const least = Math.min(1, Math.max(0.55, 48 / (BUTTON_SHARE * HEAD * width)))
  let head = 1
  if (width * (BODY + HEAD) > height) head = Math.max(least, (height / width - BODY) / HEAD)
  if (width * (BODY + HEAD * head) > height)
    width = Math.max(Math.min(NARROWEST, width), Math.min(width, height / (BODY + HEAD * least)))
  return { width: Math.floor(width), head: Math.round(head * 1000) / 1000 }
}
