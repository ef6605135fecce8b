import { expect, test } from 'vitest'
import { treeSize } from './tree-size.ts'

test.each([
  [390, 700, 390, 1],
  [390, 600, 390, 0.576],
  [390, 560, 365, 0.558],
  [390, 450, 300, 0.558],
  [500, 900, 460, 1],
  [280, 400, 280, 0.778],
])('a tree in %i × %i px', (width, height, treeWidth, head) => {
  expect(treeSize({ width, height })).toEqual({ width: treeWidth, head })
})
