/*
 * Builds the brand markup for page headers from `window.ZELU`, read anew on each call; the name is
 * printed beside the picture only while `logoHasText` is false.
 */
import './shell.css'
import { install } from '../../frame/ops.ts'
import { html, type Markup } from '../../lib/html.ts'
import { optionalPicture } from '../pictures.ts'

declare module '../../frame/ops.ts' {
  interface Ops {
    /** Logo and name; without the picture the name stands alone. */
    u2BrandLockup(): Markup
  }
}

install({
  u2BrandLockup() {
    const { logo, logoHasText, name } = window.ZELU
    return html`<span class="zl-lockup">${optionalPicture(logo.onLight, 'zl-logo', name)}${
      logoHasText ? '' : html`<span class="zl-lockup-name">${name}</span>`
    }</span>`
  },
})
