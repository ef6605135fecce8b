import type { RefKey } from './evidence.ts'
import type { ExerciseId } from './exercises.ts'
import type { TestId } from './level-tests.ts'

export const REGION_FA = {
  neck: 'گردن',
  upper: 'پشت و بالای کمر',
  shoulder: 'شانه',
  lowback: 'کمر',
  hip: 'لگن و باسن',
  knee: 'زانو',
  ankle: 'مچ و کف پا',
  wrist: 'مچ دست',
}

/** The problems in the order in which they are offered: eight of posture, then six of pain. */
export const CAT_ORDER = [
  'KY',
  'FH',
  'RS',
  'LL',
  'GV',
  'GX',
  'FF',
  'SC',
  'LB',
  'NP',
  'SP',
  'PF',
  'KO',
  'AI',
] as const
export type CategoryId = (typeof CAT_ORDER)[number]

/** The same place in a session at three stages, the easiest first. */
export type VariantSlot = readonly [ExerciseId, ExerciseId, ExerciseId]

export interface ProblemCategory {
  fa: string
  sub: string
  group: 'posture' | 'pain'
  icon: string
  region: keyof typeof REGION_FA
  /** How people recognise the problem in themselves. */
  self: string
  warm: readonly ExerciseId[]
  mob: readonly ExerciseId[]
  act: readonly VariantSlot[]
  int: readonly VariantSlot[]
  /** Exercises of the short session on other days. */
  micro: readonly ExerciseId[]
  tests: readonly TestId[]
  refs: readonly RefKey[]
  /** What the programme does for it. */
  key: string
  /** The age from which it is common. */
  minAge?: number
  needsSpecialist?: boolean
}

