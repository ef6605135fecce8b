/**
 * What people ask a lot, although the app has nothing to say about it. A question that names one of these gets no ready
 * answer and no topics to choose from, unless it is a complaint or asks for a person. Rare matters need no entry: their
 * words are strange to every topic, and that is enough.
 */
// biome-ignore format: table
export const OTHER_MATTERS: readonly string[] = [
  // Money and shopping
  'قیمت', 'هزینه', 'شهریه', 'پول', 'پولی', 'پولیه', 'رایگان', 'رایگانه', 'مجانی', 'مجانیه', 'تخفیف', 'فاکتور', 'پرداخت', 'جایزه', 'بیمه', 'وام',
  'حقوق', 'استخدام', 'همکاری', 'بخرم', 'بخریم', 'سایز', 'لباس ورزشی', 'لباس تمرین', 'کفش ورزشی', 'کفش دویدن',
  // Food and growing
  'غذا', 'غذایی', 'ناهار', 'شام', 'صبحانه', 'رژیم', 'پروتئین', 'کالری', 'بخورم', 'بخوریم', 'چی بخوره', 'بپزم', 'قدم بلند', 'قدش بلند بشه', 'وزن کم کنم', 'وزن کم کنه',
  // Clubs and coaches
  'سراغ', 'مربی خوب', 'مربی خصوصی', 'باشگاه خوب', 'بهترین باشگاه', 'باشگاه نزدیک', 'استخر',
  // School, home and the rest of the world
  'ریاضی', 'کنکور', 'دانشگاه', 'یاد بگیرم', 'یاد بگیره', 'دعوا', 'ازدواج', 'ماشین', 'حافظه گوشی', 'وای فای خونه', 'هوا', 'اخبار', 'سریال',
  'فیلم خوب', 'آهنگ', 'شعر', 'جوک', 'بلیط', 'جام جهانی', 'لیگ',
]

/**
 * What is asked often, but has no answer that holds for everybody: moving an account to another number, and how a plan
 * goes on after days that were missed. These go to a person at once. The words of a phrase may have others between them.
 */
// biome-ignore format: table
export const FOR_A_PERSON: readonly string[] = [
  'شماره عوض', 'شماره جدید', 'شماره جای', 'خط عوض', 'خط جدید', 'خط قبلی', 'خط سوخته', 'سیمکارت', 'سیم کارت',
  'تمرین نکردم', 'تمرین نکرده', 'تمرین نکنم', 'تمرین ندادم', 'تمرین نرسیدم', 'تمرین نرفتم', 'تمرین عقب', 'تمرین ول',
  'تمرین یادم رفت', 'یادم رفت تمرین', 'نتونستم تمرین', 'نرسیدم تمرین', 'جا انداختم', 'جلسه نرفتم', 'جلسه نرسیدم',
  'جلسه عقب', 'جلسه پرید', 'جلسه دست دادم', 'تمرین دست دادم',
  'change number', 'new number', 'missed training', 'missed workout', 'missed session', 'تغيير رقم', 'رقم جديد', 'فاتني',
]
