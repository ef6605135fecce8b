import { pictureFile } from '../look/pictures.ts'
import { sex } from '../person/stored-profile.ts'

/**
 * What the frame of the pages of their own says. The page's address tells which one it is: the cognitive tests, the
 * mind training on the same page, or the questionnaires.
 */
const cognitive = location.pathname.includes('cognitive')
const address = new URLSearchParams(location.search)
export const TRAINING = cognitive && address.get('mode') === 'train'
/** The page collects data for norms, without names and apart from everything else on the device. */
export const RESEARCH = address.get('research') === '1'

const { hubs, sections } = window.ZELU

export const U2S_TEXT = {
  eyebrow: TRAINING
    ? `${hubs.dev} · ${hubs.mind}`
    : `${hubs.talent} · ${cognitive ? sections.cog : sections.psy}`,
  instrT: 'مرحله تمرینی',
  instrS: 'پس از مرحله تمرینی، اجرای اصلی آغاز می‌شود.',
  how: 'روش اجرا',
  back: 'بازگشت',
  saveT: 'آیا ادامه را به زمان دیگری موکول می‌کنید؟',
  saveCard: 'پیشرفت شما حفظ می‌شود.',
  saveS:
    'پاسخ‌های داده‌شده تا این مرحله روی همین دستگاه ذخیره می‌شود و هنگام بازگشت، از همین نقطه ادامه می‌دهید.',
  saveBtn: 'ذخیره و خروج',
  stay: 'ادامه آزمون',
}

/** The picture of the section; a data collection knows nobody. */
export const sectionPicture = (): string =>
  TRAINING ? 'ui/route-mind.webp' : pictureFile(cognitive ? 'cog' : 'psy', RESEARCH ? null : sex())
