import { on, self } from '../frame/actions.ts'
import { install, ops } from '../frame/ops.ts'
import { state } from '../frame/state.ts'
import { html, type Markup } from '../lib/html.ts'

/**
 * Pictures of the shell. Every one is optional: a picture that does not load disappears or gives way to the mascot,
 * and later draws of the same visit do without it at once.
 */
export const U2_IMG = {
  plate: 'ui/plate.webp',
  interest: 'ui/av-interest.webp',
  body: 'ui/av-body.webp',
  cog: 'ui/av-cog.webp',
  psy: 'ui/av-psy.webp',
  fit: 'ui/av-fit.webp',
  qReport: 'ui/q-report.webp',
  recBar: 'ui/rec-bar.webp',
  logo: window.ZELU.logo.onLight,
}

export type PictureKey = keyof typeof U2_IMG

/** What a girl sees in place of the pictures above. */
const U2_GIRL_IMG: Partial<Record<PictureKey, string>> = {
  interest: 'ui/girl/av-interest.webp',
  body: 'ui/girl/av-body.webp',
  cog: 'ui/girl/av-cog.webp',
  psy: 'ui/girl/av-psy.webp',
  fit: 'ui/girl/av-fit.webp',
  qReport: 'ui/girl/q-report.webp',
  recBar: 'ui/girl/rec-bar.webp',
}

declare module '../frame/ops.ts' {
  interface Ops {
    /** For the error event of a picture: takes it out of the page. */
    dropPicture(picture: HTMLImageElement): void
    /** For the error event of a picture: the mascot takes its place. */
    mascotForPicture(picture: HTMLImageElement): void
  }
}

const missing = new Set<string>()

/** The child that pictures show: a girl for girls, a boy for everybody else. */
export const childOfPictures = (gender: string | null = state.profile.gender): 'girl' | 'boy' =>
  gender === 'girl' ? 'girl' : 'boy'

/** Address of a picture for the person of now. Pages of their own, without a state, say who that is. */
export const pictureFile = (key: PictureKey, gender?: string | null): string =>
  (childOfPictures(gender) === 'girl' && U2_GIRL_IMG[key]) || U2_IMG[key]

/** A picture that the screen can do without. One for later loads when it is shown. */
export const optionalPicture = (file: string, cls = '', alt = '', later = false): Markup | null =>
  missing.has(file)
    ? null
    : html`<img class="${cls}" src="${file}" alt="${alt}" ${later && html`loading="lazy"`} ${on('error', 'dropPicture', self)}>`

/** A picture of the shell for the person of now, or the mascot. */
export function picture(key: PictureKey, cls = ''): Markup {
  const file = pictureFile(key)
  if (missing.has(file)) return ops.mascotSVG()
  return html`<img class="u2-img ${cls}" src="${file}" alt="" ${on('error', 'mascotForPicture', self)}>`
}

install({
  dropPicture(image) {
    missing.add(image.getAttribute('src')!)
    image.remove()
  },

  mascotForPicture(image) {
    missing.add(image.getAttribute('src')!)
    image.outerHTML = ops.mascotSVG().text
    ops.mountMascotCanvases()
  },
})
