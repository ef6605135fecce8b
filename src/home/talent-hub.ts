/*
 * Draws the talent hub: the progress in words and steps, a plate with a button for each section,
 * and the bar that leads to the report. u2TalentHub reads the section states once and passes them
 * down, so that plate, steps and bar agree within one draw. u2GoTalentHub only changes the state
 * and asks for a redraw; the markup comes from u2TalentHub.
 */
import './talent-hub.css'
import { act, self } from '../frame/actions.ts'
import { inSecondFrame } from '../frame/draw/second-frame.ts'
import { install, ops } from '../frame/ops.ts'
import { SECTIONS, type SectionKey } from '../frame/sections.ts'
import { state } from '../frame/state.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { fillText } from '../lib/fill-text.ts'
import { html, type Markup } from '../lib/html.ts'
import { persianDigits } from '../lib/number.ts'
import { doneIcon, onwardIcon, reportIcon, starIcon } from '../look/icons.ts'
import { topBar } from '../look/page/top-bar.ts'
import { optionalPicture, picture, U2_IMG } from '../look/pictures.ts'
import { wantsStillness } from '../look/stillness.ts'
import type { SectionState } from '../report/engine/section-status.ts'
import { doneCount, type States, sectionStates, stateText } from './section-states.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    u2GoTalentHub(): void
    /** A tap on the disc of the hub gives it a little turn. */
    u2TurnDisc(disc: HTMLElement): void
  }
}

/**
 * The state text is hidden as content of the button but still serves as its description through
 * the id, so a screen reader does not get it as part of the name as well.
 */
const node = (section: SectionKey, reached: SectionState) => html`
  <button type="button" class="u2-node at-${section}" aria-describedby="st-${section}" ${act('u2EnterMod', section)}>
    <span class="av">${inSecondFrame(picture(section))}${reached === 'done' && html`<span class="u2-check">${doneIcon}</span>`}</span>
    <b>${U2_TEXT.mods[section]}</b>
    <span class="st ${reached === 'done' && 'done'}" id="st-${section}" aria-hidden="true">${stateText(section, reached)}</span>
  </button>`

/** The longest state text takes three lines, for which the upper portraits have no room as they stand. */
const needsRoom = ({ interest, body, fit }: States) => [interest, body, fit].includes('other')

/**
 * A single 'other' among interest, body and fit makes the whole plate tall, not just the node
 * concerned.
 */
const plate = (states: States) => html`
  <div class="u2-plate ${needsRoom(states) && 'tall'}">
    <div class="u2-disc" ${act('u2TurnDisc', self)}>${inSecondFrame(optionalPicture(U2_IMG.plate))}${starIcon}</div>
    ${SECTIONS.map(section => node(section, states[section]))}
  </div>`

/**
 * With no section done the bar says so instead of counting to zero, but it can still be pressed.
 */
const reportBar = (done: number) => html`
  <button type="button" class="u2-dark" ${act('enterReport')}>
    ${reportIcon}
    <span class="u2-dark-text"><b>${U2_TEXT.reportBar}</b><small>${
      done ? fillText(U2_TEXT.reportBarSub, { n: persianDigits(done) }) : U2_TEXT.reportBarNone
    }</small></span>
    <span class="go">${U2_TEXT.reportGo}${onwardIcon}</span>
  </button>`

install({
  u2TalentHub(): Markup {
    const states = sectionStates()
    // Only the number counts for the steps: with 3 done the first three light up, whichever
    // sections those are.
    const done = doneCount(states)
    return html`
      <div class="screen fade-in u2-hub">
        ${topBar()}
        <div class="u2-hub-head">
          <h1>${U2_TEXT.hubTitle}</h1>
          ${U2_TEXT.hubSub && html`<p>${U2_TEXT.hubSub}</p>`}
          <p>${fillText(U2_TEXT.progress, { n: persianDigits(done) })}</p>
          <div class="u2-steps" aria-hidden="true">${SECTIONS.map((_, i) => html`<i class="${i < done && 'on'}"></i>`)}</div>
        </div>
        ${ops.rpOtherPersonNote?.()}
        ${plate(states)}
        ${reportBar(done)}
      </div>`
  },

  u2GoTalentHub() {
    // An unfinished edit of the profile is dropped before the hub is drawn.
    ops.discardProfileEdit()
    state.screen = 'ty-hub'
    ops.render()
  },

  u2TurnDisc(disc) {
    if (wantsStillness()) return
    // The last keyframe equals the first, so the disc ends where it began and nothing has to be
    // reset.
    disc.animate([{ transform: 'none' }, { transform: 'rotate(45deg)' }, { transform: 'none' }], {
      duration: 550,
      easing: 'cubic-bezier(.2,.8,.3,1)',
    })
  },
})
