/**
 * What each of the ten levels of a game changes in the parameters of the test, and what a run must reach.
 * Milliseconds; shares from 0 to 1; null = no limit.
 */

/** How often a level must be passed before the next one opens. */
export const MASTERY = { required: 1, consecutive: false }

/**
 * Numbers the rows of one game by their position, so the order of a table is part of its meaning:
 * the fourth C13 row has index 3 and becomes level 4, and a row put in between renumbers all after
 * it. Each call infers its own row type, which lets the rest of the program derive the exact cfg
 * and pass fields of a game from its table; a limit that is null in some rows and a number in
 * others has to be checked for null by its reader. All rows share the one MASTERY object rather
 * than copies, so changing it at run time would change every level.
 */
const levels = <Rules>(rows: Rules[]) =>
  rows.map((rules, i) => ({ level: i + 1, ...rules, mastery: MASTERY }))

// biome-ignore format: table
export const LEVELS = {
  /** Simple reaction: wait before the dot, and how many answers must beat the deadline. */
  C01: levels([
    { cfg: { trials: 15, isiMin: 800, isiMax: 2000 }, pass: { deadlineMs: 500, minShare: 0.8, maxAnticipations: 1 } },
    { cfg: { trials: 15, isiMin: 800, isiMax: 2200 }, pass: { deadlineMs: 440, minShare: 0.8, maxAnticipations: 1 } },
    { cfg: { trials: 18, isiMin: 700, isiMax: 2400 }, pass: { deadlineMs: 400, minShare: 0.8, maxAnticipations: 1 } },
    { cfg: { trials: 18, isiMin: 700, isiMax: 2600 }, pass: { deadlineMs: 370, minShare: 0.85, maxAnticipations: 1 } },
    { cfg: { trials: 20, isiMin: 600, isiMax: 2800 }, pass: { deadlineMs: 345, minShare: 0.85, maxAnticipations: 1 } },
    { cfg: { trials: 20, isiMin: 600, isiMax: 3000 }, pass: { deadlineMs: 325, minShare: 0.85, maxAnticipations: 1 } },
    { cfg: { trials: 20, isiMin: 500, isiMax: 3200 }, pass: { deadlineMs: 310, minShare: 0.9, maxAnticipations: 0 } },
    { cfg: { trials: 24, isiMin: 500, isiMax: 3400 }, pass: { deadlineMs: 295, minShare: 0.9, maxAnticipations: 0 } },
    { cfg: { trials: 24, isiMin: 500, isiMax: 3600 }, pass: { deadlineMs: 280, minShare: 0.9, maxAnticipations: 0 } },
    { cfg: { trials: 24, isiMin: 450, isiMax: 3800 }, pass: { deadlineMs: 265, minShare: 0.9, maxAnticipations: 0 } },
  ]),
  /** Go / no-go: from level 3 on the answers must be fast, too. */
  C03: levels([
    { cfg: { nGo: 20, nNoGo: 10, stimMs: 600, window: 1000 }, pass: { minHit: 0.85, maxFA: 0.3, maxGoMedianMs: null } },
    { cfg: { nGo: 24, nNoGo: 10, stimMs: 550, window: 900 }, pass: { minHit: 0.88, maxFA: 0.25, maxGoMedianMs: null } },
    { cfg: { nGo: 26, nNoGo: 9, stimMs: 500, window: 800 }, pass: { minHit: 0.9, maxFA: 0.23, maxGoMedianMs: 520 } },
    { cfg: { nGo: 30, nNoGo: 9, stimMs: 450, window: 700 }, pass: { minHit: 0.9, maxFA: 0.23, maxGoMedianMs: 480 } },
    { cfg: { nGo: 34, nNoGo: 8, stimMs: 400, window: 650 }, pass: { minHit: 0.92, maxFA: 0.125, maxGoMedianMs: 450 } },
    { cfg: { nGo: 38, nNoGo: 8, stimMs: 360, window: 600 }, pass: { minHit: 0.93, maxFA: 0.125, maxGoMedianMs: 420 } },
    { cfg: { nGo: 42, nNoGo: 8, stimMs: 330, window: 550 }, pass: { minHit: 0.94, maxFA: 0.125, maxGoMedianMs: 400 } },
    { cfg: { nGo: 46, nNoGo: 8, stimMs: 300, window: 500 }, pass: { minHit: 0.95, maxFA: 0.125, maxGoMedianMs: 380 } },
    { cfg: { nGo: 50, nNoGo: 8, stimMs: 280, window: 460 }, pass: { minHit: 0.95, maxFA: 0.125, maxGoMedianMs: 360 } },
    { cfg: { nGo: 54, nNoGo: 8, stimMs: 260, window: 420 }, pass: { minHit: 0.96, maxFA: 0.125, maxGoMedianMs: 340 } },
  ]),
  /** Aimed tapping: a finer grid has smaller targets. */
  C10: levels([
    { cfg: { targets: 15, cols: 3, rows: 4 }, pass: { maxMedianIntervalMs: 900, maxErrors: 3 } },
    { cfg: { targets: 20, cols: 4, rows: 5 }, pass: { maxMedianIntervalMs: 800, maxErrors: 3 } },
    { cfg: { targets: 25, cols: 4, rows: 6 }, pass: { maxMedianIntervalMs: 720, maxErrors: 3 } },
    { cfg: { targets: 30, cols: 4, rows: 6 }, pass: { maxMedianIntervalMs: 660, maxErrors: 2 } },
    { cfg: { targets: 30, cols: 5, rows: 7 }, pass: { maxMedianIntervalMs: 610, maxErrors: 2 } },
    { cfg: { targets: 35, cols: 5, rows: 7 }, pass: { maxMedianIntervalMs: 570, maxErrors: 2 } },
    { cfg: { targets: 40, cols: 5, rows: 8 }, pass: { maxMedianIntervalMs: 530, maxErrors: 1 } },
    { cfg: { targets: 40, cols: 6, rows: 9 }, pass: { maxMedianIntervalMs: 500, maxErrors: 1 } },
    { cfg: { targets: 45, cols: 6, rows: 9 }, pass: { maxMedianIntervalMs: 470, maxErrors: 1 } },
    { cfg: { targets: 50, cols: 6, rows: 10 }, pass: { maxMedianIntervalMs: 440, maxErrors: 0 } },
  ]),
  /** Arrival timing; `travelJitter` is the largest relative change of a travel time. */
  C13: levels([
    { cfg: { travelMs: { slow: 2400, med: 1800, fast: 1200 }, perSpeed: 4, travelJitter: 0 }, pass: { maxAEms: 150, maxMisses: 1 } },
    { cfg: { travelMs: { slow: 2200, med: 1600, fast: 1100 }, perSpeed: 4, travelJitter: 0 }, pass: { maxAEms: 130, maxMisses: 1 } },
    { cfg: { travelMs: { slow: 2000, med: 1400, fast: 900 }, perSpeed: 4, travelJitter: 0 }, pass: { maxAEms: 115, maxMisses: 1 } },
    { cfg: { travelMs: { slow: 1800, med: 1200, fast: 800 }, perSpeed: 4, travelJitter: 0.1 }, pass: { maxAEms: 100, maxMisses: 1 } },
    { cfg: { travelMs: { slow: 1600, med: 1100, fast: 700 }, perSpeed: 5, travelJitter: 0.1 }, pass: { maxAEms: 88, maxMisses: 1 } },
    { cfg: { travelMs: { slow: 1400, med: 1000, fast: 650 }, perSpeed: 5, travelJitter: 0.12 }, pass: { maxAEms: 78, maxMisses: 1 } },
    { cfg: { travelMs: { slow: 1200, med: 900, fast: 600 }, perSpeed: 5, travelJitter: 0.12 }, pass: { maxAEms: 68, maxMisses: 0 } },
    { cfg: { travelMs: { slow: 1100, med: 800, fast: 550 }, perSpeed: 6, travelJitter: 0.15 }, pass: { maxAEms: 60, maxMisses: 0 } },
    { cfg: { travelMs: { slow: 1000, med: 700, fast: 500 }, perSpeed: 6, travelJitter: 0.15 }, pass: { maxAEms: 52, maxMisses: 0 } },
    { cfg: { travelMs: { slow: 900, med: 650, fast: 450 }, perSpeed: 6, travelJitter: 0.15 }, pass: { maxAEms: 45, maxMisses: 0 } },
  ]),
  /** Task switching: from level 3 on the answers must be fast, too. */
  C11: levels([
    { cfg: { mixed: 16, cueLead: 800, timeout: 4000 }, pass: { minAccuracy: 0.8, maxMedianRtMs: null } },
    { cfg: { mixed: 20, cueLead: 700, timeout: 3000 }, pass: { minAccuracy: 0.83, maxMedianRtMs: null } },
    { cfg: { mixed: 20, cueLead: 600, timeout: 2500 }, pass: { minAccuracy: 0.85, maxMedianRtMs: 1400 } },
    { cfg: { mixed: 24, cueLead: 500, timeout: 2000 }, pass: { minAccuracy: 0.87, maxMedianRtMs: 1200 } },
    { cfg: { mixed: 24, cueLead: 400, timeout: 1700 }, pass: { minAccuracy: 0.88, maxMedianRtMs: 1050 } },
    { cfg: { mixed: 28, cueLead: 300, timeout: 1500 }, pass: { minAccuracy: 0.9, maxMedianRtMs: 950 } },
    { cfg: { mixed: 28, cueLead: 200, timeout: 1300 }, pass: { minAccuracy: 0.91, maxMedianRtMs: 880 } },
    { cfg: { mixed: 32, cueLead: 150, timeout: 1150 }, pass: { minAccuracy: 0.92, maxMedianRtMs: 820 } },
    { cfg: { mixed: 32, cueLead: 100, timeout: 1050 }, pass: { minAccuracy: 0.94, maxMedianRtMs: 760 } },
    { cfg: { mixed: 36, cueLead: 50, timeout: 950 }, pass: { minAccuracy: 0.95, maxMedianRtMs: 700 } },
  ]),
  /** Object tracking; with step factor 1 the speed stays the same throughout a level. */
  C09: levels([
    { cfg: { nDots: 6, nTargets: 2, moveMs: 3000, startSpeed: 0.15, trials: 6, stepFactor: 1 }, pass: { minAllCorrect: 5 } },
    { cfg: { nDots: 8, nTargets: 2, moveMs: 3500, startSpeed: 0.22, trials: 6, stepFactor: 1 }, pass: { minAllCorrect: 5 } },
    { cfg: { nDots: 8, nTargets: 3, moveMs: 3500, startSpeed: 0.22, trials: 6, stepFactor: 1 }, pass: { minAllCorrect: 5 } },
    { cfg: { nDots: 8, nTargets: 3, moveMs: 4000, startSpeed: 0.3, trials: 6, stepFactor: 1 }, pass: { minAllCorrect: 5 } },
    { cfg: { nDots: 10, nTargets: 3, moveMs: 4500, startSpeed: 0.34, trials: 7, stepFactor: 1 }, pass: { minAllCorrect: 6 } },
    { cfg: { nDots: 10, nTargets: 4, moveMs: 4500, startSpeed: 0.34, trials: 7, stepFactor: 1 }, pass: { minAllCorrect: 6 } },
    { cfg: { nDots: 10, nTargets: 4, moveMs: 5000, startSpeed: 0.42, trials: 8, stepFactor: 1 }, pass: { minAllCorrect: 7 } },
    { cfg: { nDots: 12, nTargets: 4, moveMs: 5500, startSpeed: 0.48, trials: 8, stepFactor: 1 }, pass: { minAllCorrect: 7 } },
    { cfg: { nDots: 12, nTargets: 5, moveMs: 6000, startSpeed: 0.5, trials: 8, stepFactor: 1 }, pass: { minAllCorrect: 7 } },
    { cfg: { nDots: 12, nTargets: 5, moveMs: 6500, startSpeed: 0.58, trials: 8, stepFactor: 1 }, pass: { minAllCorrect: 8 } },
  ]),
}
