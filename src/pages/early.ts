// Runs in the head of every app page, before anything is drawn: display language, brand, portrait guard.
import { startSplash, ZELU } from '../core/brand.ts'
import { watchPageScript } from '../core/connection-lost.ts'
import { startPortraitGuard, ZeluUX } from '../core/portrait.ts'
import { ZeluI18n } from '../i18n/language.ts'

Object.assign(window, { ZeluI18n, ZELU, ZeluUX })
watchPageScript()
startSplash()
startPortraitGuard()
