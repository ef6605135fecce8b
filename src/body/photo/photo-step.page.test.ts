import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../../frame/ops.ts'
import type { State } from '../../frame/state.ts'
import { DATABASES, KEYS } from '../../frame/stored-keys.ts'
import { accessibilityFaults } from '../../testing/accessibility.ts'
import { stored } from '../../testing/app.ts'
import { tapTwice } from '../../testing/double-tap.ts'
import { bodyRecord, SARA } from '../../testing/records.ts'
import type { BodyAssessment } from '../body-record.ts'
import { tPose } from '../engine/t-pose.fixture.ts'
import { pictureOf } from './examples/people.ts'
import { button, openPhotoStep, showPhotoStep } from './photo-step.fixture.ts'

declare const ops: Ops & { state: State }

const PHOTO = { name: 'photo.jpg', mimeType: 'image/jpeg', buffer: readFileSync(pictureOf('child')) }

const choose = (page: Page, file = PHOTO) => page.locator('#taGal').setInputFiles(file)
const message = (page: Page) => page.locator('#taMsg').textContent()
const body = async (page: Page) => (await stored(page, KEYS.body)) as BodyAssessment

/** What the models find from now on; a text makes them fail. */
const plant = (page: Page, found: object | string) =>
  page.evaluate(planted => {
    ops.TalentVision.warm = async () => true
    ops.TalentVision.analyze = async () => {
      if (typeof planted === 'string') throw new Error(planted)
      return planted as never
    }
  }, found)

const analyse = async (page: Page) => {
  await choose(page)
  await expect.poll(() => message(page)).toContain('عکس آماده است.')
  await button(page, 'ثبت اطلاعات').tap()
  await page.locator('.ta-scan').waitFor()
  await page.locator('.ta-scan').waitFor({ state: 'detached' })
}

/** Whether a finger reaches every way to another photo, without moving the page first. */
const canRetake = (page: Page) =>
  page.locator('#taPhotoBtns button').evaluateAll(buttons =>
    buttons.every(button => {
      const { x, y, width, height } = button.getBoundingClientRect()
      return [y + 2, y + height - 2].every(row => document.elementFromPoint(x + width / 2, row) === button)
    }),
  )

/** The photos that the device keeps. */
const photosOnDevice = (page: Page) =>
  page.evaluate(
    name =>
      new Promise<number>(done => {
        indexedDB.open(name).onsuccess = event => {
          const base = (event.target as IDBOpenDBRequest).result
          const count = base.objectStoreNames.length
            ? base.transaction('photos').objectStore('photos').count()
            : null
          if (!count) return done(0)
          count.onsuccess = () => {
            base.close()
            done(count.result)
          }
        }
      }),
    DATABASES.bodyPhotos,
  )

