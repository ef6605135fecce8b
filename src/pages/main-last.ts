// What needs every section of the main page to be there already.

import { titleStepWarnings } from '../body/screens/step-warning.ts'
import { locked } from '../frame/draw/router.ts'
import { rehearse } from '../frame/draw/second-frame.ts'
import { ops } from '../frame/ops.ts'
import { html } from '../lib/html.ts'
import { wrapConfirm } from '../look/parts/confirm-cards.ts'
import { planAhead } from '../training/frame/month/plan-card.ts'
import { PROGRAMME_KEYS, programmeOf } from '../training/frame/programme.ts'

wrapConfirm('tpExit', 'gyExit', 'cxExit', 'abExit', 'ftExit', 'confirmExitQuiz', 'zlLogout')
titleStepWarnings()
ops.resultsInPlace!()

/**
 * What takes a phone longer the first time than drawing the screen that needs it. It happens bit by bit while the
 * person still looks at home.
 */
const AHEAD = [
  () => rehearse(ops.renderProfileView!()),
  () => rehearse(ops.u2TalentHub!()),
  () => rehearse(ops.renderReport!()),
  () => rehearse(ops.ftRenderResult!()),
  // The months show signs that the browser has to look for in all fonts of the phone.
  () => rehearse(html`🔒 📏 🏋️`),
  () => document.fonts.load('1rem "Persian digits"', '0').catch(() => {}),
  ...PROGRAMME_KEYS.map(key => () => planAhead(programmeOf(key))),
]

function goAhead(): void {
  // Typing on the login card stays quick.
  if (locked()) return void setTimeout(() => requestIdleCallback(goAhead), 1000)
  try {
    AHEAD.shift()?.()
  } catch {} // the screen itself tells what is wrong
  if (AHEAD.length) requestIdleCallback(goAhead)
}
if ('requestIdleCallback' in window) requestIdleCallback(goAhead)
