import { expect, test } from 'vitest'
import { V2 } from '../engine/questionnaire-12-plus.ts'
import { leanLine, olderReason, scaleRow } from './result-older.ts'
import { reasonOf, relRow } from './result-rows.ts'
import { qualityNotices } from './shown-result.ts'

const words = (markup: { text: string }) => markup.text.replace(/<[^>]*>/g, ' ').replace(/\s+/g, ' ')
const width = (markup: { text: string }) => /(?:width|start):([\d.]+)%/.exec(markup.text)![1]

test('skills and likings stand against the mean of their card', () => {
  const cases: [
    value: number,
    mean: number,
    span: number,
    threshold: number,
    level: string,
    percent: number,
  ][] = [
    [4, 3.5, 2, 0.4, 'hi', 62.5],
    [3, 3.5, 2, 0.4, 'lo', 37.5],
    [3.5, 3.5, 2, 0.4, 'mid', 50],
    [4.2, 3.8, 2, 0.4, 'hi', 60],
    [3.4, 3.8, 2, 0.4, 'lo', 40],
    [1, 0.5, 0.5, 0.2, 'hi', 96],
    [0, 0.5, 0.5, 0.2, 'lo', 4],
  ]
  for (const [value, mean, span, threshold, level, percent] of cases)
    expect([value, mean, relRow(value, mean, span, threshold)]).toEqual([value, mean, { level, percent }])
})

test('a scale of the older questionnaire tells the place among peers, or between its ends', () => {
  const scale = (pomp: number) => ({ pomp }) as Parameters<typeof scaleRow>[1]
  const cases: [key: 'est' | 'mot', pomp: number, z: number | undefined, text: string, percent: string][] = [
    ['est', 60, 1.2, 'بالا بالاتر از ۸۸ نفر از هر ۱۰۰ همسال', '88'],
    ['est', 0, -2.5, 'پایین بالاتر از ۱ نفر از هر ۱۰۰ همسال', '2'],
    ['mot', 80, undefined, 'بالا ۸۰ از ۱۰۰', '80'],
    ['mot', 25, undefined, 'پایین ۲۵ از ۱۰۰', '25'],
    ['est', 50, 0, 'میان «حساس» و «آرام و باثبات».', '50'],
  ]
  for (const [key, pomp, z, text, percent] of cases) {
    const row = scaleRow(key, scale(pomp), z)
    expect(words(row)).toContain(text)
    expect([key, pomp, width(row)]).toEqual([key, pomp, percent])
  }
  expect([20, -40].map(diff => width(leanLine({ diff, label: '' })))).toEqual(['18', '96'])
})

test('reasons name what moved a sport, and the sports that it cannot be told from', () => {
  const driver = (sig: string, z: number, contrib: number) => ({ sig, name: sig, z, contrib })
  expect(
    reasonOf([driver('social', 0.3, 0.02), driver('psy', -0.1, 0.01), driver('x', 1, 0.009)], 'psy'),
  ).toBe('دلیل: social زیاد؛ psy')
  expect(reasonOf([driver('social', -0.3, 0.005)], 'psy')).toBe('')

  const nameOf = (id: string) => id.toUpperCase()
  const same = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h']
  expect(olderReason({ why: [], sameAs: same, tiedShown: [] }, [], nameOf)).toBe(
    'با شواهد یکسان: A، B، C، D، E و ۳ رشته‌ی دیگر',
  )
  const why = [{ sig: 'ss', name: 'هیجان‌خواهی', z: -1, dir: -1 as const, share: 0.4 }]
  expect(olderReason({ why, sameAs: same, tiedShown: ['y'] }, [{ id: 'x' }, { id: 'y' }], nameOf)).toBe(
    'دلیل: هیجان‌خواهی پایین‌تر از معمول (به سود این رشته) — هم‌تراز با رتبه ۲',
  )
})

test('answers that say too little are told so, by what they lack', () => {
  const all = (answer: (i: number) => number) =>
    Object.fromEntries(V2.FORM.order.map((id, i) => [id, id === 'Q0' ? 5 : answer(i)]))
  const varied = all(i => 1 + (i % 5))
  const { M1, ...incomplete } = varied
  const cases: [name: string, answers: Record<string, number>, notice: string][] = [
    ['good', varied, ''],
    ['careless', { ...varied, Q0: 1 }, 'بخوانید تکمیل دوباره پرسشنامه'],
    ['incomplete', incomplete, 'به همه عبارت‌ها پاسخ دهید. تکمیل دوباره پرسشنامه'],
    ['uniform', all(() => 4), 'بیشتر پاسخ‌ها یک گزینه بوده است.'],
  ]
  for (const [name, answers, notice] of cases) {
    const said = words(qualityNotices(V2.score(answers), 'بخوانید')).trim()
    expect([name, said.includes(notice), said === '']).toEqual([name, true, notice === ''])
  }
})
