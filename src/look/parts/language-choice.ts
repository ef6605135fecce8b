/*
 * Offers the languages of `window.ZeluI18n` in two forms that both end in its `set`. The sheet
 * keeps a pending choice until it is confirmed, while a button of the row switches at once. Both
 * are attached to that same object, which is then installed as an operation.
 */
import './language-choice.css'
import { actOn } from '../../frame/actions.ts'
import { closeLayer, openLayer } from '../../frame/draw/layer.ts'
import { install } from '../../frame/ops.ts'
import type { DisplayLanguage, LanguageCode } from '../../i18n/language.ts'
import { html, type Markup, raw } from '../../lib/html.ts'

/** The choice of a display language: a sheet for settings and profile, and a row of buttons for the sign-in. */

declare module '../../frame/ops.ts' {
  interface Ops {
    ZeluI18n: DisplayLanguage
  }
}

const TEXT = {
  fa: { title: 'زبان برنامه', yes: 'تأیید', no: 'انصراف' },
  en: { title: 'App language', yes: 'Confirm', no: 'Cancel' },
  ar: { title: 'لغة البرنامج', yes: 'تأكيد', no: 'إلغاء' },
}

/**
 * Read when the module loads, so the object must be on `window` by then.
 */
const language = window.ZeluI18n

const pressed = (code: LanguageCode, chosen: LanguageCode) => raw(`aria-pressed="${code === chosen}"`)

/**
 * Closes a sheet that is still open first, so its ids stay unique.
 */
export function pick(): void {
  const open = document.getElementById('zl-lang-pick')
  if (open) closeLayer(open)
  const { title, yes, no } = TEXT[language.lang]
  // Pending choice; the language itself stays as it is until yes.
  let choice = language.lang
  const layer = openLayer(html`
    <div id="zl-lang-pick" class="u2-sheet-bg" data-no-i18n>
      <div class="u2-sheet zl-lang-sheet" role="dialog" aria-modal="true" aria-labelledby="zl-lang-title">
        <h2 id="zl-lang-title">${title}</h2>
        ${language.LANGS.map(
          ([code, name]) =>
            html`<button type="button" class="zl-lang-option" lang="${code}" ${pressed(code, choice)}>${name}</button>`,
        )}
        <div class="zl-lang-buttons">
          <button type="button" class="btn-primary" data-said="yes">${yes}</button>
          <button type="button" class="btn-secondary" data-said="no">${no}</button>
        </div>
      </div>
    </div>`)
  layer.addEventListener('click', ({ target }) => {
    // A click inside a button counts as that button; elsewhere the target itself is read, and an
    // empty `lang` chooses nothing.
    const { lang, dataset } = (target as Element).closest('button') ?? (target as HTMLElement)
    if (lang) {
      choice = lang as LanguageCode
      for (const option of layer.querySelectorAll<HTMLElement>('.zl-lang-option'))
        option.setAttribute('aria-pressed', String(option.lang === choice))
    }
    // Language buttons have no `data-said`, so the sheet stays open after a choice. A click on the
    // layer itself closes it like no.
    if (!dataset.said && target !== layer) return
    closeLayer(layer)
    // Confirming the current language, such as `fa` while `fa` is set, only closes the sheet.
    if (dataset.said === 'yes' && choice !== language.lang) language.set(choice)
  })
}

export const switcher = (cls: string): Markup => html`
  <span class="zl-lang ${cls}" data-no-i18n>${language.LANGS.map(([code, name]) => {
    const current = code === language.lang
    return html`<button type="button" lang="${code}" ${pressed(code, language.lang)} ${current && raw('disabled')} ${actOn('ZeluI18n.set', code)}>${name}</button>`
  })}</span>`

Object.assign(language, { pick, switcher })
install({ ZeluI18n: language })
