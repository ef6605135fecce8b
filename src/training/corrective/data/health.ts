import type { CategoryId } from './problems.ts'

/** Problems that share their questions. */
export const BODY_GROUPS = {
  spine: ['KY', 'FH', 'LL', 'SC', 'LB', 'NP'],
  knee: ['GV', 'GX', 'PF', 'KO'],
  ankle: ['AI', 'FF'],
  shoulder: ['SP', 'RS'],
} as const satisfies Record<string, readonly CategoryId[]>
export type BodyGroup = keyof typeof BODY_GROUPS

export interface ScreeningQuestion {
  key: string
  fa: string
  /** A yes keeps the programme closed until a doctor agrees. */
  red?: boolean
  /** A yes calls for a doctor on the same day. */
  urgent?: boolean
  /** What a yes changes in the choice of exercises. */
  flag?: 'osteo' | 'preg'
  /** Whom it is for; without it, everybody. */
  showIf?: 'adult' | 'adultFemale' | BodyGroup
}

// biome-ignore format: one question a line
export const HEALTH_Q: readonly ScreeningQuestion[] = [
  { key: 'heart', fa: 'آیا پزشک به شما گفته است که بیماری قلبی یا فشار خون بالا دارید و فقط باید زیر نظر پزشک ورزش کنید؟', red: true },
  { key: 'chest', fa: 'آیا هنگام فعالیت یا در حال استراحت، درد قفسه سینه دارید؟', red: true },
  { key: 'dizzy', fa: 'آیا در ۱۲ ماه گذشته به دلیل سرگیجه تعادل خود را از دست داده یا دچار بیهوشی شده‌اید؟', red: true },
  { key: 'neuro', fa: 'آیا بی‌حسی، گزگز یا ضعف رو به تشدید در دست یا پا دارید؟', red: true },
  { key: 'surgery', fa: 'آیا در ۶ ماه گذشته جراحی ستون مهره، شانه، لگن، زانو یا مچ پا داشته‌اید؟', red: true },
  { key: 'bone', fa: 'آیا پوکی استخوان یا شکستگی مهره دارید (یا پزشک کاهش تراکم استخوان را تشخیص داده است)؟', flag: 'osteo', showIf: 'adult' },
  { key: 'preg', fa: 'آیا باردار هستید؟', flag: 'preg', showIf: 'adultFemale' },
  { key: 'cauda', fa: 'آیا بی‌حسی در ناحیه میان پاها و نشیمنگاه یا تغییر اخیر در کنترل ادرار یا مدفوع دارید؟', red: true, urgent: true, showIf: 'spine' },
  { key: 'serious', fa: 'آیا سابقه سرطان، کاهش وزن بی‌دلیل یا تب همراه با درد کمر یا گردن دارید؟', red: true, showIf: 'spine' },
  { key: 'night', fa: 'آیا دردی دارید که شب‌ها با استراحت و تغییر وضعیت تسکین نیابد؟', red: true, showIf: 'spine' },
  { key: 'trauma', fa: 'آیا درد پس از زمین‌خوردن یا ضربه شدید آغاز شده است؟', red: true, showIf: 'spine' },
  { key: 'radiate', fa: 'آیا درد تا پایین زانو یا پایین آرنج انتشار می‌یابد؟', showIf: 'spine' },
  { key: 'kneeinj', fa: 'آیا زانو قفل می‌شود، بی‌ثبات است یا پس از آسیب دچار تورم و گرمی شده است؟', red: true, showIf: 'knee' },
  { key: 'ankleacute', fa: 'آیا در ۶ هفته گذشته مچ پای شما پیچ خورده و همچنان متورم است یا راه‌رفتن روی آن ممکن نیست؟', red: true, showIf: 'ankle' },
  { key: 'shtrauma', fa: 'آیا درد شانه پس از افتادن یا کشش ناگهانی آغاز شده و قادر به بالا بردن دست نیستید؟', red: true, showIf: 'shoulder' },
]

export interface FollowUpQuestion {
  key: string
  fa: string
  /** The advice that a yes gives. */
  amber?: string
  /** A yes clears the person. */
  invert?: boolean
}

