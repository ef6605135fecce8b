import { expect, test, vi } from 'vitest'

vi.stubGlobal('matchMedia', () => ({ matches: false }))
vi.stubGlobal('document', { documentElement: { classList: { contains: () => false } } })
const { mascotGeometry } = await import('./mascot.ts')
const { ops } = await import('../../frame/ops.ts')
const { state } = await import('../../frame/state.ts')

test.each([
  ['boy', 720, 1280, 320, 642],
  ['girl', 720, 1280, 320, 644],
  ['both', 720, 1280, 320, 487],
  ['boy', 1080, 1920, 320, 642],
  ['somebody', 720, 1280, 320, 487],
  ['boy', 240, 320, 196, 294], // a small clip keeps its own size
])('surface for %s from a clip of %i × %i', (key, videoWidth, videoHeight, width, height) => {
  expect(mascotGeometry(key, videoWidth, videoHeight)).toMatchObject({
    surfaceWidth: width,
    surfaceHeight: height,
  })
})

test('the mascot is the child of the profile, both while it names no sex', () => {
  const shown = (gender: typeof state.profile.gender) => {
    state.profile.gender = gender
    return /data-mascot-key="(\w+)"/.exec(ops.mascotSVG().text)?.[1]
  }
  expect([shown('boy'), shown('girl'), shown('other'), shown(null)]).toEqual(['boy', 'girl', 'both', 'both'])
})
