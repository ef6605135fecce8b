// Runs in the head of every app page, before anything is drawn: display language, brand, portrait guard.

import { watchPageScript } from '../frame/device/connection-lost.ts'
import { startPortraitGuard, ZeluUX } from '../frame/device/portrait.ts'
import { startDisplayLanguage, ZeluI18n } from '../i18n/language.ts'
import { startSplash, ZELU } from '../look/page/splash.ts'

Object.assign(window, { ZeluI18n, ZELU, ZeluUX })
startDisplayLanguage()
watchPageScript()
startSplash()
startPortraitGuard()
