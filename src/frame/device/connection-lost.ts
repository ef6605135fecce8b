import { html, type Markup, raw } from '../../lib/html.ts'

/** The page could not get all of its parts: says so, with a button to try again. */
export const connectionLost = (again: Markup, picture?: Markup): Markup => html`
  <div class="waiting">
    ${picture && html`<div class="mascot-wrap">${picture}</div>`}
    <div role="alert">
      <h1>اتصال اینترنت برقرار نیست</h1>
      <p class="subtitle">اتصال اینترنت را بررسی و دوباره تلاش کنید.</p>
    </div>
    <button type="button" class="btn-primary" ${again}>تلاش دوباره</button>
  </div>`

/**
 * When its line breaks, a proxy may pass half of a script for the whole, and the browser keeps that for good. The build
 * ends every script with its version.
 */
async function replaceHalf(address: string): Promise<void> {
  const [, version] = /[?&]v=(\w+)/.exec(address)!
  try {
    const kept = await fetch(address, { cache: 'only-if-cached', mode: 'same-origin' })
    if (kept.ok && !(await kept.text()).includes(`/*v=${version}*/`))
      await fetch(address, { cache: 'reload' })
  } catch {}
}

/** Loads the page anew, but only when somebody answers: the browser's own error page would help nobody. */
export async function startAgain(): Promise<void> {
  try {
    const { ok } = await fetch(location.href, { method: 'HEAD', cache: 'no-store' })
    if (!ok) return
    const parts = document.querySelectorAll('script[src*="?v="], link[href*="?v="]')
    await Promise.all(
      Array.from(parts, part => replaceHalf((part.getAttribute('src') ?? part.getAttribute('href'))!)),
    )
    location.reload()
  } catch {}
}

function showLost(): void {
  const app = document.getElementById('app')!
  app.innerHTML = html`<div class="screen center">${connectionLost(raw('id="startAgain"'))}</div>`.text
  document.getElementById('startAgain')!.addEventListener('click', startAgain)
  addEventListener('online', startAgain)
  window.ZELU.releaseSplash()
}

/** When the script of the page does not arrive whole, nothing else is there that could tell. Runs in the head. */
export function watchPageScript(): void {
  const whenLost = (event: Event) => {
    const { target } = event
    const missing = target instanceof HTMLScriptElement && target.type === 'module'
    const half = event instanceof ErrorEvent && event.error instanceof SyntaxError
    if (!missing && !(half && !document.getElementById('app')?.hasChildNodes())) return
    if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', showLost)
    else showLost()
  }
  // Such an event does not bubble, so it is caught on its way down.
  addEventListener('error', whenLost, true)
}
