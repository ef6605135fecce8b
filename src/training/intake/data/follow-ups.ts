/** Questions about single problems in plain words. Some are asked the other way round than the engine keeps them. */
// biome-ignore format: one question a line
export const FOLLOW_UPS: Record<string, { fa: string; yes?: false }> = {
  kyRigid: { fa: 'آیا قوز پشت هنگام خوابیدن به پشت روی زمین یا ایستادن پشت به دیوار برطرف می‌شود؟', yes: false },
  gvAsym: { fa: 'آیا زانوی پرانتزی در یک سمت شدیدتر یا رو به افزایش است، یا قد کودک از همسالان کوتاه‌تر است؟' },
  gxAsym: { fa: 'آیا زانوی ضربدری در یک سمت شدیدتر یا رو به افزایش است، یا فاصله قوزک‌ها بیش از ۸ سانتی‌متر است؟' },
  ffRigid: { fa: 'آیا هنگام ایستادن روی پنجه پا، قوس کف پا ظاهر نمی‌شود یا فقط یکی از پاها صاف است؟' },
  ffPain: { fa: 'آیا کف پا یا مچ پا هنگام راه‌رفتن یا ورزش دردناک می‌شود؟' },
  scAdams: { fa: 'آیا هنگام خم‌شدن به جلو، یک سمت پشت یا دنده‌ها برجسته‌تر دیده می‌شود؟' },
  scDx: { fa: 'آیا متخصص پس از معاینه، اسکولیوز ساختاری را رد کرده یا اجازه تمرین عمومی داده است؟' },
}
