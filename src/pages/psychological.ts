// The page of the questionnaires.
import '../styles/base.css'
import { startCapture } from '../account/activity/capture.ts'
import { followPerson } from '../account/follow-person.ts'
import { ops } from '../frame/ops.ts'
import { PsychEngine } from '../psych/engine/psych-engine.ts'
import { PsychSportFit } from '../psych/engine/psych-sport-fit-worded.ts'
import '../psych/person-of-page.ts'
import '../psych/screens/home.ts'
import '../psych/screens/results.ts'
import { startPage } from '../psych/start.ts'
import '../support/centre/centre.ts'
import { startSubPage } from '../sub-page/start.ts'
import { RESEARCH } from '../sub-page/texts.ts'
import { remindOfWhatIsLeft } from '../support/reminders/after-section.ts'

followPerson({ leaves: !RESEARCH })
startSubPage({ PsychEngine, PsychSportFit }, () => ops.psyHome())
startPage()
startCapture()
remindOfWhatIsLeft('psy')
