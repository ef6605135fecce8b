/**
 * A request that gives up when no answer arrives in time (10 s unless told otherwise). Reading the answer's body is
 * not timed.
 */
export async function timedRequest(
  address: string,
  options: RequestInit = {},
  limit = 10_000,
): Promise<Response> {
  const giveUp = new AbortController()
  const timer = setTimeout(() => giveUp.abort(), limit)
  try {
    return await fetch(address, { ...options, signal: giveUp.signal })
  } catch (error) {
    throw giveUp.signal.aborted ? new Error('request timeout') : error
  } finally {
    clearTimeout(timer)
  }
}
