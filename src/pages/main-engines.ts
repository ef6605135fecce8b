// The engines that rank sports and lead the training, and the figures that show it, published for the report, the console and the app shell.
import { SportFitEngine } from '../body/engine/sport-fit-engine.ts'
import { TalentEngine } from '../body/engine/talent-engine.ts'
import { CogSportFit } from '../cognitive/fit/engine/cog-sport-fit.ts'
import { FitnessEngine } from '../fitness/engine/fitness-engine.ts'
import { install } from '../frame/ops.ts'
import { PsychSportFit } from '../psych/engine/psych-sport-fit.ts'
import { TalentFit } from '../report/engine/pooled-ranking.ts'
import { TalentReport } from '../report/engine/report-builder.ts'
import { CoreEngine } from '../training/core/engine/core-engine.ts'
import { CorrectiveEngine } from '../training/corrective/engine/corrective-engine.ts'
import { CoreMotion } from '../training/figures/core-motion.ts'
import { CorrectiveMotion } from '../training/figures/corrective-motion.ts'
import { GymMotion } from '../training/figures/gym-motion.ts'
import { TPMotion } from '../training/figures/home-motion.ts'
import { GymEngine } from '../training/gym/engine/gym-engine.ts'
import { TPEngine } from '../training/home/engine/home-engine.ts'
import '../psych/person-of-page.ts'

const engines = {
  TalentReport,
  TalentFit,
  TalentEngine,
  SportFitEngine,
  CogSportFit,
  PsychSportFit,
  FitnessEngine,
  TPEngine,
  TP: TPEngine,
  TPMotion,
  GymEngine,
  GY: GymEngine,
  GymMotion,
  CorrectiveEngine,
  CX: CorrectiveEngine,
  CoreEngine,
  AB: CoreEngine,
  CoreMotion,
  CorrectiveMotion,
}

declare module '../frame/ops.ts' {
  interface Ops extends Partial<typeof engines> {}
}

install(engines)
Object.assign(window, engines)
