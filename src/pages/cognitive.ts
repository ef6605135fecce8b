// The page of the cognitive tests and the mind games. Its engines are there; its screens come later.
import { CogEngine } from '../cognitive/engine/cog-engine.ts'
import { CogSportFit } from '../cognitive/fit/engine/cog-sport-fit.ts'
import { MindTraining } from '../cognitive/games/engine/mind-training.ts'
import { showSubPage } from './sub-page.ts'

showSubPage('توانایی شناختی', { CogEngine, CogSportFit, MindTraining })
