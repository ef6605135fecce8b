import { soundOutput } from '../../../frame/device/sound.ts'
import { install, ops } from '../../../frame/ops.ts'

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** The page's sound output, or null. */
    zlAudio(): AudioContext | null
    /** One tone. Nothing or 0 stands for the usual value: 260 ms, 880 Hz, 0.35. */
    zlBeep(ms?: number, hz?: number, peak?: number): void
  }
}

const SILENT = 0.0001
const RISE = 0.02

install({
  zlAudio: soundOutput,

  zlBeep(ms, hz, peak) {
    const audio = ops.zlAudio()
    if (!audio) return
    try {
      const start = audio.currentTime
      const end = start + (ms || 260) / 1000
      const oscillator = new OscillatorNode(audio, { frequency: hz || 880 })
      const volume = new GainNode(audio)
      volume.gain
        .setValueAtTime(SILENT, start)
        .exponentialRampToValueAtTime(peak || 0.35, start + RISE)
        .exponentialRampToValueAtTime(SILENT, end)
      oscillator.connect(volume).connect(audio.destination)
      oscillator.start(start)
      oscillator.stop(end + RISE)
    } catch {}
  },
})

/** Phones allow sound only after a tap, so the first one anywhere opens it. */
function unlock(): void {
  if (ops.zlAudio()) removeEventListener('pointerdown', unlock, true)
}
addEventListener('pointerdown', unlock, true)
