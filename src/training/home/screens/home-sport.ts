/*
 * Builds the card and the screen on which a sport focus is chosen, and writes the choice into the
 * home training record. The choice lives in two places: the saved `sportFocus` of the record and
 * the draft ids in `state.tpSportSel`. `tpOpenSport` copies the saved ids into the draft,
 * `tpSportToggle` edits only the draft and renders again, and `tpSportSave` turns the draft into
 * the record's focus. The card reads the record while the screen's selection and previews read the
 * draft, so an unsaved choice shows on the screen but not on the card.
 */
import { act, on, value } from '../../../frame/actions.ts'
import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { install, ops } from '../../../frame/ops.ts'
import { state } from '../../../frame/state.ts'
import { about } from '../../../i18n/about.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { levelOf } from '../../engine/levels.ts'
import { goTo } from '../../frame/glue.ts'
import { banner, programmePage, toMonth } from '../../frame/page.ts'
import { programmeOf } from '../../frame/programme.ts'
import { allSports, changeLink, suggestedSports } from '../../frame/sport-choice.ts'
import { ABIL_FA, type Ability, CAP_FA, type Capacity } from '../data/sport.ts'
import type { HomeRecord } from '../engine/progress-record.ts'
import { clearSportFocus, type FocusSport, setSportFocus, sportStage } from '../engine/sport-focus.ts'
import { storedIntake } from './home-intake.ts'
import { ACTIVITIES, type Candidate, focusOf, sportById, sportCandidates } from './sport-candidates.ts'

/** A sport to train for: it shapes part of the exercises and of the mental tasks from the second level on. */

declare module '../../../frame/state.ts' {
  interface State {
    /** Ids of the sports that are being chosen, the oldest choice first. */
    tpSportSel?: string[]
  }
}

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Age that the growth stage is read from. */
    tpAge(): number
    /**
     * Taken from the function itself, so the signature here follows `sportById` when that changes.
     */
    tpSportById: typeof sportById
    tpSportCandidates(): Candidate[]
    tpSportFocusObj: typeof focusOf
    tpSportCardHTML(record: HomeRecord | null): Markup
    tpSportScreen(): Markup
    tpSportPreview(id: string): Markup
    tpOpenSport(): void
    tpSportToggle(id: string): void
    tpSportSave(): void
    /** Trains for no sport any more. */
    tpSportDrop(): void
  }
}

const HOME = { key: 'tp' } as const
/**
 * Read anew at each call and possibly null, so callers check it before they use the focus.
 */
const record = () => ops.tpProg() as HomeRecord | null
const chosen = () => state.tpSportSel ?? []

/** How sure it is that athletes of a sport have an ability. */
const TP_TIER_FA: Record<string, string | undefined> = {
  quant: 'شواهد مستقیم',
  book: 'کتاب',
  qual: 'شواهد گروهی',
  extrap: 'تعمیم‌یافته',
}

/**
 * Puts the separator before each part but the first, so three parts give five children. The result
 * stays a list because parts may be markup, which a string join would turn into text.
 */
const joined = (parts: readonly Child[], between: string): Child[] =>
  parts.flatMap((part, i) => (i ? [between, part] : [part]))

/**
 * Lists capacities with the heaviest first and sets those of weight 2 or more in bold: weights 1,
 * 3 and 2 come out as 3, 2, 1 with the first two bold.
 */
function physical({ caps }: FocusSport): Child[] {
  const byWeight = (Object.entries(caps) as [Capacity, number][]).sort(([, a], [, b]) => b - a)
  return joined(
    byWeight.map(([key, weight]) => (weight >= 2 ? html`<b>${CAP_FA[key]}</b>` : CAP_FA[key])),
    '، ',
  )
}

/**
 * `hasCog` decides first: when it is false, one fixed sentence replaces the list and the abilities
 * are not read.
 */
function mental({ hasCog, abil, abilSrc }: FocusSport): Child {
  if (!hasCog) return 'شواهد شناختی کافی برای این رشته یافت نشد؛ فقط تأکید بدنی اعمال می‌شود.'
  const abilities = Object.keys(abil) as Ability[]
  return [
    'تأکید ذهنی: ',
    joined(
      abilities.map(key => html`${ABIL_FA[key]} <small>(${TP_TIER_FA[abilSrc[key]?.tier ?? '']})</small>`),
      '، ',
    ),
  ]
}

const candidateRow = ({ sport: { id, name }, sources }: Candidate) => ({
  name,
  notes: sources,
  on: chosen().includes(id),
  action: act('tpSportToggle', id),
})

