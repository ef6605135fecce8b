import { expect, test } from 'vitest'
import { CONFIG } from '../data/test-parameters.ts'
import { BATTERY, isTestId, protocolId, type TestId } from './protocol.ts'

// Stored runs and reviewed norms carry these texts. A changed character orphans them all.
// biome-ignore format: table
const IDS: Record<TestId, string> = {
  C01: 'C01:{"name":"زمان واکنش ساده","practice":2,"trials":15,"isiMin":800,"isiMax":2000,"timeout":1500,"lapseMs":500,"minRt":100}',
  C02: 'C02:{"name":"واکنش انتخابی با پیش‌نشانه","practice":6,"nNoCue":16,"nValid":24,"nInvalid":8,"cueLead":500,"timeout":2000,"itiMin":600,"itiMax":1000,"minRt":150}',
  C03: 'C03:{"name":"Go / No-Go","practice":4,"nGo":22,"nNoGo":8,"stimMs":500,"window":800,"itiMin":400,"itiMax":700,"maxNoGoRun":2}',
  C05: 'C05:{"name":"فلنکر (توجه انتخابی)","practice":4,"trials":24,"fixMs":400,"timeout":1800,"iti":300,"minRt":150,"maxRt":1800}',
  C08: 'C08:{"name":"حافظه کاری فضایی (کُرسی)","onMs":1000,"gapMs":1000,"startLen":3,"maxLenFwd":9,"maxLenBwd":9,"trialsPerLen":2,"backward":false}:advance-on-success',
  C09: 'C09:{"name":"ردیابی چند شیء","practice":1,"trials":7,"nDots":8,"nTargets":4,"cueMs":1200,"moveMs":3500,"startSpeed":0.3,"stepFactor":1.25,"minSpeed":0.08,"maxSpeed":2}',
  C10: 'C10:{"name":"هماهنگی چشم و انگشت","practice":5,"targets":30,"cols":4,"rows":6,"hitTolerance":1.15}',
  C11: 'C11:{"name":"جابه‌جایی تکلیف","practicePure":3,"practiceMixed":4,"pureEach":0,"mixed":20,"cueLead":300,"timeout":3000,"iti":300,"minRt":200}',
  C13: 'C13:{"name":"پیش‌بینی زمان رسیدن","practice":3,"perSpeed":4,"travelMs":{"slow":2000,"med":1400,"fast":900},"delayMin":400,"delayMax":900,"lateWindow":700}',
  C14: 'C14:{"name":"دنبال‌کردن مسیر","formsPerPart":1,"fullForms":5,"targets":26,"fieldW":800,"fieldH":600,"margin":50,"radius":25,"minDist":52,"seed":20261013,"practiceTargets":6,"colorBelowAge":8}',
  C15: 'C15:{"name":"دیوار زمان","seeds":[0,0.1,0.8,0.4,0.7,0.2,0.6],"fullScored":18,"fullSeeds":[0.3,0.1,0.8,0,0.4,0.7,0.9,0.5,0.2,0.6,0.8,0.2,0,0.5,0.6,0.3,0.7,0.9,0.4],"practice":1,"hideFrac":0.66667,"greatAcc":0.05,"maxFactor":2.5,"feedbackMs":1000}',
  C16: 'C16:{"name":"دسته‌بندی کارت‌ها (برگ)","cards":48,"fullCards":128,"runLength":10,"criterion":"cumulative","timeLimitMs":60000,"maxCategories":3,"feedbackMs":500,"peExposure":0.88}',
}

test('the protocol ids stay as they were recorded', () => {
  const now = Object.keys(CONFIG).map(id => [id, protocolId(id as TestId)])
  const recorded = Object.entries(IDS).map(([id, text]) => [
    id,
    `tarnovel-cognitive-short-touch-v3.1:${text}`,
  ])
  expect(now).toEqual(recorded)
})

test('only the twelve tests are test ids', () => {
  expect(BATTERY.every(isTestId)).toBe(true)
  for (const id of ['constructor', '__proto__', 'C04', '', null, undefined, ['C05']])
    expect(isTestId(id)).toBe(false)
})
