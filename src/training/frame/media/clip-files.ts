/** Which clips the server has. It is asked once for each; what it said holds until the page is loaded again. */
const answers = new Map<string, boolean>()

/** True or false once the server has answered. */
export const clipKnown = (address: string): boolean | undefined => answers.get(address)

/** Asks for a clip; without a network the answer stays open. */
export async function askForClip(address: string): Promise<boolean> {
  try {
    const { ok } = await fetch(address, { method: 'HEAD' })
    answers.set(address, ok)
  } catch {}
  return answers.get(address) ?? false
}
