import './page-stack.css'
import { closeLayer, openLayer } from '../frame/draw/layer.ts'
import { install } from '../frame/ops.ts'
import { html } from '../lib/html.ts'
import { backIcon } from '../look/icons.ts'

/**
 * Full-height pages over whatever screen is showing, stacked on one another: settings, help, reminders. They leave
 * the screen, the address and the history alone; the phone's Back closes the top one first.
 */

export interface PageOptions {
  title: string
  /** A line under the title. */
  sub?: string
  /** By this class the caller's styles and code know their page. */
  cls?: string
  /** Runs when the page leaves the stack, whichever way. */
  onClose?: () => void
}

declare module '../frame/ops.ts' {
  interface Ops {
    ZeluPage: typeof ZeluPage
  }
}

interface OpenPage {
  element: HTMLElement
  onClose: PageOptions['onClose']
}

const stack: OpenPage[] = []

const frame = ({ title, sub, cls = '' }: PageOptions) => html`
  <div class="zlx-page ${cls}" role="dialog" aria-modal="true" aria-label="${title}" tabindex="-1">
    <div class="zlx-column">
      <div class="zlx-head">
        <button type="button" class="u2-round">${backIcon}<span class="visually-hidden">بازگشت</span></button>
        <div><h1>${title}</h1>${sub && html`<p>${sub}</p>`}</div>
      </div>
      <div class="zlx-body"></div>
    </div>
  </div>`

export const ZeluPage = {
  /** Puts a page on top and gives its body, which the caller fills. */
  open(options: PageOptions): HTMLElement {
    const element = openLayer(frame(options))
    element.addEventListener('click', ({ target }) => target === element && ZeluPage.close())
    // The layer takes Escape for a tap beside the page; what lies beneath must not hear of it.
    element.addEventListener('keydown', event => event.key === 'Escape' && event.stopPropagation())
    element.querySelector('.zlx-head button')!.addEventListener('click', ZeluPage.close)
    stack.push({ element, onClose: options.onClose })
    document.documentElement.classList.add('zlx-open')
    return element.querySelector<HTMLElement>('.zlx-body')!
  },

  close(): void {
    const top = stack.pop()
    if (!top) return
    try {
      top.onClose?.()
    } catch (error) {
      // The person wants out, whatever is wrong with the page.
      console.error(error)
    }
    document.documentElement.classList.toggle('zlx-open', stack.length > 0)
    closeLayer(top.element)
  },

  closeAll(): void {
    while (stack.length) ZeluPage.close()
  },

  depth: (): number => stack.length,
}

install({ ZeluPage })
Object.assign(window, { ZeluPage })
