/** Offers a text as a file to download; false where that is not possible. */
export function downloadText(name: string, text: string): boolean {
  try {
    const address = URL.createObjectURL(new Blob([text], { type: 'application/json' }))
    Object.assign(document.createElement('a'), { href: address, download: name }).click()
    setTimeout(() => URL.revokeObjectURL(address), 500)
    return true
  } catch {
    return false
  }
}
