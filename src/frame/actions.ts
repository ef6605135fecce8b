import { escapeText, type Markup, raw } from '../lib/html.ts'
import { watchTaps } from './double-tap.ts'
import { type Ops, ops } from './ops.ts'

/**
 * Controls name what they do in an attribute, as operation name and literal arguments:
 * data-act="u2EnterMod('cog')". One listener per event kind reads the text when the event happens and calls the
 * operation then installed. Nothing is evaluated as code.
 */

type Fn = (...args: never[]) => unknown
type OpName = { [K in keyof Ops]-?: NonNullable<Ops[K]> extends Fn ? K : never }[keyof Ops] & string
type Args<K extends keyof Ops> = NonNullable<Ops[K]> extends (...args: infer A) => unknown ? A : never

/** Words that stand for something of the event; in types they fit any parameter. */
export const self = { word: 'this' } as unknown as never
export const value = { word: 'value' } as unknown as never
export const event = { word: 'event' } as unknown as never

function literal(arg: unknown): string {
  if (typeof arg === 'object' && arg !== null && 'word' in arg) return String((arg as { word: string }).word)
  if (typeof arg === 'string') return `'${arg.replace(/[\\']/g, c => `\\${c}`)}'`
  return String(arg)
}

const call = (name: string, args: readonly unknown[]) =>
  escapeText(`${name}(${args.map(literal).join(', ')})`)

/** The attribute of a control that runs an operation when it is clicked. */
export const act = <K extends OpName>(name: K, ...args: Args<K>): Markup =>
  raw(`data-act="${call(name, args)}"`)

export type ActionEvent = 'input' | 'change' | 'pointerup' | 'keyup' | 'focusout' | 'error'

/** The attribute of a control that runs an operation on another event than a click. */
export const on = <K extends OpName>(kind: ActionEvent, name: K, ...args: Args<K>): Markup =>
  raw(`data-on-${kind}="${call(name, args)}"`)

/**
 * An action on an object of the table (`ZeluNext.go`, `TI.back`), whose members the types cannot reach.
 */
export const actOn = (path: string, ...args: (string | number | boolean | null)[]): Markup =>
  raw(`data-act="${call(path, args)}"`)

const CALL = /^([A-Za-z_$][\w$]*(?:\.[A-Za-z_$][\w$]*)?)\((.*)\)$/s
const ARGUMENT =
  /\s*(?:'((?:[^'\\]|\\.)*)'|(-?\d+(?:\.\d+)?)|(true|false|null|undefined|this|value|event))\s*(?:,|$)/y

/** The arguments of an action text, or null when it holds anything but literals and the three words. */
function readArguments(text: string, element: Element, happened: Event): unknown[] | null {
  const args: unknown[] = []
  ARGUMENT.lastIndex = 0
  while (ARGUMENT.lastIndex < text.length) {
    const found = ARGUMENT.exec(text)
    if (!found) return null
    const [, quoted, number, word] = found
    if (quoted !== undefined) args.push(quoted.replace(/\\(.)/gs, '$1'))
    else if (number !== undefined) args.push(Number(number))
    else if (word === 'this') args.push(element)
    else if (word === 'value') args.push((element as HTMLInputElement).value)
    else if (word === 'event') args.push(happened)
    else args.push({ true: true, false: false, null: null }[word as string])
  }
  return args
}

/** Runs the action text of an element; an operation that is not installed does nothing. */
export function runAction(text: string, element: Element, happened: Event): void {
  const found = CALL.exec(text)
  const args = found && readArguments(found[2]!, element, happened)
  if (!found || !args) return
  const [first, member] = found[1]!.split('.') as [string, string?]
  const table = ops as unknown as Record<string, unknown>
  if (!Object.hasOwn(table, first)) return
  const owner = member === undefined ? table : (table[first] as Record<string, unknown>)
  const operation = owner?.[member ?? first]
  if (typeof operation === 'function') operation.apply(owner, args)
}

const EVENTS: readonly ActionEvent[] = ['input', 'change', 'pointerup', 'keyup', 'focusout', 'error']

function listen(target: Document, kind: string, attribute: string): void {
  target.addEventListener(
    kind,
    happened => {
      const start = happened.target
      // An error event does not bubble, so only the element itself is meant.
      const element =
        start instanceof Element ? (kind === 'error' ? start : start.closest(`[${attribute}]`)) : null
      const text = element?.getAttribute(attribute)
      if (element && text && !(element as HTMLButtonElement).disabled) runAction(text, element, happened)
    },
    kind === 'error',
  )
}

/** Starts the delegated listeners of a page; call it once. */
export function startActions(target: Document): void {
  watchTaps(target)
  listen(target, 'click', 'data-act')
  for (const kind of EVENTS) listen(target, kind, `data-on-${kind}`)
}
