import './development-hub.css'
import { act } from '../frame/actions.ts'
import { install, ops } from '../frame/ops.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { html, type Markup, raw } from '../lib/html.ts'
import { persianDigits } from '../lib/number.ts'
import { isRecord } from '../lib/record.ts'
import { readJson } from '../lib/store.ts'
import { lockIcon, mindIcon, trophyIcon } from '../look/icons.ts'
import { topBar } from '../look/page/top-bar.ts'
import { optionalPicture, pictureFile } from '../look/pictures.ts'
import type { StatusLine } from '../training/frame/record/status-line.ts'
import { homePicture } from './home-media.ts'
import { begunProgrammes, PROGRAMMES, type Programme } from './programmes.ts'
import { statusLine } from './status-line.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    u2DevHub(): Markup
    /** How many levels of the mind-training games the person has mastered. */
    u2MindStatus(): StatusLine
  }
}

/** Six games with ten levels each. */
const MIND_LEVELS = 60

interface Square {
  cls: string
  name: string
  about: string
  picture: Markup | null
  icon: Markup
  action: Markup
  status?: StatusLine
}

const square = ({ cls, name, about, picture, icon, action, status }: Square) => html`
  <button type="button" class="u2-dh-card u2-dh-${cls}" ${action}>
    <span class="u2-pic">${picture}${icon}</span>
    <b>${name}</b>
    <small>${status?.on ? statusLine(status.text) : about}</small>
  </button>`

function programmeSquare(programme: Programme, status: StatusLine | undefined): Markup | undefined {
  const { entry, square: cls, name, about, picture, icon } = programme
  const action = ops[entry] && act(entry)
  return (
    action && square({ cls, name, about, icon, action, status, picture: homePicture('development', picture) })
  )
}

/** Opens once a programme has begun. */
const recordsSquare = (open: boolean) => html`
  <button type="button" class="u2-dh-card u2-dh-rec ${!open && 'locked'}" ${act('u2GoRecords')} ${raw(open ? '' : 'disabled')}>
    <span class="u2-pic">${optionalPicture(pictureFile('recBar'))}${trophyIcon}</span>
    <b>${U2_TEXT.recBar}</b>
    ${
      open
        ? html`<small>${U2_TEXT.dhRecOn}</small>`
        : html`<small aria-hidden="true">${lockIcon}${U2_TEXT.dhRec}</small><span class="visually-hidden">${U2_TEXT.recBarLocked}</span>`
    }
  </button>`

const u2DevHub = () => {
  const statuses = PROGRAMMES.map(programme => programme.status())
  const several = statuses.filter(status => status?.on).length > 1
  return html`
    <div class="screen fade-in u2-devhub">
      ${topBar()}
      <div class="u2-dh-head"><h1>${U2_TEXT.devHubTitle}</h1><p>${U2_TEXT.dhSub}</p></div>
      <div class="u2-dh-grid">
        ${square({
          cls: 'mind',
          name: U2_TEXT.rMind,
          about: U2_TEXT.dhMind,
          picture: homePicture('development', '05-mind'),
          icon: mindIcon,
          action: act('enterMindTraining'),
          status: ops.u2MindStatus(),
        })}
        ${PROGRAMMES.map((programme, i) => programmeSquare(programme, statuses[i]))}
        ${recordsSquare(begunProgrammes().length > 0)}
      </div>
      ${several && html`<p class="u2-multi"><b>${U2_TEXT.multiOnT}</b> ${U2_TEXT.multiOnD}</p>`}
    </div>`
}

install({
  u2DevHub,
  gyHub: u2DevHub,

  u2MindStatus() {
    const users = readJson(KEYS.mindTraining)?.users
    const user = isRecord(users) && users[String(readJson(KEYS.profile)?.childId)]
    const games = isRecord(user) && isRecord(user.tests) ? Object.values(user.tests) : []
    const levels = games.flatMap(game =>
      isRecord(game) && Array.isArray(game.completed) ? game.completed : [],
    )
    const text = `${persianDigits(levels.length)} از ${persianDigits(MIND_LEVELS)} مرحله`
    return { on: levels.length > 0, text }
  },
})
