import type { SectionKey } from '../../frame/sections.ts'

/** What the in-person centre offers, and where each service stands on the picture of the tree. */

/** An appointment, or a class or workshop. */
type Kind = 'service' | 'class'

export const KINDS: Record<Kind, { badge: string; action: string }> = {
  service: { badge: 'نوبت حضوری', action: 'درخواست نوبت' },
  class: { badge: 'کلاس و کارگاه', action: 'درخواست ثبت‌نام' },
}

export interface Service {
  name: string
  /** On its button. */
  short: string
  kind: Kind
  text: string
  /** Left, top, width and height of its button, in percent of the picture. */
  place: readonly [number, number, number, number]
}

export const SERVICES = {
  talent: {
    name: 'استعدادیابی و استعدادپروری ورزشی حرفه‌ای',
    short: 'استعدادیابی و استعدادپروری',
    kind: 'service',
    text: 'ارزیابی حضوری استعداد ورزشی با حضور کارشناس و راهنمایی برای انتخاب رشته و مسیر پرورش استعداد.',
    place: [10.5, 1.5, 79.0, 7.6],
  },
  academy: {
    name: 'آکادمی‌های دوزبانه در رشته‌های مختلف ورزشی',
    short: 'آکادمی‌های دوزبانه',
    kind: 'class',
    text: 'آموزش ورزشی در رشته‌های مختلف به دو زبان. برای اطلاع از رشته‌ها و شرایط ثبت‌نام درخواست دهید.',
    place: [31.0, 29.0, 37.6, 66.9],
  },
  parent_child: {
    name: 'ورزش مادر و کودک و ورزش پدر و کودک',
    short: 'ورزش والد و کودک',
    kind: 'class',
    text: 'کلاس ورزشی مشترک کودک با مادر یا پدر.',
    place: [3.4, 17.0, 29.7, 12.1],
  },
  massage: {
    name: 'ماساژ کودک و بزرگسال',
    short: 'ماساژ',
    kind: 'service',
    text: 'خدمات ماساژ برای کودکان و بزرگسالان.',
    place: [35.4, 17.6, 28.4, 11.2],
  },
  yoga: {
    name: 'یوگای کودک و بزرگسال',
    short: 'یوگا',
    kind: 'class',
    text: 'کلاس یوگا برای کودکان و بزرگسالان.',
    place: [66.1, 17.6, 28.4, 11.5],
  },
  corrective: {
    name: 'حرکات اصلاحی و فیزیوتراپی',
    short: 'حرکات اصلاحی و فیزیوتراپی',
    kind: 'service',
    text: 'بررسی حضوری وضعیت بدنی و برنامه‌ی حرکات اصلاحی و فیزیوتراپی.',
    place: [6.7, 38.0, 38.9, 13.8],
  },
  therapy: {
    name: 'ورزش‌درمانی، حرکت‌درمانی و بازی‌درمانی',
    short: 'ورزش‌درمانی',
    kind: 'service',
    text: 'جلسات ورزش‌درمانی، حرکت‌درمانی و بازی‌درمانی.',
    place: [54.2, 38.3, 38.7, 13.2],
  },
  weight: {
    name: 'برنامه جامع کاهش و افزایش وزن',
    short: 'مدیریت وزن',
    kind: 'service',
    text: 'برنامه‌ی جامع برای کاهش یا افزایش وزن.',
    place: [6.7, 54.6, 37.0, 13.6],
  },
  lifestyle: {
    name: 'کارگاه‌های آموزشی سبک زندگی سالم',
    short: 'سبک زندگی سالم',
    kind: 'class',
    text: 'کارگاه‌های آموزشی با موضوع خواب، تغذیه و ورزش.',
    place: [54.2, 54.6, 38.7, 13.6],
  },
  monitoring: {
    name: 'پایش جامع تندرستی در طول عمر',
    short: 'پایش جامع تندرستی',
    kind: 'service',
    text: 'پایش دومرحله‌ای تندرستی و صدور شناسنامه‌ی تندرستی.',
    place: [1.5, 79.5, 31.6, 14.2],
  },
  literacy: {
    name: 'سواد بدنی',
    short: 'سواد بدنی',
    kind: 'class',
    text: 'آموزش و پرورش مهارت‌های پایه‌ی حرکتی و سواد بدنی.',
    place: [34.7, 79.6, 30.1, 13.2],
  },
  philosophy: {
    name: 'باشگاه فلسفه برای کودکان و بزرگسالان',
    short: 'باشگاه فلسفه',
    kind: 'class',
    text: 'جلسات گفت‌وگو و تفکر فلسفی برای کودکان و بزرگسالان.',
    place: [66.1, 79.5, 30.3, 13.6],
  },
} as const satisfies Record<string, Service>

export type ServiceKey = keyof typeof SERVICES

export interface Level {
  title: string
  services: readonly ServiceKey[]
  /** Where the title stands on the picture, when it is written there. */
  label?: readonly [number, number, number, number]
}

/** From the blossom down to the roots. */
export const LEVELS: readonly Level[] = [
  { title: 'شکوفایی استعداد', services: ['academy'] },
  { title: 'استعدادیابی و استعدادپروری', services: ['talent'] },
  { title: 'شاخه‌های تجربه', services: ['parent_child', 'massage', 'yoga'], label: [33.5, 10.9, 32.7, 5] },
  {
    title: 'تنه تندرستی',
    services: ['corrective', 'therapy', 'weight', 'lifestyle'],
    label: [36.4, 31.9, 27, 5.2],
  },
  {
    title: 'ریشه‌های شناخت',
    services: ['monitoring', 'literacy', 'philosophy'],
    label: [30, 71.5, 41.3, 5.4],
  },
]

/** What goes with a result: the services, and why one might ask for them. */
export const FOR_RESULT: Record<SectionKey | 'report', { services: readonly ServiceKey[]; text: string }> = {
  interest: {
    services: ['talent'],
    text: 'اگر می‌خواهید استعداد ورزشی به‌صورت حضوری و با حضور کارشناس هم ارزیابی شود، درخواست دهید تا کارشناسان مرکز با شما تماس بگیرند.',
  },
  body: {
    services: ['corrective', 'talent'],
    text: 'اگر می‌خواهید اندازه‌ها و وضعیت بدنی به‌صورت حضوری و دقیق‌تر بررسی شود، درخواست دهید تا کارشناسان مرکز با شما تماس بگیرند.',
  },
  fit: {
    services: ['literacy', 'weight'],
    text: 'برای ارزیابی حضوری آمادگی جسمانی یا شرکت در برنامه‌های مرکز، درخواست دهید تا کارشناسان مرکز با شما تماس بگیرند.',
  },
  cog: {
    services: ['philosophy', 'therapy'],
    text: 'برای ارزیابی حضوری یا شرکت در برنامه‌های مرکز، درخواست دهید تا کارشناسان مرکز با شما تماس بگیرند.',
  },
  psy: {
    services: ['philosophy', 'therapy'],
    text: 'برای ارزیابی حضوری یا شرکت در برنامه‌های مرکز، درخواست دهید تا کارشناسان مرکز با شما تماس بگیرند.',
  },
  report: {
    services: ['talent', 'academy'],
    text: 'برای استعدادیابی حضوری و اطلاع از آکادمی‌های ورزشی مرکز، درخواست دهید تا کارشناسان مرکز با شما تماس بگیرند.',
  },
}