test('a photo with a fault says how to do better; a good one leads on to the result', async () => {
  const { page, server, errors } = await openPhotoStep({ viewport: { width: 360, height: 640 } })
  const next = button(page, 'ثبت اطلاعات')
  expect(await next.isDisabled()).toBe(true)
  expect(await accessibilityFaults(page)).toEqual([])

  const dim = Object.fromEntries(['L_HIP', 'R_KNEE', 'L_ANK'].map(joint => [joint, { v: 0.3 }]))
  const everything = tPose({ ...dim, L_WR: { v: 0.1 } }, { top: 3, bottom: 999, crotchY: null })
  const cases: [string, object | string, RegExp][] = [
    ['nothing is right', everything, /بالای سر به لبه عکس.*فاصله پاها مناسب نبوده/s],
    ['too dark', tPose(dim), /به‌وضوح دیده نمی‌شوند.*نور کافی/s],
    ['feet cut off', tPose({}, { bottom: 999 }), /کف پاها به لبه عکس چسبیده/],
    ['somebody else at the side', tPose({ L_WR: { v: 0.1 } }), /دست‌ها افقی نبوده است/],
    ['two people', { ...tPose(), sil: null }, /فقط یک نفر در عکس حضور داشته باشد/],
    ['a model that fails', 'timeout', /تحلیل انجام نشد \(timeout\)/],
  ]
  for (const [name, found, advice] of cases) {
    await plant(page, found)
    await analyse(page)
    expect(await message(page), name).toMatch(advice)
    expect(await message(page)).toMatch(/^تلاش دوباره/)
    expect(await next.isEnabled(), 'one may go on with it').toBe(true)
    expect(await canRetake(page), `${name}: another photo is at hand`).toBe(true)
  }
  expect(await accessibilityFaults(page)).toEqual([])
  expect((await body(page)).photo).toMatchObject({ persisted: true, analysis: null })

  await plant(page, { ok: false, reason: 'no_person', W: 10, H: 10 })
  const before = (await body(page)).photo
  await analyse(page)
  expect(await message(page)).toContain('بدنی در عکس شناسایی نشد.')
  expect(await canRetake(page)).toBe(true)
  expect(await next.isDisabled()).toBe(true)
  expect((await body(page)).photo, 'the photo before stays').toEqual(before)

  await plant(page, tPose())
  await analyse(page)
  await page.getByRole('heading', { name: 'نتیجه پیکرسنجی' }).waitFor()
  const { photo, completedAt } = await body(page)
  expect(photo).toMatchObject({ w: 960, h: 1120, persisted: true, analysis: { W: 1000 } })
  expect(completedAt).not.toBeNull()

  // With both consents research gets the measures, and the photo that belongs to them.
  await expect.poll(() => server.requests('/api/datacenter/photo')).toHaveLength(1)
  const [event] = await server.requests('/api/datacenter')
  const [sent] = await server.requests('/api/datacenter/photo')
  const { event_id, data } = event!.body as { event_id: string; data: { photo_id: string; components: [] } }
  expect(data.components).toHaveLength(17)
  expect(sent!.headers).toMatchObject({ 'x-photo-id': data.photo_id, 'x-assessment-id': event_id })
  expect(errors).toEqual([])
})

test('only pictures are taken, upright and of bounded size', async () => {
  const { page } = await openPhotoStep()
  const warning = 'بازکردن این عکس ممکن نشد. عکس دیگری انتخاب کنید.'
  for (const file of [
    { ...PHOTO, buffer: Buffer.from('no picture') },
    { ...PHOTO, mimeType: 'text/plain' },
  ]) {
    await choose(page, file)
    await expect.poll(() => message(page)).toContain(warning)
    expect(await button(page, 'ثبت اطلاعات').isDisabled()).toBe(true)
  }
  // Files above the limit are turned away before anybody tries to open them.
  await page.evaluate(() => {
    const file = new File([new Uint8Array(30 * 1024 * 1024 + 1)], 'large.jpg', { type: 'image/jpeg' })
    void ops.taOnPhoto({ files: [file], value: '' } as never)
  })
  await expect.poll(() => message(page)).toContain('حجم عکس بیش از حد مجاز است.')

  // 20 megapixels, made on the spot.
  const size = await page.evaluate(async () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 3888, height: 5184 })
    canvas.getContext('2d')!.fillRect(0, 0, 1000, 1000)
    const jpeg = await new Promise<Blob>(done => canvas.toBlob(blob => done(blob!), 'image/jpeg', 0.5))
    const file = new File([jpeg], 'large.jpg', { type: 'image/jpeg' })
    await ops.taOnPhoto({ files: [file], value: '' } as never)
    const { width, height } = ops.state.taPending!
    return [width, height]
  })
  expect(size).toEqual([1440, 1920])

  // An older photo makes up for a file that is none.
  await plant(page, tPose({ L_HIP: { v: 0.1 } }))
  await button(page, 'ثبت اطلاعات').tap()
  await page.locator('.ta-scan').waitFor({ state: 'detached' })
  await choose(page, { ...PHOTO, buffer: Buffer.from('no picture') })
  await expect.poll(() => message(page)).toContain(warning)
  expect(await button(page, 'ثبت اطلاعات').isEnabled()).toBe(true)
})

