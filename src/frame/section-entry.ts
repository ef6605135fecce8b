import { install, ops } from './ops.ts'
import type { SectionKey } from './sections.ts'

declare module './ops.ts' {
  interface Ops {
    /** Opens an assessment section. */
    u2EnterMod(section: SectionKey): void
    /** The section to do after the named one; null when none is left. */
    u2NextMod(after: string): SectionKey | null
    /** Label of the button that leads on from a section. */
    u2NextLabel(after: string): string
    /** Opens the section after the named one that is not finished yet, or the report. */
    u2GoNext(after: string): void
  }
}

install({
  u2EnterMod: section => ops.withSections(() => ops.rpGoModule?.(section)),
  u2NextMod: after => ops.TarnovelDC.nextAssessment(after),
  u2NextLabel: after => ops.TarnovelDC.nextAssessmentLabel(after),

  u2GoNext(after) {
    const next = ops.u2NextMod(after)
    if (next) ops.u2EnterMod(next)
    else ops.enterReport()
  },
})
