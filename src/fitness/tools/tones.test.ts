import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Signal, signalTrack } from './tones.ts'

/** A sound output that writes down what is heard, by the clock of the page. It stands still during a call. */
class Output {
  state = 'running'
  destination = {}
  /** Moments of the page's clock at which the sound stood still, and for how long. */
  lost = 0
  heard: { hz: number; start: number }[] = []
  get currentTime() {
    return (performance.now() - this.lost) / 1000
  }
  resume = async () => {}
  call(ms: number) {
    this.state = 'interrupted'
    const { currentTime } = this
    Object.defineProperty(this, 'currentTime', { value: currentTime, configurable: true })
    vi.advanceTimersByTime(ms)
    delete (this as { currentTime?: number }).currentTime
    this.lost += ms
    this.state = 'running'
  }
}

let output: Output

class Oscillator {
  private readonly tone: Output['heard'][number]
  constructor(_: unknown, { frequency }: { frequency: number }) {
    this.tone = { hz: frequency, start: 0 }
  }
  connect = () => ({ connect() {} })
  start(at: number) {
    this.tone.start = at
    output.heard.push(this.tone)
  }
  stop(at = 0) {
    if (at <= this.tone.start) output.heard = output.heard.filter(tone => tone !== this.tone)
  }
}

class Gain {
  gain = { setValueAtTime: () => ({ exponentialRampToValueAtTime() {} }) }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('OscillatorNode', Oscillator)
  vi.stubGlobal('GainNode', Gain)
  vi.stubGlobal('navigator', {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** One signal every four seconds; the pitch tells which it is. */
function* everyFourSeconds(): Generator<Signal> {
  const begin = performance.now()
  for (let n = 1; ; n++) yield { at: begin + 4000 * n, tone: { hz: n, ms: 100, peak: 1 } }
}

test('signals keep their times through a call and a sleeping page, and end with their tool', () => {
  output = new Output()
  vi.stubGlobal('AudioContext', function Shared() {
    return output
  })
  const begin = performance.now()
  const track = signalTrack(everyFourSeconds())
  const until = (seconds: number, every = 50) => {
    while (performance.now() < begin + 1000 * seconds) {
      track.keepUp()
      vi.advanceTimersByTime(every)
    }
  }
  /** What has been heard until now, in seconds since the start of the page's clock. */
  const heard = () =>
    output.heard
      .filter(({ start }) => start <= output.currentTime)
      .map(({ hz, start }) => [hz, Math.round(start * 1000 + output.lost - begin) / 1000])

  until(9)
  expect(heard()).toEqual([
    [1, 4],
    [2, 8],
  ])

  // Somebody calls for ten seconds: the signals at 12 and 16 are missed, and one tone stands for both.
  output.heard = []
  output.call(10_000)
  until(21)
  expect(heard()).toEqual([
    [4, 19],
    [5, 20],
  ])

  // The page sleeps for a minute, the sound does not.
  output.heard = output.heard.filter(({ start }) => start > output.currentTime)
  until(81, 60_000)
  expect(heard().map(([, at]) => at)).toEqual(Array.from({ length: 15 }, (_, i) => 24 + 4 * i))

  const before = heard().length
  track.silence()
  vi.advanceTimersByTime(60_000)
  expect(heard()).toHaveLength(before)
})
