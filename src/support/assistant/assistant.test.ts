import { expect, test } from 'vitest'
import { ZeluSupportBot as assistant } from './assistant.ts'
import { ZELU_KB } from './knowledge.ts'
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
