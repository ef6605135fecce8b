/** What the field tests measure, in the order in which every table and screen lists it. */
// biome-ignore format: table
export const COMPONENTS = [
  { id: 'balance', fa: 'تعادل' },
  { id: 'flexibility', fa: 'انعطاف‌پذیری عضلات پشت ران (خم‌شدن در وضعیت نشسته)' },
  { id: 'power', fa: 'توان و قدرت پایین‌تنه' },
  { id: 'upper', fa: 'استقامت عضلانی بالاتنه' },
  { id: 'trunk', fa: 'استقامت عضلانی تنه' },
  { id: 'agility', fa: 'چابکی (تغییر جهت از پیش تعیین‌شده)' },
  { id: 'speed', fa: 'سرعت' },
  { id: 'endurance', fa: 'استقامت قلبی‌تنفسی' },
] as const

export type ComponentId = (typeof COMPONENTS)[number]['id']
