// What needs every section of the main page to be there already.

import { titleStepWarnings } from '../body/screens/step-warning.ts'
import { ops } from '../frame/ops.ts'
import { wrapConfirm } from '../look/confirm-cards.ts'

wrapConfirm('tpExit', 'gyExit', 'cxExit', 'abExit', 'ftExit', 'confirmExitQuiz', 'zlLogout')
titleStepWarnings()

// The first answers of the engines take a phone longer than drawing the page or the report that shows them, so they
// are asked for while the person still looks at home.
if ('requestIdleCallback' in window) requestIdleCallback(() => ops.renderProfileView?.())
