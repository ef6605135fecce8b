import type { ProgrammeRecord } from './programme-engine.ts'

/** Whether a doctor had to agree first. That consent is for moderate activity: nothing then asks for the utmost. */
export const onlyModerate = ({ safety }: Partial<Pick<ProgrammeRecord, 'safety'>>): boolean =>
  safety?.status === 'red'
