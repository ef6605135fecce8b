import './settings-page.css'
import { act } from '../frame/actions.ts'
import { redrawKeepingFocus } from '../frame/draw/keep-focus.ts'
import { install, ops } from '../frame/ops.ts'
import { U2P_TEXT } from '../i18n/page-texts.ts'
import { html, type Markup } from '../lib/html.ts'
import { persianDigits } from '../lib/number.ts'
import { chatIcon, onwardIcon, settingsIcon } from '../look/icons.ts'
import { settingsRow } from '../look/parts/row-list.ts'
import { ZeluPage } from './page-stack.ts'

/** The settings page. Other modules put sections of their own on it. */

export interface SettingsSection {
  /** A second section with the same id takes the place of the first. */
  id: string
  /** Place among the sections, ascending. */
  order: number
  /** Drawn anew at every render. */
  html(): Markup
  /** Wires the section's controls after each render. */
  bind?(block: HTMLElement): void
}

type Way = 'support' | 'language' | 'install' | 'intro' | 'privacy'

declare module '../frame/ops.ts' {
  interface Ops {
    ZeluSettings: typeof ZeluSettings
    /** Opens what a row of the settings page leads to. */
    settingsGo(way: Way): void
  }
}

let sections: SettingsSection[] = []

function supportButton(): Markup {
  const unread = ops.ZeluSupport?.unread() ?? 0
  return html`
    <button type="button" class="zlt-support" ${act('settingsGo', 'support')}>
      ${chatIcon}
      <span><b>گفت‌وگو با پشتیبانی</b><small>${unread ? 'پاسخ تازه دارید' : 'پرسش از دستیار خودکار یا پیام به کارشناس'}</small></span>
      <span class="zlt-count" ${!unread && html`hidden`}>${persianDigits(unread)}</span>
      <span class="chev">${onwardIcon}</span>
    </button>`
}

const rows = () => html`
  <div class="p2-rowlist">
    ${window.ZeluI18n.pick && settingsRow('زبان برنامه', html`<span data-no-i18n>${window.ZeluI18n.name()}</span>`, act('settingsGo', 'language'))}
    ${ops.ZeluInstall?.available() && settingsRow('نصب زلو روی گوشی', null, act('settingsGo', 'install'))}
    ${settingsRow('مشاهده دوباره معرفی زلو', null, act('settingsGo', 'intro'))}
    ${settingsRow(U2P_TEXT.profPrivacy, null, act('settingsGo', 'privacy'))}
  </div>`

const page = () => html`
  <h2>پشتیبانی</h2>
  ${supportButton()}
  ${sections.map(section => html`<section data-section="${section.id}">${section.html()}</section>`)}
  <h2>تنظیمات برنامه</h2>
  ${rows()}`

export const ZeluSettings = {
  icon: settingsIcon,

  add(section: SettingsSection): void {
    sections = [...sections.filter(({ id }) => id !== section.id), section].sort((a, b) => a.order - b.order)
  },

  open(): void {
    ZeluSettings.render(ZeluPage.open({ title: 'تنظیمات و پشتیبانی', cls: 'zlt' }))
  },

  /** Draws the page anew, when it is open. */
  render(body = document.querySelector<HTMLElement>('.zlt .zlx-body')): void {
    if (!body) return
    redrawKeepingFocus(body, () => {
      body.innerHTML = page().text
    })
    for (const { id, bind } of sections)
      bind?.(body.querySelector<HTMLElement>(`[data-section="${CSS.escape(id)}"]`)!)
  },
}

const WAYS: Record<Way, () => void> = {
  support() {
    // The chat comes with the sections; until then their waiting screen has to be seen.
    if (!ops.ZeluSupport) ZeluPage.closeAll()
    ops.withSections(() => ops.ZeluSupport?.open())
  },
  language() {
    ZeluPage.closeAll()
    window.ZeluI18n.pick?.()
  },
  install: () => ops.ZeluInstall?.open(),
  intro() {
    ZeluPage.closeAll()
    ops.goHome()
    ops.withSections(() => ops.ZELU_TOUR?.start('welcome'))
  },
  privacy() {
    ZeluPage.closeAll()
    ops.withSections(() => ops.privacyCenter())
  },
}

install({ ZeluSettings, settingsGo: way => WAYS[way]() })
Object.assign(window, { ZeluSettings })
