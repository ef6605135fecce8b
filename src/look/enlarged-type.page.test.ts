/*
 * Walks the app through a list of screens with sample records, a narrow window and type at 100 to
 * 200%, and expects no text to be cut off on them. The screens of one row are shown one after the
 * other in the same page, and the talent hub is checked for accessibility at the end.
 */
import { expect, test } from 'vitest'
import type { Ops } from '../frame/ops.ts'
import { SECTIONS } from '../frame/sections.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { accessibilityFaults, cutOffTexts } from '../testing/accessibility.ts'
import { openApp } from '../testing/app.ts'
import { bodyRecord, OMID, psychRecord, SARA, sampleRecords } from '../testing/records.ts'

declare const ops: Ops

/**
 * These functions run inside the page, where `ops` is a global, so they can't use imports or
 * variables of this module. Their order matters: `body photo` goes one step on from where
 * `parents' heights` left off.
 */
const SCREENS = {
  home: () => ops.goHome(),
  'talent hub': () => ops.u2GoTalentHub(),
  'development hub': () => ops.enterTalentHub(),
  profile: () => ops.goProfileTab(),
  'profile form': () => ops.editProfileFromTab(),
  'sport history': () => ops.openTrial(),
  report: () => ops.enterReport(),
  'body result': () => ops.enterTalent(),
  "parents' heights": () => {
    ops.startTalent()
    ops.state.taIndex = ops.taSteps().indexOf('parents')
    ops.taEnterStep()
    ops.render()
  },
  'body photo': () => ops.taNext(),
  centre() {
    ops.goHome()
    ops.ZeluCenter!.open()
  },
  'interest result': () => ops.enterDornavik(),
  'interest welcome': () => ops.restart(),
  'interest question': () => ops.startQuiz(),
  'interest pair': () => {
    ops.state.index = 12
    ops.render()
  },
  'field test': () => {
    Object.assign(ops.state, { screen: 'ft-test', ftIdx: 0 })
    ops.render()
  },
}

test.each([
  ['100%', 'fa', 360],
  ['130%', 'fa', 360],
  ['200%', 'fa', 360],
  ['100%', 'en', 320],
  ['130%', 'en', 360],
])('with type at %s nothing is cut off (%s, %i px wide)', async (size, language, width) => {
  const { page } = await openApp({
    records: {
      ...sampleRecords(OMID, SECTIONS),
      // The longest states
      [KEYS.body]: bodyRecord(SARA),
      [KEYS.psych]: psychRecord(OMID, { careless: true }),
      [KEYS.language]: language,
    },
    viewport: { width, height: 640 },
  })
  await page.evaluate(value => {
    document.documentElement.style.fontSize = value
  }, size)
  // Findings are gathered by screen, so that one failure names every screen with cut-off text and
  // not just the first.
  const cutOff: Record<string, string[]> = {}
  for (const [name, show] of Object.entries(SCREENS)) {
    await page.evaluate(() => ops.ZeluPage.closeAll())
    await page.evaluate(show)
    const texts = await cutOffTexts(page)
    if (texts.length) cutOff[name] = texts
  }
  expect(cutOff).toEqual({})
  await page.evaluate(() => ops.u2GoTalentHub())
  expect(await accessibilityFaults(page)).toEqual([])
})
