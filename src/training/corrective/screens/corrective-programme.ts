import './corrective-screens.css'
import { ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { raw } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { readProgress } from '../../engine/readable-progress.ts'
import { addProgramme } from '../../frame/add-programme.ts'
import { banner, bullets, folded } from '../../frame/page.ts'
import type { Programme } from '../../frame/programme.ts'
import { CX_VIDEO_FILES } from '../data/clips.ts'
import { CATS } from '../data/problems.ts'
import { CorrectiveEngine } from '../engine/corrective-engine.ts'
import type { CorrectiveVerdict } from '../engine/level-end.ts'
import type { PlanSummary } from '../engine/plan-summary.ts'
import type { CorrectiveRecord } from '../engine/progress-record.ts'
import { READERS } from '../engine/readable-record.ts'
import { correctiveDay } from './corrective-day.ts'
import { INTAKE, storedIntake } from './corrective-intake.ts'
import { TEST } from './corrective-level-tests.ts'
import type { CorrectivePlayer } from './corrective-player.ts'
import { RECORDS } from './corrective-records.ts'
import { SAFETY } from './corrective-safety.ts'
import { PLAY } from './corrective-session.ts'
import { FORM } from './session-form.ts'

/** Exercises against poor posture and common pains. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    enterCX?(): void
  }
}

const CX_VIDEO_BASE_URL = 'videos/exercises/'

const CORRECTIVE: Programme<CorrectiveRecord, CorrectivePlayer> = {
  key: 'cx',
  name: 'حرکات اصلاحی',
  media: 'cx',
  keys: { intake: KEYS.correctiveIntake, progress: KEYS.correctiveProgress },
  engine: CorrectiveEngine,

  accept(found) {
    const intake = storedIntake()
    const fresh = CorrectiveEngine.newProgress(intake ?? {}, ops.cxNow())
    const record = readProgress(found, READERS, fresh, !!intake)
    // Without a problem there is nothing to plan.
    if (!record?.cfg.cats.length) return null
    record.cfg.cats = record.cfg.cats.slice(0, 2)
    return record
  },

  out: { label: 'استعدادپروری', screen: 'gy-hub' },
  about: ({ cfg }) => cfg.cats.map(cat => CATS[cat].fa).join(' + '),

  demo: {
    clip: shown =>
      Object.hasOwn(CX_VIDEO_FILES, shown)
        ? CX_VIDEO_BASE_URL + CX_VIDEO_FILES[shown as keyof typeof CX_VIDEO_FILES]
        : '',
    figures: 'CorrectiveMotion',
    sex: record => record?.cfg.sex,
  },
  sound: { vibrate: 200 },

  welcome: {
    brand: 'حرکات اصلاحی',
    title: 'وضعیت بدنی بهتر، حرکت آسان‌تر',
    notes: [
      'برای ناهنجاری‌های وضعیتی (قوز پشتی، سر به جلو، شانه گرد، گودی کمر، زانوی پرانتزی یا ضربدری و صافی کف پا) و دردهای رایج کمر، گردن، شانه، زانو و مچ پا. سه سطح و سپس تمرین در طول عمر: گرم‌کردن، حرکات اصلاحی اصلی و برنامه‌ای منظم، متناسب با سن، بدن و شرایط شما، همراه با تمرین ذهنی هنگام حرکات تعادلی.',
      'این برنامه بر پژوهش‌های معتبر تکیه دارد، اما جایگزین معاینه و درمان پزشک یا فیزیوتراپیست نیست. پرسش‌های ایمنی، موارد نیازمند پزشک را مشخص می‌کند. برنامه مستقل از «تمرین با وزن بدن» و «باشگاه» است.',
    ],
  },

  plan(summary) {
    const { cats, days, minutes, rules } = summary as PlanSummary
    return {
      heading: `برنامه شخصی شما — ${cats.join(' + ')}، ${persianDigits(days)} جلسه در هفته • حدود ${persianDigits(minutes)} دقیقه`,
      // The engine sets names in bold, and makes every value of the record a number before it enters a line.
      lines: rules.map(raw),
    }
  },

  intake: INTAKE,
  safety: SAFETY,

  home: {
    title: 'حرکات اصلاحی',
    eyebrow: ({ cfg }) => cfg.cats.map(cat => `${CATS[cat].icon} ${CATS[cat].fa}`).join(' + '),
    blocks: [
      'message',
      'notice',
      ({ safety: { refer } }) =>
        refer.length > 0 && folded(`یادآوری ارجاع (${persianDigits(refer.length)})`, bullets(refer)),
      'plan',
    ],
    kinds: {
      train: { mark: '🧘', legend: 'جلسه اصلی' },
      micro: { mark: '⏱', word: 'تمرین کوتاه', legend: 'تمرین کوتاه (اختیاری)' },
      rest: { mark: 'استراحت', word: 'استراحت', legend: 'استراحت' },
      test: { mark: '📏', word: 'آزمون', legend: 'آزمون' },
    },
    records: 'رکوردها',
    recordsBeside: true,
    check: () => 'بررسی فعال‌شدن سطح بعد',
    advice: age =>
      age < 18
        ? 'کودکان و نوجوانان روزانه به حدود ۶۰ دقیقه فعالیت متوسط تا شدید نیاز دارند؛ حرکات اصلاحی جایگزین بازی و ورزش نیست.'
        : 'حداقل فعالیت توصیه‌شده برای بزرگسالان: ۱۵۰ تا ۳۰۰ دقیقه فعالیت هوازی متوسط در هفته، به‌علاوه دست‌کم ۲ روز تقویت عضلات؛ حرکات اصلاحی مکمل این فعالیت‌ها است.',
    edit: 'ویرایش اطلاعات، مشکل و شرایط',
  },

  opened() {
    ops.state.cxCheck = null
  },
  day: correctiveDay,
  marked: (_, day, done) => (done ? `روز ${persianDigits(day)} ثبت شد.` : null),
  play: PLAY,
  form: FORM,

  stop: {
    warning:
      'در صورت درد یا فشار در قفسه سینه، سرگیجه، تنگی نفس شدید، بی‌حسی جدید یا اختلال در کنترل ادرار، بی‌درنگ از اطرافیان کمک بخواهید و با اورژانس (۱۱۵) تماس بگیرید. در صورت درد تیز عضلانی یا مفصلی، استراحت کنید و پیش از ادامه با پزشک یا فیزیوتراپیست مشورت کنید.',
    closed:
      'برنامه حرکات اصلاحی تا زمان تأیید مساعدبودن حال شما و صدور اجازه متخصص، غیرفعال می‌ماند. (برنامه‌های تمرین با وزن بدن و باشگاه مستقل هستند و تغییری نمی‌کنند.)',
    confirm: 'حال من مساعد است و پزشک یا فیزیوتراپیست اجازه ادامه را صادر کرده است.',
    leave: 'بازگشت',
    resume({ flags }) {
      flags.setDelta = Math.min(flags.setDelta ?? 0, 0) - 1
      flags.painHigh = 2
    },
  },

  test: TEST,

  levels: {
    intro: {
      intermediate: [
        [
          'نسخه‌های دشوارتر',
          'از هفته نخست، نسخه میانی هر حرکت (برای نمونه جمع‌کردن چانه در وضعیت خوابیده به‌جای ایستاده) و از هفته ۳ نسخه دشوارتر.',
        ],
        [
          'تمرین ذهنی از هفته نخست',
          'حرکات تعادلی و یکپارچه از ابتدا همراه با تمرین ذهنی اجرا می‌شود و سطح آن براساس پاسخ‌های شما تنظیم می‌شود.',
        ],
        [
          'همچنان ۲ تا ۳ جلسه در هفته',
          'پژوهش‌ها اثر را پس از ۸ تا ۱۲ هفته تمرین منظم گزارش کرده‌اند؛ این سطح هفته‌های ۵ تا ۸ را پوشش می‌دهد.',
        ],
      ],
      advanced: [
        [
          'یکپارچه‌سازی در حرکات روزمره',
          'حرکات تک‌پا، لانژ و لولای لگن تک‌پا افزایش می‌یابد تا کنترل در حرکات واقعی تثبیت شود.',
        ],
        [
          'حجم بیشتر، متناسب با زمان شما',
          'تعداد نوبت‌ها و زمان نگه‌داشتن افزایش می‌یابد؛ در صورت دشواری، برنامه به‌طور خودکار سبک‌تر می‌شود.',
        ],
        [
          'هفته‌های ۹ تا ۱۲',
          'پایان دوره ۱۲ هفته‌ای پژوهش‌ها؛ پس از آن، ۲ جلسه در هفته برای حفظ نتیجه کافی است.',
        ],
      ],
    },
    introNotes: () => [banner('روز ۱ مجدداً به آزمون اختصاص دارد. نتایج سطح قبل در بخش «رکوردها» حفظ می‌شود.')],
    passed: 'تکمیل‌شده',
    advice: verdict => (verdict as CorrectiveVerdict).advice,
    allDone: 'هر سه سطح با موفقیت به پایان رسید.',
    goOn: 'برای حفظ نتیجه، هفته‌ای ۲ جلسه از حرکات سطح پیشرفته را ادامه دهید؛ اثر تمرین با توقف آن کاهش می‌یابد.',
    again: 16,
  },

  records: RECORDS,
}

addProgramme(CORRECTIVE)
