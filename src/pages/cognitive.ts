// The page of the cognitive tests and the mind games.
import '../styles/base.css'
import { startCapture } from '../account/activity/capture.ts'
import { followPerson } from '../account/follow-person.ts'
import { CogEngine } from '../cognitive/engine/cog-engine.ts'
import { CogSportFit } from '../cognitive/fit/engine/cog-sport-fit.ts'
import { MindTraining } from '../cognitive/games/engine/mind-training.ts'
import '../cognitive/screens/home.ts'
import '../cognitive/screens/results.ts'
import '../cognitive/screens/training-home.ts'
import '../cognitive/screens/training-result.ts'
import { drawHome, startPage } from '../cognitive/start.ts'
import '../support/centre/centre.ts'
import { startSubPage } from '../sub-page/start.ts'
import { RESEARCH } from '../sub-page/texts.ts'
import { remindOfWhatIsLeft } from '../support/reminders/after-section.ts'

followPerson({ leaves: !RESEARCH })
startSubPage({ CogEngine, CogSportFit, MindTraining }, drawHome)
startPage()
startCapture()
remindOfWhatIsLeft('cog')