install({
  // The age from the intake wins over the one in the profile; with neither, 12 lets the growth
  // stage still be read.
  tpAge: () => storedIntake()?.age ?? ops.profAge()?.years ?? 12,
  tpSportById: sportById,
  tpSportCandidates: sportCandidates,
  tpSportFocusObj: focusOf,

  tpSportCardHTML(progress) {
    // A missing record is treated like a beginner's: this banner gets no action, so it does not
    // lead to the choice.
    if (!progress || levelOf(progress) === 'beginner')
      return banner(html`<small>«تمرکز رشته‌ای» پس از سطح مقدماتی فعال می‌شود.</small>`)
    const names = progress.sportFocus?.list.map(({ name }) => name) ?? []
    const open = act('tpOpenSport')
    if (!names.length)
      return banner(
        html`🎯 <b>تمرکز رشته‌ای (اختیاری)</b> — براساس نتایج استعدادیابی و هوش حرکتی، یک رشته انتخاب کنید تا بخشی از تمرین‌ها متناسب با آن تنظیم شود.`,
        '',
        open,
      )
    return banner(
      html`🎯 تمرکز رشته‌ای: <b>${names.join(' و ')}</b> • ${sportStage(ops.tpAge()).fa} ${changeLink}`,
      '',
      open,
    )
  },

  tpSportPreview(id) {
    const sport = focusOf(id)
    // An id that names no sport gives empty markup, so the list of previews skips it just as
    // saving does.
    if (!sport) return html``
    const { name, family, weak } = sport
    return html`
      <li data-number="🎯">
        <p><b>${name}</b> <small>${about('انتخاب رشته', family)}</small></p>
        <p class="note">تأکید بدنی: ${physical(sport)}</p>
        <p class="note">${mental(sport)}</p>
        ${weak.length > 0 && html`<p class="note tp-care">نیازمند تقویت (براساس آزمون‌های توانایی شناختی): ${weak.map(key => ABIL_FA[key]).join('، ')} — این موارد بیشتر تمرین می‌شوند.</p>`}
      </li>`
  },

  tpSportScreen() {
    const { fa, note, max_sports } = sportStage(ops.tpAge())
    const candidates = ops.tpSportCandidates()
    // An empty selection is allowed: the previews disappear and the main button offers to go on
    // without a focus.
    const selection = chosen()
    const most = persianDigits(max_sports)
    return programmePage(programmeOf('tp'), {
      ...toMonth(programmeOf('tp')),
      title: '🎯 تمرکز رشته‌ای',
      body: [
        banner(html`مرحله رشد ورزشی شما: <b>${fa}</b>. ${note}`),
        html`<h2>پیشنهاد براساس نتایج شما</h2>`,
        candidates.length
          ? suggestedSports(candidates.map(candidateRow))
          : banner(
              'هنوز نتیجه‌ای از هوش حرکتی، پیکرسنجی یا توانایی شناختی ثبت نشده است. می‌توانید از فهرست زیر انتخاب کنید یا ابتدا این ارزیابی‌ها را انجام دهید.',
            ),
        html`<h2>یا انتخاب از میان همه ۳۴ رشته (و بدنسازی)</h2>`,
        allSports({
          first: { label: 'فعالیت‌ها', entries: ACTIVITIES },
          onChange: on('change', 'tpSportToggle', value),
        }),
        selection.length > 0 &&
          html`<h2>تغییرات برنامه تمرینی</h2><ol class="tp-rows">${selection.map(ops.tpSportPreview)}</ol>`,
        html`<p class="note">این بخش جایگزین تمرین فنی رشته نیست (که بر عهده مربی است)؛ فقط آمادگی بدنی و ذهنی را با نیازهای رشته هماهنگ می‌کند: یک بخش کوتاه ویژه رشته افزوده می‌شود و بخشی از تمرین‌های ذهنی مدار با توانایی‌هایی جایگزین می‌شود که در ورزشکاران آن رشته بالاتر گزارش شده است. ${
          max_sports > 1 && `تا ${most} رشته قابل‌انتخاب است؛ این رشته‌ها به‌صورت یک‌روزدرمیان تمرین می‌شوند.`
        }</p>`,
      ],
      primary: {
        label: selection.length ? 'ذخیره تمرکز رشته‌ای' : 'بدون تمرکز رشته‌ای',
        action: act('tpSportSave'),
      },
      links: [
        !!record()?.sportFocus && {
          label: 'حذف تمرکز رشته‌ای',
          action: act('tpSportDrop'),
          danger: true,
        },
      ],
    })
  },

  tpOpenSport() {
    // Starts from the saved focus, so toggles left unsaved on an earlier visit are dropped. This
    // comes before `goTo` because the screen reads the draft.
    state.tpSportSel = record()?.sportFocus?.list.map(({ id }) => id) ?? []
    goTo(HOME, 'sport')
  },

  tpSportToggle(id) {
    if (!id) return
    // With a limit of 2 and a and b chosen, toggling c gives a, b, c, cut to b, c. Toggling b
    // instead leaves just a.
    const others = chosen().filter(other => other !== id)
    const most = sportStage(ops.tpAge()).max_sports
    // Equal lengths mean that the filter removed nothing, so the id is new. The limit must be at
    // least 1, as `slice(-0)` would keep the whole list.
    const added = others.length === chosen().length
    // The oldest choice makes room for the new one.
    state.tpSportSel = added ? [...others, id].slice(-most) : others
    ops.render()
  },

  tpSportSave() {
    const progress = record()
    if (progress) {
      // `flatMap` drops ids that no longer name a sport, since an empty array adds nothing. If
      // none is left, the focus is cleared instead of being set to an empty list.
      const list = chosen().flatMap(id => focusOf(id) ?? [])
      if (list.length) setSportFocus(progress, list, ops.tpAge(), ops.tpNow())
      else clearSportFocus(progress)
      // Saving comes after the record has been changed. A failure is reported, but the person
      // still returns to the home screen.
      if (!ops.tpSaveProg()) storageFailure()
    }
    goTo(HOME, 'home')
  },

  tpSportDrop() {
    // The empty draft sends `tpSportSave` into its clearing branch, which also stores the record
    // and goes home.
    state.tpSportSel = []
    ops.tpSportSave()
  },
})
