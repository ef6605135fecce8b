// The engines that rank sports, published for the report, the console and the app shell.
import { SportFitEngine } from '../body/engine/sport-fit-engine.ts'
import { TalentEngine } from '../body/engine/talent-engine.ts'
import { install } from '../core/ops.ts'
import { TalentFit } from '../fit/pooled.ts'
import { TalentReport } from '../fit/report-builder.ts'
import { FitnessEngine } from '../fitness/engine/fitness-engine.ts'

const engines = { TalentReport, TalentFit, TalentEngine, SportFitEngine, FitnessEngine }

declare module '../core/ops.ts' {
  interface Ops extends Partial<typeof engines> {}
}

install(engines)
Object.assign(window, engines)
