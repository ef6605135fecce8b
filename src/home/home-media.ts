import { install, ops } from '../frame/ops.ts'
import { state } from '../frame/state.ts'
import { html, type Markup, raw } from '../lib/html.ts'
import { childOfPictures, optionalPicture } from '../look/pictures.ts'
import { wantsStillness } from '../look/stillness.ts'

/** Pictures and clips of home, hubs and records page. */

export const U2_HOME_PICS = {
  talent: ['01-interest', '02-body', '03-cog', '04-psy', '05-fit'],
  development: ['01-home', '02-gym', '03-cx', '04-ab', '05-mind'],
  next: [
    '01-interest',
    '02-body',
    '03-cog',
    '04-psy',
    '05-fit',
    '06-report',
    '07-train',
    '08-dev',
    '09-rest',
  ],
} as const

const U2_HOME_VIDEO = {
  center: 'videos/home/center.mp4',
  talent: 'videos/home/talent.mp4',
  dev: 'videos/home/dev.mp4',
  next: 'videos/home/next.mp4',
} as const
export type HomeVideo = keyof typeof U2_HOME_VIDEO

declare module '../frame/ops.ts' {
  interface Ops {
    /** The clip of that name, or nothing when the app came without it. */
    u2HomeVideo(key: HomeVideo, cls?: string): Markup
  }
}

/** A picture of the set for the child of now; null once it turned out to be missing. */
export const homePicture = (card: keyof typeof U2_HOME_PICS, name: string, later = false): Markup | null =>
  optionalPicture(`ui/home/${card}/${childOfPictures()}/${name}.jpg`, '', '', later)

const found = new Set<HomeVideo>()

/** A server may answer with a page in place of a missing file, so the kind of content counts too. */
async function look(key: HomeVideo): Promise<void> {
  const { ok, headers } = await fetch(U2_HOME_VIDEO[key], { method: 'HEAD', cache: 'no-store' })
  if (ok && /video|octet-stream|^$/.test(headers.get('content-type') ?? '')) found.add(key)
}

/** Looks once which clips there are; only those are ever loaded. */
async function findHomeVideos(): Promise<void> {
  await Promise.allSettled((Object.keys(U2_HOME_VIDEO) as HomeVideo[]).map(look))
  if (found.size && state.screen === 'home') ops.render()
}

install({
  u2HomeVideo(key, cls = '') {
    if (!found.has(key)) return html``
    return html`<video class="u2-hv ${cls}" src="${U2_HOME_VIDEO[key]}" ${raw(wantsStillness() ? '' : 'autoplay')} muted loop playsinline preload="auto" disablepictureinpicture aria-hidden="true"></video>`
  },
})

void findHomeVideos()
