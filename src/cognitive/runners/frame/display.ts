import { median } from '../../../lib/number.ts'

/** Changes the screen with its next frame; gives the time at which that frame was made. */
export const show = (change: () => void): Promise<number> =>
  new Promise(resolve => {
    requestAnimationFrame(() => {
      change()
      resolve(performance.now())
    })
  })

/** Calls `draw` with every frame, until told to stop. */
export function onEveryFrame(draw: (frameTime: number) => void): () => void {
  let request = requestAnimationFrame(function next(time) {
    request = requestAnimationFrame(next)
    draw(time)
  })
  return () => cancelAnimationFrame(request)
}

/** Frames a second of this display; null when the platform gives no usable times. */
export function measureRefresh(): Promise<number | null> {
  const times: number[] = []
  return new Promise(resolve => {
    const stop = onEveryFrame(time => {
      if (times.push(time) < 40) return
      stop()
      const frame = median(times.slice(1).map((t, i) => t - times[i]!))
      resolve(frame ? Math.round(1000 / frame) : null)
    })
  })
}
