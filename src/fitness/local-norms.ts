import { parseRecord } from '../lib/record.ts'
import { request } from '../lib/request.ts'
import { FitnessEngine } from './engine/fitness-engine.ts'

let asked = false

/** Norms of a sample of the app's own, where the site has them. Without them the published ones stay. */
export async function loadLocalNorms(): Promise<void> {
  if (asked || !location.protocol.startsWith('http')) return
  asked = true
  try {
    const answer = await request('fitness-norms.json', { cache: 'no-cache' })
    const norms = answer.ok && parseRecord(await answer.text())
    if (norms) FitnessEngine.setNorms(norms)
  } catch {
    // Offline.
  }
}
