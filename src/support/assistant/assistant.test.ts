import { expect, test } from 'vitest'
import { ZeluSupportBot as assistant } from './assistant.ts'
import { ZELU_KB } from './knowledge.ts'
import { FOR_PEOPLE, FOREIGN, MEASURED } from './measured-questions.fixture.ts'
import { ASKED, UNANSWERED } from './questions.fixture.ts'
import { oneEditApart } from './words.ts'

/** What a message leads to: a topic or courtesy by its id, otherwise the kind of the reply. */
function leadsTo(message: string): string {
  const reply = assistant.reply(message)
  return 'id' in reply ? reply.id : reply.type
}

test('nine of ten questions as people type them get the right answer, at once', () => {
  // Computing time: other work on the machine must not count.
  const start = process.cpuUsage()
  const wrong = ASKED.filter(([question, topic]) => leadsTo(question) !== topic)
  const each = process.cpuUsage(start).user / 1000 / ASKED.length
  expect(wrong.length, JSON.stringify(wrong)).toBeLessThanOrEqual(ASKED.length / 10)
  expect(each).toBeLessThan(20)
  expect(UNANSWERED.map(leadsTo)).toEqual(UNANSWERED.map(() => 'fallback'))
})

test('questions that nobody had in mind are answered as well, and foreign ones left alone', () => {
  const asked = Object.entries(MEASURED).flatMap(([topic, questions]) =>
    questions.map(question => ({ topic, reply: assistant.reply(question) })),
  )
  const right = asked.filter(({ topic, reply }) => 'id' in reply && reply.id === topic)
  const offered = asked.filter(
    ({ topic, reply }) => reply.type === 'clarify' && reply.options.some(({ id }) => id === topic),
  )
  expect(right.length / asked.length).toBeGreaterThanOrEqual(0.85)
  expect((right.length + offered.length) / asked.length).toBeGreaterThanOrEqual(0.95)
  // A person, or nobody: never a ready answer to something else.
  const misled = [...FOR_PEOPLE, ...FOREIGN].filter(question => {
    const reply = assistant.reply(question)
    return reply.type === 'answer' && reply.id !== 'human'
  })
  expect(misled.length / (FOR_PEOPLE.length + FOREIGN.length)).toBeLessThan(0.05)
})

test('a word out of a longer phrase tells nothing by itself', () => {
  const cases: [message: string, expected: string][] = [
    ['نتیجه های پسرم کجاس', 'results'],
    ['ها؟', 'fallback'],
    ['این چیه', 'fallback'],
    ['اون یکی کو', 'fallback'],
    ['شمارمو عوض کردم', 'human'],
    ['گوشیمو عوض کردم با همون شماره میتونم بیام', 'logout'],
    ['دیروز تمرین نکردم', 'human'],
    ['هزینه کارنامه چقدره', 'fallback'],
    // Words out of two phrases of a topic
    ['بازی های ذهنی برای چیه', 'clarify'],
    ['برنامه باز نمیشه چیکار کنم', 'bug'],
  ]
  for (const [message, expected] of cases) expect(leadsTo(message), message).toBe(expected)
})

test('health is for a doctor, whatever else a question names', () => {
  const cases: [message: string, expected: string][] = [
    ['سرما خورده میتونه بره باشگاه؟', 'health'],
    ['سلام پسرم تب داره تمرین کنه یا نه', 'health'],
    ['آسم داره میتونه تست دویدن بده', 'health'],
    ['مچ پاش پیچ خورده کی تمرین کنه', 'health'],
    ['my son has a fever can he train', 'health'],
    ['ابني مريض هل يتدرب', 'health'],
    // The same words without any pain, sickness or asthma
    ['دست شما درد نکنه', 'thanks'],
    ['شنا به دردش میخوره؟', 'sports'],
    ['برای کمردرد حرکات اصلاحی دارید؟', 'clarify'],
    ['اسمم اشکال داره', 'profile'],
  ]
  for (const [message, expected] of cases) expect(leadsTo(message), message).toBe(expected)
})

test('a word that no topic knows keeps a question from being answered', () => {
  expect(['گزارش فردا رو بگو', 'گزارش هواشناسی فردا رو بگو'].map(leadsTo)).toEqual(['report', 'clarify'])
  expect(['شهریه باشگاه چقدره', 'از شهریه باشگاه شکایت دارم'].map(leadsTo)).toEqual(['fallback', 'complaint'])
})

test('every question of the knowledge base finds its own answer, in each language', () => {
  for (const { id, q } of ZELU_KB.topics)
    for (const question of Object.values(q)) expect(assistant.rank(question)[0]?.id, question).toBe(id)
  expect(assistant.suggestions('ar').map(({ id }) => id)).toEqual(ZELU_KB.suggest)
})

test('courtesies are answered, and do not stand in the way of a question', () => {
  const cases: [message: string, expected: string][] = [
    ['سلام', 'hello'],
    ['سلام، لطفا', 'hello'],
    ['های', 'hello'],
    ['ساعت های یادآوری', 'notif'],
    ['مرسی ممنونم', 'thanks'],
    ['چطوری', 'howareyou'],
    ['چطوری شنا یاد بگیرم', 'fallback'],
    ['؟! 🙂', 'empty'],
    ['constructor', 'fallback'],
  ]
  for (const [message, expected] of cases) expect(leadsTo(message), message).toBe(expected)
  expect(assistant.reply('سلام کارنامه جامع چیست؟')).toMatchObject({
    id: 'report',
    greet: true,
    greetText: 'سلام',
  })
  expect(assistant.reply('ممنون کارنامه جامع چیست؟', 'en')).toMatchObject({
    greet: false,
    greetText: '',
    go: { fn: 'enterReport()', label: 'Go to the report' },
  })
})

test('words are compared in one spelling', () => {
  expect(assistant.tokens('آزمون ازمون تست Tests exam')).toEqual(['ازمون'])
  expect(assistant.tokens('نتیجه‌ها النتيجة class')).toEqual(['نتیجه', 'class'])
  const pairs: [string, string, boolean][] = [
    ['کارنامه', 'کارنامه', true],
    ['کارنامه', 'کارنامم', true],
    ['کارنامه', 'کارنامهی', true],
    ['کارنامه', 'ارنامه', true],
    ['کارنامه', 'کارنماه', false],
    ['abcd', 'abxyd', false],
  ]
  for (const [a, b, near] of pairs)
    expect([oneEditApart(a, b), oneEditApart(b, a)], `${a} ${b}`).toEqual([near, near])
})
