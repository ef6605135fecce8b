import { closeLayer, openLayer } from '../../frame/draw/layer.ts'
import { install, ops } from '../../frame/ops.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'
import { html } from '../../lib/html.ts'

export interface ModalOptions {
  title: string
  text: string
  /** Label of the main button. */
  yes?: string
  /** Label of the text button; without it the card is a message, which stays until it is answered. */
  no?: string
  /** Runs after the card has closed on yes. */
  onYes?: () => void
}

declare module '../../frame/ops.ts' {
  interface Ops {
    /**
     * A message or a yes/no question in a card of the page's own. Browsers inside other apps may block the platform's
     * dialogs, which then answer no at once and leave an exit without effect.
     */
    u2Modal(options: ModalOptions): HTMLElement
  }
}

install({
  u2Modal({ title, text, yes = U2P_TEXT.ok, no, onYes }) {
    const open = document.getElementById('u2Modal')
    if (open) closeLayer(open)
    const layer = openLayer(html`
      <div id="u2Modal" class="u2-sheet-bg">
        <div class="u2-sheet p2-modal" role="alertdialog" aria-modal="true" aria-labelledby="u2ModalT" aria-describedby="u2ModalP">
          <h2 id="u2ModalT">${title}</h2>
          <p class="p2-p" id="u2ModalP">${text}</p>
          <button type="button" class="btn-primary p2-primary" id="u2ModalYes">${yes}</button>
          ${no && html`<button type="button" class="p2-link" id="u2ModalNo">${no}</button>`}
        </div>
      </div>`)
    layer.addEventListener('click', ({ target }) => {
      const { id } = target as Element
      const said = id === 'u2ModalYes'
      if (!said && id !== 'u2ModalNo' && !(target === layer && no)) return
      closeLayer(layer)
      if (said) onYes?.()
    })
    return layer
  },
})

window.alert = message => {
  ops.u2Modal({ title: U2P_TEXT.notice, text: String(message ?? '') })
}
