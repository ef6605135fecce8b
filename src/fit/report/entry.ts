import { install, ops } from '../../core/ops.ts'
import type { SectionKey } from '../../core/person.ts'
import { state } from '../../core/state.ts'

const ENTRIES = {
  interest: 'enterDornavik',
  body: 'enterTalent',
  cog: 'enterCognitive',
  psy: 'enterPsych',
  fit: 'enterFitness',
} as const satisfies Record<SectionKey, string>

declare module '../../core/ops.ts' {
  interface Ops {
    /** Opens a section by its key. */
    rpGoModule?(section: string): void
  }
}

install({
  enterReport() {
    ops.tpClear?.()
    state.screen = 'report'
    ops.render()
  },

  rpGoModule(section) {
    if (Object.hasOwn(ENTRIES, section)) ops[ENTRIES[section as SectionKey]]()
  },
})
