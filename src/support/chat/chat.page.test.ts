import { expect, test } from 'vitest'
import { KEYS } from '../../frame/stored-keys.ts'
import { accessibilityFaults } from '../../testing/accessibility.ts'
import { openApp, stored } from '../../testing/app.ts'
import { PHONE } from '../../testing/device.ts'
import { ZELU_KB } from '../assistant/knowledge.ts'

const MESSAGE = '/api/support/message'

test('a question goes from the assistant to a person, and the answer is announced', async () => {
  const { page, server } = await openApp()
  const openChat = async () => {
    await page.getByRole('button', { name: 'تنظیمات و پشتیبانی' }).tap()
    await page.getByRole('button', { name: 'گفت‌وگو با پشتیبانی' }).tap()
  }
  const box = page.getByRole('textbox', { name: 'پیام' })
  const say = async (text: string) => {
    await box.fill(text)
    await box.press('Enter')
  }
  const last = page.locator('.zls-bubble').last()

  await openChat()
  expect(await page.locator('.zls-suggest button').count()).toBe(4)
  await say('؟!')
  expect(await last.getByRole('button').count(), 'three questions to choose from').toBe(3)
  await last.getByRole('button').first().tap()
  expect(await last.innerText()).toContain('۰ بخش از ۵ بخش')
  expect(await accessibilityFaults(page)).toEqual([])
  await last.getByRole('button', { name: 'رفتن به استعدادیابی' }).tap()
  await page.locator('.u2-plate').waitFor()
  expect(await page.locator('.zlx-page').count()).toBe(0)

  await openChat()
  expect(await page.locator('.zls-suggest button').count()).toBe(0)
  // Twice, as many people tap: the way back to the assistant appears in the same place.
  const toPerson = page.getByRole('button', { name: 'نیاز به صحبت با کارشناس' })
  await toPerson.dblclick({ position: { x: 60, y: 20 } })
  await server.rule({ method: 'POST', path: MESSAGE, status: 429, delay: 300, times: 1 })
  await say('a1@b.ir')
  await box.fill('و بعد')
  await page.getByText('تعداد پیام‌ها بیش از حد مجاز است').waitFor()
  expect(await box.inputValue(), 'comes back before what was typed since').toBe('a1@b.ir و بعد')
  await box.press('Enter')
  await page.getByText('پیام شما دریافت شد').waitFor()
  const [, sent] = await server.requests(MESSAGE)
  expect(sent!.body).toMatchObject({
    text: 'a1@b.ir و بعد',
    context: { lang: 'fa', screen: 'ty-hub', platform: 'browser', done: '-', app_version: '1.0.0' },
    transcript: [{ sender: 'bot' }, { body: '؟!' }, { sender: 'bot' }, { sender: 'user' }, { sender: 'bot' }],
  })

  // An answer that comes while the chat is closed shows on the settings button, until it has been read.
  await page.evaluate(() => window.ops.ZeluPage.closeAll())
  await server.ask('POST', '/_local/staff', { phone: PHONE, body: 'پاسخ' })
  await page.evaluate(() => window.ops.ZeluSupport!.check())
  const dot = page.locator('.u2-set-dot')
  expect(await dot.isVisible()).toBe(true)
  await page.getByRole('button', { name: 'تنظیمات و پشتیبانی' }).tap()
  const support = page.getByRole('button', { name: 'گفت‌وگو با پشتیبانی' })
  expect(await support.innerText()).toMatch(/پاسخ تازه دارید\s+۱/)
  await support.tap()
  await page.locator('.zls-bubble.staff').waitFor()
  await expect.poll(() => dot.isVisible()).toBe(false)
})

test('an answer says what the knowledge base holds, and nothing more', async () => {
  const { q, a } = ZELU_KB.topics.find(({ id }) => id === 'sports')!
  const { page } = await openApp()
  await page.evaluate(() => window.ops.ZeluSupport!.open())
  await page.getByRole('button', { name: q.fa }).tap()
  expect(await page.getByText(a.fa).innerText()).toBe(a.fa)
})

test('a message that failed waits in one box, whatever was closed meanwhile', async () => {
  const left = { s: 'user', t: 'در راه', ts: new Date().toISOString(), pending: 1, after: 0 }
  const { page, context, server } = await openApp({
    records: { [KEYS.support]: { phone: PHONE, msgs: [left], lastId: 0, mode: 'human', unread: 0 } },
  })
  // What the phone ended in the middle of sending arrives without anybody opening the chat.
  await expect.poll(() => server.requests(MESSAGE)).toHaveLength(1)
  const open = async (tab = page) => {
    await tab.evaluate(() => window.ops.sectionsReady)
    await tab.evaluate(() => window.ops.ZeluSupport!.open())
    return tab.getByRole('textbox', { name: 'پیام' })
  }
  await server.rule({ method: 'POST', path: MESSAGE, status: 500, delay: 300, times: 1 })
  const box = await open()
  await box.fill('الف')
  await box.press('Enter')
  await page.evaluate(() => window.ops.ZeluPage.closeAll())
  await expect.poll(async () => (await stored(page, KEYS.support)).draft).toBe('الف')
  await open()
  expect(await box.inputValue()).toBe('الف')

  await page.reload()
  await open()
  expect(await box.inputValue()).toBe('الف')
  const other = await context.newPage()
  await other.goto(server.url)
  const otherBox = await open(other)
  await server.rule({ method: 'POST', path: MESSAGE, status: 500, times: 1 })
  await box.press('Enter')
  await expect.poll(() => box.inputValue()).toBe('الف')
  await expect.poll(() => other.getByText('پیام فرستاده نشد').count()).toBe(2)
  expect(await otherBox.inputValue(), 'or both would send it').toBe('')
})
