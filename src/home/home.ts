import './home.css'
import { act } from '../frame/actions.ts'
import { install, ops } from '../frame/ops.ts'
import { state } from '../frame/state.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { fillText } from '../lib/fill-text.ts'
import { html, type Markup } from '../lib/html.ts'
import { persianDigits } from '../lib/number.ts'
import { dumbbellIcon, onwardIcon, starIcon } from '../look/icons.ts'
import { topBar } from '../look/page/top-bar.ts'
import { picture } from '../look/pictures.ts'
import { firstRow } from './first-row.ts'
import { type HomeVideo, homePicture, U2_HOME_PICS } from './home-media.ts'
import { begunProgrammes } from './programmes.ts'
import { anyBegun, doneCount, sectionStates } from './section-states.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    u2Home(): Markup
  }
}

const TURN_SECONDS = 3

function greeting(): Markup {
  const { name } = state.profile
  if (!name) return html`${U2_TEXT.hello}`
  const [before, after] = U2_TEXT.helloName.split('{name}')
  return html`${before}<span data-no-i18n data-latin>${name}</span>${after}`
}

interface HalfCard {
  cls: string
  title: string
  video: HomeVideo
  pictures: 'talent' | 'development'
  icon: Markup
  button: string
  action: Markup
}

function halfCard({ cls, title, video, pictures, icon, button, action }: HalfCard): Markup {
  const clip = ops.u2HomeVideo(video)
  const slides = U2_HOME_PICS[pictures].map((name, i) => homePicture(pictures, name, i > 0))
  return html`
    <section class="u2-half ${cls}" aria-label="${title}">
      <div class="u2-pic">${clip.text ? clip : ops.u2Flip(slides, TURN_SECONDS)}${icon}</div>
      <div class="u2-half-text">
        <h2>${title}</h2>
        <button type="button" class="u2-btn" ${action}>${button}</button>
      </div>
    </section>`
}

const u2Home = () => {
  const states = sectionStates()
  const done = doneCount(states)
  const started = anyBegun(states) || begunProgrammes().length > 0
  return html`
    <div class="screen fade-in u2-home">
      ${topBar()}
      <div class="u2-hello">
        <p>${greeting()}</p>
        <h1>${started ? U2_TEXT.homeTitle : U2_TEXT.homeTitleStart}</h1>
      </div>
      ${firstRow()}
      <div class="u2-halves">
        ${halfCard({
          cls: 'u2-talent2',
          title: U2_TEXT.talentTitle,
          video: 'talent',
          pictures: 'talent',
          icon: starIcon,
          button: done ? U2_TEXT.talentBtnGo : U2_TEXT.talentBtnStart,
          action: act('u2GoTalentHub'),
        })}
        ${halfCard({
          cls: 'u2-dev2',
          title: U2_TEXT.devTitle,
          video: 'dev',
          pictures: 'development',
          icon: dumbbellIcon,
          button: U2_TEXT.devBtn,
          action: act('enterTalentHub'),
        })}
      </div>
      <button type="button" class="u2-q" ${act('enterReport')}>
        <span class="u2-q-pic">${picture('qReport')}</span>
        <span class="u2-q-text"><b>${U2_TEXT.qReport}</b><small>${fillText(U2_TEXT.readyCount, { n: persianDigits(done) })}</small></span>
        ${onwardIcon}
      </button>
    </div>`
}

install({ u2Home, renderHome: u2Home })
