// The page of the questionnaires. Its engines are there; its screens come later.

import { PsychEngine } from '../psych/engine/psych-engine.ts'
import { PsychSportFit } from '../psych/engine/psych-sport-fit-worded.ts'
import '../psych/person-of-page.ts'
import { showSubPage } from './sub-page.ts'

showSubPage('روان‌سنجی', { PsychEngine, PsychSportFit })
