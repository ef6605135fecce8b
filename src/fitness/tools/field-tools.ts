import './field-tools.css'
import { act } from '../../frame/actions.ts'
import { stayAwake } from '../../frame/device/stay-awake.ts'
import { install, ops } from '../../frame/ops.ts'
import { about } from '../../i18n/about.ts'
import { html, type Markup } from '../../lib/html.ts'
import { round } from '../../lib/number.ts'
import type { FitnessTest } from '../data/tests.ts'
import { beepCues } from '../engine/shuttle-run.ts'
import { fillBox, recordBox } from '../screens/record-box.ts'
import { testOnScreen } from '../screens/test-on-screen.ts'
import { type Signal, type SignalTrack, signalTrack, type Tone } from './tones.ts'

/**
 * What helps to take a record in the field: stopwatch, timer, rhythm, and the signals of the shuttle run. One runs at
 * a time, by the clock, so it comes through redraws, calls and a look at another app. What it measures is only typed
 * into the record box; the person stores it.
 */

declare module '../../frame/ops.ts' {
  interface Ops {
    /** The tool of a test; nothing for a test without one. */
    ftToolHTML(test: FitnessTest): Markup
    /** The buttons of the tools: each starts its own, and stops it when it runs. */
    ftSW(): void
    ftTimer(seconds: number): void
    ftCadence(): void
    ftShuttle(): void
  }
}

/** What a tool does, in seconds since its start; before it they are negative. */
interface Run {
  start: Tone
  /** Seconds between the tap and the start. */
  leadIn?: number
  signals?: Iterable<{ at: number; tone: Tone }>
  /** The read-out; what is to be seen from afar stands in `b`. */
  show(elapsed: number): Markup
  /** The record that stopping it gives. */
  measured?(elapsed: number): number
  /** Ends by itself after so many seconds, with these words. */
  end?: { after: number; words: string }
}

const PHASE = 1.5
const LEAD_IN = 5

const tone = (hz: number, ms: number, peak = 0.25): Tone => ({ hz, ms, peak })
const LOUD = 0.8

/** Seconds with one decimal. */
const tenths = (seconds: number) => round(seconds, 1).toFixed(1)
const reading = (number: string | number, unit: string) => html`<b>${ops.fa(number)}</b> <span>${unit}</span>`

const stopwatch = (): Run => ({
  start: tone(1000, 150),
  show: elapsed => reading(tenths(elapsed), 'ثانیه'),
  measured: elapsed => round(elapsed, 1),
})

const timer = (seconds: number): Run => ({
  start: tone(1000, 200),
  signals: [{ at: seconds, tone: tone(600, 600) }],
  show: elapsed => reading(Math.ceil(seconds - elapsed), 'ثانیه'),
  end: { after: seconds, words: 'پایان؛ تعداد را وارد کنید.' },
})

function* rhythm() {
  for (let n = 1; ; n++) yield { at: n * PHASE, tone: tone(n % 2 ? 700 : 1000, 150, LOUD) }
}

const cadence = (): Run => ({
  start: tone(1000, 150, LOUD),
  signals: rhythm(),
  show(elapsed) {
    const n = Math.floor(elapsed / PHASE)
    return n
      ? html`<b>${about('حرکت', n % 2 ? 'بالا' : 'پایین')}</b> <i>·</i> <span>${ops.fa(Math.floor(n / 2))} شنا</span>`
      : html``
  },
})

/** One signal a lap; the one that closes a stage is longer and higher. */
function* lapSignals() {
  const cues = beepCues()
  let cue = cues.next().value!
  for (const next of cues) {
    yield { at: cue.t, tone: next.stage === cue.stage ? tone(880, 180, LOUD) : tone(1200, 400, LOUD) }
    cue = next
  }
}

