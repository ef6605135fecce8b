import { expect, test, vi } from 'vitest'
import { html } from '../lib/html.ts'
import { act, event, on, runAction, self, value } from './actions.ts'
import { install, type Ops, ops, wrap } from './ops.ts'

declare module './ops.ts' {
  interface Ops {
    probe?: (...args: unknown[]) => void
    Probe?: { open(...args: unknown[]): void }
  }
}

const element = { value: '12' } as unknown as Element
const happened = {} as Event

const SIGNS: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'" }
/** The action text that a browser reads out of the attribute. */
const attribute = (markup: { text: string }) =>
  /="(.*)"$/s.exec(markup.text)![1]!.replace(/&([^;]+);/g, (_, name: string) => SIGNS[name]!)

test('an action carries its arguments through the markup unchanged', () => {
  const probe = vi.fn()
  install({ probe })
  const args = ['it\'s \\ "quoted", (1) <b>&amp;', 'پرش', -2.5, 0, true, false, null, undefined]
  runAction(attribute(act('probe', ...args)), element, happened)
  expect(probe).toHaveBeenLastCalledWith(...args)

  runAction(attribute(on('input', 'probe', 'cm', self, value, event)), element, happened)
  expect(probe).toHaveBeenLastCalledWith('cm', element, '12', happened)
  expect(html`<button ${act('probe', 'cog')}>`.text).toBe('<button data-act="probe(&#39;cog&#39;)">')
})

test('an action finds the operation that is installed when it happens, also a member of an object', () => {
  const first = vi.fn()
  const open = vi.fn()
  install({ probe: first, Probe: { open } })
  wrap(
    'probe',
    before =>
      (...args) =>
        before('wrapped', ...args),
  )
  runAction('probe(1)', element, happened)
  runAction("Probe.open('a')", element, happened)
  expect(first).toHaveBeenCalledWith('wrapped', 1)
  expect(open).toHaveBeenCalledWith('a')
})

test.each([
  'alert(document.cookie)',
  'probe(document)',
  'probe(probe(1))',
  'probe(1); probe(2)',
  'probe',
  'missing()',
  'toString()',
  'constructor()',
  "Probe.missing('a')",
  'Missing.open()',
  'probe.call.call()',
])('an action text that is no plain call of an operation does nothing: %s', text => {
  const probe = vi.fn()
  install({ probe, Probe: { open: probe } })
  expect(() => runAction(text, element, happened)).not.toThrow()
  expect(probe).not.toHaveBeenCalled()
})

test('only an installed operation can be wrapped', () => {
  expect(() => wrap('nobody' as keyof Ops, () => undefined as never)).toThrow('nobody')
  expect(ops).not.toHaveProperty('nobody')
})
