import { SportFitEngine } from '../body/engine/sport-fit-engine.ts'
import type { ComponentDriver } from '../fitness/engine/sport-fit.ts'
import type { FitDriver } from '../scoring/types.ts'

/** Why a sport fits, in a few words for each reason that a section's engine gives. */

type Driver = Partial<FitDriver>

const BODY_LABELS: Readonly<Record<string, string | undefined>> = SportFitEngine.SIGNAL_LABELS

export function rpBodyLabel({ sig = '', z = 0, spread, contrib = 0 }: Driver): string {
  const label = BODY_LABELS[sig] ?? sig
  // Where the athletes differ less than other people, being near to them counts, not being above the mean.
  if ((spread || 1) < 1)
    return `${label}${contrib >= 0 ? ' نزدیک به ورزشکاران این رشته' : ' دور از نیمرخ ورزشکاران این رشته'}`
  return `${label}${z >= 0 ? ' بالاتر از میانگین' : ' پایین‌تر از میانگین'}`
}

export const rpCogLabel = ({ name, sig, z = 0 }: Driver): string =>
  `${name || sig}${z >= 0 ? ' بالاتر از همسالان' : ' پایین‌تر از همسالان'}`

export const rpPsyLabel = ({ name, sig, z = 0 }: Driver): string =>
  `${name || sig}${z >= 0 ? ' بالا' : ' پایین'}`

export function rpFitLabel({ name, comp, z = 0 }: Pick<ComponentDriver, 'name' | 'comp' | 'z'>): string {
  const standing = z > 0 ? ' بالاتر از مرجع سنی' : z < 0 ? ' پایین‌تر از مرجع سنی' : ' نزدیک به میانه مرجع سنی'
  return `${name || comp}${standing}`
}