export const CATS: Record<CategoryId, ProblemCategory> = {
  KY: {
    fa: 'قوز پشتی',
    sub: 'افزایش انحنای پشتی (کیفوز)',
    group: 'posture',
    icon: '🐢',
    region: 'upper',
    self: 'از نیم‌رخ، شانه‌ها و پشت گرد و سر جلوتر از تنه دیده می‌شود. هنگام ایستادن پشت به دیوار، پشت سر به‌راحتی به دیوار نمی‌رسد.',
    warm: ['C01', 'C02', 'C03'],
    mob: ['C15', 'C10'],
    act: [
      ['C28', 'C28', 'C28'],
      ['C25', 'C25', 'C24'],
      ['C21', 'C23', 'C23'],
    ],
    int: [['C49', 'C49', 'C30']],
    micro: ['C49', 'C15', 'C56'],
    tests: ['T_OWD', 'T_TRAGUS'],
    refs: [
      'kyphosisMeta2019',
      'kyphosisTrial2017',
      'ageKyphosisReview2014',
      'youthKyphosisReview2025',
      'postureMeta2024',
    ],
    key: 'عضلات بازکننده پشت تقویت، عضلات سینه کشیده و وضعیت صحیح بدن تمرین می‌شود؛ تقویت مؤثرتر از کشش به‌تنهایی است.',
  },
  FH: {
    fa: 'سر به جلو / قوز گردنی',
    sub: 'گردن و سر جلوتر از شانه‌ها',
    group: 'posture',
    icon: '📱',
    region: 'neck',
    self: 'از نیم‌رخ، لاله گوش جلوتر از شانه قرار دارد. پس از کار با گوشی یا رایانه، پشت گردن خسته می‌شود.',
    warm: ['C01', 'C02', 'C07'],
    mob: ['C11', 'C10'],
    act: [
      ['C21', 'C22', 'C22'],
      ['C25', 'C25', 'C26'],
      ['C23', 'C24', 'C24'],
    ],
    int: [['C49', 'C49', 'C49']],
    micro: ['C21', 'C56', 'C49'],
    tests: ['T_TRAGUS', 'T_DNF'],
    refs: [
      'headNeckMeta2018',
      'postureMeta2024',
      'teenPostureTrial2017',
      'deepNeckFlexorHolds',
      'shoulderPostureTrial2010',
    ],
    key: 'عضلات عمقی جلوی گردن تمرین داده می‌شود، عضلات کتف تقویت و عضلات سینه کشیده می‌شود.',
  },
  RS: {
    fa: 'شانه‌های گرد و رو به جلو',
    sub: 'شانه‌ها رو به جلو و داخل',
    group: 'posture',
    icon: '🦀',
    region: 'shoulder',
    self: 'در وضعیت ایستاده، پشت دست‌ها رو به جلو است و از نیم‌رخ، شانه‌ها جلوتر از گوش‌ها قرار دارد.',
    warm: ['C01', 'C02', 'C08'],
    mob: ['C10', 'C15'],
    act: [
      ['C25', 'C25', 'C26'],
      ['C27', 'C27', 'C27'],
      ['C50', 'C50', 'C24'],
    ],
    int: [['C23', 'C23', 'C51']],
    micro: ['C56', 'C10', 'C23'],
    tests: ['T_ACRO', 'T_TRAGUS'],
    refs: ['shoulderPostureTrial2010', 'postureMeta2024', 'teenPostureTrial2017'],
    key: 'عضلات جلوی سینه کشیده می‌شود و عضلات پشت کتف و چرخاننده‌های خارجی شانه تقویت می‌شود.',
  },
  LL: {
    fa: 'گودی بیش از حد کمر',
    sub: 'لوردوز افزایش‌یافته / چرخش قدامی لگن',
    group: 'posture',
    icon: '🦆',
    region: 'lowback',
    self: 'از نیم‌رخ، باسن عقب و شکم جلو است. هنگام ایستادن پشت به دیوار، دست یا حتی مشت به‌راحتی از پشت کمر عبور می‌کند.',
    warm: ['C01', 'C06', 'C04'],
    mob: ['C12', 'C20', 'C18'],
    act: [
      ['C29', 'C29', 'C29'],
      ['C31', 'C31', 'C30'],
      ['C32', 'C32', 'C32'],
    ],
    int: [['C35', 'C35', 'C52']],
    micro: ['C06', 'C12S', 'C49'],
    tests: ['T_LUMB', 'T_SIDEBR'],
    refs: ['lordosisTrial2026', 'postureMeta2024'],
    key: 'عضلات خم‌کننده لگن و جلوی ران کشیده می‌شود، عضلات باسن و شکم برای کنترل لگن تقویت می‌شود و همین کنترل در اسکوات به کار می‌رود.',
  },
  GV: {
    fa: 'زانوی پرانتزی',
    sub: 'فاصله زیاد میان زانوها در وضعیت ایستاده',
    group: 'posture',
    icon: '🤠',
    region: 'knee',
    self: 'هنگامی که قوزک‌های داخلی پاها به هم چسبیده است، میان زانوها فاصله می‌ماند.',
    warm: ['C01', 'C04', 'C05'],
    mob: ['C13', 'C14'],
    act: [
      ['C33', 'C33', 'C34'],
      ['C35', 'C35', 'C45'],
      ['C43', 'C43', 'C44'],
    ],
    int: [['C40', 'C41', 'C41']],
    micro: ['C40', 'C38', 'C35'],
    tests: ['T_ICD', 'T_SLS'],
    refs: ['bowLegTrial2023', 'aaosVarum', 'kneeAngleGrowth1975'],
    key: 'زاویه استخوان با ورزش تغییر نمی‌کند؛ هدف، قدرت لگن و ران، کنترل زانو، تعادل بهتر و درد کمتر است.',
  },
  GX: {
    fa: 'زانوی ضربدری',
    sub: 'برخورد زانوها با یکدیگر / حرکت زانو به داخل هنگام فعالیت',
    group: 'posture',
    icon: '❎',
    region: 'knee',
    self: 'زانوها به هم می‌رسد اما قوزک‌ها از هم فاصله دارد، یا زانو هنگام اسکوات و فرود به داخل متمایل می‌شود.',
    warm: ['C01', 'C04', 'C05'],
    mob: ['C14', 'C13'],
    act: [
      ['C33', 'C33', 'C34'],
      ['C35', 'C35', 'C45'],
      ['C29', 'C29', 'C52'],
    ],
    int: [['C41', 'C41', 'C36']],
    micro: ['C38', 'C40', 'C35'],
    tests: ['T_IMD', 'T_KNEEIN', 'T_SLS'],
    refs: ['dynamicValgusReview2021', 'statpearlsGV', 'kneeAngleGrowth1975'],
    key: 'عضلات دورکننده و چرخاننده خارجی لگن تقویت می‌شود و تمرین عصبی‌ـ‌عضلانی، حرکت زانو به داخل را مهار می‌کند.',
  },
  FF: {
    fa: 'صافی کف پا (منعطف)',
    sub: 'افت قوس داخلی کف پا در وضعیت ایستاده',
    group: 'posture',
    icon: '🦶',
    region: 'ankle',
    self: 'در وضعیت ایستاده قوس کف پا دیده نمی‌شود، اما روی پنجه یا هنگام نشستن بازمی‌گردد (نوع منعطف).',
    warm: ['C01', 'C05', 'C04'],
    mob: ['C14', 'C13'],
    act: [
      ['C38', 'C38', 'C38'],
      ['C39', 'C37', 'C37'],
      ['C33', 'C33', 'C34'],
    ],
    int: [['C40', 'C53', 'C41']],
    micro: ['C38', 'C37', 'C40'],
    tests: ['T_SLS', 'T_HEELR'],
    refs: ['shortFootMeta2022', 'flatFootTrial2023', 'posnaFF'],
    key: 'تمرین پای کوتاه و تقویت عضلات خود پا با کشش ساق، تقویت باسن و تمرین تعادل همراه می‌شود.',
  },
  SC: {
    fa: 'عدم تقارن شانه یا لگن',
    sub: 'مشکوک به اسکولیوز',
    group: 'posture',
    icon: '〰️',
    region: 'upper',
    self: 'یک شانه یا یک سمت لگن بالاتر است، یا هنگام خم‌شدن به جلو، یک سمت پشت برجسته‌تر می‌شود.',
    warm: ['C01', 'C03', 'C02'],
    mob: ['C16', 'C15'],
    act: [
      ['C30', 'C30', 'C30'],
      ['C32', 'C32', 'C32'],
      ['C28', 'C28', 'C28'],
    ],
    int: [['C49', 'C49', 'C40']],
    micro: ['C49', 'C16', 'C40'],
    tests: ['T_ADAMS', 'T_SLS'],
    refs: ['sosort2016'],
    key: 'اسکولیوز ساختاری به تمرین اختصاصی زیر نظر متخصص نیاز دارد. این برنامه فقط تمرین عمومی و متقارن تنه را در بر دارد و درمان اسکولیوز نیست.',
    needsSpecialist: true,
  },
  LB: {
    fa: 'کمردرد',
    sub: 'کمردرد غیراختصاصی (بدون علت جدی)',
    group: 'pain',
    icon: '💢',
    region: 'lowback',
    self: 'درد یا خشکی کمر با حرکت و تغییر وضعیت بدن کم و زیاد می‌شود و نشانه هشداردهنده‌ای همراه آن نیست.',
    warm: ['C01', 'C03', 'C04'],
    mob: ['C17', 'C13'],
    act: [
      ['C29', 'C29', 'C35'],
      ['C30', 'C30', 'C52'],
      ['C47', 'C32', 'C32'],
    ],
    int: [['C54', 'C35', 'C52']],
    micro: ['C60', 'C06', 'C48'],
    tests: ['T_PAIN', 'T_INTERF', 'T_STS30'],
    refs: [
      'backPainReview2021',
      'nice2016',
      'postureBackPainReview2020',
      'spineRedFlags2020',
      'painfulExerciseMeta2017',
    ],
    key: 'ورزش منظم، درد و ناتوانی کمردرد مزمن را کاهش می‌دهد. هیچ نوع ورزشی برتری روشنی ندارد؛ بنابراین تقویت، کنترل حرکتی و فعالیت هوازی با هم ترکیب شده است.',
  },
  NP: {
    fa: 'گردن‌درد',
    sub: 'گردن‌درد غیراختصاصی',
    group: 'pain',
    icon: '🧣',
    region: 'neck',
    self: 'درد یا خشکی گردن و بالای شانه‌ها با وضعیت بدن (کار پشت میز یا استفاده از گوشی) بیشتر می‌شود.',
    warm: ['C02', 'C07', 'C01'],
    mob: ['C11', 'C10'],
    act: [
      ['C21', 'C22', 'C22'],
      ['C25N', 'C25', 'C25'],
      ['C57', 'C57', 'C51'],
    ],
    int: [['C49', 'C49', 'C23']],
    micro: ['C21', 'C56', 'C11'],
    tests: ['T_PAIN', 'T_INTERF', 'T_DNF'],
    refs: ['neckPainReview2015', 'headNeckMeta2018', 'deepNeckFlexorHolds', 'spineRedFlags2020'],
    key: 'عضلات گردن و کتف هم تقویت و هم کشیده می‌شود؛ کشش به‌تنهایی کافی نیست.',
  },
  SP: {
    fa: 'شانه‌درد',
    sub: 'درد روتاتور کاف / گیرافتادگی شانه',
    group: 'pain',
    icon: '💪',
    region: 'shoulder',
    self: 'جلو یا کنار شانه هنگام بالا بردن دست یا خوابیدن روی آن درد می‌گیرد، بدون آنکه آسیب شدیدی رخ داده باشد.',
    warm: ['C02', 'C08', 'C01'],
    mob: ['C10', 'C15'],
    act: [
      ['C27N', 'C27', 'C27'],
      ['C25N', 'C25', 'C25'],
      ['C50', 'C50', 'C51'],
    ],
    int: [['C23', 'C23', 'C51']],
    micro: ['C56', 'C27N', 'C10'],
    tests: ['T_PAIN', 'T_INTERF', 'T_ARMUP'],
    refs: ['rotatorCuffReview2024', 'painfulExerciseMeta2017', 'painMonitoringModel2007'],
    key: 'کنترل حرکتی شانه تمرین می‌شود و عضلات روتاتور کاف و کتف به‌تدریج تقویت می‌شود؛ درد خفیف تا متوسط هنگام تمرین مجاز است.',
  },
  PF: {
    fa: 'درد جلوی زانو',
    sub: 'درد کشککی‌ـ‌رانی',
    group: 'pain',
    icon: '🦵',
    region: 'knee',
    self: 'اطراف یا پشت کشکک زانو هنگام اسکوات، روی پله، هنگام دویدن یا پس از نشستن طولانی درد می‌گیرد.',
    warm: ['C01', 'C05', 'C04'],
    mob: ['C20', 'C14'],
    act: [
      ['C33', 'C33', 'C34'],
      ['C42', 'C35', 'C35'],
      ['C43', 'C43', 'C36'],
    ],
    int: [['C40', 'C41', 'C41']],
    micro: ['C33S', 'C42', 'C40'],
    tests: ['T_SQPAIN', 'T_SLS'],
    refs: ['patellofemoralConsensus2016', 'painMonitoringModel2007', 'painfulExerciseMeta2017'],
    key: 'عضلات لگن و زانو بر پایه توافق بین‌المللی متخصصان با هم تقویت می‌شود و درد در طول برنامه پایش می‌شود.',
  },
  KO: {
    fa: 'آرتروز / درد زانو در میانسالی',
    sub: 'خشکی و درد مزمن زانو',
    group: 'pain',
    icon: '🦿',
    region: 'knee',
    self: 'زانو درد و خشکی دارد، به‌ویژه صبح‌ها یا پس از نشستن؛ در میانسالی یا با تشخیص پزشک.',
    warm: ['C01', 'C05', 'C04'],
    mob: ['C13S', 'C14'],
    act: [
      ['C43', 'C43', 'C44'],
      ['C54', 'C35', 'C35'],
      ['C33S', 'C33', 'C34'],
    ],
    int: [['C40', 'C53', 'C46']],
    micro: ['C60', 'C43', 'C40'],
    tests: ['T_PAIN', 'T_STS30', 'T_SLS'],
    refs: ['kneeOAReview2024', 'kneeOATests2013', 'fallsPreventionReview2019'],
    key: 'ورزش، درد و عملکرد زانو را در آرتروز بهبود می‌دهد: تقویت ران و لگن، تمرین تعادل و پیاده‌روی.',
    minAge: 35,
  },
  AI: {
    fa: 'پیچ‌خوردگی مکرر مچ پا',
    sub: 'ناپایداری مچ پا',
    group: 'pain',
    icon: '🩼',
    region: 'ankle',
    self: 'مچ پا بیش از یک بار پیچ خورده است یا هنگام حرکت، بی‌ثبات احساس می‌شود.',
    warm: ['C01', 'C05', 'C04'],
    mob: ['C14'],
    act: [
      ['C37', 'C37', 'C37'],
      ['C38', 'C38', 'C38'],
      ['C33S', 'C33', 'C34'],
    ],
    int: [
      ['C40', 'C53', 'C41'],
      ['C46', 'C41', 'C52'],
    ],
    micro: ['C40', 'C37', 'C53'],
    tests: ['T_SLS', 'T_SLSEC', 'T_HEELR'],
    refs: ['ankleSprainReview2017'],
    key: 'تمرین تعادل و تمرین عصبی‌ـ‌عضلانی، خطر پیچ‌خوردگی دوباره را کاهش می‌دهد.',
  },
}

/** The problems that the programme knows, in the order chosen. */
export const knownCats = (cats?: readonly string[] | null): CategoryId[] =>
  (cats ?? []).filter((id): id is CategoryId => Object.hasOwn(CATS, id))
