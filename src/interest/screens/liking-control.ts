import { clamp, round } from '../../lib/number.ts'

/** Keys that move a value between 0 and 100; the others keep what they do. */
const KEY_STEPS: Record<string, number> = {
  ArrowRight: 1,
  ArrowUp: 1,
  ArrowLeft: -1,
  ArrowDown: -1,
  PageUp: 10,
  PageDown: -10,
  Home: -100,
  End: 100,
}

/**
 * Lets a finger and the keyboard set a value from 0 to 100 on a control of role slider. `share` says how far along
 * the control's box a point lies, from 0 to 1.
 */
export function followLiking(
  control: HTMLElement,
  share: (finger: PointerEvent, box: DOMRect) => number,
  apply: (value: number) => void,
): void {
  let box: DOMRect | null = null
  const move = (finger: PointerEvent) => {
    if (box) apply(clamp(round(100 * share(finger, box)), 0, 100))
  }
  control.addEventListener('pointerdown', finger => {
    control.setPointerCapture(finger.pointerId)
    // Nothing scrolls during a drag, so the box is measured once and not on every move.
    box = control.getBoundingClientRect()
    move(finger)
  })
  control.addEventListener('pointermove', move)
  for (const end of ['pointerup', 'pointercancel'] as const)
    control.addEventListener(end, () => {
      box = null
    })
  control.addEventListener('keydown', key => {
    const step = KEY_STEPS[key.key]
    if (step === undefined) return
    key.preventDefault()
    apply(clamp(Number(control.getAttribute('aria-valuenow')) + step, 0, 100))
  })
}
