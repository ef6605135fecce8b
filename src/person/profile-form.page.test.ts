import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { SECTIONS } from '../frame/sections.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { openApp, stored } from '../testing/app.ts'
import { profileRecord, SARA, sampleRecords } from '../testing/records.ts'
import type { PersonalIntake } from '../training/frame/record/personal-answers.ts'

const SAVED = profileRecord(SARA)
const { heightCm: _, heightKnown: __, ...UNMEASURED } = { ...SAVED, height: 133 }

async function openForm(profile: object): Promise<Page> {
  const { page } = await openApp({ records: { [KEYS.profile]: profile } })
  await page.evaluate(() => ops.sectionsReady.then(() => ops.editProfileFromTab()))
  return page
}
declare const ops: Ops & { tpD(): PersonalIntake }

const save = (page: Page) => page.getByRole('button', { name: 'ذخیره تغییرات' }).tap()
const height = (page: Page) => page.getByLabel('قد (سانتی‌متر)')

test('only a height that somebody entered counts as measured', async () => {
  const page = await openForm(UNMEASURED)
  const usual = await height(page).inputValue()
  expect(usual, 'the usual height for age and sex').toMatch(/^۱[۴-۶][۰-۹]$/)
  await height(page).fill('0')
  await height(page).blur()
  expect(await height(page).inputValue()).toBe('۱۳۳')
  await save(page)
  expect(await stored(page, KEYS.profile)).not.toHaveProperty('heightCm')

  await page.evaluate(() => ops.editProfileFromTab())
  expect(await height(page).inputValue()).toBe(usual)
  await height(page).fill('abc')
  await height(page).blur()
  expect(await height(page).inputValue()).toBe(usual)
  await height(page).fill('۳۰۰')
  await height(page).blur()
  expect(await height(page).inputValue()).toBe('۲۲۰')
  await page.getByRole('button', { name: 'کم کردن قد' }).tap()
  await save(page)
  expect(await stored(page, KEYS.profile)).toMatchObject({ heightCm: 219, heightKnown: true })
})

test('another child does not take over the height and weight of the first', async () => {
  const page = await openForm(SAVED)
  const measured = await height(page).inputValue()
  await page.getByLabel('نام', { exact: true }).fill('نگار')
  await page.getByRole('button', { name: 'تغییر', exact: true }).tap()
  await page.getByLabel('سال تولد').selectOption('1398')
  expect(await height(page).inputValue()).not.toBe(measured)
  await page.getByLabel('سال تولد').selectOption('1394')
  expect(await height(page).inputValue(), 'back to the first child').toBe(measured)
  await page.getByLabel('سال تولد').selectOption('1398')
  await save(page)
  const second = await stored(page, KEYS.profile)
  expect(second).toMatchObject({ birth: { jy: 1398 }, heightKnown: false })
  expect([second.weightKg, second.heightCm]).toEqual([undefined, undefined])

  await page.evaluate(() => ops.profUpdate({ weightKg: 21 }))
  await page.evaluate(() => ops.editProfileFromTab())
  await page.getByRole('button', { name: 'پسر' }).tap()
  await height(page).fill('۱۱۸')
  await save(page)
  const third = await stored(page, KEYS.profile)
  expect(third).toMatchObject({ gender: 'boy', heightKnown: true, heightCm: 118 })
  expect(third).not.toHaveProperty('weightKg')
})

test('edits go when the form is left, and stay when the store refuses them', async () => {
  const page = await openForm(SAVED)
  const before = await stored(page, KEYS.profile)
  const name = page.getByLabel('نام', { exact: true })
  const edit = async () => {
    await name.fill('امید')
    await page.getByRole('button', { name: 'پسر' }).tap()
  }
  await edit()
  await page.getByRole('button', { name: 'استعدادپروری' }).tap()
  await page.evaluate(() => {
    ops.profUpdate({})
    ops.editProfileFromTab()
  })
  expect(await stored(page, KEYS.profile)).toEqual(before)
  expect(await name.inputValue()).toBe('سارا')

  await edit()
  await page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new Error('full')
    }
  })
  await save(page)
  await page.getByRole('alert').waitFor()
  expect(await name.inputValue()).toBe('امید')
  expect(await stored(page, KEYS.profile)).toEqual(before)
})

test('the intake of a programme takes the person from the profile and gives changes back', async () => {
  const records = { [KEYS.profile]: { ...SAVED, heightCm: 150.4, height: 150 } }
  const { page } = await openApp({ records })
  const intake = await page.evaluate(() => {
    const own = ops.progApplyProfile<PersonalIntake>({})
    ops.tpD = () => own
    Object.assign(ops, { tpBirth: (part: 'jy', value: unknown) => ops.progBirth(own, part, value) })
    ops.renderHome = () => ops.progAgeFieldHTML(own, 'tpBirth')
    ops.render()
    return own
  })
  expect(intake).toMatchObject({ sex: 'girl', heightCm: 150, weightKg: 37, birthDraft: { jy: 1394 } })
  const heights = await page.evaluate(() =>
    [151, 152].map(heightCm => {
      ops.progSaveProfile({ ...ops.tpD(), heightCm })
      return ops.profHeight()
    }),
  )
  expect(heights, 'a rounded value does not replace the exact one').toEqual([150.4, 152])

  await page.getByRole('button', { name: 'تغییر' }).tap()
  const confirm = page.getByRole('button', { name: 'تأیید تاریخ' })
  await page.getByLabel('سال تولد').selectOption('')
  expect(await confirm.isDisabled()).toBe(true)
  // A whole date takes one round, and nothing of it is stored before it stands.
  await page.getByLabel('سال تولد').selectOption('1390')
  await page.getByLabel('ماه تولد').selectOption('12')
  await page.getByLabel('روز تولد').selectOption('30')
  expect(await page.locator('.zl-bmsg').textContent()).toMatch('فقط')
  await page.getByLabel('روز تولد').selectOption('29')
  expect(await stored(page, KEYS.profile)).toMatchObject({ birth: SARA.birth, weightKg: 37 })
  await confirm.tap()
  await page.getByRole('button', { name: 'تغییر' }).waitFor()
  const another = await page.evaluate(() => ops.tpD())
  expect(another, 'somebody else, not measured yet').toMatchObject({ heightCm: null, weightKg: null })
  const second = await stored(page, KEYS.profile)
  expect(second).toMatchObject({ birth: { jy: 1390, jm: 12, jd: 29 }, heightKnown: false })
  expect(second).not.toHaveProperty('weightKg')

  const father = { age: 45, sex: 'boy' as const, heightCm: 180, weightKg: 92 }
  const next = await page.evaluate(answers => ops.progApplyProfile(answers), father)
  expect(next, 'the answers of the father').toMatchObject({ sex: 'girl', heightCm: null, weightKg: null })
})

test('after a day was put right the results still count, and after a year every test is asked for again', async () => {
  const { page } = await openApp({ records: sampleRecords(SARA, SECTIONS) })
  const note = page.getByText('این نتایج با تاریخ تولد متفاوتی ثبت شده است')
  const asked = (jy: number, jd: number) =>
    page.evaluate(
      birth => {
        ops.profUpdate({ birth: ops.TarnovelDC.checkBirth(birth).birth })
        ops.u2GoTalentHub()
        return ops.TarnovelDC.nextAssessment('fit')
      },
      { jy, jm: 1, jd },
    )
  expect([await asked(1394, 2), await note.count()]).toEqual([null, 0])
  expect([await asked(1393, 2), await note.count()]).toEqual(['interest', 1])
})
