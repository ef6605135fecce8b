/*
 * Describes the nine field tests as plain data and finds one by its id. Each entry says how a
 * record is asked for and entered, which signs it may have, which ability it speaks for and which
 * direction counts as better. validate in record.ts looks an entry up and reads its sign rules,
 * rated-components.ts goes through the list to find the tests with a reference, and norm-lookup.ts
 * refuses tables whose id is not listed here. Norms are read on the scale that toNorm gives, so
 * sit-and-reach and the 20 m shuttle run are converted from the recorded value first.
 */
import { round } from '../../lib/number.ts'
import { lapsToStages } from '../engine/shuttle-run.ts'
import type { ComponentId } from './components.ts'

/**
 * An entry of the catalogue. The optional fields are left out where they don't apply, so a missing
 * `signed` means that validate refuses negative records.
 */
export interface FitnessTest {
  /**
   * The key that joins a test to its limits, its norm tables and its stored records. Renaming one
   * here alone leaves its records refused as an unknown test. FT02 is also named directly in
   * norm-lookup.ts, for its offset.
   */
  id: string
  /** Name of the clip: the id and a short English name. */
  video: string
  /**
   * The Persian title of the test.
   */
  fa: string
  /**
   * Several tests may share a component: push-ups and pull-ups both stand for `upper`, which then
   * counts once towards the number of rated components.
   */
  comp: ComponentId
  /**
   * The Persian name of the unit of the recorded value, not of the norm's scale. For FT09 it is
   * one 20 m length, there or back, while its norms are read in stages.
   */
  unit: string
  /** −1 when a lower value (a time) is better. */
  dir: 1 | -1
  /**
   * Not what validate goes by: its whole-number check has its own list in record.ts. The jump is
   * `int` here and still accepts 175.5, so a change of this field alone doesn't change which
   * records pass.
   */
  kind: 'decimal' | 'int'
  /** What one tap on plus or minus changes. */
  step: number
  /**
   * The aid that goes with the test. Tests that are only measured or counted, such as the jump and
   * the pull-up, have none.
   */
  tool?: 'stopwatch' | 'timer' | 'cadence' | 'beep'
  /**
   * Seconds for the `timer` tool. FT06 sets 30, and its title, its question and its instructions
   * repeat that number in words, so they have to change together.
   */
  timerSec?: number
  /** May be negative. */
  signed?: true
  /** Must be above 0. */
  pos?: true
  /** From the recorded value to the scale of the test's norms. */
  toNorm?: (value: number) => number
  /**
   * The question for the value. It has to name the unit and the sign: the one of FT02 asks for a
   * negative number when the fingers don't reach the toes.
   */
  ask: string
  /**
   * The instructions. Where a test is repeated they say which try to record, and this agrees with
   * `dir`: the higher value for 1, the lower time for −1.
   */
  how: string
}

/** The norms of the sit-and-reach count from 15 cm before the toe line; people count from the line itself. */
export const SIT_AND_REACH_OFFSET = 15

// Without the rounding −8.7 would become 6.300000000000001 and miss the centile that it stands on.
const toSitAndReachScale = (cm: number): number => round(cm + SIT_AND_REACH_OFFSET, 6)

