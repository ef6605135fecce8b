import * as esbuild from 'esbuild'
import { parseAst } from 'rolldown/parseAst'
import { type Dictionary, HAS_FA, normal, translator } from '../src/i18n/phrases.ts'
import type { Dictionaries } from './dictionaries.ts'

/**
 * Every Persian text that the app can show: whatever stands between quotes in the modules of its pages, data tables
 * included. Markup and values that a screen fills in divide a text, as they do when it is translated.
 */

export interface PersianText {
  /** The module that it comes from. */
  file: string
  text: string
  /** The sentence around it, with a `HOLE` where a screen fills something in. */
  whole: string
}

interface Node {
  type: string
  start: number
  value?: unknown
  quasis?: { value: { cooked: string } }[]
}

/** Stands for a value that the screen fills in. */
export const HOLE = '\ue000'
const HAS_LETTERS = /[\u0621-\u064a\u0671-\u06d3]/
/** Texts for the Arabic display language, which Persian never spells so. */
const ARABIC = /[يكةىإ]/
/** No text of a translated screen: what the languages are made of, and what is written in each of them anyway or is shown in Persian only. */
const NOT_TRANSLATED = new RegExp(
  `^src/(?:${[
    'i18n/(?!page-texts|shell-texts)',
    'support/(?:assistant|centre)/',
    'support/chat/(?:chat-texts|progress)',
    'account/login-texts',
    'person/birth/gregorian-selects',
    'cognitive/engine/trail-forms',
    'lib/persian-order',
    'training/frame/citations',
    'training/intake/data/weekday-names',
  ].join('|')})`,
)
const ATTRIBUTE = /\s(?:placeholder|title|aria-label|alt|data-label)="([^"]*)"/g

/** The texts that a reader sees or hears of a piece of markup or plain text. */
export function shownTexts(literal: string): Pick<PersianText, 'text' | 'whole'>[] {
  const attributes = [...literal.matchAll(ATTRIBUTE)].map(([, text]) => text!)
  const texts = literal.replace(/<style.*?<\/style>|<!--.*?-->/gs, '').split(/<[^<>]*>?/)
  return [...attributes, ...texts].flatMap(sentence => {
    const whole = sentence
      .replace(/\{\w+\}/g, HOLE)
      .replace(/\s+/g, ' ')
      .trim()
    return whole
      .split(HOLE)
      .map(part => part.trim())
      .filter(text => HAS_LETTERS.test(text) && !ARABIC.test(text))
      .map(text => ({ text, whole }))
  })
}

function literals(node: unknown, found: (literal: string, start: number) => void): void {
  if (Array.isArray(node)) for (const item of node) literals(item, found)
  else if (typeof node === 'object' && node !== null) {
    const { type, start, value, quasis } = node as Node
    if (type === 'Literal' && typeof value === 'string') found(value, start)
    if (type === 'TemplateLiteral') found(quasis!.map(quasi => quasi.value.cooked).join(HOLE), start)
    for (const child of Object.values(node)) literals(child, found)
  }
}

/** Scripts of the pages that are translated. */
const PAGES = ['early', 'main', 'cognitive', 'psychological']

export async function persianTexts(): Promise<PersianText[]> {
  const { outputFiles } = await esbuild.build({
    stdin: { contents: PAGES.map(page => `import './src/pages/${page}.ts'`).join('\n'), resolveDir: '.' },
    bundle: true,
    write: false,
    outdir: 'texts',
    format: 'esm',
    charset: 'utf8',
    external: ['/fonts/*'],
    define: { DICTIONARY_VERSION: '""' },
  })
  const script = outputFiles.find(({ path }) => path.endsWith('.js'))!.text
  // The bundler says in a comment where each module begins.
  const modules = [...script.matchAll(/^\/\/ (src\/.*)$/gm)]
  const texts = new Map<string, PersianText>()
  literals(parseAst(script), (literal, start) => {
    const file = modules.filter(({ index }) => index < start).at(-1)?.[1] ?? ''
    if (NOT_TRANSLATED.test(file)) return
    for (const shown of shownTexts(literal))
      if (!texts.has(shown.text)) texts.set(shown.text, { file, ...shown })
  })
  return [...texts.values()]
}

/** Whether the dictionary has a text, signs and digits around it aside, or each of its sentences. */
function hasEntry(dictionary: Dictionary, text: string): boolean {
  const known = (key: string) =>
    [key, key.replace(/^[^\p{L}(]+/u, ''), key.replace(/^[^\p{L}]+|[^\p{L}]+$/gu, '')].some(form =>
      Object.hasOwn(dictionary, form),
    )
  return known(text) || text.split(/(?<=[.؟!]) /).every(known)
}

/** Texts without an entry, and sentences that stay half Persian once the app has filled in its numbers. */
export function untranslated(
  texts: readonly PersianText[],
  { en: dictionary, sentences }: Dictionaries,
): PersianText[] {
  const { tr } = translator('en', () => dictionary)
  const halfPersian = (whole: string) =>
    ['2', '4', '25'].some(number => HAS_FA.test(tr(whole.replaceAll(HOLE, number))))
  return texts.filter(
    ({ text, whole }) =>
      !sentences.has(normal(whole.replaceAll(HOLE, '…'))) &&
      (whole === text ? !hasEntry(dictionary, normal(text).trim()) : halfPersian(whole)),
  )
}
