import type { Trait, TraitFamily } from './trait-evidence.ts'

/** The mental skills that results list beside the fit, by scale. */
export const READINESS_NAMES = {
  fnd: 'مهارت‌های پایه',
  perf: 'تنظیم هیجان و تمرکز',
  ipr: 'مهارت‌های بین‌فردی',
  slf: 'استفاده از خودگویی',
  img: 'استفاده از تصویرسازی',
}

/** What a person may look at when trying a family of sports. No entry ranks a family or gives it a number. */
export const GUIDE: Record<TraitFamily, { signals: Trait[]; text: string; source: string }> = {
  team: {
    signals: ['ext', 'agr'],
    text: 'در یک جلسه آزمایشی، کار تیمی را تجربه کنید. برون‌گرایی یا همدلی به‌تنهایی شرط ورود به ورزش تیمی یا موفقیت در آن نیست.',
    source: 'Allen, Greenlees & Jones 2013 (review of personality in sport)',
  },
  individual: {
    signals: [],
    text: 'هم تنها و هم در تیم تمرین کنید و این دو تجربه را با هم مقایسه کنید. درون‌گرایی یا تصویرسازی ذهنی نشان نمی‌دهد که کدام رشته انفرادی بهتر است.',
    source: 'Allen, Greenlees & Jones 2013 (review of personality in sport)',
  },
  combat: {
    signals: ['con', 'est'],
    text: 'نظم و کنترل هیجان را در تمرین واقعی بسنجید. تفاوت میان گروه‌های ورزشکاران برای قضاوت درباره یک نفر کافی نیست.',
    source: 'Allen, Greenlees & Jones 2013 (review of personality in sport)',
  },
  highrisk: {
    signals: ['ss'],
    text: 'علاقه به هیجان با مهارت، ایمنی و آمادگی فرق دارد. این نمره مجوز ورود به رشته‌های پرخطر نیست.',
    source: 'Jack & Ronan 1998 (sensation seeking in high- and low-risk sports)',
  },
  coactive: {
    signals: [],
    text: 'درباره این گروه بر پایه علاقه، دسترسی و تجربه عملی تصمیم بگیرید؛ پرسشنامه برای آن عدد جداگانه‌ای ندارد.',
    source: '',
  },
}
