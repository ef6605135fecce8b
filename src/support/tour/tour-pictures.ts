import { childOfPictures } from '../../look/pictures.ts'

/** The pictures of the tour: the child of the app in whatever the words are about. */

type PictureOf = (child: 'boy' | 'girl') => string

const shell =
  (name: string): PictureOf =>
  child =>
    `ui/${child === 'girl' ? 'girl/' : ''}${name}.webp`

const scene =
  (card: string, name: string): PictureOf =>
  child =>
    `ui/home/${card}/${child}/${name}.jpg`

const PICTURES = {
  hi: shell('hero-dev'),
  plate: () => 'ui/plate.webp',
  interest: shell('av-interest'),
  body: shell('av-body'),
  cog: shell('av-cog'),
  psy: shell('av-psy'),
  fit: shell('av-fit'),
  report: shell('q-report'),
  dev: scene('next', '08-dev'),
  home: scene('development', '01-home'),
  gym: scene('development', '02-gym'),
  cx: scene('development', '03-cx'),
  records: shell('rec-bar'),
} satisfies Record<string, PictureOf>

export type TourPicture = keyof typeof PICTURES

/** Fills a frame with the picture. One that is missing gives way to the boy's, and then the frame disappears. */
export function showPicture(frame: HTMLElement, key: TourPicture): void {
  const everybody = PICTURES[key]('boy')
  const image = new Image()
  image.alt = ''
  image.addEventListener('error', () => {
    if (image.getAttribute('src') === everybody) frame.hidden = true
    else image.src = everybody
  })
  image.src = PICTURES[key](childOfPictures())
  frame.hidden = false
  frame.dataset.picture = key
  frame.replaceChildren(image)
}
