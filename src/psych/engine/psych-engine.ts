import { normalCdf } from '../../lib/normal.ts'
import { mean, median, sd } from '../../lib/number.ts'
import { ATTENTION, OLDER_ITEMS } from '../data/older-items.ts'
import { ELITE_MENTAL, LIT } from '../data/older-literature.ts'
import { FLAG_TEXT, GROUPS, RESPONSE, RESPONSE_V1, SCALES } from '../data/older-scales.ts'
import { getLocalNorms, setNorms, standardize, standardizeAll } from './local-norms.ts'
import {
  AGE_BANDS,
  bandOf,
  estimateMinutes,
  FORMS,
  FULL_COUNT,
  formForAge,
  INSTRUMENT_ID,
  score,
  VERSION,
} from './older-questionnaire.ts'
import { alphas, buildNorms } from './research-statistics.ts'

/** The older questionnaire with its norms and research statistics. */
export const PsychEngine = {
  VERSION,
  INSTRUMENT_ID,
  RESPONSE,
  RESPONSE_V1,
  SCALES,
  GROUPS,
  ITEMS: OLDER_ITEMS,
  ITEM: Object.fromEntries([...OLDER_ITEMS, ATTENTION].map(item => [item.id, item])),
  ATTENTION,
  FORMS,
  FULL_COUNT,
  FLAG_TEXT,
  LIT,
  ELITE_MENTAL,
  AGE_BANDS,
  formForAge,
  score,
  estimateMinutes,
  bandOf,
  _stats: { mean, sd, median, normCdf: normalCdf },
  standardize,
  standardizeAll,
  setNorms,
  getLocalNorms,
  buildNorms,
  alphas,
}
