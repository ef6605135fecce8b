import { html } from '../../lib/html.ts'
import { WELCOME } from './steps.ts'
import { closeTourLayer, openTourLayer } from './tour-layer.ts'
import { showPicture } from './tour-pictures.ts'
import { markSeen } from './tour-record.ts'

/** The slides that introduce the app. */

const frame = () => html`
  <div class="zt-wel" role="dialog" aria-modal="true" aria-label="معرفی زلو" aria-describedby="zt-slide">
    <div class="zt-column">
      <div class="zt-head">
        <img src="${window.ZELU.logo.onLight}" alt="${window.ZELU.name}">
        <button type="button" class="btn-ghost" value="skip">رد شدن</button>
      </div>
      <div class="zt-slide" id="zt-slide" aria-live="polite"></div>
      <div class="zt-dots" aria-hidden="true">${WELCOME.map(() => html`<i></i>`)}</div>
      <div class="zt-foot"></div>
    </div>
  </div>`

/** `done` hears whether the person goes on to the tour of the home screen. */
export function showWelcome(done?: (goOn: boolean) => void): void {
  const last = WELCOME.length - 1
  let at = 0

  const end = (goOn: boolean) => {
    markSeen('welcome')
    closeTourLayer()
    done?.(goOn)
  }
  const ways = {
    skip: () => end(false),
    next: () => (at < last ? show(at + 1) : end(true)),
    back: () => at > 0 && show(at - 1),
  }
  const layer = openTourLayer(frame(), {
    keys: { Escape: ways.skip, ArrowLeft: ways.next, ArrowRight: ways.back },
  })
  const find = (cls: string) => layer.querySelector<HTMLElement>(cls)!

  function show(i: number): void {
    at = i
    const { picture, title, text } = WELCOME[i]!
    find('.zt-slide').innerHTML = html`<div class="zt-circle"></div><h2>${title}</h2><p>${text}</p>`.text
    showPicture(find('.zt-circle'), picture)
    find('.zt-head button').classList.toggle('zt-gone', i === last)
    find('.zt-dots .on')?.classList.remove('on')
    find('.zt-dots').children[i]!.classList.add('on')
    find('.zt-foot').innerHTML = html`
      ${i > 0 && html`<button type="button" class="btn-secondary" value="back">قبلی</button>`}
      <button type="button" class="btn-primary" value="next">${i < last ? 'بعدی' : 'شروع راهنما'}</button>`.text
    find('.btn-primary').focus({ preventScroll: true })
  }

  layer.addEventListener('click', ({ target }) => {
    const { value } = target as HTMLButtonElement
    if (value) ways[value as keyof typeof ways]()
  })
  find('.zt-head img').addEventListener('error', ({ target }) => (target as Element).remove())
  show(0)
}
