import './home-screens.css'
import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { mean, persianDigits, round } from '../../../lib/number.ts'
import { levelOf } from '../../engine/levels.ts'
import { readProgress } from '../../engine/readable-progress.ts'
import { addProgramme } from '../../frame/add-programme.ts'
import { canSpeak } from '../../frame/media/speech.ts'
import { weeklySets } from '../../frame/month/plan-card.ts'
import { banner } from '../../frame/page.ts'
import type { Programme } from '../../frame/programme.ts'
import { TP_VIDEO_FILES } from '../data/clips.ts'
import { bandById } from '../engine/age-profile.ts'
import { TPEngine } from '../engine/home-engine.ts'
import type { PlanSummary } from '../engine/plan-summary.ts'
import { type HomeRecord, migrate, neverJumps, setVoice } from '../engine/progress-record.ts'
import { READERS } from '../engine/readable-record.ts'
import { homeDay } from './home-day.ts'
import { INTAKE, storedIntake } from './home-intake.ts'
import { TEST } from './home-level-tests.ts'
import type { HomePlayer } from './home-player.ts'
import { RECORDS } from './home-records.ts'
import { SAFETY } from './home-safety.ts'
import { PLAY } from './home-session.ts'
import './home-sport.ts'
import { FORM } from './session-form.ts'

/** Training at home, without equipment. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Address of an exercise's clip; '' when the app knows none. */
    tpVideoUrl(exercise: string, variant?: string | number): string
    /** Keeps in the record whether the device can say the words of a task. */
    tpSyncVoice(): void
  }
}

const TP_VIDEO_BASE_URL = 'videos/exercises/'

