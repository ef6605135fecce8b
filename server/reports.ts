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

const ACTIVE =
  /<(script|iframe|object|template)\b[^>]*>[\s\S]*?<\/\1\s*>|<\/?(script|iframe|object|embed|meta|base|link|form)\b[^>]*>/gi
const EVENT_ATTRIBUTE = /(<[a-z][^<>]*?)[\s/]on[a-z]+\s*=\s*("[^"]*"|'[^']*'|[^\s>]+)/gi

/** Removes script elements and event attributes, again and again, since a removal may join two halves. */
function withoutScripts(markup: string): string {
  let before: string
  let text = markup
  do {
    before = text
    text = text.replace(ACTIVE, '').replace(EVENT_ATTRIBUTE, '$1')
  } while (text !== before)
  return text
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
