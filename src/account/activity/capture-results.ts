import { ops } from '../../frame/ops.ts'
import { SECTIONS } from '../../frame/sections.ts'
import { KEYS, SECTION_KEYS } from '../../frame/stored-keys.ts'
import { readText } from '../../lib/store.ts'
import { TalentReport } from '../../report/engine/report-builder.ts'
import { SPORTS } from '../../scoring/sports.ts'
import { snapshot, ZeluAudienceCapture } from './capture.ts'
import { ranking } from './snapshots.ts'

const INPUT = [KEYS.profile, ...Object.values(SECTION_KEYS)]
let taken = ''

/** The interest section also has the raw fit that its percentages were made from, which tells sports apart better. */
const fitOf = (row: { pct: number; fit?: number }) => row.fit ?? row.pct

/** Takes the rankings of all finished sections and the report over them, when a record has changed. */
export const results = {
  capture(): void {
    const input = JSON.stringify(INPUT.map(readText))
    if (input === taken) return
    const { mods, st } = ops.rpCollect()
    const done = SECTIONS.flatMap(section => {
      const module = st[section].state === 'done' && mods[section]
      if (!module) return []
      const rows = [...module.all].sort((a, b) => fitOf(b) - fitOf(a)).map(({ id, pct }) => ({ id, pct }))
      return [[section, { done: true, top: ranking(rows), at: (st[section] as { date?: unknown }).date }]]
    })
    snapshot('assessments', Object.fromEntries(done))
    const report = TalentReport.build(mods, SPORTS, { ageYears: ops.rpAgeYears() })
    ZeluAudienceCapture.report(report, 'report:computed')
    taken = input
  },

  startAnew(): void {
    taken = ''
  },
}
