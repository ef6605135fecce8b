import type { InLanguages } from '../knowledge.ts'

/** The buttons below answers. What each one does stands with the chat, which never runs a stored text. */
export const SHORTCUTS = {
  'u2GoTalentHub()': {
    fa: 'رفتن به استعدادیابی',
    en: 'Go to Talent Identification',
    ar: 'الذهاب إلى اكتشاف المواهب',
  },
  'enterReport()': { fa: 'رفتن به کارنامه', en: 'Go to the report', ar: 'الذهاب إلى التقرير' },
  'enterTalentHub()': {
    fa: 'رفتن به استعدادپروری',
    en: 'Go to Talent Development',
    ar: 'الذهاب إلى تنمية المواهب',
  },
  'goProfileTab()': { fa: 'رفتن به نمایه', en: 'Go to Profile', ar: 'الذهاب إلى الملف' },
  'enterDornavik()': { fa: 'شروع هوش حرکتی', en: 'Start Movement Intelligence', ar: 'بدء الذكاء الحركي' },
  'enterTalent()': { fa: 'رفتن به پیکرسنجی', en: 'Go to Anthropometry', ar: 'الذهاب إلى القياسات الجسمية' },
  'enterCognitive()': {
    fa: 'رفتن به توانایی شناختی',
    en: 'Go to Cognitive Abilities',
    ar: 'الذهاب إلى القدرات المعرفية',
  },
  'enterPsych()': {
    fa: 'رفتن به روان‌سنجی',
    en: 'Go to Psychological Profile',
    ar: 'الذهاب إلى الملف النفسي',
  },
  'enterFitness()': {
    fa: 'رفتن به آمادگی جسمانی',
    en: 'Go to Physical Fitness',
    ar: 'الذهاب إلى اللياقة البدنية',
  },
  'privacyCenter()': { fa: 'حریم خصوصی و درخواست‌ها', en: 'Privacy and requests', ar: 'الخصوصية والطلبات' },
  'openTrial()': { fa: 'ثبت سابقه ورزشی', en: 'Log sport experience', ar: 'تسجيل الخبرة الرياضية' },
  'ZeluI18n.pick()': { fa: 'انتخاب زبان', en: 'Choose language', ar: 'اختيار اللغة' },
  'ZeluSettings.open()': { fa: 'رفتن به تنظیمات', en: 'Go to Settings', ar: 'الذهاب إلى الإعدادات' },
  'ZeluInstall.open()': { fa: 'راهنمای نصب', en: 'Install guide', ar: 'دليل التثبيت' },
} satisfies Record<string, InLanguages>

export type ShortcutName = keyof typeof SHORTCUTS

export const shortcut = (name: ShortcutName) => [name, SHORTCUTS[name]] as const
