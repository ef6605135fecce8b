import type { NextStep } from '../next-step-rules.ts'
import type { ReminderType } from './worker-plan.ts'

/** What reminders say. */

export type Texts = [type: ReminderType, title: string, body: string]

/** The reminder of the step that is next for the person. */
export function firstReminder(kind: NextStep['kind'], section: string): Texts {
  switch (kind) {
    case 'resume':
      return [
        'resume',
        'ارزیابی نیمه‌تمام شما منتظر است',
        `ارزیابی «${section}» را از همان‌جا که مانده‌اید ادامه دهید.`,
      ]
    case 'start':
    case 'next':
      return ['resume', 'گام بعدی مسیر استعدادیابی', `ارزیابی «${section}» منتظر شماست.`]
    case 'report':
      return ['result', 'کارنامه استعدادیابی شما آماده است', 'ورزش‌های پیشنهادی را در زلو ببینید.']
    case 'dev':
      return [
        'train',
        'مسیر استعدادپروری را شروع کنید',
        'تمرین در منزل، باشگاه یا حرکات اصلاحی؛ یکی را انتخاب کنید.',
      ]
    default:
      return ['train', 'وقت تمرین امروز است', 'برنامه تمرینی شما در زلو آماده است.']
  }
}

/** For somebody who stays away, by the days since they left. */
export const COMEBACKS: Array<[day: number, title: string, body: string]> = [
  [7, 'دلمان برایتان تنگ شده است', 'مسیر شما در زلو همان‌جاست که رها کردید.'],
  [14, 'هنوز می‌توانید ادامه دهید', 'پیشرفت شما ذخیره مانده است؛ با یک لمس برگردید.'],
  [30, 'آخرین یادآوری زلو', 'هر وقت برگردید همه‌چیز سر جای خودش است. دیگر یادآوری نمی‌فرستیم.'],
]
