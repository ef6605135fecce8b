import type { Page } from 'playwright-core'
import type { Ops } from '../../frame/ops.ts'

declare const ops: Ops

/** Median milliseconds that each picture of a moving figure takes, with style and layout. */
export const figureCost = (page: Page, id: string): Promise<number> =>
  page.evaluate(async key => {
    document.body.innerHTML = '<div id="figure" style="height: 240px"></div>'
    const element = document.getElementById('figure')!
    const onScreen = window.requestAnimationFrame
    let next: FrameRequestCallback | undefined
    window.requestAnimationFrame = callback => {
      next = callback
      return 0
    }
    ops.GymMotion!.mount(element, key, 'girl')
    // The figure begins when the browser has told that it is in sight.
    while (!next) await new Promise(done => setTimeout(done, 20))
    const times = Array.from({ length: 201 }, (_, i) => {
      const begin = performance.now()
      next!(begin + 50 * i)
      element.querySelector('g')!.getBoundingClientRect()
      return performance.now() - begin
    })
    window.requestAnimationFrame = onScreen
    ops.GymMotion!.unmount()
    return times.sort((a, b) => a - b)[100]!
  }, id)
