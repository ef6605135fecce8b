import type { Region } from '../../engine/regions.ts'
import { CUES, type ExerciseId } from './cues.ts'
import type { Equipment } from './equipment.ts'
import type { Muscle } from './muscles.ts'
import type { Pattern } from './patterns.ts'

/**
 * Barbell, one dumbbell, a dumbbell in each hand, weight stack, cable, kettlebell, medicine ball, body weight, body
 * weight with an added load, nothing.
 */
export type LoadType = 'bb' | 'db1' | 'db2' | 'mach' | 'cable' | 'kb' | 'mb' | 'bw' | 'bwplus' | 'none'

interface ExerciseRow {
  fa: string
  en: string
  /** All of it is needed. */
  eq?: readonly Equipment[]
  pat: Pattern
  /** Index of the lowest level. */
  lvl: 0 | 1 | 2
  minAge: number
  /** Presses on the spine. */
  axial?: boolean
  /** Moves a single joint. */
  iso?: boolean
  /** One side after the other. */
  per_side?: boolean
  /** Done lying on the back or the belly. */
  lying?: boolean
  /** Jumping or running. */
  impact?: boolean
  /** Explosive. */
  power?: boolean
  /** Needs a partner or a safety catch. */
  spot?: boolean
  /** Regions of the body that it loads. */
  regions?: readonly Region[]
  load: LoadType
  /** Smallest sensible step of the load, in kilograms. */
  inc?: number
  unit?: 'reps' | 'sec' | 'min'
  /** Seconds of one repetition. */
  tpr?: number
  /** How much of a set counts for a muscle: 1 for direct work, 0.5 for indirect. */
  m?: Partial<Record<Muscle, 1 | 0.5>>
  /** What to offer in its place. */
  alts?: readonly ExerciseId[]
}

type Filled = 'eq' | 'regions' | 'unit' | 'tpr' | 'm' | 'alts'
export type Exercise = ExerciseRow & Required<Pick<ExerciseRow, Filled>> & { id: ExerciseId; cue: string }

