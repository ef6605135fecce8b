import { randomBytes } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { escapeText } from '../src/lib/html.ts'
import { accepted, type Handler, isText, refused } from './exchange.ts'
import { MAIN_PAGE } from './files.ts'

export const shareReport: Handler = ({ body }, { reports }) => {
  const { html, lang } = body
  if (!isText(html) || !isText(lang)) return refused(400)
  const id = randomBytes(16).toString('base64url')
  reports.set(id, { html, lang })
  return accepted({ path: `/r/${id}` })
}

/** The markup comes from a client: nothing in it may run, load from elsewhere or lead away. */
export const REPORT_POLICY =
  "script-src 'none'; default-src 'self' data:; style-src 'self' 'unsafe-inline'; base-uri 'self'; form-action 'none'; frame-ancestors 'none'"

/** The report has no names with "<"; whoever writes one hides something. */
const ACTIVE = /^(script|iframe|object|embed|template|meta|base|link|form)$|</
/** Of these the content goes, too. */
const WITH_CONTENT = /^(script|iframe|object|template)$/
const ATTRIBUTE = /([^\s/>=]+)(?:\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s>]+)))?/g
/** Names that are none, that run something, or that lead elsewhere: the report has no links. */
const ACTIVE_ATTRIBUTE = /[^\w:.-]|^on|href$|^(?:action|formaction|srcset|ping|from|to|by|values)$/i
/** A picture of this server, or one that the report brings along. */
const OWN_PICTURE = /^(?:data:image\/|\/?\w[\w./-]*(?:\?|$))/

/** Where a tag that begins before `from` ends: behind the first ">" outside of quotes. */
function endOfTag(markup: string, from: number): number {
  let quote = ''
  for (let i = from; i < markup.length; i++) {
    const char = markup[i]!
    if (quote) quote = char === quote ? '' : quote
    else if (char === '"' || char === "'") quote = char
    else if (char === '>') return i + 1
  }
  return markup.length
}

/** The harmless attributes of a tag, written so that no browser can read anything else in them. */
function harmless(tag: string): string {
  let kept = ''
  for (const [, name = '', ...values] of tag.matchAll(ATTRIBUTE)) {
    const value = values.find(text => text !== undefined)
    if (ACTIVE_ATTRIBUTE.test(name) || (/^src$/i.test(name) && !OWN_PICTURE.test(value ?? ''))) continue
    kept += ` ${name}`
    if (value !== undefined) kept += `="${value.replaceAll('"', '&quot;').replaceAll('<', '&lt;')}"`
  }
  return kept
}

/** Leaves out elements and attributes that run or load something, in one go from the first tag to the last. */
function withoutScripts(markup: string): string {
  const lower = markup.toLowerCase()
  const start = /<(\/?)([a-z][^\s/>]*)/g
  let kept = ''
  let at = 0
  for (let tag = start.exec(lower); tag; tag = start.exec(lower)) {
    const [, slash, name = ''] = tag
    let end = endOfTag(markup, start.lastIndex)
    // What begins no tag may still begin a comment, and end it inside of an attribute.
    kept += markup.slice(at, tag.index).replaceAll('<', '&lt;')
    if (!ACTIVE.test(name)) {
      kept += markup.slice(tag.index, start.lastIndex) + harmless(markup.slice(start.lastIndex, end))
      kept += markup.endsWith('/>', end) ? ' />' : '>'
    } else {
      // A blank, so that what stood on both sides never joins to a tag of its own.
      kept += ' '
      if (!slash && WITH_CONTENT.test(name)) {
        const closing = lower.indexOf(`</${name}`, end)
        end = closing < 0 ? markup.length : endOfTag(markup, closing)
      }
    }
    at = start.lastIndex = end
  }
  return kept + markup.slice(at).replaceAll('<', '&lt;')
}

/** The `@media print` blocks of a style sheet without their frame, so that they hold on the screen too. */
function printRules(css: string): string {
  let rules = ''
  const start = /@media print\s*\{/g
  while (start.exec(css)) {
    let end = start.lastIndex
    for (let depth = 1; depth > 0 && end < css.length; end++) {
      if (css[end] === '{') depth++
      else if (css[end] === '}') depth--
    }
    rules += css.slice(start.lastIndex, end - 1)
    start.lastIndex = end
  }
  return rules
}

/** A shared report as a page of its own: it looks on the screen as it does on paper. */
export function reportPage(root: string, { html, lang }: { html: string; lang: string }): string {
  const read = (name: string) => {
    try {
      return readFileSync(join(root, name), 'utf8')
    } catch {
      return ''
    }
  }
  const sheets = [...read(`${MAIN_PAGE}.html`).matchAll(/<link\b[^>]*\brel="?stylesheet[^>]*>/g)]
    .map(([tag]) => /\bhref="([^"]+)/.exec(tag)?.[1])
    .filter(address => address !== undefined)
    .map(address => new URL(address, 'http://localhost'))
  const links = sheets.map(({ pathname, search }) => `<link rel="stylesheet" href="${pathname}${search}">`)
  const print = sheets.map(({ pathname }) => printRules(read(pathname))).join('')
  const dir = lang.startsWith('en') ? 'ltr' : 'rtl'
  return `<!doctype html>
<html lang="${escapeText(lang)}" dir="${dir}" class="rpp-printing">
<head>
<meta charset="utf-8">
<base href="/">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="robots" content="noindex">
<title>زلو</title>
${links.join('\n')}
<style>${print.replaceAll('</', '')}
html, body { height: auto; overflow: auto }</style>
</head>
<body><div id="rpPrintDoc" dir="${dir}">${withoutScripts(html)}</div></body>
</html>
`
}
