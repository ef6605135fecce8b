import { normalCdf } from '../../lib/normal.ts'
import { mulberry32 } from '../../lib/random.ts'
import { COG_CORE_TESTS } from '../../person/sections/valid-cognitive-tests.ts'
import { DOMAINS } from '../data/domains.ts'
import { FLAG_TEXT } from '../data/flag-text.ts'
import { CONFIG } from '../data/test-parameters.ts'
import { BCST_KEYS, bcstDeck, bcstMatch, bcstRules } from './card-sort.ts'
import { motThreshold } from './game-tests.ts'
import { NORMS, setNorms, standardize, summarize } from './local-norms.ts'
import { BATTERY, PROTOCOL_ID, protocolId, TRAINING, VERSION } from './protocol.ts'
import { score } from './score.ts'
import { dprimeLoglinear, geomean, invNorm, mean, median, quantile, sd } from './statistics.ts'
import { tmtForms } from './trail-forms.ts'

const awaitingNorms = {
  status: 'none',
  reason: 'protocol_validation',
  text: 'مقایسه با همسالان نیازمند داده هنجاری معتبر برای این نسخه و شرایط اجراست.',
}

/**
 * All that the cognitive tests are apart from the screen: their parameters, their material, their scoring and the
 * comparison with reviewed norms. The test runs, the results, the games and the norm builder share it.
 */
export const CogEngine = {
  VERSION,
  PROTOCOL_ID,
  protocolId,
  CONFIG,
  BATTERY,
  CORE: COG_CORE_TESTS,
  TRAINING,
  DOMAINS,
  NORMS,
  FLAG_TEXT: FLAG_TEXT as Readonly<Record<string, string>>,
  tmtForms,
  bcstRules,
  bcstDeck,
  bcstMatch,
  BCST_KEYS,
  mulberry32,
  score,
  summarize,
  standardize,
  setNorms,
  /** Published norms do not hold for these touch tests, so there are none. */
  LIT_NORMS: {},
  NORM_STATUS: Object.fromEntries(BATTERY.map(test => [test, awaitingNorms])),
  _stats: { mean, sd, median, quantile, geomean, invNorm, normCdf: normalCdf, dprimeLoglinear, motThreshold },
}
