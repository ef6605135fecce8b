import { ops, wrap } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'

/** The message of a step of the body assessment becomes a red card with a title when it warns. */

function titleWarning(): void {
  const box = document.getElementById('taMsg')
  if (state.screen !== 'ta-step' || !box) return
  const { classList } = box
  const kind = classList.contains('warn') || classList.contains('err')
  const warns = kind && classList.contains('show') && box.textContent.trim() !== ''
  classList.toggle('p2-warncard', warns)
  const title = U2P_TEXT.warnTitles[ops.taSteps()[state.taIndex] ?? '']
  if (!warns) return
  if (title && !box.querySelector('.p2-warn-t')) {
    const line = document.createElement('b')
    line.className = 'p2-warn-t'
    line.textContent = title
    box.prepend(line)
  }
  // Who is told to take another photo has the buttons for it in view.
  document.getElementById('taPhotoBox')?.scrollIntoView()
}

/** Lets every message of the step be followed by its title. */
export function titleStepWarnings(): void {
  wrap('taRefresh', refresh => () => {
    refresh()
    titleWarning()
  })
  wrap('taShowMsg', show => (kind, text) => {
    show(kind, text)
    titleWarning()
  })
}