// biome-ignore format: one question a line
export const CAT_Q: Partial<Record<CategoryId, readonly FollowUpQuestion[]>> = {
  KY: [
    { key: 'kyRigid', fa: 'آیا قوز پشت هنگام خوابیدن به پشت روی زمین یا ایستادن پشت به دیوار اصلاح نمی‌شود؟', amber: 'قوز سخت (غیرقابل‌اصلاح) ممکن است ساختاری باشد؛ پیش از شروع، به پزشک مراجعه کنید.' },
  ],
  GV: [
    { key: 'gvAsym', fa: 'آیا در یک سمت شدیدتر است، رو به تشدید است یا قد کودک کوتاه‌تر از همسالان است؟', amber: 'پرانتزی‌بودن یک‌طرفه یا رو به تشدید زانو نیازمند معاینه پزشک است.' },
  ],
  GX: [
    { key: 'gxAsym', fa: 'آیا در یک سمت شدیدتر است، رو به تشدید است یا فاصله قوزک‌ها بیش از ۸ سانتی‌متر است؟', amber: 'زانوی ضربدری یک‌طرفه، رو به تشدید یا با فاصله قوزک بیش از ۸ سانتی‌متر نیازمند معاینه است.' },
  ],
  FF: [
    { key: 'ffRigid', fa: 'آیا هنگام ایستادن روی پنجه نیز قوس کف پا ظاهر نمی‌شود، یا فقط یک پا صاف است؟', amber: 'صافی سخت یا یک‌طرفه کف پا نیازمند معاینه است.' },
    { key: 'ffPain', fa: 'آیا کف پا یا مچ هنگام راه‌رفتن یا ورزش دردناک می‌شود؟' },
  ],
  SC: [
    { key: 'scAdams', fa: 'آیا هنگام خم‌شدن به جلو، یک سمت پشت یا دنده‌ها برجسته‌تر است (یا همراه شما آن را مشاهده کرده است)؟', amber: 'برجستگی یک سمت پشت هنگام خم‌شدن، نشانه احتمالی اسکولیوز است و باید توسط متخصص بررسی شود.' },
    { key: 'scDx', fa: 'آیا متخصص پس از معاینه، اسکولیوز ساختاری را رد کرده یا اجازه تمرین عمومی داده است؟', invert: true },
  ],
}

export interface AgeNote {
  /** Normal at this age, a reason to see a doctor, or when to see one. */
  kind: 'physio' | 'refer' | 'info'
  text: string
}

/** What an age means for a problem; the first line that fits counts. */
// biome-ignore format: one note a line
export const AGE_NOTES: readonly (AgeNote & { cat: CategoryId; from?: number; under?: number })[] = [
  { cat: 'GV', under: 3, kind: 'physio', text: 'پرانتزی‌بودن زانو تا ۲ یا ۳ سالگی طبیعی است.' },
  { cat: 'GV', kind: 'refer', text: 'پرانتزی‌بودن زانو پس از ۳ سالگی طبیعی نیست و باید پزشک (متخصص ارتوپدی) آن را بررسی کند. ورزش زاویه استخوان را تغییر نمی‌دهد؛ هدف این برنامه افزایش قدرت، کنترل زانو و کاهش درد است.' },
  { cat: 'GX', under: 8, kind: 'physio', text: 'زانوی ضربدری تا حدود ۷ سالگی بخشی از رشد طبیعی است و خودبه‌خود اصلاح می‌شود. اگر فاصله قوزک‌ها بیش از ۸ سانتی‌متر باشد، در یک سمت شدیدتر باشد یا قد کودک کوتاه‌تر از همسالان باشد، به پزشک مراجعه کنید.' },
  { cat: 'GX', kind: 'info', text: 'اگر فاصله قوزک‌ها بیش از ۸ سانتی‌متر باشد، در یک سمت شدیدتر باشد یا با درد همراه باشد، به پزشک مراجعه کنید. تمرین بر کنترل زانو در حین حرکت (زانوی ضربدری پویا) اثر دارد، نه بر شکل استخوان.' },
  { cat: 'FF', under: 8, kind: 'physio', text: 'قوس کف پا تا حدود ۵ سالگی شکل می‌گیرد و صافی منعطف کف پا در کودکان اغلب بدون علامت و طبیعی است و در صورت نبود درد، نیازی به درمان ندارد. این برنامه به‌صورت بازی‌های سبک پا طراحی شده است.' },
  { cat: 'FF', kind: 'info', text: 'اگر کف پا روی پنجه نیز صاف بماند (نوع سخت)، یک‌طرفه باشد یا با درد همراه باشد، به پزشک مراجعه کنید.' },
  { cat: 'SC', kind: 'refer', text: 'تشخیص اسکولیوز در موارد عدم تقارن یا برجستگی پشت، با معاینه و تصویربرداری انجام می‌شود. به‌ویژه در دوران رشد، بررسی توسط پزشک یا متخصص اسکولیوز ضروری است.' },
  { cat: 'KY', from: 10, under: 18, kind: 'info', text: 'اگر قوز در نوجوانی با صاف ایستادن یا خوابیدن به پشت اصلاح نشود (نوع سخت)، به پزشک مراجعه کنید (احتمال قوز ساختاری).' },
  { cat: 'KO', under: 35, kind: 'info', text: 'آرتروز زانو در این سن شایع نیست؛ در صورت نبود تشخیص پزشک، گزینه «درد جلوی زانو» احتمالاً مناسب‌تر است.' },
]
