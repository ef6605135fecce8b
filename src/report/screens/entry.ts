import { install, ops } from '../../frame/ops.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { state } from '../../frame/state.ts'

const ENTRIES = {
  interest: 'enterDornavik',
  body: 'enterTalent',
  cog: 'enterCognitive',
  psy: 'enterPsych',
  fit: 'enterFitness',
} as const satisfies Record<SectionKey, string>

/** Opens a section at its beginning; the pages of their own first ask about the old result. */
const ANEW = {
  interest: 'restart',
  body: 'taEditAll',
  cog: 'repeatCognitive',
  psy: 'repeatPsych',
  fit: 'ftRestart',
} as const satisfies Record<SectionKey, string>

declare module '../../frame/ops.ts' {
  interface Ops {
    /** Opens a section by its key; one that holds somebody else's result begins anew. */
    rpGoModule?(section: string): void
    rpRepeatModule(section: SectionKey): void
  }
}

install({
  enterReport() {
    ops.tpClear?.()
    state.screen = 'report'
    ops.render()
  },

  rpGoModule(name) {
    if (!Object.hasOwn(ENTRIES, name)) return
    const section = name as SectionKey
    // Every button that leads there asks for the test: old results with a button to the next one would lead in a circle.
    if (ops.rpStatus?.()[section].state === 'other') ops.rpRepeatModule(section)
    else ops[ENTRIES[section]]()
  },

  rpRepeatModule: section => ops[ANEW[section]](),
})
