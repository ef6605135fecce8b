import { describe, expect, test } from 'vitest'
import { html, raw } from './html.ts'
import { latinDigits, persianDigits, round } from './number.ts'
import { inDictionary } from './persian-order.ts'
import { fnv1a, lcg, mulberry32 } from './random.ts'

describe('markup', () => {
  test('escapes every value that is not markup itself', () => {
    const typed = `<img src=x onerror="alert('&')">`
    const safe = '&lt;img src=x onerror=&quot;alert(&#39;&amp;&#39;)&quot;&gt;'
    expect(html`<p title="${typed}">${typed}</p>`.text).toBe(`<p title="${safe}">${safe}</p>`)
    expect(html`${[html`<b>${'<'}</b>`, '>', 0]}${raw('<br>')}`.text).toBe('<b>&lt;</b>&gt;0<br>')
  })
  test('leaves out what is no text', () => {
    expect(html`${null}${undefined}${false}${true}${''}`.text).toBe('')
  })
})

test('halves are rounded up, also below zero', () => {
  expect([0.5, 1.5, -0.5, -1.5].map(x => round(x))).toEqual([1, 2, 0, -1])
  expect(round(0.2345, 3)).toBe(0.235)
})

test('digits change their script and nothing else', () => {
  expect(persianDigits('12.5 cm')).toBe('۱۲.۵ cm')
  expect([persianDigits(1405), persianDigits(null), persianDigits(Number.NaN)]).toEqual(['۱۴۰۵', '', ''])
  expect(latinDigits('۱۲٫۵ و ٣٤')).toBe('12٫5 و 34')
})

test('Persian words are sorted as the platform sorts them', () => {
  const words = 'کشتی پرش گلف تنیس تنیس‌روی‌میز ژیمناستیک آب اسکی اسکیت یوگا هندبال وزنه چوگان زورخانه'.split(
    ' ',
  )
  words.push('تنیس روی میز', 'دو – پرتاب', 'دو – سرعت', 'دوچرخه‌سواری')
  expect([...words].sort(inDictionary)).toEqual([...words].sort((a, b) => a.localeCompare(b, 'fa')))
})

test('seeded streams give the numbers that stored results were made with', () => {
  const lcgStream = lcg(20261109 + 7919)
  expect(lcgStream()).toBeCloseTo(((1664525 * 20269028 + 1013904223) % 2 ** 32) / 2 ** 32, 9)
  const mulberry = mulberry32(1)
  expect([mulberry(), mulberry()].map(x => x.toFixed(6))).toEqual(['0.627074', '0.002736'])
  expect([fnv1a(''), fnv1a('abc')]).toEqual([0x811c9dc5, 0x1a47e90b])
})
