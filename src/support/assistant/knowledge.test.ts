import { expect, test } from 'vitest'
import { readDictionaries } from '../../../scripts/dictionaries.ts'
import { normal } from '../../i18n/phrases.ts'
import { HEALTH_REPLY } from './data/health.ts'
import { ZELU_KB } from './knowledge.ts'

const labels = (answer: string) => [...answer.matchAll(/[«“](.+?)[»”]/g)].map(([, label]) => label!)

test('answers call buttons and screens by the labels that people see, in each language', () => {
  const { en, ar } = readDictionaries()
  for (const { id, a } of [...ZELU_KB.small, ...ZELU_KB.topics, { id: 'health', a: HEALTH_REPLY }]) {
    const keys = labels(a.fa).map(normal)
    expect(labels(a.en), id).toEqual(keys.map(key => en[key]))
    expect(labels(a.ar), id).toEqual(keys.map(key => ar[key]))
  }
})
