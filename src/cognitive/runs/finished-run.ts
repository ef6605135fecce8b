import { submit } from '../../research/uploaded-events.ts'
import type { CognitiveRunMeta } from '../engine/test-description.ts'

/** A run that came to its end, with all that is known about how it went. */
export interface FinishedRun {
  trials: Record<string, unknown>[]
  meta: CognitiveRunMeta
}

export const completion = ({ meta }: FinishedRun): 'interrupted' | 'completed' =>
  meta.interrupted ? 'interrupted' : 'completed'

/** Sends a run to the data center, which takes it only with consent. Losing that copy must not stop anybody. */
export function sendRun(data: Record<string, unknown>): void {
  try {
    submit('cognitive', data)
  } catch {}
}
