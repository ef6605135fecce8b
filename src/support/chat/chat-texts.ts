import type { HelpLanguage, InLanguages } from '../assistant/knowledge.ts'

/** What the chat itself says, in the language of the display. */
const TEXTS = {
  hello: {
    fa: 'سلام. من دستیار خودکار زلو هستم، نه کارشناس انسانی. پرسش خود را درباره برنامه بنویسید تا نزدیک‌ترین پاسخ را پیدا کنم.',
    en: "Hello. I am ZELU's automatic assistant, not a human agent. Write your question about the app and I will find the closest answer.",
    ar: 'مرحبًا. أنا المساعد الآلي لزلو ولست موظفًا بشريًا. اكتب سؤالك عن التطبيق وسأجد أقرب إجابة.',
  },
  clarify: {
    fa: 'مطمئن نیستم منظورتان کدام است. یکی را انتخاب کنید:',
    en: 'I am not sure which one you mean. Please choose:',
    ar: 'لست متأكدًا أيها تقصد. اختر واحدًا:',
  },
  fallback: {
    fa: 'برای این پرسش پاسخ آماده‌ای پیدا نکردم. می‌توانید آن را با واژه‌های دیگری بنویسید، یکی از پرسش‌های زیر را انتخاب کنید یا با دکمه پایین به کارشناس پیام دهید.',
    en: 'I could not find a ready answer for this. You can rephrase it, pick one of the questions below, or message an agent with the button at the bottom.',
    ar: 'لم أجد إجابة جاهزة لهذا السؤال. يمكنك إعادة صياغته، أو اختيار أحد الأسئلة أدناه، أو مراسلة الموظف بالزر في الأسفل.',
  },
  askHuman: {
    fa: 'پیام خود را برای کارشناس بنویسید و ارسال کنید. گفت‌وگوی شما با دستیار هم همراه آن فرستاده می‌شود.',
    en: 'Write your message for the agent and send it. Your conversation with the assistant is sent along with it.',
    ar: 'اكتب رسالتك للموظف وأرسلها. تُرسل محادثتك مع المساعد معها.',
  },
  backBot: {
    fa: 'به دستیار خودکار برگشتید. پرسش خود را بنویسید.',
    en: 'You are back with the automatic assistant. Write your question.',
    ar: 'عدت إلى المساعد الآلي. اكتب سؤالك.',
  },
  offline: {
    fa: 'برای ارسال پیام به کارشناس باید به اینترنت وصل باشید. دستیار خودکار بدون اینترنت هم پاسخ می‌دهد.',
    en: 'You need an internet connection to message an agent. The automatic assistant also answers offline.',
    ar: 'تحتاج إلى اتصال بالإنترنت لمراسلة الموظف. المساعد الآلي يجيب بدون إنترنت أيضًا.',
  },
  failed: {
    fa: 'پیام فرستاده نشد. اتصال اینترنت را بررسی و دوباره تلاش کنید.',
    en: 'The message was not sent. Check your connection and try again.',
    ar: 'لم تُرسل الرسالة. تحقق من الاتصال وحاول مجددًا.',
  },
  tooMany: {
    fa: 'تعداد پیام‌ها بیش از حد مجاز است؛ کمی بعد دوباره تلاش کنید.',
    en: 'Too many messages; please try again a little later.',
    ar: 'عدد الرسائل تجاوز الحد؛ حاول بعد قليل.',
  },
  signin: {
    fa: 'برای پیام به کارشناس باید وارد حساب کاربری شده باشید.',
    en: 'You need to be signed in to message an agent.',
    ar: 'يجب تسجيل الدخول لمراسلة الموظف.',
  },
  // In Persian the server's own text is shown.
  ack: {
    fa: '',
    en: 'Your message has been received and will be reviewed by our team as soon as possible.',
    ar: 'تم استلام رسالتك وسيراجعها فريقنا في أقرب وقت ممكن.',
  },
} satisfies Record<string, InLanguages>

export type ChatText = keyof typeof TEXTS

const language = (): HelpLanguage => window.ZeluI18n.lang

export const chatText = (key: ChatText): string => TEXTS[key][language()]
