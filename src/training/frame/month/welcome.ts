import { html, type Markup } from '../../../lib/html.ts'
import { ZeluIntro } from '../../../look/clips/intro.ts'
import { card } from '../../../look/page/inner-page.ts'
import { type Glue, ownAct } from '../glue.ts'
import { hero, outOf, programmePage } from '../page.ts'
import type { Programme } from '../programme.ts'

const written = ([first, second]: readonly [string, string]): Markup =>
  card('', html`<p class="p2-p">${first}</p><p class="p2-p">${second}</p>`)

/** What a programme is, before the first intake: in a clip where there is one, else in words. */
export const welcomeGlue = (programme: Programme): Partial<Glue> => ({
  Welcome() {
    const { welcome, media, name } = programme
    const clip = ZeluIntro.on(media)
    return programmePage(programme, {
      ...outOf(programme),
      eyebrow: welcome.brand,
      title: welcome.title,
      hero: clip ? null : hero(`شروع ${name}`),
      body: clip ? ZeluIntro.html(media) : written(welcome.notes),
      primary: { label: 'شروع کنید', action: ownAct(programme, 'StartIntake') },
    })
  },
})
