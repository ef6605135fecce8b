export const EQUIP_FA = {
  BB: 'هالتر و رک',
  DB: 'دمبل',
  BENCH: 'نیمکت',
  CABLE: 'سیم‌کش',
  MACH: 'دستگاه‌ها',
  SMITH: 'اسمیت',
  PULLUP: 'میله بارفیکس',
  KB: 'کتل‌بل',
  MB: 'توپ طبی',
  BOX: 'جعبه پرش',
  CARDIO: 'دستگاه هوازی',
}
export type Equipment = keyof typeof EQUIP_FA
export type AccessKey = 'full' | 'basic' | 'home'

/** What the gyms that people train in have. */
// biome-ignore format: table
export const ACCESS: Record<AccessKey, { fa: string; eq: readonly Equipment[] }> = {
  full: { fa: 'باشگاه کامل (هالتر، دمبل، دستگاه، کابل)', eq: ['BB', 'DB', 'BENCH', 'CABLE', 'MACH', 'SMITH', 'PULLUP', 'KB', 'MB', 'BOX', 'CARDIO'] },
  basic: { fa: 'باشگاه کوچک (دمبل، کابل و چند دستگاه؛ بدون هالتر)', eq: ['DB', 'BENCH', 'CABLE', 'MACH', 'PULLUP', 'MB', 'CARDIO'] },
  home: { fa: 'باشگاه خانگی (هالتر و رک، دمبل، نیمکت)', eq: ['BB', 'DB', 'BENCH', 'PULLUP', 'KB'] },
}
