import { spokenWords } from './spoken-words.ts'

const GROUPS: readonly (readonly string[])[] = [
  ['ازمون', 'تست', 'امتحان', 'ازمایش', 'test', 'exam', 'اختبار'],
  ['ارزیابی', 'سنجش', 'assessment', 'evaluation', 'تقییم'],
  ['کارنامه', 'گزارش', 'ریپورت', 'report', 'تقریر'],
  ['پیامک', 'اسمس', 'sms', 'مسیج'],
  ['ورود', 'لاگین', 'login', 'signin'],
  ['رشته', 'ورزش', 'sport', 'sports', 'ریاضه'],
  ['تمرین', 'تمرینات', 'training', 'workout', 'exercise', 'تدریب'],
  ['نتیجه', 'نتایج', 'جواب', 'result', 'results'],
  ['شروع', 'اغاز', 'استارت', 'start', 'begin'],
  ['حذف', 'پاک', 'delete', 'remove'],
  ['مشکل', 'ایراد', 'اشکال', 'problem', 'issue'],
  ['گوشی', 'موبایل', 'تلفن همراه', 'phone', 'mobile'],
  ['برنامه', 'اپ', 'اپلیکیشن', 'نرمافزار', 'app', 'application'],
  ['نمایه', 'پروفایل', 'profile'],
  ['ویرایش', 'تغییر', 'عوض', 'اصلاح', 'edit', 'change'],
  ['فرزند', 'بچه', 'کودک', 'پسرم', 'دخترم', 'child', 'kid'],
  ['اشتباه', 'غلط'],
  ['کارشناس', 'اپراتور', 'پشتیبان', 'agent', 'operator'],
]

/** Words that count as one; the first of each group stands for all. */
export const SYNONYMS: readonly (readonly string[])[] = [
  ...spokenWords().map(forms => [
    GROUPS.find(group => group.includes(forms[0]!))?.[0] ?? forms[0]!,
    ...forms,
  ]),
  ...GROUPS,
]
