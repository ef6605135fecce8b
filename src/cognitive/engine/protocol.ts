import { COG_CORE_TESTS } from '../../person/sections/valid-cognitive-tests.ts'
import { CONFIG } from '../data/test-parameters.ts'

/** Version of the scoring. Norms hold only for results of the version that scored their sample. */
export const VERSION = '3.1.0'

/** The short touch battery as a whole. */
export const PROTOCOL_ID = 'tarnovel-cognitive-short-touch-v3.1'

export type TestId = keyof typeof CONFIG

/** Tests that are only played, as mind-training games. */
export const TRAINING: readonly TestId[] = ['C01', 'C03', 'C10', 'C13', 'C11', 'C09']
export const BATTERY: readonly TestId[] = [...COG_CORE_TESTS, ...TRAINING]

/** Ids also come out of stored sessions and norm files, which may hold names like "constructor". */
export const isTestId = (id: unknown): id is TestId => typeof id === 'string' && Object.hasOwn(CONFIG, id)

/**
 * The id under which runs of a test are comparable: all its parameters, written out. C08 carries a mark besides,
 * because its rule of moving on changed once while its parameters stayed.
 */
export const protocolId = (test: TestId): string =>
  `${PROTOCOL_ID}:${test}:${JSON.stringify(CONFIG[test])}${test === 'C08' ? ':advance-on-success' : ''}`
