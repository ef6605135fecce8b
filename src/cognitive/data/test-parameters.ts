/**
 * The parameters of the twelve touch tests; times in milliseconds.
 *
 * Every value, the order of the keys and the names are written into the protocol ids. Any change gives a test a
 * new id, and runs and norms recorded under the old one no longer count.
 */
export const CONFIG = {
  C01: {
    name: 'زمان واکنش ساده',
    practice: 2,
    trials: 15, // that end in a stimulus; anticipations come on top
    isiMin: 800, // wait before the stimulus
    isiMax: 2000,
    timeout: 1500,
    lapseMs: 500, // a slower answer is a lapse
    minRt: 100,
  },
  C02: {
    name: 'واکنش انتخابی با پیش‌نشانه',
    practice: 6,
    nNoCue: 16,
    nValid: 24,
    nInvalid: 8,
    cueLead: 500, // from cue to target
    timeout: 2000,
    itiMin: 600,
    itiMax: 1000,
    minRt: 150,
  },
  C03: {
    name: 'Go / No-Go',
    practice: 4,
    nGo: 22,
    nNoGo: 8,
    stimMs: 500,
    window: 800, // every trial lasts this long
    itiMin: 400,
    itiMax: 700,
    maxNoGoRun: 2, // no-go trials in a row
  },
  C05: {
    name: 'فلنکر (توجه انتخابی)',
    practice: 4,
    trials: 24,
    fixMs: 400,
    timeout: 1800,
    iti: 300,
    minRt: 150,
    maxRt: 1800,
  },
  C08: {
    name: 'حافظه کاری فضایی (کُرسی)',
    onMs: 1000,
    gapMs: 1000,
    startLen: 3,
    maxLenFwd: 9,
    maxLenBwd: 9,
    trialsPerLen: 2, // the first correct attempt leads to the next length
    backward: false,
  },
  C09: {
    name: 'ردیابی چند شیء',
    practice: 1,
    trials: 7,
    nDots: 8,
    nTargets: 4,
    cueMs: 1200,
    moveMs: 3500,
    startSpeed: 0.3, // speeds in arena widths per second
    stepFactor: 1.25, // faster after a trial without a mistake, else slower
    minSpeed: 0.08,
    maxSpeed: 2,
  },
  C10: {
    name: 'هماهنگی چشم و انگشت',
    practice: 5,
    targets: 30,
    cols: 4,
    rows: 6,
    hitTolerance: 1.15, // target radii
  },
  C11: {
    name: 'جابه‌جایی تکلیف',
    practicePure: 3,
    practiceMixed: 4,
    pureEach: 0, // main trials per single rule
    mixed: 20,
    cueLead: 300, // from rule word to stimulus
    timeout: 3000,
    iti: 300,
    minRt: 200,
  },
  C13: {
    name: 'پیش‌بینی زمان رسیدن',
    practice: 3,
    perSpeed: 4, // main trials
    travelMs: { slow: 2000, med: 1400, fast: 900 },
    delayMin: 400,
    delayMax: 900,
    lateWindow: 700, // after the arrival
  },
  C14: {
    name: 'دنبال‌کردن مسیر',
    formsPerPart: 1, // one form each; the full test has five
    fullForms: 5,
    targets: 26,
    fieldW: 800, // lengths in units of the drawing field
    fieldH: 600,
    margin: 50,
    radius: 25,
    minDist: 52,
    seed: 20261013,
    practiceTargets: 6,
    colorBelowAge: 8, // younger people alternate by colour, not letters
  },
  C15: {
    name: 'دیوار زمان',
    seeds: [0, 0.1, 0.8, 0.4, 0.7, 0.2, 0.6], // travel time = (seed * 8 + 2) s
    fullScored: 18, // reference only, like fullSeeds
    fullSeeds: [0.3, 0.1, 0.8, 0, 0.4, 0.7, 0.9, 0.5, 0.2, 0.6, 0.8, 0.2, 0, 0.5, 0.6, 0.3, 0.7, 0.9, 0.4],
    practice: 1, // the first seeds are practice
    hideFrac: 0.66667, // share of the path before the wall
    greatAcc: 0.05, // relative error that still counts as exact
    maxFactor: 2.5, // response window in travel times
    feedbackMs: 1000,
  },
  C16: {
    name: 'دسته‌بندی کارت‌ها (برگ)',
    cards: 48,
    fullCards: 128, // reference only
    runLength: 10, // correct choices that complete a category
    criterion: 'cumulative', // a mistake does not reset the count
    timeLimitMs: 60000,
    maxCategories: 3,
    feedbackMs: 500,
    peExposure: 0.88, // share of the full test that follows the first category
  },
}
