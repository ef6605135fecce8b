import { expect, test } from 'vitest'
import { NORMS, setNorms, standardize, summarize } from './local-norms.ts'
import { protocolId, type TestId } from './protocol.ts'
import { sampleRun } from './sample-runs.fixture.ts'
import { score } from './score.ts'

const DEVICE = 'touch:390x844:3'
const girl = { ageYears: 9.99, sex: 'F', deviceClass: DEVICE }
const resultOf = (id: TestId) => score(id, sampleRun(id).trials, sampleRun(id).meta)

const band = (more: object = {}) => ({
  ageMin: 8,
  ageMax: 10,
  sex: 'F',
  deviceClass: DEVICE,
  values: [1, 2],
  ...more,
})
function norm(id: TestId, more: object = {}) {
  const { key, better } = resultOf(id).primary
  const review = { approved: true, reference: 'R1', population: 'P', validationReport: 'V' }
  const fixed = { model: 'empirical', protocol_id: protocolId(id), scoring_version: '3.1.0' }
  return { ...fixed, metric: key, better, review, bands: [band()], ...more }
}
const bundle = (norms: unknown, more: object = {}) => ({
  format: 'tarnovel-cog-norms',
  version: 2,
  status: 'reviewed',
  norms,
  ...more,
})

test.each([
  ['nothing', null],
  ['a list', []],
  ['a candidate', bundle({ C05: norm('C05') }, { status: 'candidate' })],
  ['another version', bundle({ C05: norm('C05') }, { version: '2' })],
  ['another format', bundle({ C05: norm('C05') }, { format: 'norms' })],
  ['no norms', bundle(undefined)],
])('%s puts no norm in force and takes the earlier ones out', (_, refused) => {
  expect(setNorms(bundle({ C05: norm('C05') }))).toBe(1)
  expect(setNorms(refused)).toBe(0)
  expect(NORMS).toEqual({})
})

// biome-ignore format: table
const ENTRIES: [what: string, entry: unknown][] = [
  ['no entry', null],
  ['a fitted model', norm('C05', { model: 'bcn' })],
  ['an older scoring', norm('C05', { scoring_version: '3.0.0' })],
  ['another protocol', norm('C05', { protocol_id: protocolId('C08') })],
  ['no approval', norm('C05', { review: { approved: 'yes', reference: 'R', population: 'P', validationReport: 'V' } })],
  ['no report', norm('C05', { review: { approved: true, reference: 'R', population: 'P', validationReport: '' } })],
  ['no metric', norm('C05', { metric: '' })],
  ['no direction', norm('C05', { better: 'up' })],
  ['no bands', norm('C05', { bands: [] })],
  ['a band with one value', norm('C05', { bands: [band(), band({ ageMin: 10, ageMax: 12, values: [1] })] })],
  ['a band with a text', norm('C05', { bands: [band({ values: [1, '2'] })] })],
  ['a band without ages', norm('C05', { bands: [band({ ageMax: 8 })] })],
  ['a band without device', norm('C05', { bands: [band({ deviceClass: '' })] })],
  ['a band of no sex', norm('C05', { bands: [band({ sex: 'boy' })] })],
]
test.each(ENTRIES)('%s is left out, the other tests load', (_, entry) => {
  expect(setNorms(bundle({ C05: entry, C08: norm('C08') }))).toBe(1)
  expect(Object.keys(NORMS)).toEqual(['C08'])
})

test('names that are no tests, and object tracking, are never loaded', () => {
  const text = JSON.stringify({ constructor: norm('C05'), C04: norm('C05'), C09: norm('C09') })
  expect(setNorms(bundle(JSON.parse(text.replace('C04', '__proto__'))))).toBe(0)
  for (const id of ['constructor', '__proto__', 'C04'])
    expect(standardize(id, resultOf('C05'), girl)).toBeNull()
})

test('the norms in force are a copy', () => {
  const entry = norm('C08')
  setNorms(bundle({ C08: entry }))
  entry.bands[0]!.values.push(3)
  expect(NORMS.C08!.bands[0]!.values).toEqual([1, 2])
})

// The span of the sample run is 4 (higher is better), its interference 60 ms (lower is better).
// biome-ignore format: table
const PLACES: [what: string, TestId, bands: object[], person: object, percentile: number | null, z?: number | null][] = [
  ['ties count half', 'C08', [band({ values: [3, 4, 4, 5] })], {}, 50, 0],
  ['lower is better', 'C05', [band({ values: [50, 70, 80, 90] })], {}, 75, 0.67449],
  ['better than all', 'C05', [band({ values: [61, 62] })], {}, 100, null],
  ['both sexes in one band', 'C08', [band({ sex: 'X', values: [1, 9] })], {}, 50, 0],
  ['age 10 is past the band', 'C08', [band()], { ageYears: 10 }, null],
  ['another device', 'C08', [band()], { deviceClass: 'pointer:1280x720:1' }, null],
  ['the other sex', 'C08', [band()], { sex: 'M' }, null],
  ['no sex', 'C08', [band({ sex: 'X' })], { sex: null }, null],
  ['no age', 'C08', [band()], { ageYears: null }, null],
  ['two bands at once', 'C08', [band(), band({ sex: 'X' })], {}, null],
]
test.each(PLACES)('place among peers: %s', (_, id, bands, person, percentile, z) => {
  setNorms(bundle({ [id]: norm(id, { bands }) }))
  const place = standardize(id, resultOf(id), { ...girl, ...person })
  if (percentile === null) return expect(place).toBeNull()
  expect(place).toMatchObject({ percentile, score: percentile, ref: 'R1', source: 'reviewed_local' })
  if (z === null) expect(place!.z).toBeNull()
  else expect(place!.z).toBeCloseTo(z!, 5)
})

test('only sound results of this engine and of the same metric are compared', () => {
  setNorms(bundle({ C08: norm('C08') }))
  const result = resultOf('C08')
  expect(standardize('C08', result, girl)).not.toBeNull()
  const others = [
    null,
    {} as typeof result,
    { ...result, engine: '3.0.0' },
    { ...result, quality: { ...result.quality, eligibleForNorms: false } },
    { ...result, primary: { ...result.primary, key: 'accuracy_forward' } },
    { ...result, metrics: { span_forward: null } },
  ]
  for (const other of others) expect(standardize('C08', other, girl)).toBeNull()
  expect(standardize('C08', result, null)).toBeNull()
})

test('results are grouped by domain', () => {
  setNorms(null)
  const none = summarize(null, null)
  expect(none.map(d => d.id).join()).toBe(
    'processing_speed,inhibition,working_memory,perception_anticipation,flexibility,timing',
  )
  expect(none.every(d => d.status === 'not_tested' && d.coverage === 0 && !d.completed.length)).toBe(true)
  expect(summarize({ C05: resultOf('C05') }, girl)[1]).toMatchObject({
    tests: ['C03', 'C05'],
    completed: ['C05'],
    coverage: 0.5,
    score: null,
    individual: { C05: null },
    status: 'descriptive',
  })
})
