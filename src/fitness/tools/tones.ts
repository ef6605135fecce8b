import { openSoundOutput, soundOutput } from '../../frame/device/sound.ts'
import { install } from '../../frame/ops.ts'

/**
 * Short tones. Those of a running tool are handed to the sound hardware long before they are due and keep their
 * times on its clock, so that a busy or sleeping page delays none of them. Without sound everything stays silent.
 */

export interface Tone {
  hz: number
  ms: number
  peak: number
}

export interface Signal {
  /** Milliseconds on the clock of the page. */
  at: number
  tone: Tone
}

declare module '../../frame/ops.ts' {
  interface Ops {
    /** One tone, now. */
    ftBeep(hz?: number, ms?: number, peak?: number): void
  }
}

/** How long a page may sleep before a signal is late; browsers wake hidden ones once a minute. */
const AHEAD = 90_000
/** Signals are moved when the two clocks have drifted this many seconds apart, or the sound stood still for a call. */
const DRIFT = 0.008

/** When to play what is to be heard at a moment of the page's clock. */
function onSoundClock(audio: AudioContext, at: number): number {
  const { contextTime, performanceTime } = audio.getOutputTimestamp?.() ?? {}
  return contextTime && performanceTime
    ? contextTime + (at - performanceTime) / 1000
    : audio.currentTime + (at - performance.now()) / 1000
}

function play(audio: AudioContext, { hz, ms, peak }: Tone, start: number): OscillatorNode {
  const end = start + ms / 1000
  const oscillator = new OscillatorNode(audio, { frequency: hz })
  const volume = new GainNode(audio)
  volume.gain.setValueAtTime(peak, start).exponentialRampToValueAtTime(0.001, end)
  oscillator.connect(volume).connect(audio.destination)
  oscillator.start(start)
  oscillator.stop(end + 0.02)
  return oscillator
}

install({
  ftBeep(hz = 880, ms = 180, peak = 0.25) {
    const audio = soundOutput()
    if (audio) play(audio, { hz, ms, peak }, audio.currentTime)
  },
})

export interface SignalTrack {
  /** Hands over what is due soon. Call it again and again while the tool runs. */
  keepUp(): void
  /** Takes back what has not been heard yet. */
  silence(): void
}

/** Plays signals, given in the order of their times. */
export function signalTrack(signals: Iterator<Signal>): SignalTrack {
  let next = signals.next()
  let placed: { signal: Signal; start: number; oscillator: OscillatorNode }[] = []

  /** Forgets what has been heard, and takes back the rest. */
  const takeBack = (): Signal[] => {
    const waiting = placed
    placed = []
    for (const { oscillator } of waiting) oscillator.stop()
    return waiting.map(({ signal }) => signal)
  }

  return {
    keepUp() {
      const audio = soundOutput()
      if (audio?.state !== 'running') return
      placed = placed.filter(({ start }) => start > audio.currentTime)
      const [first] = placed
      const moved = first && Math.abs(onSoundClock(audio, first.signal.at) - first.start) > DRIFT
      const due = moved ? takeBack() : []
      const now = performance.now()
      for (; !next.done && next.value.at < now + AHEAD; next = signals.next()) due.push(next.value)
      // One tone stands for all that nobody could hear.
      const missed = due.filter(({ at }) => at < now).length
      for (const signal of due.slice(Math.max(0, missed - 1))) {
        const start = Math.max(audio.currentTime, onSoundClock(audio, signal.at))
        placed.push({ signal, start, oscillator: play(audio, signal.tone, start) })
      }
    },

    silence() {
      const audio = openSoundOutput()
      if (!audio) return
      const { currentTime } = audio
      placed = placed.filter(({ start }) => start > currentTime)
      takeBack()
    },
  }
}
