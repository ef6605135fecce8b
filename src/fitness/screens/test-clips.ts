import { on, self } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { fetchClip, missingClips } from '../../look/clips/missing-clips.ts'
import { childOfPictures } from '../../look/pictures.ts'
import { wantsStillness } from '../../look/stillness.ts'
import type { FitnessTest } from '../data/tests.ts'
import { testFigure } from '../figures/test-figures.ts'

/** How a test is done, as a clip of the site where there is one, else as a moving drawing. */

const FT_VIDEO_BASE = 'videos/fitness/'
/** Files that are not named after their test. */
const FT_VIDEO_FILES: Record<'boy' | 'girl', Record<string, string>> = { boy: {}, girl: {} }

declare module '../../frame/ops.ts' {
  interface Ops {
    /** Address of the clip of a test that is tried first. */
    ftVideoUrl(test: Pick<FitnessTest, 'id'>): string | null
    /** For the error event of a clip. */
    ftVideoFallback(clip: HTMLVideoElement): void
    ftAnim(testId: string): Markup
  }
}

/** Where the clip of a test may lie, the person's own sex first. */
function candidates(testId: string): string[] {
  const own = childOfPictures()
  return ([own, own === 'girl' ? 'boy' : 'girl'] as const).flatMap(sex => {
    const file = `${sex}/${FT_VIDEO_FILES[sex][testId] ?? `${testId}.mp4`}`
    return [FT_VIDEO_BASE + file, `videos/${file}`]
  })
}

const firstClip = (testId: string) => candidates(testId).find(address => !missingClips.has(address))

export const fetchClips = (testId: string): void => fetchClip(...candidates(testId))

export function testDemo({ id }: Pick<FitnessTest, 'id'>): Markup {
  const clip = firstClip(id)
  if (!clip) return html`<div class="ft-media">${ops.ftAnim(id)}</div>`
  const start = raw(wantsStillness() ? 'controls' : 'autoplay aria-hidden="true"')
  return html`<div class="ft-media clip"><video src="${clip}" data-test="${id}" ${start} muted loop playsinline disablepictureinpicture ${on('error', 'ftVideoFallback', self)}></video></div>`
}

install({
  ftVideoUrl: ({ id }) => candidates(id)[0]!,

  ftVideoFallback(clip) {
    missingClips.add(clip.getAttribute('src')!)
    const { test } = clip.dataset
    const next = firstClip(test!)
    if (next) {
      clip.src = next
      clip.play().catch(() => {})
      return
    }
    const box = clip.parentElement!
    box.classList.remove('clip')
    box.innerHTML = ops.ftAnim(test!).text
  },

  ftAnim: testId => testFigure(testId, childOfPictures()),
})
