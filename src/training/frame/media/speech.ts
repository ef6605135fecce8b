import { install, ops } from '../../../frame/ops.ts'

/** Short spoken cues, in a voice of the display language. A device without one stays silent. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** The voice for cues, or null. */
    tpVoice(): SpeechSynthesisVoice | null
  }
}

/** Null: none fits. Undefined: the device has not told its voices yet. */
let voice: SpeechSynthesisVoice | null | undefined

const synthesis = (): SpeechSynthesis | undefined => window.speechSynthesis

function look(): SpeechSynthesisVoice | null {
  const voices = synthesis()?.getVoices() ?? []
  if (voices.length) voice = voices.find(({ lang }) => window.ZeluI18n.voiceRe.test(lang)) ?? null
  return voice ?? null
}

/** Whether cues can be heard; null while that is not known. */
export function canSpeak(): boolean | null {
  if (!synthesis()) return false
  if (ops.tpVoice()) return true
  return voice === null ? false : null
}

export function silence(): void {
  try {
    synthesis()?.cancel()
  } catch {}
}

export function speak(text: string, rate?: number): void {
  const chosen = ops.tpVoice()
  if (!chosen || !text) return
  try {
    silence()
    const cue = new SpeechSynthesisUtterance(text)
    cue.voice = chosen
    cue.lang = chosen.lang
    if (rate) cue.rate = rate
    synthesis()!.speak(cue)
  } catch {}
}

install({ tpVoice: () => (voice === undefined ? look() : voice) })

synthesis()?.addEventListener?.('voiceschanged', () => {
  voice = undefined
  look()
})
