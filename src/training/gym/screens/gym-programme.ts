import { install, ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { persianDigits } from '../../../lib/number.ts'
import { readProgress } from '../../engine/readable-progress.ts'
import { addProgramme } from '../../frame/add-programme.ts'
import { weeklySets } from '../../frame/month/plan-card.ts'
import { banner } from '../../frame/page.ts'
import type { Programme } from '../../frame/programme.ts'
import { shortNumber } from '../../frame/words.ts'
import { GY_VIDEO_FILES } from '../data/clips.ts'
import { isExercise } from '../data/exercises.ts'
import { GymEngine } from '../engine/gym-engine.ts'
import { levelAllowed } from '../engine/placement.ts'
import type { PlanSummary } from '../engine/plan-summary.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import { READERS } from '../engine/readable-record.ts'
import { gymDay } from './gym-day.ts'
import { INTAKE, storedIntake } from './gym-intake.ts'
import type { GymPlayer } from './gym-player.ts'
import { RECORDS } from './gym-records.ts'
import { SAFETY } from './gym-safety.ts'
import { PLAY } from './gym-session.ts'
import './gym-sport.ts'
import { TEST } from './gym-level-tests.ts'
import './gym-words.ts'
import { FORM } from './session-form.ts'

/** Training with weights at a gym. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Opens the records of the one programme that somebody trains with, or the hub. */
    gyRecordsEntry(): void
  }
}

const GY_VIDEO_BASE_URL = 'videos/exercises/'

