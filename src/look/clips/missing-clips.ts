/** Clips that did not load in this visit; they are not tried again at every draw. */
export const missingClips = new Set<string>()

/**
 * Fetches the first clip that is there, while the person still looks at the step before it. So it starts at once, and
 * missing ones are known before their step is laid out.
 */
export function fetchClip(...addresses: string[]): void {
  const address = addresses.find(each => !missingClips.has(each))
  if (!address) return
  const clip = document.createElement('video')
  clip.muted = true
  clip.preload = 'auto'
  clip.addEventListener('error', () => {
    missingClips.add(address)
    fetchClip(...addresses)
  })
  clip.src = address
}
