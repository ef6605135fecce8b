import './first-row.css'
import { ops } from '../frame/ops.ts'
import { html, type Markup, raw } from '../lib/html.ts'
import { homePicture, U2_HOME_PICS } from './home-media.ts'

/** Beside the centre the next-step card has little room: a larger picture takes the place of its own and of a line. */
function picture(): Markup {
  const clip = ops.u2HomeVideo('next')
  if (clip.text) return clip
  const { pic } = ops.ZeluNext.compute()
  const name = U2_HOME_PICS.next.find(file => file.endsWith(`-${pic}`))
  return (name && homePicture('next', name)) || ops.mascotSVG()
}

/** The next step beside the centre; either may be missing and leaves the row to the other. */
export function firstRow(): Markup | null {
  const next = ops.ZeluNext.card().text
  const centre = ops.ZeluCenter?.homeTile().text
  if (!next || !centre)
    return next || centre ? html`<div class="u2-row-one">${raw(next || centre || '')}</div>` : null
  const text = '<div class="zln-nt">'
  const card = next.replace(text, () => html`<div class="u2-pic">${picture()}</div>`.text + text)
  return html`<div class="u2-row-next">${raw(card)}${raw(centre)}</div>`
}