// biome-ignore format: one exercise a line
const ROWS: Record<ExerciseId, ExerciseRow> = {
  G01: { fa: 'اسکوات با هالتر', en: 'Back squat', eq: ['BB'], pat: 'squat', lvl: 1, minAge: 14, axial: true, regions: ['knee', 'hip', 'lowback', 'neck'], load: 'bb', inc: 2.5, tpr: 3.5, m: { quads: 1, glutes: 0.5, core: 0.5 }, alts: ['G05', 'G03', 'G02'] },
  G02: { fa: 'اسکوات با دمبل جلوی سینه', en: 'Goblet squat', eq: ['DB'], pat: 'squat', lvl: 0, minAge: 10, regions: ['knee', 'hip'], load: 'db1', inc: 2, tpr: 3.5, m: { quads: 1, glutes: 0.5, core: 0.5 }, alts: ['G03', 'G05', 'G07'] },
  G03: { fa: 'پرس پا با دستگاه', en: 'Leg press', eq: ['MACH'], pat: 'squat', lvl: 0, minAge: 12, regions: ['knee', 'hip'], load: 'mach', inc: 5, tpr: 3.5, m: { quads: 1, glutes: 0.5 }, alts: ['G05', 'G02', 'G01'] },
  G04: { fa: 'اسکوات از جلو', en: 'Front squat', eq: ['BB'], pat: 'squat', lvl: 2, minAge: 16, axial: true, regions: ['knee', 'wrist', 'lowback', 'hip'], load: 'bb', inc: 2.5, tpr: 3.5, m: { quads: 1, glutes: 0.5, upback: 0.5, core: 0.5 }, alts: ['G01', 'G02', 'G05'] },
  G05: { fa: 'اسکوات با دستگاه اسمیت', en: 'Smith machine squat', eq: ['SMITH'], pat: 'squat', lvl: 0, minAge: 14, regions: ['knee', 'hip', 'neck'], load: 'bb', inc: 2.5, tpr: 3.5, m: { quads: 1, glutes: 0.5 }, alts: ['G03', 'G02', 'G01'] },
  G06: { fa: 'اسکوات بلغاری با دمبل', en: 'Bulgarian split squat', eq: ['DB', 'BENCH'], pat: 'lunge', lvl: 1, minAge: 12, per_side: true, regions: ['knee', 'hip'], load: 'db2', inc: 2, tpr: 3.5, m: { quads: 1, glutes: 1 }, alts: ['G07', 'G08', 'G03'] },
  G07: { fa: 'لانژ معکوس با دمبل', en: 'Dumbbell reverse lunge', eq: ['DB'], pat: 'lunge', lvl: 0, minAge: 10, per_side: true, regions: ['knee', 'hip'], load: 'db2', inc: 2, tpr: 3.5, m: { quads: 1, glutes: 1 }, alts: ['G08', 'G06', 'G03'] },
  G08: { fa: 'بالا رفتن روی نیمکت با دمبل', en: 'Dumbbell step-up', eq: ['DB', 'BENCH'], pat: 'lunge', lvl: 0, minAge: 10, per_side: true, regions: ['knee', 'hip'], load: 'db2', inc: 2, tpr: 3.5, m: { quads: 1, glutes: 1 }, alts: ['G07', 'G06', 'G03'] },
  G09: { fa: 'بازکردن زانو با دستگاه', en: 'Leg extension', eq: ['MACH'], pat: 'knee_ext', lvl: 0, minAge: 10, iso: true, regions: ['knee'], load: 'mach', inc: 5, m: { quads: 1 }, alts: ['G02', 'G07'] },
  G10: { fa: 'ددلیفت رومانیایی با هالتر', en: 'Barbell Romanian deadlift', eq: ['BB'], pat: 'hinge', lvl: 1, minAge: 14, regions: ['lowback', 'hip'], load: 'bb', inc: 2.5, tpr: 4, m: { hams: 1, glutes: 1, core: 0.5 }, alts: ['G11', 'G14', 'G16'] },
  G11: { fa: 'ددلیفت رومانیایی با دمبل', en: 'Dumbbell Romanian deadlift', eq: ['DB'], pat: 'hinge', lvl: 0, minAge: 12, regions: ['lowback', 'hip'], load: 'db2', inc: 2, tpr: 4, m: { hams: 1, glutes: 1, core: 0.5 }, alts: ['G13', 'G14', 'G16'] },
  G12: { fa: 'ددلیفت با هالتر', en: 'Barbell deadlift', eq: ['BB'], pat: 'hinge', lvl: 1, minAge: 16, axial: true, regions: ['lowback', 'hip'], load: 'bb', inc: 5, tpr: 4, m: { glutes: 1, hams: 1, quads: 0.5, upback: 0.5, core: 0.5 }, alts: ['G10', 'G13', 'G14'] },
  G13: { fa: 'ددلیفت سومو با دمبل', en: 'Dumbbell sumo deadlift', eq: ['DB'], pat: 'hinge', lvl: 0, minAge: 10, regions: ['lowback', 'hip'], load: 'db1', inc: 2, tpr: 3.5, m: { glutes: 1, hams: 0.5, quads: 0.5 }, alts: ['G11', 'G14', 'G15'] },
  G14: { fa: 'پل باسن با هالتر روی نیمکت', en: 'Barbell hip thrust', eq: ['BB', 'BENCH'], pat: 'glute', lvl: 0, minAge: 12, lying: true, regions: ['hip'], load: 'bb', inc: 5, m: { glutes: 1, hams: 0.5 }, alts: ['G15', 'G11', 'G13'] },
  G15: { fa: 'بازکردن کمر روی نیمکت ۴۵ درجه', en: '45° back extension', eq: ['MACH'], pat: 'glute', lvl: 0, minAge: 10, lying: true, regions: ['lowback'], load: 'bwplus', inc: 2.5, m: { glutes: 1, hams: 0.5, core: 0.5 }, alts: ['G14', 'G11', 'G13'] },
  G16: { fa: 'خم کردن زانو با دستگاه', en: 'Leg curl', eq: ['MACH'], pat: 'knee_flex', lvl: 0, minAge: 10, iso: true, regions: ['knee'], load: 'mach', inc: 5, m: { hams: 1 }, alts: ['G11', 'G15'] },
  G17: { fa: 'نوسان کتل‌بل', en: 'Kettlebell swing', eq: ['KB'], pat: 'power_hinge', lvl: 1, minAge: 14, power: true, regions: ['lowback', 'hip'], load: 'kb', inc: 4, tpr: 1.4, m: { glutes: 0.5, hams: 0.5 }, alts: ['G57', 'G54'] },
  G18: { fa: 'بالا رفتن روی پنجه در وضعیت ایستاده با دمبل', en: 'Standing dumbbell calf raise', eq: ['DB'], pat: 'calf', lvl: 0, minAge: 10, iso: true, regions: ['ankle'], load: 'db1', inc: 2, tpr: 2.5, m: { calves: 1 }, alts: ['G19'] },
  G19: { fa: 'تمرین ساق با دستگاه پرس پا', en: 'Leg-press calf raise', eq: ['MACH'], pat: 'calf', lvl: 0, minAge: 12, iso: true, regions: ['ankle'], load: 'mach', inc: 5, tpr: 2.5, m: { calves: 1 }, alts: ['G18'] },
  G20: { fa: 'پرس سینه با هالتر', en: 'Barbell bench press', eq: ['BB', 'BENCH'], pat: 'h_push', lvl: 0, minAge: 14, lying: true, spot: true, regions: ['shoulder', 'wrist'], load: 'bb', inc: 2.5, m: { chest: 1, triceps: 0.5, delts: 0.5 }, alts: ['G21', 'G22', 'G25'] },
  G21: { fa: 'پرس سینه با دمبل', en: 'Dumbbell bench press', eq: ['DB', 'BENCH'], pat: 'h_push', lvl: 0, minAge: 10, lying: true, regions: ['shoulder', 'wrist'], load: 'db2', inc: 2, m: { chest: 1, triceps: 0.5, delts: 0.5 }, alts: ['G22', 'G20', 'G25'] },
  G22: { fa: 'پرس سینه با دستگاه', en: 'Machine chest press', eq: ['MACH'], pat: 'h_push', lvl: 0, minAge: 10, regions: ['shoulder'], load: 'mach', inc: 5, m: { chest: 1, triceps: 0.5, delts: 0.5 }, alts: ['G21', 'G20', 'G25'] },
  G23: { fa: 'پرس بالاسینه با دمبل', en: 'Incline dumbbell press', eq: ['DB', 'BENCH'], pat: 'incl_push', lvl: 0, minAge: 12, regions: ['shoulder'], load: 'db2', inc: 2, m: { chest: 1, delts: 0.5, triceps: 0.5 }, alts: ['G24', 'G22', 'G21'] },
  G24: { fa: 'پرس بالاسینه با هالتر', en: 'Incline barbell press', eq: ['BB', 'BENCH'], pat: 'incl_push', lvl: 1, minAge: 14, spot: true, regions: ['shoulder', 'wrist'], load: 'bb', inc: 2.5, m: { chest: 1, delts: 0.5, triceps: 0.5 }, alts: ['G23', 'G22', 'G21'] },
  G25: { fa: 'شنای سوئدی', en: 'Push-up', pat: 'h_push', lvl: 0, minAge: 10, regions: ['shoulder', 'wrist', 'elbow'], load: 'bw', inc: 0, tpr: 2.5, m: { chest: 1, triceps: 0.5, delts: 0.5 }, alts: ['G22', 'G21'] },
  G26: { fa: 'قفسه سینه با سیم‌کش', en: 'Cable fly', eq: ['CABLE'], pat: 'fly', lvl: 0, minAge: 12, iso: true, regions: ['shoulder'], load: 'cable', inc: 2.5, m: { chest: 1 }, alts: ['G23', 'G22'] },
  G27: { fa: 'دیپ پارالل (در صورت نیاز با دستگاه کمکی)', en: 'Dip', eq: ['MACH'], pat: 'dip', lvl: 1, minAge: 14, regions: ['shoulder', 'elbow'], load: 'bwplus', inc: 2.5, m: { chest: 1, triceps: 1, delts: 0.5 }, alts: ['G22', 'G45', 'G21'] },
  G28: { fa: 'پرس سرشانه ایستاده با هالتر', en: 'Standing overhead press', eq: ['BB'], pat: 'v_push', lvl: 1, minAge: 14, regions: ['shoulder', 'lowback', 'neck'], load: 'bb', inc: 2.5, m: { delts: 1, triceps: 0.5, core: 0.5 }, alts: ['G29', 'G30'] },
  G29: { fa: 'پرس سرشانه نشسته با دمبل', en: 'Seated dumbbell shoulder press', eq: ['DB', 'BENCH'], pat: 'v_push', lvl: 0, minAge: 10, regions: ['shoulder', 'neck'], load: 'db2', inc: 2, m: { delts: 1, triceps: 0.5 }, alts: ['G30', 'G28'] },
  G30: { fa: 'پرس سرشانه با دستگاه', en: 'Machine shoulder press', eq: ['MACH'], pat: 'v_push', lvl: 0, minAge: 10, regions: ['shoulder'], load: 'mach', inc: 5, m: { delts: 1, triceps: 0.5 }, alts: ['G29', 'G28'] },
  G31: { fa: 'نشر از جانب با دمبل', en: 'Dumbbell lateral raise', eq: ['DB'], pat: 'lat_raise', lvl: 0, minAge: 10, iso: true, regions: ['shoulder'], load: 'db2', inc: 1, tpr: 2.5, m: { delts: 1 }, alts: ['G32', 'G30'] },
  G32: { fa: 'نشر از جانب با سیم‌کش', en: 'Cable lateral raise', eq: ['CABLE'], pat: 'lat_raise', lvl: 1, minAge: 12, iso: true, per_side: true, regions: ['shoulder'], load: 'cable', inc: 2.5, tpr: 2.5, m: { delts: 1 }, alts: ['G31'] },
  G33: { fa: 'قایقی نشسته با سیم‌کش', en: 'Seated cable row', eq: ['CABLE'], pat: 'h_pull', lvl: 0, minAge: 10, regions: ['lowback'], load: 'cable', inc: 5, m: { lats: 1, upback: 1, biceps: 0.5 }, alts: ['G36', 'G34', 'G35'] },
  G34: { fa: 'زیربغل تک‌دست با دمبل', en: 'One-arm dumbbell row', eq: ['DB', 'BENCH'], pat: 'h_pull', lvl: 0, minAge: 10, per_side: true, regions: ['lowback'], load: 'db1', inc: 2, m: { lats: 1, upback: 1, biceps: 0.5 }, alts: ['G36', 'G33', 'G35'] },
  G35: { fa: 'زیربغل خم با هالتر', en: 'Barbell bent-over row', eq: ['BB'], pat: 'h_pull', lvl: 1, minAge: 14, regions: ['lowback'], load: 'bb', inc: 2.5, m: { upback: 1, lats: 1, biceps: 0.5, core: 0.5 }, alts: ['G33', 'G36', 'G34'] },
  G36: { fa: 'زیربغل با دمبل روی نیمکت شیب‌دار', en: 'Chest-supported dumbbell row', eq: ['DB', 'BENCH'], pat: 'h_pull', lvl: 0, minAge: 10, lying: true, load: 'db2', inc: 2, m: { upback: 1, lats: 1, biceps: 0.5 }, alts: ['G33', 'G34'] },
  G37: { fa: 'کشش طناب به سمت صورت با سیم‌کش', en: 'Cable face pull', eq: ['CABLE'], pat: 'rear', lvl: 0, minAge: 10, iso: true, regions: ['shoulder'], load: 'cable', inc: 2.5, tpr: 2.5, m: { upback: 1, delts: 0.5 }, alts: ['G38'] },
  G38: { fa: 'نشر خم با دمبل', en: 'Dumbbell reverse fly', eq: ['DB'], pat: 'rear', lvl: 0, minAge: 10, iso: true, regions: ['lowback'], load: 'db2', inc: 1, tpr: 2.5, m: { upback: 1, delts: 0.5 }, alts: ['G37'] },
  G39: { fa: 'زیربغل از جلو با سیم‌کش', en: 'Lat pulldown', eq: ['CABLE'], pat: 'v_pull', lvl: 0, minAge: 10, regions: ['shoulder'], load: 'cable', inc: 5, m: { lats: 1, upback: 0.5, biceps: 0.5 }, alts: ['G40', 'G41', 'G33'] },
  G40: { fa: 'بارفیکس (در صورت نیاز با دستگاه یا کش کمکی)', en: 'Pull-up', eq: ['PULLUP'], pat: 'v_pull', lvl: 1, minAge: 10, regions: ['shoulder', 'elbow'], load: 'bwplus', inc: 2.5, m: { lats: 1, upback: 0.5, biceps: 0.5 }, alts: ['G39', 'G41'] },
  G41: { fa: 'بارفیکس با دست‌های برعکس', en: 'Chin-up', eq: ['PULLUP'], pat: 'v_pull', lvl: 1, minAge: 10, regions: ['shoulder', 'elbow'], load: 'bwplus', inc: 2.5, m: { lats: 1, biceps: 1, upback: 0.5 }, alts: ['G39', 'G40'] },
  G42: { fa: 'جلوبازو با دمبل', en: 'Dumbbell biceps curl', eq: ['DB'], pat: 'biceps', lvl: 0, minAge: 10, iso: true, regions: ['elbow'], load: 'db2', inc: 1, tpr: 2.5, m: { biceps: 1 }, alts: ['G44', 'G43'] },
  G43: { fa: 'جلوبازو با هالتر EZ', en: 'EZ-bar curl', eq: ['BB'], pat: 'biceps', lvl: 0, minAge: 12, iso: true, regions: ['elbow', 'wrist'], load: 'bb', inc: 2.5, tpr: 2.5, m: { biceps: 1 }, alts: ['G42', 'G44'] },
  G44: { fa: 'جلوبازو چکشی با دمبل', en: 'Hammer curl', eq: ['DB'], pat: 'biceps', lvl: 0, minAge: 10, iso: true, regions: ['elbow'], load: 'db2', inc: 1, tpr: 2.5, m: { biceps: 1 }, alts: ['G42', 'G43'] },
  G45: { fa: 'پشت‌بازو با سیم‌کش', en: 'Cable triceps pushdown', eq: ['CABLE'], pat: 'triceps', lvl: 0, minAge: 10, iso: true, regions: ['elbow'], load: 'cable', inc: 2.5, tpr: 2.5, m: { triceps: 1 }, alts: ['G46', 'G47'] },
  G46: { fa: 'پشت‌بازو بالای سر با دمبل', en: 'Overhead dumbbell triceps extension', eq: ['DB'], pat: 'triceps', lvl: 0, minAge: 10, iso: true, regions: ['elbow', 'shoulder'], load: 'db1', inc: 1, tpr: 2.5, m: { triceps: 1 }, alts: ['G45', 'G47'] },
  G47: { fa: 'پشت‌بازو در وضعیت خوابیده با هالتر', en: 'Skull crusher', eq: ['BB', 'BENCH'], pat: 'triceps', lvl: 1, minAge: 14, lying: true, iso: true, regions: ['elbow'], load: 'bb', inc: 2.5, tpr: 2.5, m: { triceps: 1 }, alts: ['G45', 'G46'] },
  G48: { fa: 'پلانک ساعدی', en: 'Front plank', pat: 'core_ae', lvl: 0, minAge: 10, regions: ['lowback', 'elbow'], load: 'bw', inc: 0, unit: 'sec', m: { core: 1 }, alts: ['G51'] },
  G49: { fa: 'پرس ضدچرخش با سیم‌کش', en: 'Cable Pallof press', eq: ['CABLE'], pat: 'core_ar', lvl: 0, minAge: 10, per_side: true, load: 'cable', inc: 2.5, m: { core: 1 }, alts: ['G51', 'G48'] },
  G50: { fa: 'بالا آوردن زانو در وضعیت آویزان', en: 'Hanging knee raise', eq: ['PULLUP'], pat: 'core_flex', lvl: 1, minAge: 12, regions: ['shoulder'], load: 'bw', inc: 0, tpr: 2.5, m: { core: 1 }, alts: ['G51', 'G48'] },
  G51: { fa: 'حرکت دست و پای مخالف در وضعیت طاق‌باز', en: 'Dead bug', pat: 'core_ae', lvl: 0, minAge: 10, lying: true, per_side: true, load: 'bw', inc: 0, m: { core: 1 }, alts: ['G48'] },
  G52: { fa: 'چرخش مورب تنه با سیم‌کش', en: 'Cable woodchop', eq: ['CABLE'], pat: 'core_rot', lvl: 1, minAge: 12, per_side: true, regions: ['lowback'], load: 'cable', inc: 2.5, tpr: 2.5, m: { core: 1 }, alts: ['G49', 'G56'] },
  G53: { fa: 'راه‌رفتن کشاورز با دمبل', en: 'Farmer’s carry', eq: ['DB'], pat: 'carry', lvl: 0, minAge: 12, regions: ['neck'], load: 'db2', inc: 2, unit: 'sec', m: { core: 0.5, upback: 0.5 }, alts: ['G48'] },
  G54: { fa: 'پرتاب توپ طبی از جلوی سینه به دیوار', en: 'Medicine-ball chest pass', eq: ['MB'], pat: 'power_up', lvl: 0, minAge: 10, power: true, regions: ['wrist', 'shoulder'], load: 'mb', inc: 1, tpr: 2, m: { chest: 0.5, triceps: 0.5 }, alts: ['G25'] },
  G55: { fa: 'پرش روی جعبه', en: 'Box jump', eq: ['BOX'], pat: 'power_lo', lvl: 1, minAge: 12, impact: true, power: true, regions: ['knee', 'ankle'], load: 'bw', inc: 0, tpr: 4, m: { quads: 0.5, glutes: 0.5 }, alts: ['G57', 'G17'] },
  G56: { fa: 'پرتاب چرخشی توپ طبی به دیوار', en: 'Rotational medicine-ball throw', eq: ['MB'], pat: 'power_rot', lvl: 1, minAge: 12, per_side: true, power: true, regions: ['lowback'], load: 'mb', inc: 1, tpr: 2.5, m: { core: 0.5 }, alts: ['G52', 'G57'] },
  G57: { fa: 'کوبیدن توپ طبی', en: 'Medicine-ball slam', eq: ['MB'], pat: 'power_full', lvl: 0, minAge: 10, power: true, regions: ['lowback'], load: 'mb', inc: 1, tpr: 2.5, m: { core: 0.5, lats: 0.5 }, alts: ['G54', 'G17'] },
  G58: { fa: 'تعادل تک‌پا در کنار تکیه‌گاه', en: 'Single-leg balance (supported)', pat: 'balance', lvl: 0, minAge: 10, per_side: true, regions: ['ankle'], load: 'bw', inc: 0, unit: 'sec' },
  G60: { fa: 'دوچرخه ثابت', en: 'Stationary bike', eq: ['CARDIO'], pat: 'cardio', lvl: 0, minAge: 10, load: 'none', unit: 'min', alts: ['G61', 'G62', 'G64'] },
  G61: { fa: 'پاروزنی', en: 'Rowing ergometer', eq: ['CARDIO'], pat: 'cardio', lvl: 0, minAge: 12, regions: ['lowback'], load: 'none', unit: 'min', alts: ['G60', 'G62', 'G64'] },
  G62: { fa: 'تردمیل (راه‌رفتن در سربالایی یا دویدن)', en: 'Treadmill', eq: ['CARDIO'], pat: 'cardio', lvl: 0, minAge: 10, impact: true, regions: ['knee', 'ankle'], load: 'none', unit: 'min', alts: ['G60', 'G61', 'G64'] },
  G63: { fa: 'الپتیکال', en: 'Elliptical', eq: ['CARDIO'], pat: 'cardio', lvl: 0, minAge: 10, load: 'none', unit: 'min', alts: ['G60', 'G62'] },
  G64: { fa: 'راه‌رفتن تند یا طناب‌زدن', en: 'Brisk walk / skipping', pat: 'cardio', lvl: 0, minAge: 10, regions: ['ankle'], load: 'none', unit: 'min', alts: ['G60'] },
  G70: { fa: 'چرخش بازو و شانه', en: 'Arm circles', pat: 'warm', lvl: 0, minAge: 10, regions: ['shoulder'], load: 'none', unit: 'sec' },
  G71: { fa: 'اسکوات با وزن بدن', en: 'Body-weight squat', pat: 'warm', lvl: 0, minAge: 10, regions: ['knee', 'hip'], load: 'none' },
  G72: { fa: 'لولای لگن بدون وزنه', en: 'Hip hinge drill', pat: 'warm', lvl: 0, minAge: 10, regions: ['lowback', 'hip'], load: 'none' },
  G73: { fa: 'کشش پشت ران و باسن', en: 'Hamstring stretch', pat: 'stretch', lvl: 0, minAge: 10, per_side: true, load: 'none', unit: 'sec' },
  G74: { fa: 'کشش سینه و جلوی شانه با تکیه بر دیوار', en: 'Chest stretch', pat: 'stretch', lvl: 0, minAge: 10, per_side: true, regions: ['shoulder'], load: 'none', unit: 'sec' },
  G75: { fa: 'کشش جلوی ران و لگن (لانژ با زانو روی زمین)', en: 'Hip-flexor stretch', pat: 'stretch', lvl: 0, minAge: 10, per_side: true, regions: ['knee'], load: 'none', unit: 'sec' },
}

const DEFAULTS = { eq: [], regions: [], unit: 'reps', tpr: 3, m: {}, alts: [] } as const

export const EX = Object.fromEntries(
  Object.entries(ROWS).map(([id, row]) => [id, { ...DEFAULTS, ...row, id, cue: CUES[id as ExerciseId] }]),
) as Record<ExerciseId, Exercise>

/** All ids in the order of the library. */
export const EXERCISES = Object.keys(EX) as ExerciseId[]

/** Stored records may name exercises that the library doesn't know. */
export const isExercise = (id: unknown): id is ExerciseId => Object.hasOwn(EX, String(id))
