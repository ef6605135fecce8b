/**
 * What a word-by-word translation into Arabic gets wrong: the noun behind a number takes another form after one, two,
 * three to ten, and more. Runs while the digits are still Latin.
 */

type Forms = readonly [one: string, two: string, few: string, other: string]

const NOUNS: Readonly<Record<string, Forms>> = {
  الشهر: ['شهر', 'شهران', 'أشهر', 'شهرًا'],
  السنة: ['سنة', 'سنتان', 'سنوات', 'سنة'],
  قسم: ['قسم', 'قسمان', 'أقسام', 'قسمًا'],
  النتيجة: ['نتيجة', 'نتيجتان', 'نتائج', 'نتيجة'],
}

function form(noun: string, count: string): string {
  const n = Number(count)
  const [one, two, few, other] = NOUNS[noun]!
  return n === 1 ? one : n === 2 ? two : n >= 3 && n <= 10 ? few : other
}

export const arPlural = (text: string): string =>
  text
    .replace(/(^|\D)0 النتيجة جاهزة/g, '$1لا توجد نتائج جاهزة')
    .replace(/(\d+) من (\d+) قسم مكتمل/g, (_, done, all) => `${done} من ${all} ${form('قسم', all)} مكتملة`)
    // Neither a longer word nor one that has its ending already.
    .replace(
      /(\d+) (الشهر|السنة|قسم|النتيجة)(?![\u0621-\u065f])/g,
      (_, count, noun) => `${count} ${form(noun, count)}`,
    )
    .replace(/نتيجتان جاهزة/g, 'نتيجتان جاهزتان')

export const inArabicDigits = (text: string): string =>
  text.replace(/\d/g, digit => String.fromCharCode(0x0660 + Number(digit)))

/** Decimal and percent signs that go with these digits. */
export const withArabicSigns = (text: string): string =>
  text.replace(/([٠-٩])\.(?=[٠-٩])/g, '$1٫').replace(/([٠-٩])\s?%/g, '$1٪')
