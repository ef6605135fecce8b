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

/** Loads the page anew, but only when somebody answers: the browser's own error page would help nobody. */
export async function startAgain(): Promise<void> {
  try {
    const { ok } = await fetch(location.href, { method: 'HEAD', cache: 'no-store' })
    if (ok) location.reload()
  } catch {}
}

function showLost(): void {
  const app = document.getElementById('app')!
  app.innerHTML = html`<div class="screen center">${connectionLost(raw('id="startAgain"'))}</div>`.text
  document.getElementById('startAgain')!.addEventListener('click', startAgain)
  addEventListener('online', startAgain)
  window.ZELU.releaseSplash()
}

/** When the script of the page does not arrive, nothing else is there that could tell. Runs in the head. */
export function watchPageScript(): void {
  const whenLost = ({ target }: Event) => {
    if (!(target instanceof HTMLScriptElement) || target.type !== 'module') return
    if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', showLost)
    else showLost()
  }
  // Such an event does not bubble, so it is caught on its way down.
  addEventListener('error', whenLost, true)
}
