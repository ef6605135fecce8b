// The look of the main page: navigation, home and hubs, frame of the inner pages. In load order.
import { startIntroClips, ZeluIntro } from '../core/intro.ts'
import { watchForMascots } from '../core/mascot.ts'
import '../core/pictures.ts'
import '../core/brand-lockup.ts'
import '../core/section-entry.ts'
import '../core/inner-page.ts'
import '../core/bottom-bar.ts'
import '../core/home/turning-slides.ts'
import '../core/home/home-media.ts'
import '../core/home/home.ts'
import '../core/home/talent-hub.ts'
import '../core/home/development-hub.ts'
import '../core/home/square-size.ts'
import '../core/home/records-page.ts'
import '../core/modal.ts'
import '../core/phone-back.ts'
import { ops } from '../core/ops.ts'
import { U2P_TEXT } from '../core/page-texts.ts'
import { U2_IMG } from '../core/pictures.ts'
import { U2_TEXT } from '../core/shell-texts.ts'

Object.assign(window, { U2_TEXT, U2_IMG, U2P_TEXT, ZeluIntro })
startIntroClips(() => ops.render())
watchForMascots()
