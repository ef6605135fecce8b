/*
 * Ties the text stored with a button to the function it starts. The entries that go through ops
 * look their operation up only when they run, so it may be installed after this module has loaded.
 */
import { ops } from '../../frame/ops.ts'
import type { ShortcutName } from '../assistant/data/shortcuts.ts'
import { ZeluPage } from '../page-stack.ts'
import { ZeluSettings } from '../settings-page.ts'

/** What the buttons below answers do. A stored text is only looked up here, never run. */
const SHORTCUTS: Readonly<Record<ShortcutName, () => void>> = {
  'u2GoTalentHub()': () => ops.u2GoTalentHub(),
  'enterReport()': () => ops.enterReport(),
  'enterTalentHub()': () => ops.enterTalentHub(),
  'goProfileTab()': () => ops.goProfileTab(),
  'enterDornavik()': () => ops.enterDornavik(),
  'enterTalent()': () => ops.enterTalent(),
  'enterCognitive()': () => ops.enterCognitive(),
  'enterPsych()': () => ops.enterPsych(),
  'enterFitness()': () => ops.enterFitness(),
  'privacyCenter()': () => ops.privacyCenter(),
  'openTrial()': () => ops.openTrial(),
  'ZeluI18n.pick()': () => window.ZeluI18n.pick?.(),
  'ZeluSettings.open()': ZeluSettings.open,
  'ZeluInstall.open()': () => (ops.ZeluInstall ?? ZeluSettings).open(),
}

const AFTER_PAGES_MS = 60

/**
 * An unknown name still closes the pages and starts nothing. Object.hasOwn keeps inherited names
 * such as 'toString' from counting as shortcuts.
 */
export function followShortcut(name: string): void {
  ZeluPage.closeAll()
  if (Object.hasOwn(SHORTCUTS, name)) setTimeout(SHORTCUTS[name as ShortcutName], AFTER_PAGES_MS)
}
