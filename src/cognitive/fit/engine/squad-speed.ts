import { mean, round, sum } from '../../../lib/number.ts'
import { ES, FLEX, SQUAD_PS_TABLE, type Squad } from '../data/athlete-evidence.ts'

/**
 * The whole squad sample lies above the population, whatever the sport. So a squad only says how far its sport lies
 * from the others, and small squads say less (empirical Bayes).
 */

const POPULATION = { mean: 100, sd: 10 }
const squads = Object.entries(SQUAD_PS_TABLE) as [Squad, [mean: number, n: number]][]
const perSquad = (value: (mean: number, n: number) => number) =>
  Object.fromEntries(squads.map(([squad, [m, n]]) => [squad, value(m, n)])) as Record<Squad, number>

export const SQUAD_PS_FRAME = (() => {
  const means = squads.map(([, [m]]) => m)
  const grand = sum(squads.map(([, [m, n]]) => m * n)) / sum(squads.map(([, [, n]]) => n))
  const centre = mean(means)!
  const between = sum(means.map(m => ((m - centre) / POPULATION.sd) ** 2)) / (means.length - 1)
  const samplingError = mean(squads.map(([, [, n]]) => 1 / n))!
  const tau2 = Math.max(0, between - samplingError)
  const shrink = perSquad((_, n) => tau2 / (tau2 + 1 / n))
  return {
    grand,
    offset: (grand - POPULATION.mean) / POPULATION.sd,
    tau2,
    shrink,
    dev: Object.fromEntries(
      squads.map(([squad, [m]]) => [squad, (shrink[squad] * (m - grand)) / POPULATION.sd]),
    ) as Record<Squad, number>,
  }
})()

/** What athletes of any sport are given, and what this sport has more or less. */
export const squadPsTarget = (squad: Squad): number => round(ES.ps + SQUAD_PS_FRAME.dev[squad], 3)

export const ELITE = {
  ps_basketball: squadPsTarget('basketball'),
  ps_volleyball: squadPsTarget('volleyball'),
  ps_tabletennis: squadPsTarget('tabletennis'),
  ps_artistic: squadPsTarget('artistic'),
  ps_rhythmic: squadPsTarget('rhythmic'),
  ps_trampoline: squadPsTarget('trampoline'),
  ...FLEX,
}
