import type { BodyGroup } from '../../corrective/data/health.ts'
import type { Region } from '../../engine/regions.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import type { IconKey } from './intake-icons.ts'

export type CardItem = 'heart' | 'chest' | 'faint' | 'doctor' | 'neuro' | 'chronic' | 'meds' | 'bone' | 'preg'

interface HealthItem {
  key: CardItem
  fa: string
  icon: IconKey
  /** Keeps every programme closed until a doctor agrees; the others are advice. */
  red?: true
  /** Youngest age that it is asked at. */
  from?: number
  /** Asked of girls and women only. */
  sex?: 'girl'
}

/** What the health card asks once for all programmes. */
// biome-ignore format: one item a line
export const CARD_ITEMS: readonly HealthItem[] = [
  { key: 'heart', fa: 'بیماری قلبی یا فشار خون بالا', icon: 'heart', red: true },
  { key: 'chest', fa: 'درد قفسه سینه هنگام فعالیت یا استراحت', icon: 'chest', red: true },
  { key: 'faint', fa: 'سرگیجه، از دست دادن تعادل یا بیهوشی در ۱۲ ماه گذشته', icon: 'dizzy', red: true },
  { key: 'doctor', fa: 'منع یا محدودیت فعالیت بدنی از سوی پزشک', icon: 'doc', red: true },
  { key: 'neuro', fa: 'بی‌حسی، گزگز یا ضعف رو به تشدید در دست یا پا', icon: 'nerve', red: true },
  { key: 'chronic', fa: 'بیماری مزمن تحت نظر پزشک (مانند آسم، دیابت یا صرع)', icon: 'chronic' },
  { key: 'meds', fa: 'مصرف منظم دارو', icon: 'pill' },
  { key: 'bone', fa: 'پوکی استخوان یا شکستگی مهره', icon: 'bone', from: 18 },
  { key: 'preg', fa: 'بارداری یا گذشت کمتر از ۶ ماه از زایمان', icon: 'preg', red: true, from: 12, sex: 'girl' },
]

/** Where it can hurt, with the place on the drawing of the body. */
// biome-ignore format: one region a line
export const PAIN_REGIONS: readonly { key: Region; fa: string; x: number; y: number }[] = [
  { key: 'neck', fa: 'گردن', x: 66, y: 24 },
  { key: 'shoulder', fa: 'شانه', x: 45, y: 40 },
  { key: 'elbow', fa: 'آرنج', x: 34, y: 70 },
  { key: 'wrist', fa: 'مچ دست', x: 27, y: 98 },
  { key: 'lowback', fa: 'کمر', x: 66, y: 84 },
  { key: 'hip', fa: 'لگن و ران', x: 56, y: 110 },
  { key: 'knee', fa: 'زانو', x: 56, y: 152 },
  { key: 'ankle', fa: 'مچ پا', x: 57, y: 190 },
]

/** What some programmes ask besides. An answer counts in every programme that asks the same. */
// biome-ignore format: one item a line
export const EXTRA_ITEMS = {
  hernia: { fa: 'فتق درمان‌نشده (شکمی، نافی یا کشاله ران)', icon: 'hernia' },
  surgery: { fa: 'جراحی شکم، ستون مهره، شانه، لگن، زانو یا مچ پا در ۶ ماه گذشته', icon: 'surgery' },
  eye: { fa: 'بیماری چشمی (مانند آب سیاه) که با زورزدن تشدید می‌شود', icon: 'eye' },
  radiate: { fa: 'انتشار درد تا پایین زانو یا پایین آرنج، یا بی‌حسی اندام همراه با درد ستون مهره', icon: 'nerve' },
  cauda: { fa: 'بی‌حسی ناحیه میان پاها و نشیمنگاه یا تغییر اخیر در کنترل ادرار یا مدفوع', icon: 'nerve' },
  serious: { fa: 'سابقه سرطان، کاهش وزن بی‌دلیل یا تب همراه با درد کمر یا گردن', icon: 'chronic' },
  night: { fa: 'دردی که شب‌ها با استراحت و تغییر وضعیت آرام نمی‌شود', icon: 'pause' },
  trauma: { fa: 'آغاز درد پس از زمین‌خوردن یا ضربه شدید', icon: 'bolt' },
  kneeinj: { fa: 'قفل‌شدن یا بی‌ثباتی زانو، یا تورم و گرمی زانو پس از آسیب', icon: 'bone' },
  ankleacute: { fa: 'پیچ‌خوردگی مچ پا در ۶ هفته گذشته که هنوز متورم است یا راه‌رفتن را ناممکن می‌کند', icon: 'bone' },
  shtrauma: { fa: 'درد شانه پس از افتادن یا کشش ناگهانی، همراه با ناتوانی در بالا بردن دست', icon: 'bolt' },
} as const satisfies Record<string, Pick<HealthItem, 'fa' | 'icon'>>
export type ExtraItem = keyof typeof EXTRA_ITEMS

export interface ExtraRow {
  key: ExtraItem
  /** Only advice in this programme. */
  advice?: true
  /** Asked only when a chosen problem belongs to this part of the body. */
  group?: BodyGroup
}

// biome-ignore format: one item a line
export const EXTRA: Record<ProgrammeKey, readonly ExtraRow[]> = {
  tp: [],
  gy: [
    { key: 'hernia' },
    { key: 'surgery' },
    { key: 'eye' },
  ],
  cx: [
    { key: 'surgery' },
    { key: 'cauda', group: 'spine' },
    { key: 'serious', group: 'spine' },
    { key: 'night', group: 'spine' },
    { key: 'trauma', group: 'spine' },
    { key: 'radiate', advice: true, group: 'spine' },
    { key: 'kneeinj', group: 'knee' },
    { key: 'ankleacute', group: 'ankle' },
    { key: 'shtrauma', group: 'shoulder' },
  ],
  ab: [
    { key: 'surgery' },
    { key: 'hernia' },
    { key: 'radiate' },
  ],
}
