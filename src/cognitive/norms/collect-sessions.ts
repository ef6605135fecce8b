import { isRecord } from '../../lib/record.ts'

export type StoredSession = Record<string, unknown>

/**
 * The sessions in whatever was exported: a research collection, the data export of the main page, single sessions, or
 * a list of any of these. Everything else is passed over.
 */
export function collectSessions(source: unknown): StoredSession[] {
  if (Array.isArray(source)) return source.flatMap(collectSessions)
  if (!isRecord(source)) return []
  const { format, sessions, cognitive, tests } = source
  if (format === 'tarnovel-cog-research' && Array.isArray(sessions)) return sessions.filter(isRecord)
  if (isRecord(cognitive)) {
    const archive = Array.isArray(cognitive.archive) ? cognitive.archive : []
    return [cognitive.current, ...archive].filter(isRecord)
  }
  return isRecord(tests) ? [source] : []
}
