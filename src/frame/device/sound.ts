let shared: AudioContext | null = null

function open(): AudioContext {
  const { audioSession } = navigator as { audioSession?: { type: string } }
  // An iPhone that does not ring would not sound the signals either.
  if (audioSession) audioSession.type = 'playback'
  return new AudioContext()
}

/**
 * The page's one sound output; null on a device without. It must be asked for in a tap first, and again after a phone
 * call.
 */
export function soundOutput(): AudioContext | null {
  try {
    shared ??= open()
    if (shared.state !== 'running') shared.resume().catch(() => {})
  } catch {}
  return shared
}

/** The same without opening one. */
export const openSoundOutput = (): AudioContext | null => shared
