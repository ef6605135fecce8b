/*
 * Describes the core programme to the shared frame and registers it as soon as the module is
 * loaded. Intake, safety, day, player, form, tests and records come from their own modules; this
 * object joins them with the storage keys, the texts and a few small rules. Some callbacks only
 * read the record, while marked and resume change it in place without saving it, which is left to
 * whoever calls them.
 */
import { ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { raw } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { readProgress } from '../../engine/readable-progress.ts'
import { addProgramme } from '../../frame/add-programme.ts'
import { banner } from '../../frame/page.ts'
import type { Programme } from '../../frame/programme.ts'
import { EX, type ExerciseId } from '../data/exercises.ts'
import { CoreEngine } from '../engine/core-engine.ts'
import type { CoreVerdict } from '../engine/level-end.ts'
import type { PlanSummary } from '../engine/plan-summary.ts'
import type { CoreRecord } from '../engine/progress-record.ts'
import { READERS } from '../engine/readable-record.ts'
import { coreDay } from './core-day.ts'
import { INTAKE, storedIntake } from './core-intake.ts'
import { TEST } from './core-level-tests.ts'
import type { CorePlayer } from './core-player.ts'
import { RECORDS } from './core-records.ts'
import { goalOf, SAFETY } from './core-safety.ts'
import { PLAY } from './core-session.ts'
import { FORM } from './session-form.ts'

/** Training for belly, sides and back: short, at home, without equipment. */

declare module '../../../frame/ops.ts' {
  // Optional, so a caller has to allow for its absence.
  interface Ops {
    enterAB?(): void
  }
}

/**
 * File names are joined on directly, so the slash at the end is needed.
 */
const AB_VIDEO_BASE_URL = 'videos/exercises/'

const CORE: Programme<CoreRecord, CorePlayer> = {
  key: 'ab',
  name: 'شکم و مرکز بدن',
  media: 'ab',
  keys: { intake: KEYS.coreIntake, progress: KEYS.coreProgress },
  engine: CoreEngine,

  accept(found) {
    // Used twice: the fresh record that readProgress gets beside the found one is built from these
    // answers, and it is also told whether there are any at all.
    const intake = storedIntake()
    return readProgress(found, READERS, CoreEngine.newProgress(intake, ops.abNow()), !!intake)
  },

  out: { label: 'استعدادپروری', screen: 'gy-hub' },

  demo: {
    // Only own keys count, so an unknown name, or an inherited one such as toString, gives an
    // empty string and not a broken path.
    clip: exercise =>
      Object.hasOwn(EX, exercise) ? AB_VIDEO_BASE_URL + EX[exercise as ExerciseId].video : '',
    figures: 'CoreMotion',
    // Undefined as long as there is no record.
    sex: record => record?.cfg.sex,
  },
  sound: { vibrate: 200, restSoon: 'آماده' },

  welcome: {
    brand: 'شکم و مرکز بدن',
    title: 'شکم قوی، مرکز بدن پایدار',
    notes: [
      'سه سطح متوالی و سپس تمرین در طول عمر، همه در منزل و بدون وسیله: مبتدی (کاهش چربی شکم و آماده‌سازی)، متوسط (شکل‌دهی و تقویت) و پیشرفته (نمایان‌شدن عضلات شکم). تمرکز بر شکم و پهلوهاست و عضلات پشت و باسن نیز به اندازه لازم تقویت می‌شوند.',
      'سختی برنامه ثابت نیست: براساس پاسخ‌ها و آزمون روز ۱ آغاز می‌شود و پس از هر جلسه براساس عملکرد شما تنظیم می‌شود. این برنامه مستقل از «تمرین در منزل»، «باشگاه» و «حرکات اصلاحی» است.',
    ],
  },

  plan(summary) {
    // The frame does not know the shape of a summary; the cast holds because CoreEngine is the
    // engine of this same programme.
    const { level, days, rules } = summary as PlanSummary
    return {
      heading: `برنامه شخصی شما — سطح ${level}، ${persianDigits(days)} جلسه در هفته`,
      // The engine sets names in bold, and makes every value of the record a number before it enters a line.
      lines: rules.map(raw),
    }
  },

  intake: INTAKE,
  safety: SAFETY,

  home: {
    title: 'شکم و مرکز بدن',
    eyebrow: record => goalOf(record),
    blocks: ['message', 'notice', 'plan'],
    kinds: {
      train: { mark: '🔥', legend: 'جلسه' },
      active: { mark: '🚶', word: 'بازیابی فعال', legend: 'بازیابی فعال' },
      rest: { mark: 'استراحت', word: 'استراحت', legend: 'استراحت' },
      test: { mark: '📏', word: 'آزمون', legend: 'آزمون' },
    },
    dueMark: '▶',
    records: 'رکوردها',
    recordsBeside: true,
    // Without a next level there is nothing to unlock, so the button speaks of the end of the
    // course.
    check: next => (next ? 'بررسی فعال‌شدن سطح بعد' : 'پایان دوره'),
    // The border is 18 itself: at 17 the advice for children is shown, at 18 that for adults.
    advice: age =>
      age < 18
        ? 'کودکان و نوجوانان روزانه به حدود ۶۰ دقیقه فعالیت متوسط تا شدید نیاز دارند؛ این برنامه مکمل بازی و ورزش است.'
        : 'حداقل فعالیت توصیه‌شده برای بزرگسالان: ۱۵۰ تا ۳۰۰ دقیقه فعالیت هوازی متوسط در هفته، به‌علاوه دست‌کم ۲ روز تقویت عضلات.',
    edit: 'ویرایش اطلاعات و شرایط',
  },

  opened() {
    // Cleared here so that a value set earlier does not carry over.
    ops.state.abEase = false
  },
  day: coreDay,

  // Returns the message to show, or null when the day was not marked as done; in that case the
  // record stays untouched.
  marked(record, day, done, now) {
    if (!done) return null
    const { level } = record
    // Only a day of active recovery gets its session entry here, complete from the start. Any
    // other kind of day gets the message alone, so it adds nothing to the sessions.
    if (CoreEngine.dayKind(day, record) === 'active')
      record.sessions.push({ day, date: now, level, kind: 'active', complete: true })
    return `روز ${persianDigits(day)} ثبت شد.`
  },

  play: PLAY,
  form: FORM,

  stop: {
    warning:
      'در صورت درد یا فشار در قفسه سینه، سرگیجه، تنگی نفس شدید یا بی‌حسی جدید، بی‌درنگ از اطرافیان کمک بخواهید و با اورژانس (۱۱۵) تماس بگیرید. در صورت درد تیز در کمر یا شکم، استراحت کنید و پیش از ادامه با پزشک یا فیزیوتراپیست مشورت کنید.',
    closed:
      'برنامه شکم و مرکز بدن تا زمان تأیید مساعدبودن حال شما غیرفعال می‌ماند. سایر برنامه‌ها مستقل هستند.',
    confirm: 'حال من مساعد است و (در صورت لزوم) پزشک اجازه ادامه را صادر کرده است.',
    leave: 'بازگشت',
    resume(record) {
      // One step lighter after a stop, but never below -3: a dose of 0 becomes -1, and -3 stays
      // -3.
      record.dose = Math.max(-3, record.dose - 1)
      // Set to 2 whatever it was before, so repeated stops do not add up.
      record.flags.painHigh = 2
    },
  },

  test: TEST,

  levels: {
    intro: {
      intermediate: [
        [
          'از کاهش چربی به شکل‌دهی',
          'مدار اکنون بیشتر شامل حرکات شکم و مرکز بدن است؛ فعالیت هوازی به یک تمرین تناوبی کوتاه ۳۰/۳۰ در پایان جلسه منتقل می‌شود.',
        ],
        [
          'حرکات جدید',
          'کرانچ معکوس، پلانک پهلوی کامل، کرانچ دوچرخه و چرخش روسی؛ هر یک در صورت نیاز با نسخه ساده‌تر.',
        ],
        [
          'قواعد یکسان',
          'سختی هر حرکت همچنان براساس آزمون روز ۱ و پس از هر جلسه براساس عملکرد شما تنظیم می‌شود.',
        ],
      ],
      advanced: [
        [
          'حرکات دشوارتر شکم',
          'درازونشست V شکل، بالا آوردن پاها، نوسان در وضعیت قایقی و پلانک‌های پویا؛ دشوارترین سطوح هر حرکت.',
        ],
        ['تمرین تناوبی ۲۰/۱۰ در همه جلسه‌ها', 'برای کمک به کاهش چربی که برای نمایان‌شدن عضلات شکم لازم است.'],
        [
          'تغذیه',
          'بدون تغذیه مناسب، عضلات زیر لایه چربی پنهان می‌ماند؛ اگر هدف شما نمایان‌شدن عضلات شکم است، با متخصص تغذیه مشورت کنید.',
        ],
      ],
    },
    introNotes: () => [
      banner(
        'روز ۱ مجدداً به آزمون اختصاص دارد. نیمی از تنظیمات شخصی سطح قبل به سطح جدید منتقل می‌شود و نتایج قبلی در بخش «رکوردها» حفظ می‌شود.',
      ),
    ],
    passed: 'براساس سابقه شما رد شد',
    done(verdict) {
      // The verdict comes from this programme's own engine, which is what makes the cast hold.
      const { done, total } = verdict as CoreVerdict
      return `${persianDigits(done)} جلسه از ${persianDigits(total)} جلسه این سطح انجام شد.`
    },
    allDone: 'هر سه سطح با موفقیت به پایان رسید.',
    goOn: 'برای حفظ نتیجه، هفته‌ای ۲ تا ۳ جلسه از سطح پیشرفته را ادامه دهید؛ اثر تمرین با توقف آن کاهش می‌یابد.',
    again: 16,
  },

  records: RECORDS,
}

// Importing this module is enough to add the programme. The call stands last because CORE must be
// complete by then.
addProgramme(CORE)
