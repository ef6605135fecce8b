import { html } from '../../lib/html.ts'
import { controlOf, showScreenTour, visible } from './screen-tour.ts'
import { stepsOf } from './steps.ts'
import { addStyles, mustWait, runningTour } from './tour-layer.ts'
import { showPicture } from './tour-pictures.ts'
import { changeTour, dayKey } from './tour-record.ts'

/** The mascot that looks in at the side of a screen and offers its tour. */

const STAYS = 10_000
const SLIDES_OUT = 450
const GAP = 8

interface Guide {
  element: HTMLElement
  screen: string
  leaving: ReturnType<typeof setTimeout>
  /** It is the guide of this screen, so it goes when something comes over it. */
  covered: MutationObserver
}

let guide: Guide | null = null

export const guideOn = (): string | undefined => guide?.screen

/**
 * Beside the first control that the tour explains, and clear of both ends of the window. Whoever knows the way finds
 * the button of the next step free.
 */
function heightOnScreen(screen: string, height: number): number {
  const control = stepsOf(screen).map(controlOf).find(visible)
  const box = control?.getBoundingClientRect()
  const beside = box ? box.top + Math.min(box.height, 160) / 2 - 28 : innerHeight - 190
  const lowest = innerHeight - 170
  const top = Math.max(70, Math.min(beside, lowest))
  const next = document.querySelector('.zln-nb')?.getBoundingClientRect()
  if (!next || top > next.bottom || top + height < next.top) return top
  const below = next.bottom + GAP
  return below <= lowest ? below : next.top - height - GAP
}

const tab = () => html`
  <aside class="zt-fab ${window.ZeluI18n.en && 'ltr'}" aria-label="راهنما">
    <button type="button" class="zt-open" aria-label="راهنمای این صفحه">
      <span class="zt-face"></span>
      <span><b>راهنمای این صفحه</b><small>برای مشاهده، لمس کنید.</small></span>
    </button>
    <button type="button" class="zt-close" aria-label="بستن">×</button>
  </aside>`

/** Tells whether it came. After a stay on the screen that is noted, too. */
export function showGuide(screen: string, afterStay = false): boolean {
  if (guide || runningTour() || mustWait()) return false
  changeTour(({ bub, idle }) => {
    bub[screen] = dayKey()
    if (afterStay) idle[screen] = dayKey()
  })
  addStyles()
  document.body.insertAdjacentHTML('beforeend', tab().text.trim())
  const element = document.body.lastElementChild as HTMLElement
  showPicture(element.querySelector('.zt-face')!, 'hi')
  element.style.top = `${heightOnScreen(screen, element.offsetHeight)}px`
  const [open, close] = element.querySelectorAll('button')
  open!.addEventListener('click', () => {
    hideGuide(true)
    showScreenTour(screen)
  })
  close!.addEventListener('click', () => {
    changeTour(({ closed }) => {
      closed[screen] = dayKey()
    })
    hideGuide()
  })
  const covered = new MutationObserver(() => mustWait() && hideGuide(true))
  covered.observe(document.body, { childList: true })
  guide = { element, screen, covered, leaving: setTimeout(hideGuide, STAYS) }
  // The first frame has to show it outside, or it would not slide.
  requestAnimationFrame(() =>
    requestAnimationFrame(() => guide?.element === element && element.classList.add('in')),
  )
  return true
}

export function hideGuide(atOnce = false): void {
  if (!guide) return
  const { element, leaving, covered } = guide
  guide = null
  clearTimeout(leaving)
  covered.disconnect()
  element.classList.remove('in')
  if (atOnce) element.remove()
  else setTimeout(() => element.remove(), SLIDES_OUT)
}
