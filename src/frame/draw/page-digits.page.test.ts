import { expect, test } from 'vitest'
import { openApp, stored } from '../../testing/app.ts'
import { putOnPage } from '../../testing/put-on-page.ts'
import { profileRecord, SARA } from '../../testing/records.ts'
import type { Ops } from '../ops.ts'
import { KEYS } from '../stored-keys.ts'

declare const ops: Ops

test('numbers turn Persian wherever they appear, but not what has to stay as it is', async () => {
  const { page, errors } = await openApp({ records: { [KEYS.profile]: profileRecord(SARA) } })
  expect(await putOnPage(page, '<p>3.5 <b>10%</b></p>')).toEqual(['۳٫۵ ۱۰٪'])
  expect(
    await putOnPage(page, '<code>A1</code><p data-latin>zelu.ir/r/12 <b>a2@b.ir</b></p><p>NaN</p>'),
  ).toEqual(['A1zelu.ir/r/12 a2@b.ir'])
  const boxes = ['', 'type="number"', 'type="range" max="9"', 'data-latin'].map(
    kind => `<input placeholder="1" value="7" ${kind}>`,
  )
  expect((await putOnPage(page, boxes.join(''))).slice(1)).toEqual(['۱|۷', '۱|7', '۱|7', '1|7'])

  await page.evaluate(() => ops.sectionsReady.then(() => ops.editProfileFromTab()))
  const height = page.getByLabel('قد (سانتی‌متر)')
  await height.fill('')
  await height.pressSequentially('159')
  await height.evaluate((box: HTMLInputElement) => box.setSelectionRange(2, 2))
  await height.press('Backspace')
  await height.pressSequentially('4')
  expect(await height.inputValue(), 'the caret stays where the person types').toBe('۱۴۹')
  const name = page.locator('#nameInput')
  await name.fill('Sara 2')
  await page.getByRole('button', { name: 'ذخیره تغییرات' }).tap()
  expect(await stored(page, KEYS.profile)).toMatchObject({ heightCm: 149, name: 'Sara 2' })
  await page.evaluate(() => ops.goHome())
  await expect.poll(() => page.locator('#app').innerText()).toContain('Sara 2')
  expect(errors).toEqual([])
})
