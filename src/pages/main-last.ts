// What needs every section of the main page to be there already.

import { titleStepWarnings } from '../body/screens/step-warning.ts'
import { wrapConfirm } from '../look/confirm-cards.ts'

wrapConfirm('tpExit', 'gyExit', 'cxExit', 'abExit', 'ftExit', 'confirmExitQuiz', 'zlLogout')
titleStepWarnings()
