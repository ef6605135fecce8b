/** Saves a text as a file among the downloads; where that is not possible, nothing happens. */
export function downloadText(name: string, text: string): void {
  try {
    const address = URL.createObjectURL(new Blob([text], { type: 'application/json' }))
    Object.assign(document.createElement('a'), { href: address, download: name }).click()
    setTimeout(() => URL.revokeObjectURL(address), 500)
  } catch {}
}
