// The look of the main page: navigation, home and hubs, frame of the inner pages. In load order.
import { startIntroClips, ZeluIntro } from '../look/clips/intro.ts'
import { watchForMascots } from '../look/mascot/mascot.ts'
import '../look/pictures.ts'
import '../look/brand-lockup.ts'
import '../frame/section-entry.ts'
import '../look/inner-page.ts'
import '../look/bottom-bar.ts'
import '../home/turning-slides.ts'
import '../home/home-media.ts'
import '../home/home.ts'
import '../home/talent-hub.ts'
import '../home/development-hub.ts'
import '../home/square-size.ts'
import '../home/records-page.ts'
import '../look/modal.ts'
import '../frame/phone-back.ts'
import { ops } from '../frame/ops.ts'
import { U2P_TEXT } from '../i18n/page-texts.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { U2_IMG } from '../look/pictures.ts'

Object.assign(window, { U2_TEXT, U2_IMG, U2P_TEXT, ZeluIntro })
startIntroClips(() => ops.render())
watchForMascots()
