/** When to stop at once. */
export const STOP_SIGNS = [
  'درد یا فشار در قفسه سینه',
  'سرگیجه، تاری دید یا احساس غش',
  'تنگی نفسی که با کاهش سرعت برطرف نشود',
  'تپش قلب نامنظم',
  'درد تیز یا ناگهانی در مفصل یا عضله',
]

/** A jump has no challenge: the landing needs all attention. */
export const FOCUS_TXT = 'بدون تمرین ذهنی؛ تمام توجه بر فرود: نرم و بی‌صدا، زانو هم‌جهت پنجه، ۱ ثانیه ثابت.'

/** A set without a challenge, close to the limit. */
export const FOCUS_SET_TXT =
  'نوبت تمرکز — بدون تمرین ذهنی: با فرم کامل تا حدود {rir} تکرار مانده به ناتوانی ادامه دهید (اگر توان تکرار بیشتری دارید، تا سقف {max} ادامه دهید).'

export const CYCLE_LIGHT_TXT =
  'هفته سبک دوره: همان حرکات با حدود ۴۰٪ کار کمتر تا بدن بازیابی شود و برای دوره بعد آماده باشد.'