/** The nine field tests, in the order of the test screens. */
// biome-ignore format: one long text a line
export const TESTS: readonly FitnessTest[] = [
  {
    id: 'FT01',
    video: 'FT01_stork-balance',
    fa: 'آزمون لک‌لک (تعادل ایستا)',
    comp: 'balance',
    unit: 'ثانیه',
    dir: 1,
    kind: 'decimal',
    step: 1,
    tool: 'stopwatch',
    ask: 'مدت حفظ تعادل روی پنجه یک پا (ثانیه)',
    how: 'روی یک پا بایستید، کف پای دیگر را به زانو بچسبانید و دست‌ها را به کمر بزنید. پاشنه را بلند کنید و روی پنجه بمانید؛ زمان از اینجا شروع می‌شود. وقتی پاشنه به زمین خورد یا دست از کمر یا پا از زانو جدا شد، زمان را نگه دارید. سه بار انجام دهید و بیشترین زمان را ثبت کنید.',
  },
  {
    id: 'FT02',
    video: 'FT02_sit-and-reach',
    fa: 'خم‌شدن به جلو در وضعیت نشسته',
    comp: 'flexibility',
    unit: 'سانتی‌متر',
    dir: 1,
    kind: 'decimal',
    step: 1,
    signed: true,
    toNorm: toSitAndReachScale,
    ask: 'فاصله نوک انگشتان دست از نوک پنجه پا (سانتی‌متر؛ در صورت نرسیدن، عدد منفی وارد کنید)',
    how: 'روی زمین بنشینید، پاها را صاف دراز کنید و کف آن‌ها را به یک جعبه محکم یا پله بچسبانید. خط‌کش را روی آن بگذارید، طوری که صفر آن بالای نوک پنجه‌ها باشد. دست‌ها را روی هم بگذارید، آرام به جلو خم شوید و ۲ ثانیه بمانید. دو بار انجام دهید و عدد بهتر را ثبت کنید.',
  },
  {
    id: 'FT03',
    video: 'FT03_standing-broad-jump',
    fa: 'پرش طول جفت (ایستاده)',
    comp: 'power',
    unit: 'سانتی‌متر',
    dir: 1,
    kind: 'int',
    step: 1,
    ask: 'بهترین پرش (سانتی‌متر)',
    how: 'پشت خط بایستید، دست‌ها را تاب دهید و با هر دو پا تا جایی که می‌توانید به جلو بپرید. روی هر دو پا فرود بیایید. از خط تا پشت پاشنه‌ای را که به خط نزدیک‌تر است اندازه بگیرید. دو بار بپرید و پرش بلندتر را ثبت کنید.',
  },
  {
    id: 'FT04',
    video: 'FT04_push-up-90',
    fa: 'شنای سوئدی (آرنج ۹۰ درجه)',
    comp: 'upper',
    unit: 'تکرار',
    dir: 1,
    kind: 'int',
    step: 1,
    tool: 'cadence',
    ask: 'تعداد شنای کامل با ریتم صوتی',
    how: 'دست‌ها را کمی بازتر از عرض شانه روی زمین بگذارید و بدن را صاف نگه دارید. پایین بروید تا آرنج‌ها ۹۰ درجه خم شود و دوباره بالا بیایید. با ریتم صوتی، هر ۳ ثانیه یک شنا بروید. وقتی دیگر نتوانستید بدن را صاف نگه دارید یا از ریتم عقب افتادید، آزمون تمام است.',
  },
  {
    id: 'FT05',
    video: 'FT05_pull-up',
    fa: 'بارفیکس',
    comp: 'upper',
    unit: 'تکرار',
    dir: 1,
    kind: 'int',
    step: 1,
    ask: 'تعداد بارفیکس کامل',
    how: 'دست‌ها را به عرض شانه باز کنید و میله را طوری بگیرید که پشت دست‌ها رو به صورتتان باشد. با دست‌های صاف آویزان شوید، بالا بروید تا چانه از میله بگذرد و کاملاً پایین بیایید. تاب نخورید و لگد نزنید. اگر حتی یک بار هم نتوانستید، عدد ۰ را ثبت کنید.',
  },
  {
    id: 'FT06',
    video: 'FT06_sit-ups-30s',
    fa: 'درازونشست ۳۰ ثانیه',
    comp: 'trunk',
    unit: 'تکرار',
    dir: 1,
    kind: 'int',
    step: 1,
    tool: 'timer',
    timerSec: 30,
    ask: 'تعداد درازونشست کامل در ۳۰ ثانیه',
    how: 'به پشت دراز بکشید، زانوها را ۹۰ درجه خم کنید و دست‌ها را پشت سر بگذارید. از یک نفر بخواهید پاهایتان را نگه دارد. بالا بیایید تا آرنج‌ها به زانوها برسد و برگردید تا شانه‌ها به زمین برسد. در ۳۰ ثانیه فقط حرکت‌های کامل را بشمارید.',
  },
  {
    id: 'FT07',
    video: 'FT07_shuttle-run-10x5',
    fa: 'دوی رفت‌وبرگشت ۱۰×۵ متر',
    comp: 'agility',
    unit: 'ثانیه',
    dir: -1,
    kind: 'decimal',
    step: 0.1,
    tool: 'stopwatch',
    pos: true,
    ask: 'زمان کل ۱۰ مسیر ۵ متری (۵ رفت‌وبرگشت؛ ۵۰ متر) به ثانیه',
    how: 'دو خط با فاصله ۵ متر بکشید. با تمام سرعت پنج بار از یک خط به خط دیگر بدوید و برگردید. هر بار هر دو پا باید از خط رد شود. از یک نفر بخواهید زمان بگیرد. دو بار انجام دهید و زمان کمتر را ثبت کنید.',
  },
  {
    id: 'FT08',
    video: 'FT08_sprint-30m',
    fa: 'دوی سرعت ۳۰ متر',
    comp: 'speed',
    unit: 'ثانیه',
    dir: -1,
    kind: 'decimal',
    step: 0.1,
    tool: 'stopwatch',
    pos: true,
    ask: 'زمان دوی ۳۰ متر (ثانیه)',
    how: 'پشت خط شروع بایستید و ۳۰ متر را با تمام سرعت بدوید. یک نفر کنار خط پایان بایستد، با اولین حرکت شما زمان‌سنج را راه بیندازد و وقتی سینه شما از خط گذشت، آن را نگه دارد. ۳ دقیقه استراحت کنید و دوباره بدوید. زمان کمتر را ثبت کنید.',
  },
  {
    id: 'FT09',
    video: 'FT09_shuttle-run-20m',
    fa: 'دوی رفت‌وبرگشت ۲۰ متر (آزمون بیپ)',
    comp: 'endurance',
    unit: 'رفت یا برگشت',
    dir: 1,
    kind: 'int',
    step: 1,
    tool: 'beep',
    toNorm: lapsToStages,
    ask: 'تعداد مسیرهای کامل ۲۰ متری (رفت یا برگشت)',
    how: 'دو خط با فاصله ۲۰ متر بکشید. پیش از هر علامت صوتی خود را به خط روبه‌رو برسانید؛ سرعت هر دقیقه کمی بیشتر می‌شود. وقتی دو بار پشت سر هم دیر رسیدید، آزمون تمام است؛ تعداد مسیرهای کامل را ثبت کنید. این آزمون سنگین است؛ آن را آخر از همه و پس از گرم‌کردن انجام دهید.',
  },
]

/**
 * Built once when the module loads. With a repeated id the later entry would win. A Map has no
 * inherited keys, so an id from a file such as "constructor" finds nothing.
 */
const byId = new Map(TESTS.map(test => [test.id, test]))

/**
 * Gives null for an unknown id; validate turns that into a fault, and setNorms skips the table.
 */
export const testById = (id: string): FitnessTest | null => byId.get(id) ?? null
