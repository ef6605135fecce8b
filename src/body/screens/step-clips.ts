import { install, ops } from '../../frame/ops.ts'
import { html, type Markup } from '../../lib/html.ts'
import type { Sex } from '../../person/person.ts'
import type { StepId } from './step-flow.ts'

declare module '../../frame/ops.ts' {
  interface Ops {
    TALENT_VIDEO_FILES: Record<Sex, Partial<Record<StepId, string>>>
    /** Address of the clip that shows how a step is done; null while there is none. */
    talentVideoUrl(step: StepId): string | null
  }
}

install({
  /** File names below videos/boy/ and videos/girl/. No clip has been made yet. */
  TALENT_VIDEO_FILES: { boy: {}, girl: {} },

  talentVideoUrl(step) {
    const who = ops.taGender() === 'girl' ? 'girl' : 'boy'
    const file = ops.TALENT_VIDEO_FILES[who][step]
    return file ? `videos/${who}/${file}` : null
  },
})

/** The clip of a step as the picture of its hero card; without one the mascot stands there. */
export function stepClip(step: StepId): Markup | undefined {
  const url = ops.talentVideoUrl(step)
  return url ? html`<video src="${url}" autoplay muted loop playsinline></video>` : undefined
}
