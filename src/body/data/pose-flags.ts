import type { FlagDefinition, PoseFlagCode } from '../engine/types.ts'

/** What can be wrong with a photo. "err" keeps the rows in its scope out of every body fit, "warn" only marks them. */
// biome-ignore format: table
export const FLAGS: Readonly<Record<PoseFlagCode, FlagDefinition>> = {
  NO_SIL: { sev: 'err', scope: 'all', fa: 'بدن در عکس شناسایی نشد.' },
  FRAME_TOP: { sev: 'err', scope: 'all', fa: 'بالای سر به لبه عکس چسبیده یا بریده شده است.' },
  FRAME_BOTTOM: { sev: 'err', scope: 'all', fa: 'کف پاها به لبه عکس چسبیده یا بریده شده است.' },
  SMALL: { sev: 'err', scope: 'all', fa: 'بدن در عکس کوچک است؛ نزدیک‌تر بایستید یا دستگاه را افقی نگه دارید.' },
  FRAME_SIDE: { sev: 'err', scope: 'upper', fa: 'دست‌ها به لبه عکس چسبیده یا بریده شده است؛ فاصله را بیشتر کنید یا دستگاه را افقی نگه دارید.' },
  LOW_VIS: { sev: 'err', scope: 'all', fa: 'برخی نقاط بدن به‌وضوح دیده نمی‌شوند.' },
  TILT: { sev: 'warn', scope: 'all', fa: 'دستگاه صاف (عمودی) نبوده یا بدن کج بوده است.' },
  ARMS: { sev: 'err', scope: 'upper', fa: 'دست‌ها افقی نبوده است (وضعیت T).' },
  ELBOW: { sev: 'err', scope: 'upper', fa: 'آرنج‌ها صاف نبوده است.' },
  HANDS: { sev: 'err', scope: 'hand', fa: 'دست‌ها یا انگشتان به‌وضوح شناسایی نشد.' },
  LEGS: { sev: 'warn', scope: 'crotch', fa: 'فاصله پاها مناسب نبوده و فاصله میان پاها شناسایی نشد.' },
  NO_VALUE: { sev: 'err', scope: 'self', fa: 'محاسبه با این عکس ممکن نبود.' },
}
