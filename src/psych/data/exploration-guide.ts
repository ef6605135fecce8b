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
    text: 'در یک جلسه آزمایشی، همکاری در یک تیم را تجربه کنید. برون‌گرایی یا همدلی به‌تنهایی شرط ورود یا موفقیت نیست.',
    source: 'Allen, Greenlees & Jones 2013 (review of personality in sport)',
  },
  individual: {
    signals: [],
    text: 'اجرای انفرادی را با تجربه حضور در یک تیم مقایسه کنید. درون‌گرایی یا تصویرسازی ذهنی، یک رشته انفرادی را از رشته دیگر مناسب‌تر نمی‌کند.',
    source: 'Allen, Greenlees & Jones 2013 (review of personality in sport)',
  },
  combat: {
    signals: ['con', 'est'],
    text: 'نظم و کنترل هیجان را در تمرین واقعی بسنجید. تفاوت میان گروه‌های ورزشکاران برای انتخاب یک فرد کافی نیست.',
    source: 'Allen, Greenlees & Jones 2013 (review of personality in sport)',
  },
  highrisk: {
    signals: ['ss'],
    text: 'علاقه به هیجان را از مهارت، ایمنی و آمادگی جدا بدانید. این نمره مجوز ورود به یک رشته پرخطر نیست.',
    source: 'Jack & Ronan 1998 (sensation seeking in high- and low-risk sports)',
  },
  coactive: {
    signals: [],
    text: 'این گروه را بر پایه علاقه، دسترسی و تجربه عملی بسنجید؛ پرسشنامه برای آن عدد جداگانه‌ای نمی‌دهد.',
    source: '',
  },
}
