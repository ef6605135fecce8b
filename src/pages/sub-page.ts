import '../styles/base.css'
import { act } from '../frame/actions.ts'
import { html } from '../lib/html.ts'
import { introCard, showPage } from '../sub-page/frame.ts'
import { startSubPage } from '../sub-page/start.ts'

/** First version of a page of its own: its name, and the way back to where the person came from. */
export function showSubPage(title: string, published: object = {}): void {
  const draw = () =>
    showPage('soon', {
      back: act('backToApp'),
      body: introCard(title, html`<p>این بخش به‌زودی آماده می‌شود.</p>`),
    })
  startSubPage(published, draw)
  draw()
}