test('a photo that is taken back leaves nothing behind, whatever was going on', async () => {
  const { page, errors } = await openPhotoStep()
  await plant(page, tPose({ L_HIP: { v: 0.1 } }))

  // The models hang; phone Back takes the photo back.
  await page.evaluate(() => {
    ops.TalentVision.analyze = () => new Promise(() => {})
  })
  await choose(page)
  await button(page, 'ثبت اطلاعات').tap()
  await page.locator('.ta-scan').waitFor()
  await page.evaluate(() => history.back())
  await page.locator('.ta-scan').waitFor({ state: 'detached' })
  expect(await page.locator('#taPhotoBox').textContent()).toContain('هنوز عکسی نگرفتی')
  expect(await button(page, 'انتخاب از گالری').isEnabled()).toBe(true)

  // It comes to rest on the device just after it was taken back.
  await plant(page, tPose({ L_HIP: { v: 0.1 } }))
  await page.evaluate(() => {
    const put = ops.taPhotoPut
    ops.taPhotoPut = async (jpeg, generation) => {
      const kept = await put(jpeg, generation)
      await ops.taRemovePhoto()
      return kept
    }
  })
  await analyse(page)
  await expect.poll(() => photosOnDevice(page)).toBe(0)
  expect((await body(page)).photo).toBeNull()

  // Taken back when everything was done.
  await page.reload()
  await showPhotoStep(page)
  await plant(page, tPose({ L_HIP: { v: 0.1 } }))
  await analyse(page)
  expect(await photosOnDevice(page)).toBe(1)

  // The button then stands for the older photo, which the second tap of a double tap must not reach.
  await choose(page)
  await expect.poll(() => message(page)).toContain('عکس آماده است.')
  await tapTwice(button(page, 'حذف عکس'))
  await expect.poll(() => message(page)).toContain('این عکس مناسب نیست')
  expect(await photosOnDevice(page)).toBe(1)
  // Nobody has read the button sooner.
  await page.waitForTimeout(400)
  await button(page, 'حذف عکس').tap()
  await expect.poll(() => photosOnDevice(page)).toBe(0)
  expect((await body(page)).photo).toBeNull()
  expect(errors).toEqual([])
})

test('without its models the section keeps the photo and goes on', async () => {
  const { page } = await openPhotoStep()
  await page.route('**/assets/mediapipe/**', route => route.fulfill({ status: 404 }))
  await analyse(page)
  expect(await message(page)).toContain('عکس ذخیره شد ولی محاسبه‌ای نداریم.')
  expect((await body(page)).photo).toMatchObject({ analysis: null })

  // The line may be back, so the button tries once more.
  await page.waitForTimeout(400)
  await button(page, 'ثبت اطلاعات').tap()
  await page.locator('.ta-scan').waitFor()
  await page.locator('.ta-scan').waitFor({ state: 'detached' })
  expect(await message(page)).toContain('عکس ذخیره شد ولی محاسبه‌ای نداریم.')
  await page.waitForTimeout(400)
  await button(page, 'ثبت اطلاعات').tap()
  await page.getByText('عکس ذخیره شده، اما تحلیل خودکار انجام نشده است.').waitFor()
})

test('whoever leaves while the models warm up gets their memory back', async () => {
  const { page } = await openPhotoStep()
  // Models that load at once, and look at a picture for ever.
  const body = `onmessage = ({ data }) => { 'load' in data ? postMessage({ result: null }) : self.looks = true }`
  await page.route(/landmark-worker\.js/, route => route.fulfill({ contentType: 'text/javascript', body }))
  const warm = page.evaluate(() => ops.TalentVision.warm())
  await expect.poll(() => page.workers()[0]?.evaluate('self.looks')).toBe(true)
  await button(page, 'بعداً عکس می‌گیرم').tap()
  expect(await warm).toBe(false)
  await expect.poll(() => page.workers().length).toBe(0)
})

test('a record from another device does not borrow the photo of this one', async () => {
  const { page } = await openPhotoStep({ records: { [KEYS.body]: bodyRecord(SARA) } })
  await page.evaluate(() => ops.taPhotoPut(new Blob(['somebody else'], { type: 'image/jpeg' })))
  await page.evaluate(() => ops.taLoadPhotoUrl())
  expect(await page.evaluate(() => ops.state.taPhotoUrl)).toBeNull()
})
