import type { SectionKey } from '../../frame/sections.ts'
import { isNum } from '../../lib/number.ts'
import type { FitDriver, FitRow, ModuleRow, ReportModule } from '../../scoring/types.ts'

/** The ranking of the body, cognitive or psychological engine as a section of the report. */
export function fitModule(
  name: SectionKey,
  fit: { all?: readonly FitRow[] | null } | null | undefined,
  labelOf?: (driver: Partial<FitDriver>) => string,
): ReportModule | null {
  if (!fit?.all) return null
  const all: ModuleRow[] = []
  for (const { id, name, pct, fitZ, evidence, confidence, assessable, drivers } of fit.all) {
    if (assessable === false || !isNum(pct)) continue
    const reasons = drivers.map(driver => ({
      key: driver.sig ?? '',
      // Brings a likelihood ratio to the size of the interest section's points.
      contrib: 10 * (driver.contrib ?? 0),
      label: labelOf ? labelOf(driver) : driver.name || driver.sig || '',
    }))
    reasons.sort((a, b) => b.contrib - a.contrib)
    all.push({ id, name, pct, fitZ, evidence, confidence, drivers: reasons })
  }
  return { module: name, all, assessableCount: all.length }
}

/** A sport as the fitness engine rates it. */
export interface FitnessRow<Driver extends { comp: string; contrib: number }> {
  id: string
  name: string
  pct: number | null
  fitZ?: number
  evidence?: number | string
  /** Enough of what the sport demands was measured. */
  listed: boolean
  drivers: readonly Driver[]
}

export function fitnessModule<Driver extends { comp: string; contrib: number }>(
  fit: { ranked?: readonly FitnessRow<Driver>[] | null } | null | undefined,
  labelOf?: (driver: Driver) => string,
): ReportModule | null {
  if (!fit?.ranked) return null
  const all: ModuleRow[] = []
  for (const { id, name, pct, fitZ, evidence, listed, drivers } of fit.ranked) {
    if (!listed || !isNum(pct)) continue
    const reasons = drivers.map(driver => ({
      key: driver.comp,
      contrib: driver.contrib,
      label: labelOf ? labelOf(driver) : driver.comp,
    }))
    all.push({ id, name, pct, fitZ, evidence, drivers: reasons })
  }
  return { module: 'fit', all, assessableCount: all.length }
}
