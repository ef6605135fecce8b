// The main page, in load order: a later module may replace or wrap what an earlier one installed.
// Only what the first screen needs is loaded with it; the sections follow while the person looks at it.
import '../styles/base.css'
import { ZELU_AUTH } from '../account/login.ts'
import { startActions } from '../core/actions.ts'
import { TarnovelDC } from '../core/data-center.ts'
import { ops } from '../core/ops.ts'
import '../core/text.ts'
import '../core/stored-sessions.ts'
import '../core/consent.ts'
import '../core/router.ts'
import '../core/navigation.ts'
import '../core/sub-pages.ts'
import '../core/participant.ts'
import './main-shell.ts'
import { start } from '../core/start.ts'
import { startVideoPosters } from '../core/video-poster.ts'

Object.assign(window, { ops, TarnovelDC, ZELU_AUTH })
startActions(document)
start(() => import('./main-sections.ts'))
startVideoPosters()
