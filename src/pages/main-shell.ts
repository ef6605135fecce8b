// The look of the main page: navigation, home and hubs, frame of the inner pages. In load order.
import { startIntroClips, ZeluIntro } from '../look/clips/intro.ts'
import { watchForMascots } from '../look/mascot/mascot.ts'
import '../look/pictures.ts'
import '../look/page/brand-lockup.ts'
import '../frame/section-entry.ts'
import '../look/page/inner-page.ts'
import '../look/page/bottom-bar.ts'
import '../home/turning-slides.ts'
import '../home/home-media.ts'
import '../home/home.ts'
import '../home/talent-hub.ts'
import '../home/development-hub.ts'
import '../home/square-size.ts'
import '../home/records-page.ts'
import '../look/parts/modal.ts'
import '../frame/device/phone-back.ts'
import { ops } from '../frame/ops.ts'
import { U2P_TEXT } from '../i18n/page-texts.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { U2_IMG } from '../look/pictures.ts'

Object.assign(window, { U2_TEXT, U2_IMG, U2P_TEXT, ZeluIntro })
startIntroClips(() => ops.render())
watchForMascots()
