// What needs every section of the main page to be there already.
import { wrapConfirm } from '../core/confirm-cards.ts'
import { titleStepWarnings } from '../core/step-warning.ts'

wrapConfirm('tpExit', 'gyExit', 'cxExit', 'abExit', 'ftExit', 'confirmExitQuiz', 'zlLogout')
titleStepWarnings()