function shuttle(): Run {
  const cues = beepCues()
  let next = cues.next().value!
  /** Laps whose signal has come. */
  const laps = (elapsed: number) => {
    while (next.t <= elapsed) next = cues.next().value!
    return next.lap - 1
  }
  return {
    start: tone(1000, 300, LOUD),
    leadIn: LEAD_IN,
    signals: lapSignals(),
    show(elapsed) {
      if (elapsed < 0) return html`<span>شروع تا</span> ${reading(Math.ceil(-elapsed), 'ثانیه')}`
      const lap = laps(elapsed)
      return html`<span>مرحله ${ops.fa(next.stage)}</span> <i>·</i> <span>مسیر</span> <b>${ops.fa(lap)}</b>`
    },
    measured: laps,
  }
}

/** The one tool that runs. */
let running: { test: string; t0: number; run: Run; track: SignalTrack; timer: number } | null = null

export const toolRuns = (test: string): boolean => running?.test === test

const elapsedOf = ({ t0 }: { t0: number }) => (performance.now() - t0) / 1000

function write(text: string): void {
  const readout = document.getElementById('ftToolRead')
  if (readout && readout.innerHTML !== text) readout.innerHTML = text
}

/** Ends the run; its last signal may still sound. */
function end(): void {
  clearInterval(running?.timer)
  running = null
  stayAwake(false)
}

export function stopTool(): void {
  running?.track.silence()
  end()
}

function tick(): void {
  if (!running) return
  const { run, track } = running
  track.keepUp()
  const elapsed = elapsedOf(running)
  if (run.end && elapsed >= run.end.after) {
    end()
    ops.render()
    write(run.end.words)
  } else write(run.show(elapsed).text)
}

function* onPageClock(t0: number, { signals = [] }: Run): Generator<Signal> {
  for (const signal of signals) yield { at: t0 + 1000 * signal.at, tone: signal.tone }
}

function start(test: string, run: Run): void {
  stopTool()
  const t0 = performance.now() + 1000 * (run.leadIn ?? 0)
  const { hz, ms, peak } = run.start
  ops.ftBeep(hz, ms, peak)
  running = { test, t0, run, track: signalTrack(onPageClock(t0, run)), timer: window.setInterval(tick, 50) }
  stayAwake(true)
}

/** The one button of a tool. */
function press(makeRun: () => Run): void {
  const { id } = testOnScreen()
  if (running && toolRuns(id)) {
    const record = running.run.measured?.(elapsedOf(running))
    stopTool()
    if (record !== undefined) fillBox(record)
    ops.render()
    recordBox()?.scrollIntoView({ block: 'nearest' })
  } else {
    start(id, makeRun())
    ops.render()
  }
}

/** Read-out and button of a tool that stands still, and the button's label while it runs. */
function faces({ tool, timerSec }: FitnessTest) {
  switch (tool) {
    case 'stopwatch':
      return [reading(tenths(0), 'ثانیه'), 'زمان‌سنج: شروع', 'توقف و ثبت زمان', act('ftSW')] as const
    case 'timer': {
      const seconds = ops.fa(timerSec)
      const label = `شروع ${seconds} ثانیه (با علامت صوتی)`
      return [reading(seconds, 'ثانیه'), label, 'توقف', act('ftTimer', timerSec!)] as const
    }
    case 'cadence':
      return ['هر ۳ ثانیه یک علامت صوتی', 'پخش ریتم صوتی', 'توقف ریتم', act('ftCadence')] as const
    case 'beep':
      return [
        'صدای دستگاه را افزایش دهید.',
        'پخش علامت‌های صوتی آزمون',
        'پایان آزمون',
        act('ftShuttle'),
      ] as const
    default:
      return null
  }
}

install({
  ftToolHTML(test) {
    const face = faces(test)
    if (!face) return html``
    const [idle, go, stop, action] = face
    const own = toolRuns(test.id) ? running : null
    return html`
      <p id="ftToolRead" class="ft-tool-read" role="timer">${own ? own.run.show(elapsedOf(own)) : idle}</p>
      <button type="button" class="ft-tool-btn" ${action}>${own ? stop : go}</button>`
  },

  ftSW: () => press(stopwatch),
  ftTimer: seconds => press(() => timer(seconds)),
  ftCadence: () => press(cadence),
  ftShuttle: () => press(shuttle),
})
