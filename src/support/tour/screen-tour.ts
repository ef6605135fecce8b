/*
 * Leads the user through the controls of one screen, lighting one at a time beside a card with
 * text and buttons. The steps whose controls can be seen are picked once at the start; `explain`
 * then opens the layer and keeps the current index in `at`. For each step `show` fills the card,
 * scrolls the control to where the card has room, and has `place` lay out light and card from
 * fresh measurements. Buttons and keys run the same `ways`, and each way out marks the screen as
 * seen.
 */
import { appElement } from '../../frame/draw/router.ts'
import { html } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { cardBeside, lightOn, placesWithRoom } from './places.ts'
import { type Step, stepsOf } from './steps.ts'
import { closeTourLayer, openTourLayer } from './tour-layer.ts'
import { showPicture } from './tour-pictures.ts'
import { markSeen } from './tour-record.ts'

/** The tour of one screen: a light on one control after the other, and a card that says what it does. */

export const controlOf = ({ control }: Step): HTMLElement | null => document.querySelector(control)

/**
 * Judges by size and `visibility` alone, so a control scrolled out of the window still counts;
 * `makeRoom` fetches it later.
 */
export function visible(element: Element | null): element is Element {
  if (!element) return false
  const { width, height } = element.getBoundingClientRect()
  return width > 4 && height > 4 && getComputedStyle(element).visibility !== 'hidden'
}

/** Where the bars at the bottom begin, under which the screen scrolls. */
function floorFor(control: Element): number {
  const bars = [...document.querySelectorAll('#bottomNav, .p2-foot')].filter(visible)
  // A bar does not cover what it holds. `contains` is true of the element itself too, so
  // `#bottomNav` as the control is not its own obstacle.
  const covering = bars.filter(bar => !bar.contains(control))
  return Math.min(innerHeight, ...covering.map(bar => bar.getBoundingClientRect().top))
}

const frame = () => html`
  <div class="zt-bg" role="dialog" aria-modal="true" aria-label="راهنمای صفحه" aria-describedby="zt-say">
    <div class="zt-hole"></div>
    <section class="zt-card">
      <div class="zt-say" id="zt-say" aria-live="polite"></div>
      <div class="zt-row"></div>
    </section>
  </div>`

/**
 * `auto` releases the edge that an earlier step has set, as `cardBeside` names either top or
 * bottom.
 */
const pixels = (length?: number) => (length === undefined ? 'auto' : `${length}px`)

export function showScreenTour(screen: string): void {
  const steps = stepsOf(screen).filter(step => visible(controlOf(step)))
  if (steps.length) explain(screen, steps)
  else markSeen(screen)
}

function explain(screen: string, steps: readonly Step[]): void {
  const last = steps.length - 1
  let at = 0

  const end = () => {
    markSeen(screen)
    closeTourLayer()
  }
  const ways = {
    skip: end,
    next: () => (at < last ? show(at + 1) : end()),
    back: () => at > 0 && show(at - 1),
  }
  // Enter gets here only while no button of the layer has the focus; a focused button keeps it as
  // its own press.
  const layer = openTourLayer(frame(), {
    screen,
    follow: place,
    keys: { Escape: end, ArrowLeft: ways.next, Enter: ways.next, ArrowRight: ways.back },
  })
  const find = (cls: string) => layer.querySelector<HTMLElement>(cls)!
  const card = find('.zt-card')

  /** Brings the control into view, with room for the card below or above it. */
  function makeRoom(control: Element): void {
    const { clientHeight } = layer
    const { top, bottom, height } = control.getBoundingClientRect()
    if (top < 70 || bottom > clientHeight - 250)
      control.scrollIntoView({ block: 'center', behavior: 'instant' })
    // In a window of 800 with a control of 100, a card of 250 and the floor at 730, the tops to
    // try are 211, with the card below, and 489, with the card above.
    const { fits, tops } = placesWithRoom(height, card.offsetHeight, clientHeight, floorFor(control))
    for (const wanted of tops) {
      const now = control.getBoundingClientRect()
      if (fits(now)) return
      // A control at 500 that is wanted at 300 scrolls the screen 200 further. The scroller may
      // stop short at its end, so each round measures again.
      appElement().scrollTop += now.top - wanted
    }
  }

  function place(): void {
    const step = steps[at]!
    const control = controlOf(step)
    if (!control) return
    const { clientWidth, clientHeight } = layer
    const size = { width: clientWidth, height: clientHeight }
    const light = lightOn(control.getBoundingClientRect(), !!step.round, size)
    // Must come before `offsetHeight` is read, or a card once shortened would be measured short
    // and never grow back.
    card.style.maxHeight = ''
    const {
      top,
      bottom,
      height,
      lit = light.height,
    } = cardBeside(light, card.offsetHeight || 220, clientHeight)
    card.style.top = pixels(top)
    card.style.bottom = pixels(bottom)
    if (height) card.style.maxHeight = pixels(height)
    const hole = find('.zt-hole')
    hole.classList.toggle('round', light.round)
    hole.style.left = pixels(light.left)
    hole.style.top = pixels(light.top)
    hole.style.width = pixels(light.width)
    // Shorter than the light when the control fills the window: with a window of 800, a light from
    // 6 to 794 and a card of 250, the card starts at 538 and 526 pixels are lit.
    hole.style.height = pixels(lit)
  }

  function show(i: number): void {
    at = i
    const step = steps[i]!
    const count = `${persianDigits(i + 1)} از ${persianDigits(steps.length)}`
    find('.zt-say').innerHTML = html`
      <div class="zt-face"></div><small>${count}</small><h2>${step.title}</h2><p>${step.text}</p>`.text
    showPicture(find('.zt-face'), step.picture)
    find('.zt-row').innerHTML = html`
      ${i < last && html`<button type="button" class="zt-skip" value="skip">رد شدن از راهنما</button>`}
      ${i > 0 && html`<button type="button" class="btn-secondary" value="back">قبلی</button>`}
      <button type="button" class="btn-primary" value="next">${i < last ? 'بعدی' : 'تأیید'}</button>`.text
    // The card has to have its height before it finds its place.
    window.ZeluI18n.apply?.(card)
    // The former buttons went with the old `innerHTML`, and the focus with them. Scrolling is left
    // to `makeRoom`.
    find('.btn-primary').focus({ preventScroll: true })
    const control = controlOf(step)
    if (control) makeRoom(control)
    requestAnimationFrame(place)
    setTimeout(place, 60)
  }

  layer.addEventListener('click', ({ target }) => {
    // Only the card's buttons carry a `value`, and it names one of the `ways`.
    const { value } = target as HTMLButtonElement
    if (value) ways[value as keyof typeof ways]()
    else if (!card.contains(target as Element)) shake(card)
  })
  show(0)
}

/** Nothing under the tour can be pressed; the card shows where to go on. */
function shake(card: HTMLElement): void {
  const steps = [0, -6, 6, 0].map(x => ({ transform: `translateX(${x}px)` }))
  card.animate?.(steps, { duration: 260 })
}
