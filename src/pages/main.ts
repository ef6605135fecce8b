// The main page, in load order: a later module may replace or wrap what an earlier one installed.
// Only what the first screen needs is loaded with it; the sections follow while the person looks at it.
import '../styles/base.css'
import { ZELU_AUTH } from '../account/login.ts'
import { startActions } from '../frame/actions.ts'
import { install, ops } from '../frame/ops.ts'
import { TarnovelDC } from '../research/data-center.ts'
import '../frame/common-texts.ts'
import '../person/sections/stored-sessions.ts'
import '../research/submit-results.ts'
import '../frame/draw/router.ts'
import '../frame/navigation.ts'
import '../frame/sub-pages.ts'
import '../person/page-profile.ts'
import { startPageDigits } from '../frame/draw/page-digits.ts'
import '../look/parts/language-choice.ts'
import './main-shell.ts'
import './main-guidance.ts'
import { start } from '../frame/start.ts'
import { startVideoPosters } from '../look/clips/video-poster.ts'
import { SPORTS } from '../scoring/sports.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    SPORTS: typeof SPORTS
  }
}

install({ SPORTS })
Object.assign(window, { ops, TarnovelDC, ZELU_AUTH })
startActions(document)
startPageDigits()
start(() => import('./main-sections.ts'))
startVideoPosters()
