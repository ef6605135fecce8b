/** The five assessment sections, in the order in which screens show them. */
export const SECTIONS = ['interest', 'body', 'cog', 'psy', 'fit'] as const
export type SectionKey = (typeof SECTIONS)[number]

export const SECTION_NAMES: Readonly<Record<SectionKey, string>> = {
  interest: 'هوش حرکتی',
  body: 'پیکرسنجی',
  cog: 'توانایی شناختی',
  psy: 'روان‌سنجی',
  fit: 'آمادگی جسمانی',
}
