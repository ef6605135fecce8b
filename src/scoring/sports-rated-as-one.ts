/** Sports that are rated as one: the id that stands for them, their common name, and all that they hold. */
// biome-ignore format: table
export const CATALOG_MERGE: Record<string, { name: string; subs: string[] }> = {
  'SP-001': { name: 'اسکی', subs: ['SP-001', 'SP-002'] },
  'SP-008': { name: 'تیراندازی', subs: ['SP-008', 'SP-009'] },
  'SP-013': { name: 'دوچرخه‌سواری', subs: ['SP-013', 'SP-014', 'SP-015'] },
  'SP-020': { name: 'ژیمناستیک', subs: ['SP-020', 'SP-021', 'SP-023'] },
  'SP-025': { name: 'سوارکاری', subs: ['SP-024', 'SP-025', 'SP-026'] },
  'SP-036': { name: 'قایقرانی', subs: ['SP-034', 'SP-035', 'SP-036'] },
  'SP-042': { name: 'هاکی', subs: ['SP-042'] },
  'SP-044': { name: 'سنگ‌نوردی', subs: ['SP-044', 'SP-045', 'SP-046'] },
  'SP-047': { name: 'اسکیت', subs: ['SP-047', 'SP-048', 'SP-049', 'SP-050'] },
  'SP-055': { name: 'ووشو', subs: ['SP-055', 'SP-056'] },
  'SP-057': { name: 'ورزش باستانی و پهلوانی', subs: ['SP-057', 'SP-058'] },
}

/** Ids that the evidence tables know and the catalogue no longer offers. */
export const CATALOG_REMOVED: readonly string[] = [
  'SP-003',
  'SP-022',
  'SP-027',
  'SP-029',
  'SP-038',
  'SP-052',
  'SP-053',
  'SP-059',
]

const LAST_ID = 59

/** The ids of the sports that people see, ascending. */
export const CATALOG_IDS: readonly string[] = (() => {
  const dropped = new Set(CATALOG_REMOVED)
  for (const [id, { subs }] of Object.entries(CATALOG_MERGE))
    for (const sub of subs) if (sub !== id) dropped.add(sub)
  const all = Array.from({ length: LAST_ID }, (_, i) => `SP-${String(i + 1).padStart(3, '0')}`)
  return all.filter(id => !dropped.has(id))
})()
