import { on, self } from '../../frame/actions.ts'
import { inSecondFrame } from '../../frame/draw/second-frame.ts'
import { install, ops } from '../../frame/ops.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { request } from '../../lib/request.ts'
import { childOfPictures } from '../../look/pictures.ts'
import { wantsStillness } from '../../look/stillness.ts'
import type { FitnessTest } from '../data/tests.ts'
import { testFigure } from '../figures/test-figures.ts'

/**
 * How a test is done, as a clip where the site has one, else as a moving drawing. The drawing also stands there until
 * the clip is known: in a park the line may be slow, or there is none.
 */

const FT_VIDEO_BASE = 'videos/fitness/'
/** Files that are not named after their test. */
const FT_VIDEO_FILES: Record<'boy' | 'girl', Record<string, string>> = { boy: {}, girl: {} }

type TestId = Pick<FitnessTest, 'id'>

declare module '../../frame/ops.ts' {
  interface Ops {
    /** The address at which the clip of a test is looked for first. */
    ftVideoUrl(test: TestId): string | null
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

/** By the first address: the one that answers, or null when none does, or none has yet. */
const clips = new Map<string, string | null>()

const clipOf = ({ id }: TestId) => clips.get(candidates(id)[0]!)

/** Looks once for the clip of a test. */
export async function findClip({ id }: TestId): Promise<void> {
  const addresses = candidates(id)
  const [first] = addresses as [string]
  if (clips.has(first)) return
  clips.set(first, null)
  for (const address of addresses) {
    const answer = await request(address, { method: 'HEAD' }).catch(() => null)
    if (!answer?.ok) continue
    clips.set(first, address)
    return ops.renderIfChanged()
  }
}

export function testDemo(test: TestId): Markup {
  const clip = clipOf(test)
  if (!clip) return html`<div class="ft-media">${inSecondFrame(ops.ftAnim(test.id))}</div>`
  const start = raw(wantsStillness() ? 'controls' : 'autoplay aria-hidden="true"')
  return html`<div class="ft-media clip"><video src="${clip}" data-test="${test.id}" ${start} muted loop playsinline disablepictureinpicture ${on('error', 'ftVideoFallback', self)}></video></div>`
}

install({
  ftVideoUrl: ({ id }) => candidates(id)[0]!,

  ftVideoFallback(clip) {
    const id = clip.dataset.test!
    const addresses = candidates(id)
    const next = addresses[addresses.indexOf(clip.getAttribute('src')!) + 1] ?? null
    clips.set(addresses[0]!, next)
    if (next) {
      clip.src = next
      clip.play().catch(() => {})
      return
    }
    const box = clip.parentElement!
    box.classList.remove('clip')
    box.innerHTML = ops.ftAnim(id).text
  },

  ftAnim: testId => testFigure(testId, childOfPictures()),
})
