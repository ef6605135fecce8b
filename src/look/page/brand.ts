/**
 * The brand: the shown names of the product, its sections and hubs, and logo markup. Like the splash (`splash.ts`) it
 * runs in the head of each page, before anything is drawn. Modules of the page scripts read it as `window.ZELU`: an
 * import would give them a copy of their own.
 */

import { SECTION_NAMES } from '../../frame/sections.ts'

export const BRAND = {
  VERSION: '1.0.0',
  name: 'زلو',
  nameLatin: 'ZELU',
  tagline: 'استعدادیابی و استعدادپروری ورزشی',
  sections: SECTION_NAMES,
  order: ['interest', 'body', 'psy', 'cog', 'fit'] as const,
  hubs: {
    talent: 'استعدادیابی',
    dev: 'استعدادپروری',
    mind: 'تمرین ذهنی',
    report: 'کارنامه جامع',
  },
  logo: { onLight: 'brand/zelu-logo-on-light.png', onDark: 'brand/zelu-logo-on-dark.png' },
  /** Whether the logo picture carries the name; if not, every lockup prints it beside the picture. */
  logoHasText: false,
  loading: { video: 'brand/zelu-loading.mp4', poster: 'brand/zelu-loading-poster.jpg' },
  logoImg(variant: 'light' | 'dark' = 'light', cls = ''): string {
    const file = variant === 'dark' ? BRAND.logo.onDark : BRAND.logo.onLight
    return `<img class="${`zl-logo ${cls}`.trim()}" src="${file}" alt="${BRAND.name}" decoding="async">`
  },

  lockup(variant: 'light' | 'dark' = 'light', cls = ''): string {
    const name = BRAND.logoHasText ? '' : `<span class="zl-lockup-name">${BRAND.name}</span>`
    return `<span class="${`zl-lockup ${cls}`.trim()}">${BRAND.logoImg(variant)}${name}</span>`
  },
}
