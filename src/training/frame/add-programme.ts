/*
 * Assembles the operations of one programme from the parts of the frame and installs them under
 * its key. Each part is a function that takes the programme and returns some of the operations.
 * The imports without names are there for what they do on loading, such as installing the
 * operations that strip citations.
 */
import type { ProgrammeRecord } from '../engine/programme-engine.ts'
import './citations.ts'
import { type Glue, installOwn } from './glue.ts'
import { levelGlue } from './levels/level-end.ts'
import './levels/past-level.ts'
import { recordsGlue } from './levels/records.ts'
import { testGlue } from './levels/test-wizard.ts'
import { mediaGlue } from './media/media-glue.ts'
import './media/beep.ts'
import './media/demo-clip.ts'
import { dayGlue } from './month/day.ts'
import { homeGlue } from './month/month-page.ts'
import { planGlue } from './month/plan-card.ts'
import { safetyGlue } from './month/safety.ts'
import { welcomeGlue } from './month/welcome.ts'
import { navigation } from './navigation.ts'
import { type Player, type Programme, register } from './programme.ts'
import { installEntry } from './record/entry.ts'
import { intakeGlue } from './record/intake-end.ts'
import { recordGlue } from './record/record.ts'
import { installStatus } from './record/status-line.ts'
import { playerGlue } from './session/player.ts'
import './session/rating-controls.ts'
import { formGlue } from './session/rating-form.ts'
import { stopGlue } from './session/stop.ts'
import { RUNTIMES } from './timers.ts'
import { WORDS } from './words.ts'

/**
 * Order counts where two parts return the same name: the later one replaces the earlier.
 */
const PARTS: readonly ((programme: Programme) => Partial<Glue>)[] = [
  recordGlue,
  intakeGlue,
  mediaGlue,
  welcomeGlue,
  safetyGlue,
  planGlue,
  homeGlue,
  dayGlue,
  playerGlue,
  formGlue,
  stopGlue,
  testGlue,
  levelGlue,
  recordsGlue,
]

/** Brings a programme to life: everything of the frame, under the programme's own names. */
export function addProgramme<P extends ProgrammeRecord, R extends Player>(
  description: Programme<P, R>,
): void {
  // The frame reads only what all records have, and hands back to a description nothing but its own records.
  const programme = description as unknown as Programme
  register(programme)
  // All parts run before anything here is installed, so a part must look up another's operation
  // when it is called, not while it is being built. With the key `tp`, `OpenDay` becomes
  // `tpOpenDay`.
  installOwn(programme, {
    RT: RUNTIMES[programme.key],
    ...WORDS,
    ...navigation(programme),
    ...Object.assign({}, ...PARTS.map(part => part(programme))),
  })
  installEntry(programme)
  installStatus(programme)
}
