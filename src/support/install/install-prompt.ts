/** What the browser gives when it could install the app; it may be used once. */
interface InstallPrompt extends Event {
  prompt(): Promise<void>
  userChoice: Promise<{ outcome: 'accepted' | 'dismissed' }>
}

let kept: InstallPrompt | null = null

// The browser offers it only once, and that may be before the rest of the app is there.
addEventListener('beforeinstallprompt', event => {
  event.preventDefault()
  kept = event as InstallPrompt
})
addEventListener('appinstalled', () => {
  kept = null
})

export const mayAskBrowser = (): boolean => kept !== null

/** Lets the browser install the app after a question of its own; tells whether the person agreed. */
export async function askBrowser(): Promise<boolean> {
  const prompt = kept
  kept = null
  try {
    await prompt?.prompt()
    return (await prompt?.userChoice)?.outcome === 'accepted'
  } catch {
    return false
  }
}
