import type { Page } from 'playwright-core'
import type { Ops } from '../../frame/ops.ts'
import type { State } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { type App, type AppOptions, openApp } from '../../testing/app.ts'
import { OMID, profileRecord, type SamplePerson } from '../../testing/records.ts'
import { stopClock } from '../../testing/stopped-clock.ts'
import type { ProgrammeKey } from './programme.ts'

/** What the page tests of all programmes begin with, and how they read a page. */

declare const ops: Ops & { state: State }

export const ADULT: SamplePerson = { ...OMID, birth: { jy: 1375, jm: 6, jd: 12, iso: '1996-09-02' } }

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first()
export const main = (page: Page) => page.locator('.p2-foot .btn-primary')
export const title = (page: Page) => page.getByRole('heading', { level: 1 }).textContent()
export const message = (page: Page) => page.locator('.tp-banner.good').first().textContent()

/** Reads an alert of the page and closes it. */
export async function told(page: Page): Promise<string | null> {
  const text = await page.getByRole('alertdialog').textContent()
  await page.getByRole('alertdialog').getByRole('button').tap()
  return text
}

const openFor = (person: SamplePerson, options: AppOptions = {}): Promise<App> =>
  openApp({ records: { [KEYS.profile]: profileRecord(person) }, ...options })

const finishIntake = (page: Page, key: ProgrammeKey, answers: object): Promise<void> =>
  page.evaluate(
    ([programme, given]) => {
      Object.assign(ops.state, { [`${programme}Draft`]: { ...ops[`${programme}Prefill`](), ...given } })
      ops[`${programme}FinishIntake`]()
    },
    [key, answers] as const,
  )

/** Somebody who has just answered the questions of the intake, on a day when time stands still. */
export async function afterIntake(key: ProgrammeKey, answers: object, person = ADULT): Promise<App> {
  const app = await openFor(person)
  await stopClock(app.page, '2026-12-01T09:00')
  await finishIntake(app.page, key, answers)
  return app
}

const HEALTHY = { daysPerWeek: 4, trainingAge: 'lt6m', fitnessSelf: 'mid', cog: true, health: {} }
const ANSWERS = {
  tp: { ...HEALTHY, goals: ['fitness'], injuries: [] },
  gy: { ...HEALTHY, goals: ['muscle'], access: 'full', trainMode: 'general', injuries: [] },
  cx: { ...HEALTHY, cats: ['KY'], floor: true },
  ab: { ...HEALTHY, goal: 'strength', plankSelf: 'knee', floor: true, pain: [] },
} satisfies Record<ProgrammeKey, object>

/** Somebody healthy at the beginning of the workout of a day, while time goes on as it does. */
export async function inWorkout(key: ProgrammeKey, day = 2, options: AppOptions = {}): Promise<App> {
  const app = await openFor(ADULT, options)
  const { page } = app
  await finishIntake(page, key, ANSWERS[key])
  await main(page).tap()
  await page.evaluate(
    ([programme, due]) => {
      for (let before = 1; before < due; before++) ops[`${programme}MarkDay`](before, true)
      ops[`${programme}StartPlay`](due)
    },
    [key, day] as const,
  )
  return app
}
