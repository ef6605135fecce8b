import type { Page } from 'playwright-core'

/**
 * The largest time, in milliseconds, by which a tone of a whole shuttle run misses its moment. The run is computed on
 * a sound output without speakers, which takes seconds instead of 25 minutes, and the tones are looked for in what
 * would be heard. The page gets round to its work only now and then, draws itself again and again, and its clock goes
 * faster than that of the sound.
 */
export const shuttleDeviation = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const RATE = 8000
    const LEAD_IN = 5
    const FASTER = 1.0001
    const { ops } = window
    const cues = ops.FitnessEngine!.beepSchedule(25)
    const sound = new OfflineAudioContext(1, RATE * (LEAD_IN + cues.at(-1)!.t + 1), RATE)

    let seed = 1
    const random = () => {
      seed = (seed * 16_807) % 2_147_483_647
      return seed / 2_147_483_647
    }
    const now = () => 1000 * FASTER * sound.currentTime
    let tick = () => {}
    Object.defineProperty(sound, 'state', { value: 'running' })
    Object.assign(sound, {
      // Browsers tell the time of the sound to a few milliseconds.
      getOutputTimestamp: () => ({
        contextTime: sound.currentTime,
        performanceTime: now() + 4 * random() - 2,
      }),
    })
    Object.assign(performance, { now })
    Object.assign(window, {
      AudioContext: function Output() {
        return sound
      },
      setInterval(run: () => void) {
        tick = run
        return 0
      },
    })

    Object.assign(ops.state, { screen: 'ft-test', ftIdx: 8 })
    ops.ftShuttle()
    const workAt = async (time: number): Promise<void> => {
      if (time * RATE >= sound.length) return
      await sound.suspend(time)
      if (random() < 0.1) ops.render()
      tick()
      void workAt(time + 0.05 + 0.6 * random() ** 2)
      void sound.resume()
    }
    void workAt(0.05)
    const heard = (await sound.startRendering()).getChannelData(0)

    const begins: number[] = []
    let last = Number.NEGATIVE_INFINITY
    for (const [i, sample] of heard.entries()) {
      if (Math.abs(sample) < 0.01) continue
      if (i - last > RATE / 2) begins.push(i / RATE)
      last = i
    }
    // The first tone only says that the tool has started.
    const lapTones = begins.slice(1)
    if (lapTones.length !== cues.length) throw new Error(`${lapTones.length} tones for ${cues.length} laps`)
    return Math.max(...cues.map(({ t }, i) => Math.abs(1000 * (FASTER * lapTones[i]! - LEAD_IN - t))))
  })
