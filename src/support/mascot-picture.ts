import type { Markup } from '../lib/html.ts'
import { childOfPictures, optionalPicture } from '../look/pictures.ts'

/** The child who shows the way, on cards that offer something. */
export const mascotPicture = (cls: string): Markup | null =>
  optionalPicture(childOfPictures() === 'girl' ? 'ui/girl/hero-dev.webp' : 'ui/hero-dev.webp', cls)
