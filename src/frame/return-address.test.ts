import { expect, test } from 'vitest'
import { returnAddress } from './return-address.ts'

test.each([
  // from, whole, path, pathWithBlanks
  ['/app?view=x#top', '/app?view=x#top', '/app', '/app'],
  ['/', '/', '/', '/'],
  ['/app?next=//a', '/app?next=//a', '/app', '/app'],
  ['/app?a b', null, '/app', '/app'],
  ['/my app', null, null, '/my app'],
  ['/a\\b', null, null, '/a\\b'],
  ['//evil.example', null, null, null],
  ['/\\evil.example', null, null, null],
  ['/\t/evil.example', null, null, null],
  ['/\n/evil.example', null, null, null],
  ['/app\u0085', null, null, '/app\u0085'],
  ['https://evil.example', null, null, null],
  ['app', null, null, null],
  ['?/app', null, null, null],
  ['', null, null, null],
  [null, null, null, null],
])('%j leads back into the app or nowhere', (from, whole, path, pathWithBlanks) => {
  expect(returnAddress(from, 'whole')).toBe(whole)
  expect(returnAddress(from, 'path')).toBe(path)
  expect(returnAddress(from, 'pathWithBlanks')).toBe(pathWithBlanks)
  const accepted = returnAddress(from, 'pathWithBlanks')
  if (accepted) expect(new URL(accepted, 'https://app.example').host).toBe('app.example')
})
