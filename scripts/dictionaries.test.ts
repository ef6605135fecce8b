import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { readDictionaries } from './dictionaries.ts'

function read(...lines: string[]) {
  const folder = mkdtempSync(join(tmpdir(), 'words-'))
  writeFileSync(join(folder, 'a.tsv'), lines.join('\n').replaceAll('|', '\t'))
  try {
    return readDictionaries(folder)
  } finally {
    rmSync(folder, { recursive: true })
  }
}

test('a line with a place in braces stands for each number or name', () => {
  const { en, ar, sentences } = read(
    '# {sports}',
    'شنا|Swimming|السباحة',
    'جودو|Judo|الجودو',
    '',
    'آزمون {sports}|{sports} test|اختبار {sports}',
    '{3-4} روز|{3-4} days|{3-4} أيام',
  )
  expect(en).toMatchObject({ 'آزمون شنا': 'Swimming test', 'آزمون جودو': 'Judo test', '4 روز': '4 days' })
  expect(ar).toMatchObject({ 'آزمون شنا': 'اختبار السباحة', '3 روز': '3 أيام' })
  expect([...sentences]).toEqual(['آزمون …'])
})

test('a phrase behind a number gives its noun the form that the number asks for', () => {
  const { en, ar } = read(
    'روز|days|يومًا',
    '1 روز|1 day|يوم واحد',
    '{3-4} روز|{3-4} days|{3-4} أيام',
    'روز؛ بدون تمرین|days; no training|يومًا؛ دون تمرين',
  )
  expect(en).toMatchObject({
    '1 روز؛ بدون تمرین': '1 day; no training',
    '4 روز؛ بدون تمرین': '4 days; no training',
  })
  expect(ar).toMatchObject({
    '1 روز؛ بدون تمرین': 'يوم واحد؛ دون تمرين',
    '4 روز؛ بدون تمرین': '4 أيام؛ دون تمرين',
  })
})

test.each([
  ['two translations of one text', ['شنا|Swim|سباحة', 'شنا|Swimming|سباحة'], 'a.tsv:2: another line'],
  ['a language left out', ['شنا|Swim|'], 'a.tsv:1: a Persian text, its English and its Arabic'],
  ['Persian letters in the Arabic', ['شنا|Swim|یسبح'], 'a.tsv:1: the Arabic holds Persian letters'],
  ['a list that no heading names', ['شنا {x}|Swim {x}|{x}'], 'no heading "# {x}"'],
])('%s is refused', (_, lines, fault) => expect(() => read(...lines)).toThrow(fault))
