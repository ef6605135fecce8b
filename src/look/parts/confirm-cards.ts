import { ops } from '../../frame/ops.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'
import type { ModalOptions } from './modal.ts'

/** Lets operations that ask the platform's yes/no question ask it in a card of the page's own. */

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

/** What a question says beyond the heading of its card. */
const withoutTitle = (asked: string, title: string) =>
  asked.startsWith(title) ? asked.slice(title.length).trim() : asked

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
      text: withoutTitle(asked, labels.title),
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
