import type { ComponentGroup, PhotoComponent } from '../engine/types.ts'

/** Headings of the component groups, in the order in which results list them. */
export const GROUPS: Readonly<Record<ComponentGroup, string>> = {
  lower: 'پا و تنه',
  upper: 'دست',
  width: 'پهنا و نسبت‌ها',
  combined: 'ترکیبی',
}

/**
 * What one photo in the T-pose is turned into. Shoulder and hip widths are distances between the joint centres
 * that the pose model gives, not between bony landmarks, hence "substitute index" in their names.
 */
// biome-ignore format: table
export const COMPONENTS: readonly PhotoComponent[] = [
  { id: 'leg_length', tier: 1, group: 'lower', unit: 'cm', scopes: ['lower'], name: 'طول کل پا (ارتفاع مفصل ران از کف)', chapter: 'طول‌های پا', landmarks: 'مفصل ران و کف پا', formula: 'میانگین دو سمت ارتفاع مفصل ران از کف پا' },
  { id: 'thigh', tier: 1, group: 'lower', unit: 'cm', scopes: ['lower'], name: 'طول ران', chapter: 'طول‌های پا', landmarks: 'مفصل ران و زانو', formula: 'میانگین دو سمت فاصله مفصل ران تا زانو' },
  { id: 'shank', tier: 1, group: 'lower', unit: 'cm', scopes: ['lower'], name: 'طول ساق', chapter: 'طول‌های پا', landmarks: 'زانو و مچ پا', formula: 'میانگین دو سمت فاصله زانو تا مچ پا' },
  { id: 'knee_height', tier: 1, group: 'lower', unit: 'cm', scopes: ['lower'], name: 'ارتفاع زانو از کف', chapter: 'طول‌های پا', landmarks: 'زانو و کف پا', formula: 'میانگین دو سمت ارتفاع زانو از کف پا' },
  { id: 'upper_arm', tier: 1, group: 'upper', unit: 'cm', scopes: ['upper'], name: 'طول بازو', chapter: 'طول‌های دست', landmarks: 'شانه و آرنج', formula: 'میانگین دو سمت فاصله شانه تا آرنج' },
  { id: 'forearm', tier: 1, group: 'upper', unit: 'cm', scopes: ['upper'], name: 'طول ساعد', chapter: 'طول‌های دست', landmarks: 'آرنج و مچ دست', formula: 'میانگین دو سمت فاصله آرنج تا مچ دست' },
  { id: 'arm_span', tier: 2, group: 'upper', unit: 'cm', scopes: ['upper', 'hand'], name: 'طول دست‌های باز', chapter: 'طول‌های دست', landmarks: 'نوک انگشت میانی هر دو دست', formula: 'فاصله نوک انگشت میانی دو دست' },
  { id: 'total_arm', tier: 2, group: 'upper', unit: 'cm', scopes: ['upper', 'hand'], name: 'طول کل اندام فوقانی', chapter: 'طول‌های دست', landmarks: 'شانه و نوک انگشت میانی', formula: 'میانگین دو سمت فاصله شانه تا نوک انگشت میانی' },
  { id: 'hand_length', tier: 2, group: 'upper', unit: 'cm', scopes: ['hand'], name: 'طول دست', chapter: 'طول‌های دست', landmarks: 'مچ دست و نوک انگشت میانی', formula: 'میانگین دو سمت فاصله مچ دست تا نوک انگشت میانی' },
  { id: 'crural', tier: 2, group: 'lower', unit: 'ratio', scopes: ['lower'], name: 'شاخص کرورال (ساق ÷ ران)', chapter: 'نسبت‌های بدن', landmarks: 'مفصل ران، زانو و مچ پا', formula: 'طول ساق تقسیم بر طول ران' },
  { id: 'brachial', tier: 2, group: 'upper', unit: 'ratio', scopes: ['upper'], name: 'شاخص بازویی (ساعد ÷ بازو)', chapter: 'نسبت‌های بدن', landmarks: 'شانه، آرنج و مچ دست', formula: 'طول ساعد تقسیم بر طول بازو' },
  { id: 'us_ls', tier: 2, group: 'lower', unit: 'ratio', scopes: ['crotch'], name: 'نسبت طول بالاتنه به پایین‌تنه', chapter: 'نسبت‌های بدن', landmarks: 'فاق و کف پا', formula: 'قد منهای طول پایین‌تنه، تقسیم بر طول پایین‌تنه' },
  { id: 'bi_shoulder', tier: 2, group: 'width', unit: 'cm', scopes: ['width'], name: 'پهنای شانه (شاخص جایگزین)', chapter: 'پهناها', landmarks: 'هر دو مفصل شانه', formula: 'فاصله مرکز دو مفصل شانه' },
  { id: 'bi_hip', tier: 2, group: 'width', unit: 'cm', scopes: ['width'], name: 'پهنای لگن (شاخص جایگزین)', chapter: 'پهناها', landmarks: 'هر دو مفصل ران', formula: 'فاصله مرکز دو مفصل ران' },
  { id: 'hip_shoulder', tier: 2, group: 'width', unit: 'ratio', scopes: ['width'], name: 'نسبت لگن به شانه', chapter: 'نسبت‌های بدن', landmarks: 'مفصل‌های ران و شانه', formula: 'پهنای لگن تقسیم بر پهنای شانه' },
  { id: 'intermembral', tier: 2, group: 'combined', unit: 'pct', scopes: ['upper', 'lower'], name: 'شاخص بین‌اندامی', chapter: 'نسبت‌های بدن', landmarks: 'شانه، آرنج، مچ دست، ران، زانو و مچ پا', formula: 'مجموع طول بازو و ساعد تقسیم بر مجموع طول ران و ساق، ضربدر ۱۰۰' },
  { id: 'hand_width_ratio', tier: 2, group: 'upper', unit: 'ratio', scopes: ['hand'], name: 'شاخص پهنای دست به طول دست', chapter: 'نسبت‌های بدن', landmarks: 'بند انگشت اشاره و کوچک، مچ دست و نوک انگشت میانی', formula: 'پهنای دست تقسیم بر طول دست' },
]
