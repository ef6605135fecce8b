import { act } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'
import { U2_TEXT } from '../../i18n/shell-texts.ts'
import { html } from '../../lib/html.ts'
import { ZeluIntro } from '../../look/clips/intro.ts'
import { card, shell } from '../../look/page/inner-page.ts'

const written = () =>
  card(
    '',
    html`<p class="p2-p">چند حرکت کوتاه را می‌بینید و به هر یک امتیاز می‌دهید. در پایان، رشته‌های متناسب با هوش حرکتی شما معرفی می‌شود.</p>`,
  )

install({
  renderWelcome: () =>
    shell({
      back: act('dvBackToHub'),
      eyebrow: U2_TEXT.mods.interest,
      title: 'ورزش‌های متناسب با هوش حرکتی شما',
      hero: ZeluIntro.on('interest')
        ? null
        : { t: 'شروع آزمون', s: U2P_TEXT.taWelcomeHeroS, media: ops.mascotSVG() },
      body: ZeluIntro.html('interest', written()),
      primary: { label: 'شروع کنید', action: act('startDornavik') },
    }),
})
