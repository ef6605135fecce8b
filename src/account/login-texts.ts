/** Texts of the login card. The display-language layer translates the Persian ones as it does everywhere. */
export const TEXT = {
  phoneTitle: 'ورود به زلو',
  phoneText: 'شماره تلفن همراه خود را وارد کنید تا کد تأیید برای شما پیامک شود.',
  phonePlaceholder: '09xxxxxxxxx',
  getCode: 'دریافت کد',
  sending: 'در حال ارسال…',
  badPhone: 'شماره تلفن همراه نامعتبر است. شماره را به شکل ۰۹۱۲۱۲۳۴۵۶۷ وارد کنید.',
  offline: 'اتصال اینترنت برقرار نیست.',
  noServer: 'ارتباط با سرور زلو برقرار نشد. اگر VPN روشن است آن را خاموش کنید و دوباره تلاش کنید.',
  sendFailed: 'ارسال کد انجام نشد. دوباره تلاش کنید.',
  nextCode: ['کد بعدی را ', ' دقیقه دیگر می‌توانید دریافت کنید.'],
  codeTitle: 'کد تأیید',
  codeText: ['کد ', ' رقمی ارسال‌شده به ', ' را وارد کنید.'],
  enter: 'ورود',
  checking: 'در حال بررسی…',
  incomplete: 'کد را به‌طور کامل وارد کنید.',
  wrongCode: 'کد واردشده نادرست است.',
  editNumber: 'ویرایش شماره',
  resend: 'ارسال مجدد کد',
  resendIn: 'ارسال مجدد تا ',
  preparingTitle: 'در حال آماده‌سازی حساب کاربری…',
  preparingText: 'اطلاعات ذخیره‌شده این شماره در حال بارگذاری است.',
  unsaved:
    'اتصال به سرور برقرار نشد و آخرین تغییرات این دستگاه هنوز در حساب کاربری ذخیره نشده است. در صورت خروج، این تغییرات از دست می‌رود. آیا خارج می‌شوید؟',
}

/** What must be exact in a contract is written in each language and left alone by the translation. */
export const TERMS_TEXT = {
  fa: {
    consent: ['با ', 'قوانین زلو', ' و ', 'سیاست حفظ داده‌های زلو', ' موافقم.'],
    missing: 'برای ادامه، موافقت با قوانین و سیاست حفظ داده‌ها را علامت بزنید.',
    title: 'قوانین و سیاست حفظ داده‌ها',
    go: 'ادامه',
  },
  en: {
    consent: ['I agree to the ', 'ZELU Terms', ' and the ', 'ZELU Data Policy', '.'],
    missing: 'Please tick the box to agree to the Terms and the Data Policy.',
    title: 'Terms and data policy',
    go: 'Continue',
  },
  ar: {
    consent: ['أوافق على ', 'شروط زلو', ' و', 'سياسة حفظ البيانات في زلو', '.'],
    missing: 'يرجى تحديد مربع الموافقة على الشروط وسياسة البيانات.',
    title: 'الشروط وسياسة البيانات',
    go: 'متابعة',
  },
} as const
