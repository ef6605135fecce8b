import { CUES } from './cues.ts'

/** What takes weight or bends. Somebody who can't do that now gets no exercise of the kind. */
export type BodyKind = 'hands' | 'flexion' | 'lightFlexion' | 'supine' | 'prone' | 'floor'
export type Difficulty = 1 | 2 | 3 | 4 | 5
export type Focus = 'front' | 'side' | 'back' | 'cardio' | 'mob'

interface ExerciseRow {
  fa: string
  /** File of its clip. */
  video: string
  /** What its dose counts. */
  unit: 'sec' | 'reps' | 'min'
  /** Seconds of one repetition, and how long each is held after that. */
  tempo?: number
  hold?: number
  /** The dose is done on each side. */
  ps?: boolean
  diff: Difficulty
  focus: Focus
  /** Slow or still enough for a mental task beside it. */
  b?: boolean
  body?: readonly BodyKind[]
  impact?: 'low' | 'high'
  /** The same with less impact. */
  alt?: string
  /** Its figure animation. */
  mo?: string
}

// biome-ignore format: one exercise a line
const ROWS = {
  AW1: { fa: 'راه‌رفتن درجا با حرکت دست‌ها', video: 'march.mp4', unit: 'sec', diff: 1, focus: 'mob', b: true, mo: 'W1' },
  AW2: { fa: 'چرخش بازوها', video: 'arm_circles.mp4', unit: 'sec', diff: 1, focus: 'mob', b: true },
  AW3: { fa: 'چرخش لگن', video: 'hip_circles.mp4', unit: 'sec', diff: 1, focus: 'mob', b: true },
  AW4: { fa: 'گربه‌ـ‌شتر', video: 'cat_camel.mp4', unit: 'reps', tempo: 4, diff: 1, focus: 'mob', body: ['hands', 'floor'] },
  AW5: { fa: 'راه‌رفتن با دست تا وضعیت پلانک', video: 'inchworm.mp4', unit: 'reps', tempo: 6, diff: 2, focus: 'mob', body: ['hands', 'floor'] },
  AW6: { fa: 'نوسان پا', video: 'leg_swing.mp4', unit: 'reps', tempo: 1.5, ps: true, diff: 1, focus: 'mob', b: true },
  AC1: { fa: 'وضعیت کودک', video: 'childs_pose.mp4', unit: 'sec', diff: 1, focus: 'mob', body: ['floor'] },
  AC2: { fa: 'کشش عضلات خم‌کننده ران (در وضعیت زانو)', video: 'hip_flexor_kneel.mp4', unit: 'sec', ps: true, diff: 1, focus: 'mob', body: ['floor'] },
  AC3: { fa: 'کشش چرخشی در وضعیت خوابیده', video: 'a_supine_twist.mp4', unit: 'sec', ps: true, diff: 1, focus: 'mob', body: ['supine'], mo: 'CD3' },
  AC4: { fa: 'بالا آوردن سینه در وضعیت دمر با تکیه بر دست‌ها', video: 'c_prone_ext.mp4', unit: 'reps', tempo: 4, diff: 1, focus: 'mob', body: ['prone'] },
  A19: { fa: 'فرو بردن شکم همراه با تنفس (خوابیده)', video: 'a_vacuum.mp4', unit: 'reps', tempo: 8, diff: 1, focus: 'front', b: true, body: ['supine'], mo: 'M12' },
  A05: { fa: 'لمس زمین با پنجه پا از وضعیت میز', video: 'a_toe_tap.mp4', unit: 'reps', tempo: 3, ps: true, diff: 1, focus: 'front', b: true, body: ['supine'], mo: 'M12' },
  A01: { fa: 'پلانک ساعدی روی زانو', video: 'plank_knee.mp4', unit: 'sec', diff: 1, focus: 'front', b: true, body: ['prone'], mo: 'M10' },
  A03: { fa: 'درازونشست نیمه به روش مک‌گیل', video: 'c_mcgill_curl.mp4', unit: 'reps', tempo: 3, hold: 8, diff: 1, focus: 'front', body: ['lightFlexion', 'supine'], mo: 'M09' },
  A06: { fa: 'حرکت دست و پای مخالف در وضعیت طاق‌باز', video: 'dead_bug.mp4', unit: 'reps', tempo: 4, ps: true, diff: 2, focus: 'front', b: true, body: ['supine'], mo: 'M12' },
  A02: { fa: 'پلانک ساعدی', video: 'plank.mp4', unit: 'sec', diff: 2, focus: 'front', b: true, body: ['prone'], mo: 'M10' },
  A04: { fa: 'کرانچ', video: 'crunch_curl.mp4', unit: 'reps', tempo: 3, diff: 2, focus: 'front', body: ['flexion', 'supine'], mo: 'M09' },
  A17: { fa: 'نگه‌داشتن در وضعیت خرسی', video: 'bear_hold.mp4', unit: 'sec', diff: 2, focus: 'front', b: true, body: ['hands', 'floor'], mo: 'M07' },
  A07: { fa: 'کرانچ معکوس', video: 'a_reverse_crunch.mp4', unit: 'reps', tempo: 3, diff: 3, focus: 'front', body: ['flexion', 'supine'], mo: 'M12' },
  A09: { fa: 'نگه‌داشتن وضعیت قایقی', video: 'hollow_hold.mp4', unit: 'sec', diff: 3, focus: 'front', b: true, body: ['lightFlexion', 'supine'], mo: 'M48' },
  A08: { fa: 'حرکت قیچی پا (بالا و پایین)', video: 'a_flutter_kick.mp4', unit: 'sec', diff: 3, focus: 'front', body: ['lightFlexion', 'supine'], mo: 'M48' },
  A11: { fa: 'رساندن دست به پنجه (پاها عمود)', video: 'a_toe_reach.mp4', unit: 'reps', tempo: 3, diff: 3, focus: 'front', body: ['flexion', 'supine'], mo: 'M09' },
  A18: { fa: 'زانو به سینه در وضعیت نشسته', video: 'a_seated_knee_tuck.mp4', unit: 'reps', tempo: 3, diff: 3, focus: 'front', body: ['flexion', 'floor'], mo: 'M48' },
  A14: { fa: 'پلانک با لمس شانه', video: 'plank_shoulder_tap.mp4', unit: 'reps', tempo: 2, ps: true, diff: 3, focus: 'front', b: true, body: ['hands', 'prone', 'floor'], mo: 'M29' },
  A10: { fa: 'نوسان در وضعیت قایقی', video: 'a_hollow_rock.mp4', unit: 'sec', diff: 4, focus: 'front', body: ['flexion', 'supine'], mo: 'M48' },
  A16: { fa: 'پلانک با بردن دست به جلو', video: 'a_plank_reach.mp4', unit: 'reps', tempo: 3, ps: true, diff: 4, focus: 'front', b: true, body: ['hands', 'prone', 'floor'], mo: 'M29' },
  A12: { fa: 'بالا آوردن پاها در وضعیت خوابیده', video: 'a_lying_leg_raise.mp4', unit: 'reps', tempo: 4, diff: 4, focus: 'front', body: ['flexion', 'supine'], mo: 'M48' },
  A15: { fa: 'پلانک بالاـ‌پایین', video: 'plank_up_down.mp4', unit: 'reps', tempo: 4, diff: 4, focus: 'front', body: ['hands', 'prone', 'floor'], mo: 'M47' },
  A13: { fa: 'درازونشست V شکل', video: 'a_v_up.mp4', unit: 'reps', tempo: 3, diff: 5, focus: 'front', body: ['flexion', 'supine'], mo: 'M48' },
  S00: { fa: 'پلانک پهلو به کمک دیوار', video: 'c_side_plank_wall.mp4', unit: 'sec', ps: true, diff: 1, focus: 'side', b: true },
  S11: { fa: 'لمس ضربدری در وضعیت ایستاده (زانو و آرنج مخالف)', video: 'cross_knee_elbow.mp4', unit: 'reps', tempo: 1.5, ps: true, diff: 1, focus: 'side', b: true, mo: 'M20' },
  S01: { fa: 'پلانک پهلو روی زانو', video: 'side_plank_knee.mp4', unit: 'sec', ps: true, diff: 2, focus: 'side', b: true, body: ['floor'], mo: 'M13' },
  S05: { fa: 'لمس پاشنه‌ها در وضعیت خوابیده', video: 'a_heel_touch.mp4', unit: 'reps', tempo: 1.5, ps: true, diff: 2, focus: 'side', b: true, body: ['lightFlexion', 'supine'], mo: 'M33' },
  S02: { fa: 'پلانک پهلو کامل', video: 'side_plank.mp4', unit: 'sec', ps: true, diff: 3, focus: 'side', b: true, body: ['floor'], mo: 'M30' },
  S06: { fa: 'کرانچ دوچرخه آهسته', video: 'bicycle_crunch.mp4', unit: 'reps', tempo: 2, ps: true, diff: 3, focus: 'side', body: ['flexion', 'supine'], mo: 'M33' },
  S03: { fa: 'پلانک پهلو با پایین و بالا بردن لگن', video: 'a_side_plank_dip.mp4', unit: 'reps', tempo: 3, ps: true, diff: 3, focus: 'side', body: ['floor'], mo: 'M30' },
  S07: { fa: 'چرخش روسی بدون وزنه (پاها روی زمین)', video: 'a_russian_twist.mp4', unit: 'reps', tempo: 1.5, ps: true, diff: 3, focus: 'side', body: ['flexion', 'floor'], mo: 'M33' },
  S08: { fa: 'پلانک با چرخش لگن', video: 'a_plank_hip_dip.mp4', unit: 'reps', tempo: 2, ps: true, diff: 3, focus: 'side', body: ['prone', 'floor'], mo: 'M10' },
  S10: { fa: 'پلانک زانو به آرنج', video: 'a_plank_knee_elbow.mp4', unit: 'reps', tempo: 2, ps: true, diff: 4, focus: 'side', body: ['hands', 'prone', 'floor'], mo: 'M16' },
  S04: { fa: 'پلانک پهلو با چرخش (عبور دست از زیر بدن)', video: 'a_side_plank_reach.mp4', unit: 'reps', tempo: 3, ps: true, diff: 4, focus: 'side', body: ['floor'], mo: 'M30' },
  S09: { fa: 'حرکت برف‌پاک‌کن در وضعیت خوابیده (زانوها خم)', video: 'a_windshield_wiper.mp4', unit: 'reps', tempo: 3, ps: true, diff: 4, focus: 'side', body: ['supine'], mo: 'M12' },
  B01: { fa: 'حرکت دست و پای مخالف در وضعیت چهاردست‌وپا', video: 'bird_dog.mp4', unit: 'reps', tempo: 3, hold: 6, ps: true, diff: 1, focus: 'back', b: true, body: ['hands', 'floor'], mo: 'M11' },
  B04: { fa: 'پل باسن', video: 'glute_bridge.mp4', unit: 'reps', tempo: 3, diff: 1, focus: 'back', b: true, body: ['supine'], mo: 'M02' },
  B02: { fa: 'بالا آوردن دست و پا در وضعیت دمر', video: 'superman.mp4', unit: 'reps', tempo: 3, diff: 2, focus: 'back', b: true, body: ['prone'], mo: 'M08' },
  B07: { fa: 'حرکت Y–T–W در وضعیت دمر', video: 'ytw.mp4', unit: 'reps', tempo: 4, diff: 2, focus: 'back', body: ['prone'], mo: 'M53' },
  B05: { fa: 'پل باسن با جابه‌جایی پاها', video: 'a_bridge_march.mp4', unit: 'reps', tempo: 2, ps: true, diff: 2, focus: 'back', b: true, body: ['supine'], mo: 'M02' },
  B06: { fa: 'پل باسن تک‌پا', video: 'sl_bridge.mp4', unit: 'reps', tempo: 3, ps: true, diff: 3, focus: 'back', b: true, body: ['supine'], mo: 'M27' },
  B03: { fa: 'حرکت شنا در وضعیت دمر', video: 'a_swimmer.mp4', unit: 'sec', diff: 3, focus: 'back', b: true, body: ['prone'], mo: 'M08' },
  B08: { fa: 'راه‌رفتن خرسی', video: 'bear_crawl.mp4', unit: 'sec', diff: 3, focus: 'front', body: ['hands', 'floor'], mo: 'M34' },
  K02: { fa: 'راه‌رفتن سریع درجا با زانوی بلند', video: 'high_knee_march.mp4', unit: 'sec', diff: 1, focus: 'cardio', b: true, mo: 'M15L' },
  K01: { fa: 'باز و بسته کردن دست و پا بدون پرش', video: 'step_jack.mp4', unit: 'sec', diff: 1, focus: 'cardio', b: true, mo: 'M14L' },
  K04: { fa: 'گام اسکیت (بدون پرش)', video: 'skater_step.mp4', unit: 'sec', diff: 1, focus: 'cardio', b: true, mo: 'M17L' },
  K03: { fa: 'کوهنورد', video: 'mountain_climber.mp4', unit: 'sec', diff: 2, focus: 'cardio', body: ['hands', 'floor'], impact: 'low', mo: 'M16' },
  K05: { fa: 'برپی با گام به عقب', video: 'burpee_step.mp4', unit: 'reps', tempo: 5, diff: 2, focus: 'cardio', body: ['hands', 'floor'] },
  K06: { fa: 'جامپینگ‌جک', video: 'jumping_jack.mp4', unit: 'sec', diff: 2, focus: 'cardio', b: true, impact: 'high', alt: 'K01', mo: 'M14' },
  K08: { fa: 'کوهنورد ضربدری', video: 'a_cross_climber.mp4', unit: 'sec', diff: 3, focus: 'cardio', body: ['hands', 'floor'], impact: 'low', mo: 'M16' },
  K07: { fa: 'زانو بلند درجا', video: 'high_knees.mp4', unit: 'sec', diff: 3, focus: 'cardio', impact: 'high', alt: 'K02', mo: 'M15' },
  K09: { fa: 'پلانک با باز و بسته کردن پاها', video: 'a_plank_jack.mp4', unit: 'sec', diff: 4, focus: 'cardio', body: ['hands', 'floor'], impact: 'low', alt: 'K03', mo: 'M16' },
  K10: { fa: 'برپی', video: 'burpee.mp4', unit: 'reps', tempo: 4, diff: 4, focus: 'cardio', body: ['hands', 'floor'], impact: 'high', alt: 'K05' },
  K11: { fa: 'پیاده‌روی تند', video: 'brisk_walk.mp4', unit: 'min', diff: 1, focus: 'cardio', b: true },
} satisfies Record<string, ExerciseRow>

export type ExerciseId = keyof typeof ROWS

export interface CoreExercise extends ExerciseRow {
  id: ExerciseId
  /** How to do it well, in a sentence or two. */
  cue: string
}

export const EX = Object.fromEntries(
  (Object.entries(ROWS) as [ExerciseId, ExerciseRow][]).map(([id, row]) => [
    id,
    { id, ...row, cue: CUES[id] },
  ]),
) as Record<ExerciseId, CoreExercise>

export const DIFF_FA: Record<Difficulty, string> = {
  1: 'خیلی آسان',
  2: 'آسان',
  3: 'متوسط',
  4: 'سخت',
  5: 'خیلی سخت',
}

export const FOCUS_FA: Record<Focus, string> = {
  front: 'جلوی شکم',
  side: 'پهلوها',
  back: 'پشت (عضلات راست‌کننده ستون مهره) و باسن',
  cardio: 'هوازی',
  mob: 'تحرک',
}
