/**
 * Catches the phone's Back button, however often it is pressed.
 *
 * Entries of the history stand in front of the page's own. Back steps down from the topmost; the page notices, steps
 * up again by itself, and does what the press means. Two habits of browsers ask for this:
 *
 * - Back skips entries that were added without a touch since the one before (Chromium, Safari), or that nobody touched
 *   while they were shown (Firefox). So a new entry after every press catches the first press only, and the second
 *   leaves the page. Stepping up adds no entry, and none becomes one to skip.
 * - The entry that is added when the page has loaded comes without a touch, so the first touch puts another on top.
 *   From then on there is always one to step down to. Whoever has not touched the page yet leaves it with one press,
 *   whatever the page does.
 */

/** Place of the entry that the first touch adds; that of the load has 1, the page's own 0. */
const TOP = 2

const place = (): number => (history.state?.zelu === 1 ? (history.state.place ?? 1) : 0)

let mode: 'off' | 'on' | 'leaving' = 'off'
let top = 0
/** Where the page stood before the step in the history that it hears of next. */
let stood = 0

function addEntry(): void {
  try {
    history.pushState({ zelu: 1, place: place() + 1 }, '')
  } catch {
    // Back keeps the meaning that the browser gives it.
  }
  top = stood = place()
}

/** From now on Back is caught; may be called again at any time. */
export function catchBackKey(): void {
  if (mode !== 'off' || document.readyState !== 'complete') return
  mode = 'on'
  // A reloaded page stands on its entry already.
  top = stood = place()
  if (!top) addEntry()
}

/** The next Back leaves the page. */
export function stopCatchingBackKey(): void {
  mode = 'leaving'
  if (place()) history.go(-place())
}

/** `answer` finds out what a press does now; null lets it through to whatever lies before the page. */
export function onBackKey(answer: () => (() => void) | null): void {
  addEventListener('popstate', () => {
    const pressed = place() < stood
    stood = place()
    if (mode !== 'on') return
    const act = pressed ? answer() : null
    if (pressed && !act) {
      if (stood) return history.go(-stood)
      mode = 'off'
      return history.back()
    }
    // Before the action: if that opens another page, a step after it would call the page off.
    if (stood < top) history.go(top - stood)
    act?.()
  })

  // A click that the page makes itself is no touch.
  addEventListener(
    'click',
    ({ isTrusted }) => isTrusted && mode === 'on' && place() < TOP && addEntry(),
    true,
  )

  addEventListener('pageshow', ({ persisted }) => {
    if (persisted && mode === 'leaving') mode = 'off'
  })
}