const GYM: Programme<GymRecord, GymPlayer> = {
  key: 'gy',
  name: 'تمرین در باشگاه',
  media: 'gym',
  keys: { intake: KEYS.gymIntake, progress: KEYS.gymProgress },
  engine: GymEngine,
  accept(found) {
    const intake = storedIntake()
    return readProgress(found, READERS, GymEngine.newProgress(intake, ops.gyNow()), !!intake)
  },
  out: { label: 'استعدادپروری', screen: 'gy-hub' },
  screens: { sport: () => ops.gySportScreen() },

  demo: {
    clip: exercise => (isExercise(exercise) ? GY_VIDEO_BASE_URL + GY_VIDEO_FILES[exercise] : ''),
    figures: 'GymMotion',
    sex: () => storedIntake()?.sex,
  },
  sound: { vibrate: 250 },

  welcome: {
    brand: 'تمرین با وزنه در باشگاه',
    title: 'تمرین با وزنه در طول عمر، متناسب با شما',
    notes: [
      'سه سطح (مقدماتی، متوسط، پیشرفته)، سپس دوره‌های پیاپی در طول عمر. حرکات، تعداد نوبت و تکرار، وزنه و زمان استراحت براساس هدف (افزایش حجم عضلانی، قدرت، کاهش چربی، سلامت، استقامت عضلانی یا توان ورزشی)، سن، سابقه، روزهای تمرین، مدت هر جلسه و تجهیزات باشگاه تعیین می‌شود.',
      'وزنه‌ها براساس نوبت‌های ثبت‌شده محاسبه و جلسه‌به‌جلسه تنظیم می‌شود. این برنامه مستقل از «تمرین با وزن بدن» است و اجرای همزمان هر دو امکان‌پذیر است.',
    ],
  },

  plan(summary) {
    const { goal, goal2, liftDays, avgMin, weeklySets: sets } = summary as PlanSummary
    return {
      heading: `برنامه شخصی شما — ${goal}${goal2 ? ` + ${goal2}` : ''}، ${persianDigits(liftDays)} جلسه تمرین با وزنه • حدود ${persianDigits(avgMin)} دقیقه`,
      more: weeklySets(
        'حجم هفتگی هر گروه عضلانی (تعداد نوبت؛ هفته ۲؛ نوبت‌های غیرمستقیم با ضریب نیم محاسبه شده است)',
        Object.entries(sets).map(([muscle, count]) => [muscle, shortNumber(count)]),
      ),
    }
  },

  intake: INTAKE,
  safety: SAFETY,

  home: {
    title: 'تمرین با وزنه در باشگاه',
    blocks: [
      'message',
      'notice',
      ({ flags }) =>
        flags.deload > 0 && banner(`🔋 ${persianDigits(flags.deload)} جلسه بعد برای بازیابی سبک‌تر است.`),
      'plan',
      record => ops.gySportCardHTML(record),
    ],
    kinds: {
      train: { mark: '🏋', legend: 'وزنه' },
      cardio: { mark: '🚴', word: 'هوازی', legend: 'هوازی' },
      rest: { mark: 'استراحت', word: 'استراحت', legend: 'استراحت' },
      test: { mark: '📏', word: 'آزمون', legend: 'آزمون' },
    },
    records: 'رکوردهای باشگاه',
    recordsBeside: true,
    check: () => 'بررسی فعال‌شدن سطح بعد',
    advice: age =>
      age < 18
        ? 'نوجوانان روزانه به حدود ۶۰ دقیقه فعالیت متوسط تا شدید و دست‌کم ۳ روز در هفته تمرین تقویت عضلات و استخوان نیاز دارند.'
        : 'حداقل فعالیت توصیه‌شده برای بزرگسالان: ۱۵۰ تا ۳۰۰ دقیقه فعالیت هوازی متوسط در هفته، به‌علاوه دست‌کم ۲ روز تمرین قدرتی برای همه عضلات اصلی.',
    edit: 'ویرایش اطلاعات، هدف و شرایط',
  },

  day: gymDay,
  play: PLAY,
  form: FORM,

  stop: {
    warning:
      'در صورت درد یا فشار در قفسه سینه، سرگیجه، تنگی نفس شدید یا تپش قلب نامنظم، بی‌درنگ از اطرافیان کمک بخواهید و با اورژانس (۱۱۵) تماس بگیرید. در صورت درد عضلانی یا مفصلی، وزنه را زمین بگذارید، استراحت کنید و پیش از ادامه با پزشک مشورت کنید.',
    closed:
      'برنامه باشگاه تا زمان تأیید اجازه پزشک برای ادامه، غیرفعال می‌ماند. (برنامه تمرین با وزن بدن مستقل است و تغییری نمی‌کند.)',
    confirm: 'حال من مساعد است و پزشک اجازه ادامه را صادر کرده است.',
    leave: 'بازگشت',
    resume({ safety }) {
      safety.cleared = true
    },
  },

  test: TEST,

  levels: {
    intro: {
      intermediate: [
        [
          'تناوب شدت در هفته (موجی)',
          'روزهای سنگین، متوسط و سبک؛ برای افزایش قدرت اندکی مؤثرتر از شدت ثابت است.',
        ],
        [
          'حرکات پیشرفته‌تر با هالتر',
          'اسکوات، ددلیفت رومانیایی، پرس سرشانه ایستاده و زیربغل خم، در صورت تأیید فرم صحیح؛ در غیر این صورت نسخه دستگاه یا دمبل.',
        ],
        [
          'حجم بیشتر، هفته ۴ سبک‌تر',
          'حجم هفتگی هر عضله افزایش می‌یابد و پیش از آزمون روز ۳۰ برای رفع خستگی کاهش می‌یابد.',
        ],
      ],
      advanced: [
        [
          'دوره‌بندی بلوکی',
          'هفته‌های ۱ و ۲ حجم زیاد، هفته ۳ بار سنگین‌تر و هفته ۴ کاهش حدود ۵۰ درصدی حجم و اوج‌گیری.',
        ],
        [
          'حجم بیشتر برای عضلات اصلی',
          'تا حدود ۱۲ تا ۲۰ نوبت در هفته برای هر عضله (بسته به هدف)؛ بازدهی با افزایش حجم کاهش می‌یابد.',
        ],
        [
          'امکان ۵ تا ۶ جلسه در هفته',
          'تقسیم بالاتنه / پایین‌تنه + فشاری / کششی / پا، یا فشاری / کششی / پا (دو بار).',
        ],
      ],
    },
    introNotes: () => [
      banner(
        'روز ۱ مجدداً به آزمون اختصاص دارد. وزنه‌های ثبت‌شده حفظ می‌شود و نتایج سطح قبل در بخش «رکوردهای باشگاه» باقی می‌ماند.',
      ),
    ],
    allowed: levelAllowed,
    barred: 'برای گروه سنی شما مناسب نیست',
    passed: 'براساس سابقه شما رد شد',
    keep(record, open) {
      record.unlockedNext = open
    },
    goOn: 'می‌توانید با دوره‌های پیاپی همین سطح ادامه دهید؛ وزنه‌ها براساس آزمون هر دوره تنظیم می‌شود و حرکات کمکی در هر دوره تغییر می‌کند.',
    again: 16,
  },

  records: RECORDS,
}

addProgramme(GYM)

install({
  gyRecordsEntry() {
    const [home, gym] = [ops.tpProg(), ops.gyProg()]
    if (home && gym) ops.gyGo('gy-hub')
    else if (gym) ops.gyGo('gy-records')
    else ops.tpGo?.('tp-records')
  },
})
