/*
 * Draws the records screen, with a tile for each entry of PROGRAMMES, and leads from a tile to
 * that programme's own records. u2GoRecords names the screen in the state and redraws; a tap on a
 * tile runs u2OpenRecords, which hands the stored record over before the programme's screen is
 * asked for. Whether a tile can be pressed depends on begunProgrammes alone.
 */
import './records-page.css'
import { act } from '../frame/actions.ts'
import { install, ops } from '../frame/ops.ts'
import { state } from '../frame/state.ts'
import { U2P_TEXT } from '../i18n/page-texts.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { fillText } from '../lib/fill-text.ts'
import { html, type Markup, raw } from '../lib/html.ts'
import { persianDigits } from '../lib/number.ts'
import { backIcon, lockIcon } from '../look/icons.ts'
import { optionalPicture, pictureFile } from '../look/pictures.ts'
import { ownRecord } from '../person/person-here.ts'
import { homePicture } from './home-media.ts'
import { begunProgrammes, PROGRAMMES, type Programme } from './programmes.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    u2GoRecords(): void
    /** Opens the records of a training programme. */
    u2OpenRecords(programme: Programme['key']): void
  }
}

/**
 * A programme not yet begun keeps its tile, but disabled and with a lock for its icon, so no tap
 * asks for the records of one that has none.
 */
const tile = ({ key, name, picture, icon }: Programme, begun: boolean) => html`
  <button type="button" class="u2-rec-tile ${!begun && 'off'}" ${act('u2OpenRecords', key)} ${raw(begun ? '' : 'disabled')}>
    <span class="u2-pic">${homePicture('development', picture)}${begun ? icon : html`<span class="u2-rec-lock">${lockIcon}</span>`}</span>
    <b>${name}</b>
    <small>${begun ? U2_TEXT.rcSee : U2_TEXT.rcNone}</small>
  </button>`

install({
  u2RecordsPage(): Markup {
    // The filter returns the same objects that PROGRAMMES holds, which is why includes can compare
    // them by identity further down.
    const begun = begunProgrammes()
    return html`
      <div class="screen fade-in u2-records">
        <button type="button" class="u2-round back-btn" aria-label="${U2P_TEXT.back}" ${act('gyGo', 'gy-hub')}>${backIcon}</button>
        <div class="u2-rec-hero">
          <div>
            <h1>${U2_TEXT.recBar}</h1>
            <p>${U2_TEXT.qRecordsOn}</p>
            <span class="u2-rec-count">${fillText(U2_TEXT.rcCount, { n: persianDigits(begun.length) })}</span>
          </div>
          <div class="u2-rec-pic">${optionalPicture(pictureFile('recBar'))}</div>
        </div>
        <div class="u2-rec-grid">${PROGRAMMES.map(programme => tile(programme, begun.includes(programme)))}</div>
      </div>`
  },

  u2GoRecords() {
    state.screen = 'u2-rec'
    ops.render()
  },

  u2OpenRecords(key) {
    const { record } = PROGRAMMES.find(programme => programme.key === key)!
    // The field name comes from the key: 'tp' fills state.tpProg. It is filled before the records
    // screen is opened below.
    Object.assign(state, { [`${key}Prog`]: ownRecord(record) })
    // For 'tp' this calls ops.tpGo('tp-records'). The operation is looked up inside the callback,
    // not before withSections runs it.
    ops.withSections(() => ops[`${key}Go`]?.(`${key}-records`))
  },
})
