import { type Child, html, type Markup, raw } from '../../lib/html.ts'
import { afterDraw } from './after-draw.ts'

/**
 * A slow phone answers a tap sooner when the new screen comes in two frames: first what fits into the view, then, while
 * it still fades in, what lies below, and whatever moves.
 */

const FROM = '<!--second frame-->'
const TO = '<!--/second frame-->'
const PARTS = new RegExp(`${FROM}(.*?)${TO}`, 'gs')

/** A part of a screen that nobody misses in its first frame. The screen's `mount` finds it only in an `afterDraw`. */
export function inSecondFrame(content: Child): Markup {
  const whole = html`${content}`.text.replaceAll(FROM, '').replaceAll(TO, '')
  return raw(FROM + whole + TO)
}

/** `added` sees every part that comes later, before it is shown. */
export function drawInTwoFrames(
  place: Element,
  markup: string,
  added: (part: DocumentFragment) => void,
): void {
  const parts: string[] = []
  place.innerHTML = markup.replace(PARTS, (_, part: string) => {
    parts.push(part)
    return FROM
  })
  const gaps: Comment[] = []
  const comments = document.createTreeWalker(place, NodeFilter.SHOW_COMMENT)
  while (comments.nextNode()) gaps.push(comments.currentNode as Comment)
  if (!gaps.length) return
  afterDraw(() => {
    const range = document.createRange()
    for (const [i, gap] of gaps.entries()) {
      // What was drawn again meanwhile is complete.
      if (!gap.isConnected) continue
      range.selectNode(gap)
      const part = range.createContextualFragment(parts[i]!)
      added(part)
      gap.replaceWith(part)
    }
  })
}

/** Lays out a first frame where nobody sees it: the first time takes a browser twice as long as all later ones. */
export function rehearse(screen: Markup): void {
  const box = document.createElement('div')
  box.style.cssText = 'position: fixed; inset: 0; contain: strict; visibility: hidden'
  box.innerHTML = screen.text.replace(PARTS, '')
  document.body.append(box)
  box.getBoundingClientRect()
  box.remove()
}
