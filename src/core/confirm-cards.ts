import { html } from '../lib/html.ts'
import { closeLayer, openLayer } from './layer.ts'
import { install, ops } from './ops.ts'
import { U2P_TEXT } from './page-texts.ts'

/**
 * Messages and yes/no questions in a card of the page's own. Browsers inside other apps may block the platform's
 * dialogs, which then answer no at once and leave an exit without effect.
 */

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

declare module './ops.ts' {
  interface Ops {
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
          <h3 id="u2ModalT">${title}</h3>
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

type Labels = Pick<ModalOptions, 'title' | 'yes' | 'no'>
const SESSION: Labels = { title: U2P_TEXT.exitT, yes: U2P_TEXT.exitBtn, no: U2P_TEXT.exitStay }
const TEST: Labels = { title: U2P_TEXT.ftExitT, yes: U2P_TEXT.ftExitBtn, no: U2P_TEXT.ftStay }

/** The operations that ask before they do anything else, and do nothing on no. */
const QUESTIONS = {
  tpExit: SESSION,
  gyExit: SESSION,
  cxExit: SESSION,
  abExit: SESSION,
  ftExit: TEST,
  confirmExitQuiz: TEST,
  zlLogout: { title: U2P_TEXT.notice, yes: U2P_TEXT.ok, no: U2P_TEXT.cancel },
} satisfies Record<string, Labels>

type Operation = (...args: unknown[]) => unknown

/** The page's own question; while another one stands in its place, somebody else is answering. */
const question = window.confirm
const wrapped = new WeakSet<Operation>()

/** Runs something while every question of the page is answered by `answer`. */
function answering<T>(answer: (text: string) => boolean, run: () => T): T {
  window.confirm = text => answer(String(text ?? ''))
  try {
    return run()
  } finally {
    window.confirm = question
  }
}

/** The operation first runs with the answer no; after a yes in the card it runs again with the answer yes. */
function asking(operation: Operation, labels: Labels): Operation {
  return (...args) => {
    if (window.confirm !== question) return operation(...args)
    let asked: string | null = null
    const result = answering(
      text => {
        asked = text
        return false
      },
      () => operation(...args),
    )
    if (asked === null) return result
    ops.u2Modal({
      ...labels,
      text: asked,
      onYes: () =>
        answering(
          () => true,
          () => operation(...args),
        ),
    })
  }
}

/** Puts the card around operations that ask a yes/no question; a page may lack some of them. */
export function wrapConfirm(...names: (keyof typeof QUESTIONS)[]): void {
  const table = ops as unknown as Record<string, Operation | undefined>
  for (const name of names) {
    const operation = table[name]
    if (typeof operation !== 'function' || wrapped.has(operation)) continue
    table[name] = asking(operation, QUESTIONS[name])
    wrapped.add(table[name])
  }
}