const HOME: Programme<HomeRecord, HomePlayer> = {
  key: 'tp',
  name: 'تمرین در منزل',
  media: 'tp',
  keys: { intake: KEYS.homeIntake, progress: KEYS.homeProgress },
  engine: TPEngine,
  out: { label: 'صفحه اصلی', screen: 'home' },

  accept(found) {
    const intake = storedIntake()
    const person = intake ?? { age: ops.profAge()?.years ?? null, sex: ops.profSex() }
    if (found.v !== 2 || !found.cfg) migrate(found as Partial<HomeRecord>, intake)
    return readProgress(found, READERS, TPEngine.newProgress(person, ops.tpNow()), true)
  },

  demo: {
    clip: (exercise, variant) => ops.tpVideoUrl(exercise, variant),
    figures: 'TPMotion',
    sex: () => storedIntake()?.sex,
  },
  sound: { rate: 1.05, vibrate: 200 },

  welcome: {
    brand: 'استعدادپروری',
    title: 'تمرین بدنی، حرکتی و ذهنی در طول عمر',
    notes: [
      'برنامه‌ای شخصی: ۲ تا ۶ جلسه در هفته، ۲۰ تا ۶۰ دقیقه و بدون وسیله. تعداد نوبت‌ها و تکرارها براساس سن، هدف (از آمادگی عمومی تا بدنسازی)، سابقه و رکورد آزمون شما تعیین می‌شود. هر نوبت شامل یک تمرین ذهنی نیز هست: هر پاسخ معادل یک تکرار است.',
      'ابتدا چند پرسش کوتاه درباره سلامت، سابقه و هدف شما مطرح می‌شود تا برنامه ایمن و متناسب با شما باشد.',
    ],
  },

  plan(summary) {
    const { goal, goal2, days, minutes, weeklySets: sets } = summary as PlanSummary
    const length = persianDigits(round(mean(minutes) ?? 0))
    return {
      heading: `برنامه شخصی شما — ${goal}${goal2 ? ` + ${goal2}` : ''}، ${persianDigits(days)} روز در هفته • حدود ${length} دقیقه`,
      more: weeklySets(
        'حجم هفتگی هر گروه عضلانی (هفته ۲)',
        Object.entries(sets).map(([group, count]) => [group, persianDigits(count)]),
      ),
    }
  },

  intake: INTAKE,
  safety: SAFETY,

  home: {
    title: 'استعدادپروری',
    blocks: [
      'message',
      record =>
        record.cfg.legacy &&
        banner(
          'برنامه تمرینی به‌روزرسانی شد و اکنون براساس سن، هدف و تعداد جلسه‌های هفتگی شما تنظیم می‌شود. برای شخصی‌سازی کامل، تعداد روزهای تمرین در هفته، مدت جلسه و سابقه خود را وارد کنید ›',
          'warn',
          act('tpStartIntake'),
        ),
      'plan',
      record => ops.tpSportCardHTML(record),
      'notice',
    ],
    kinds: {
      train: { mark: '' },
      test: { mark: '📏', word: 'آزمون' },
      rest: { mark: 'استراحت', word: 'بازیابی فعال' },
    },
    dueMark: '▶',
    records: 'رکوردهای من',
    check: next => (next ? `فعال‌سازی سطح ${next}` : 'ثبت پایان سطح'),
    advice: age =>
      age < 18
        ? 'این جلسه‌ها بخشی از فعالیت روزانه است؛ کودکان و نوجوانان به‌طور میانگین روزانه به ۶۰ دقیقه فعالیت متوسط تا شدید نیاز دارند.'
        : `حداقل فعالیت توصیه‌شده برای بزرگسالان: ۱۵۰ تا ۳۰۰ دقیقه فعالیت متوسط (یا ۷۵ تا ۱۵۰ دقیقه فعالیت شدید) در هفته، به‌علاوه دست‌کم ۲ روز تمرین قدرتی${age >= 65 ? ' + ۳ روز تمرین چندمؤلفه‌ای با تأکید بر تعادل' : ''}.`,
    edit: 'ویرایش اطلاعات و شرایط',
  },

  day: homeDay,
  play: PLAY,
  form: FORM,

  stop: {
    warning:
      'در صورت درد یا فشار در قفسه سینه، سرگیجه، تنگی نفس شدید یا تپش قلب نامنظم، بی‌درنگ از یک بزرگسال کمک بخواهید و با اورژانس (۱۱۵) تماس بگیرید. در صورت درد عضلانی یا مفصلی، استراحت کنید و پیش از ادامه با پزشک مشورت کنید.',
    closed: 'برنامه تا زمان تأیید اجازه پزشک برای ادامه، غیرفعال می‌ماند.',
    confirm: 'حال من مساعد است و پزشک اجازه ادامه را صادر کرده است.',
    leave: 'بازگشت به صفحه اصلی',
    keepsPlayer: true,
    resume({ safety }) {
      safety.cleared = true
    },
  },

  test: TEST,

  levels: {
    intro: {
      intermediate: [
        [
          'حرکات دشوارتر، نه فقط تکرار بیشتر',
          'اسکوات در وضعیت گام، لانژ جانبی، پل باسن تک‌پا، شنای کامل، شنای سرشانه با لگن بالا، پارویی با حوله و پلانک پهلوی کامل؛ اگر رکورد شما کافی نباشد، نسخه ساده‌تر همان حرکت ارائه می‌شود.',
        ],
        [
          'حجم بیشتر، متناسب با شما',
          '۳ تا ۴ نوبت یا دور؛ تعداد تکرار براساس رکورد آزمون روز ۱ همین سطح تعیین می‌شود. مدت و نوع جلسه‌ها (کل بدن یا تفکیکی) مانند گذشته براساس هدف و روزهای تمرین شما تنظیم می‌شود.',
        ],
        ['تمرین‌های ذهنی جدید', '«یک مورد قبل»، «تغییر قاعده با رنگ»، «رنگ = حرکت» و «توالی حرکتی».'],
      ],
      advanced: [
        [
          'بخش «مهارت و واکنش» در آغاز هر جلسه',
          'پرش با فرود ثابت، پرش قیچی و پرش جانبی (فقط در جلسه‌های توانی، با استراحت کامل و سقف تعداد فرود متناسب با سن) و حرکت واکنشی چهارجهته براساس فرمان دستگاه.',
        ],
        [
          'قدرت تک‌پا و حرکات پیشرفته',
          'اسکوات تک‌پا تا صندلی، اسکوات بلغاری، ددلیفت تک‌پا، شنا با بردن زانو به سمت آرنج، دیپ روی صندلی، پارویی زیر میز محکم (۱۴ سال به بالا)، برپی، نگه‌داشتن وضعیت قایقی و تعادل روی بالش.',
        ],
        [
          'تمرین‌های ذهنی جدید',
          '«واکنش همراه با تصمیم‌گیری» با فرمان‌های با سرعت فزاینده، «دو قاعده همزمان»، «حافظه جهت» و «محاسبه سریع».',
        ],
      ],
    },

    introNotes: (record, next) => [
      banner(
        'روز ۱ مجدداً به آزمون اختصاص دارد تا پیشرفت شما در این سطح نیز اندازه‌گیری شود. نتایج سطح‌های قبل در بخش «رکوردهای من» حفظ می‌شود.',
      ),
      next === 'advanced' &&
        banner(
          [
            'پرش‌ها را روی فرش یا زیرانداز و سطح غیرلغزنده، با کفش ورزشی یا پای برهنه انجام دهید. ',
            bandById(record.bandId)?.id === 'A' &&
              'متناسب با سن شما، پرش‌های بلند و قیچی با نسخه بدون پرش جایگزین شده است.',
            ' برای «اسکوات تک‌پا» به یک صندلی محکم یا لبه تخت و برای «تعادل روی بالش» به یک بالش یا پتوی تاشده نیاز دارید.',
          ],
          'warn',
        ),
      !neverJumps(record) &&
        banner(
          'این سطح شامل حرکات پرشی است. اگر امکان پرش در محل تمرین وجود ندارد، حالت بدون پرش را از بخش «ویرایش اطلاعات» فعال کنید.',
          'warn',
        ),
    ],

    passed: 'براساس سابقه شما رد شد',
    keep(record, open) {
      record.unlockedNext = open
      if (levelOf(record) === 'beginner') record.unlockedIntermediate = open
    },
    unlocked: record =>
      !!record.unlockedNext || (levelOf(record) === 'beginner' && record.unlockedIntermediate),
    goOn: 'می‌توانید با «تمرکز رشته‌ای» ادامه دهید یا دوره بعد را شروع کنید؛ از دوره دوم، هر دوره سه هفته افزایش تدریجی و یک هفته سبک دارد.',
    again: 17,
    againAtEnd: true,
  },

  records: RECORDS,
  screens: { sport: () => ops.tpSportScreen() },
}

addProgramme(HOME)

const month = ops.tpHome

install({
  tpVideoUrl(exercise, variant) {
    const file = TP_VIDEO_FILES[`${exercise}:${variant}`] ?? TP_VIDEO_FILES[exercise]
    return file && TP_VIDEO_BASE_URL ? TP_VIDEO_BASE_URL + file : ''
  },

  tpHome() {
    ops.tpSyncVoice()
    return month()
  },

  tpSyncVoice() {
    const record = ops.tpProg() as HomeRecord | null
    const voice = canSpeak()
    if (!record || voice === null || record.voice === voice) return
    setVoice(record, voice)
    ops.tpSaveProg()
  },
})

// The platform tells its voices late.
if (window.speechSynthesis) setTimeout(() => ops.tpSyncVoice(), 1500)
