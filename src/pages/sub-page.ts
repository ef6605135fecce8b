import '../styles/base.css'
import { returnAddress } from '../frame/return-address.ts'
import { html } from '../lib/html.ts'
import { startIntroClips, ZeluIntro } from '../look/clips/intro.ts'

Object.assign(window, { ZeluIntro })
startIntroClips()

/** First version of a page of its own: its name, and the way back to where the person came from. */
export function showSubPage(title: string): void {
  const from = returnAddress(new URLSearchParams(location.search).get('from'), 'whole')
  document.getElementById('app')!.innerHTML = html`
    <div class="screen center">
      <a class="back-btn" href="${from ?? './'}">‹ بازگشت</a>
      <h1>${title}</h1>
      <p class="subtitle">این بخش به‌زودی آماده می‌شود.</p>
    </div>`.text
}
