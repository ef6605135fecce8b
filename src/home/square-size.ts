/*
 * Works out the side of the hub's squares from the room on the screen and hands it to the
 * stylesheet as --sq. It measures the grid as it stands, so it must run after the hub is drawn; a
 * resize of the window or the visual viewport runs it again.
 */
import { appElement } from '../frame/draw/router.ts'
import { install, ops } from '../frame/ops.ts'

/** The squares of the development hub fill the room between heading and navigation; below a minimum, it scrolls. */

declare module '../frame/ops.ts' {
  interface Ops {
    u2DhFit(): void
  }
}

const LARGEST = 200
const SMALLEST = 132
const ROWS = 3

const px = (length: string, otherwise = 0) => Number.parseFloat(length) || otherwise

/** Top edge of the grid as laid out; the entrance animation and scrolling do not count. */
function topOf(grid: HTMLElement, app: HTMLElement): number {
  // offsetTop counts from inside the border of the parent, hence clientTop. It also ignores
  // transforms, which a bounding rectangle would include.
  let top = app.getBoundingClientRect().top + app.clientTop
  let element: HTMLElement | null = grid
  for (; element && element !== app; element = element.offsetParent as HTMLElement | null)
    top += element.offsetTop
  // If the chain of offset parents misses the app element, the sum is worthless and the rectangle,
  // corrected for scrolling, has to do.
  return element ? top : grid.getBoundingClientRect().top + app.scrollTop
}

install({
  u2DhFit() {
    const app = appElement()
    const grid = app.querySelector<HTMLElement>('.u2-dh-grid')
    if (!grid) return
    const { columnGap, rowGap } = getComputedStyle(grid)
    const width = (grid.clientWidth - px(columnGap, 12)) / 2

    const bar = document.querySelector('#bottomNav.visible')?.getBoundingClientRect().top
    const end = Math.min(app.getBoundingClientRect().bottom, innerHeight)
    const reserved = px(getComputedStyle(app).paddingBottom)
    const bottom = Math.min(end - reserved - 1, bar === undefined ? Infinity : bar - 8)
    const height = (bottom - topOf(grid, app) - (ROWS - 1) * px(rowGap, 12)) / ROWS

    const smallest = SMALLEST * (px(getComputedStyle(document.documentElement).fontSize, 16) / 16)
    // With width 180, height 120 and smallest 132, the side is 132 and the hub scrolls. With width
    // 120 it is 120, as two columns must fit.
    const side = Math.floor(Math.max(Math.min(width, height, LARGEST), Math.min(width, smallest)))
    grid.style.setProperty('--sq', `${side}px`)
  },
})

const fitSoon = () => requestAnimationFrame(() => ops.u2DhFit())
addEventListener('resize', fitSoon)
visualViewport?.addEventListener('resize', fitSoon)
