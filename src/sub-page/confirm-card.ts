import { closeLayer, openLayer } from '../frame/draw/layer.ts'
import { type Child, html } from '../lib/html.ts'
import { U2S_TEXT } from './texts.ts'

/** Above tests and questionnaires, which cover the screen, whatever the style sheets say. */
const PLACE =
  'position:fixed;inset:0;z-index:2147483000;display:flex;align-items:flex-end;justify-content:center;background:rgba(10,30,45,.42)'

export const openQuestion = (): Element | null => document.querySelector('.u2s-modal-bg')

/** A card with a main button for yes and a text button for no; a tap beside it means no, too. */
function ask(question: { title: string; more?: Child; yes: string; no: string; onYes(): void }): void {
  const open = openQuestion()
  if (open) closeLayer(open)
  const layer = openLayer(html`
    <div class="u2s-modal-bg" role="dialog" aria-modal="true" aria-labelledby="u2sQuestion" style="${PLACE}">
      <div class="u2-sheet u2s-modal">
        <h2 id="u2sQuestion">${question.title}</h2>
        ${question.more}
        <button type="button" class="btn-primary" value="yes">${question.yes}</button>
        <button type="button" class="p2-link" value="no">${question.no}</button>
      </div>
    </div>`)
  layer.addEventListener('click', ({ target }) => {
    const { value } = target as HTMLButtonElement
    if (target !== layer && !value) return
    closeLayer(layer)
    if (value === 'yes') question.onYes()
  })
}

/** Asks yes or no in a card of the page's own: browsers inside other apps may block the platform's dialogs. */
export const u2sConfirm = (message: string, onYes: () => void, yes = 'تأیید', no = 'انصراف'): void =>
  ask({ title: message, yes, no, onYes })

/** Before a questionnaire is left: says that nothing is lost. `onSave` saves and leaves. */
export const askToSaveAndExit = (onSave: () => void): void =>
  ask({
    title: U2S_TEXT.saveT,
    more: html`<p class="u2s-card soft"><b>${U2S_TEXT.saveCard}</b> ${U2S_TEXT.saveS}</p>`,
    yes: U2S_TEXT.saveBtn,
    no: U2S_TEXT.stay,
    onYes: onSave,
  })
