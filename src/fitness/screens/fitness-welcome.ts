import './fitness-welcome.css'
import { act, on, self } from '../../frame/actions.ts'
import { install, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'
import { U2_TEXT } from '../../i18n/shell-texts.ts'
import { fillText } from '../../lib/fill-text.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { fieldCount } from '../../lib/record.ts'
import { ZeluIntro } from '../../look/clips/intro.ts'
import { card, type PageOptions, shell } from '../../look/page/inner-page.ts'
import { birthDraft, checkBirth } from '../../person/birth/birth-date.ts'
import {
  ageOrBirth,
  type BirthPart,
  birthCorrectionHTML,
  birthSelectsHTML,
  MAX_AGE,
  MIN_AGE,
  showBirthCheck,
} from '../../person/birth/birth-selects.ts'
import type { BirthDraft, Sex } from '../../person/person.ts'
import { sexButtons } from '../../person/profile-form.ts'
import { SECTION_AGES } from '../../person/sections/section-ages.ts'
import { TESTS } from '../data/tests.ts'
import { canSuggestSports } from '../engine/rated-components.ts'
import { openTests } from '../fitness-record.ts'

/** What comes before the first field test: the clip of the section, age and sex, preparation and safety. */

declare module '../../frame/state.ts' {
  interface State {
    /** The safety notes are read, the clip was passed, age and sex are confirmed. */
    ftSafe?: boolean
    ftIntroDone?: boolean
    ftInfoOk?: boolean
    ftBirthDraft?: BirthDraft | null
    ftEditBirth?: boolean
  }
}

declare module '../../frame/ops.ts' {
  interface Ops {
    ftRenderWelcome(): Markup
    ftPassIntro(): void
    ftConfirmInfo(): void
    ftEditBirthDate(): void
    ftBirth(part: BirthPart, value: unknown): void
    ftConfirmBirth(): void
    ftSetSex(sex: Sex): void
    ftReadSafety(box: HTMLInputElement): void
  }
}

/** The tests are made for people from this age on. */
const [FT_MIN_AGE] = SECTION_AGES.fit

const birthSelects = () =>
  state.ftEditBirth
    ? birthCorrectionHTML(state.ftBirthDraft, 'ftBirth', MIN_AGE, MAX_AGE, act('ftConfirmBirth'))
    : birthSelectsHTML(state.ftBirthDraft, 'ftBirth', MIN_AGE, MAX_AGE)

const tooYoungNote = () =>
  html`<p class="ft-note" role="status">این آزمون‌ها برای سنین ${persianDigits(FT_MIN_AGE)} سال به بالا طراحی شده است.</p>`

/** Nobody shall find out only after nine tests. */
const unratedNote = () =>
  html`<p class="ft-note">برای این سن، مرجع کافی برای پیشنهاد رشته از این آزمون‌ها وجود ندارد؛ انجام آن‌ها اختیاری است.</p>`

const sexes = () => sexButtons(sex => act('ftSetSex', sex))

/** The person as far as the tests need to know them. */
function participant() {
  const age = ops.profAge()
  const tooYoung = !!age && age.years < FT_MIN_AGE
  return { age, tooYoung, fits: !!age && !tooYoung && !!ops.profSex() }
}

const introPage = (): Partial<PageOptions> => ({
  body: ZeluIntro.html('fit'),
  primary: { label: U2P_TEXT.ftStart, action: act('ftPassIntro') },
})

function detailsPage(): Partial<PageOptions> {
  const { age, tooYoung, fits } = participant()
  const shownAge = state.ftEditBirth ? null : age
  return {
    body: card(
      '',
      html`
        ${ageOrBirth(shownAge, act('ftEditBirthDate'), birthSelects)}
        ${tooYoung && tooYoungNote()}
        <div class="zl-row"><span class="zl-lab">جنسیت</span>${sexes()}</div>`,
    ),
    primary: {
      label: 'ادامه',
      action: act('ftConfirmInfo'),
      disabled: !fits || state.ftEditBirth === true,
    },
  }
}

const notes = (...texts: string[]) => texts.map(text => html`<p class="p2-p">${text}</p>`)

const preparation = () => [
  card(
    U2P_TEXT.ftBefore,
    notes(
      'آزمون‌ها را با لباس و کفش ورزشی، روی سطح صاف و غیرلغزنده و پس از ۵ تا ۱۰ دقیقه گرم‌کردن انجام دهید.',
      'کودکان و نوجوانان باید با حضور یک بزرگسال آزمون دهند؛ برای زمان‌گیری و شمارش نیز از کمک فرد دیگری استفاده کنید.',
    ),
  ),
  card(
    U2P_TEXT.ftSafety,
    notes(
      'در صورت ابتلا به بیماری قلبی، درد قفسه سینه، سرگیجه، آسیب یا جراحی اخیر، یا منع فعالیت شدید از سوی پزشک، آزمون‌های دویدن را انجام ندهید و با پزشک مشورت کنید.',
      'در صورت بروز درد یا احساس ناخوشی، آزمون را بی‌درنگ متوقف کنید.',
    ),
    'warn',
  ),
  html`
    <label class="ft-read">
      <input type="checkbox" ${raw(state.ftSafe ? 'checked' : '')} ${on('change', 'ftReadSafety', self)}>
      <span>${U2P_TEXT.ftRead}</span>
    </label>`,
]

function safetyPage(started: boolean): Partial<PageOptions> {
  const { age, tooYoung, fits } = participant()
  const disabled = !fits || !state.ftSafe
  const n = persianDigits(TESTS.length)
  const written = !ZeluIntro.on('fit')
  const unrated = fits && !canSuggestSports({ age: ops.ftAge(), sex: ops.ftSex() })
  return {
    hero: written ? { t: fillText(U2P_TEXT.ftHeroT, { n }), s: U2P_TEXT.ftHeroS } : null,
    body: [
      unrated && unratedNote(),
      written &&
        !unrated &&
        html`<p class="p2-p">${n} آزمون ساده. هر آزمون یک فیلم آموزشی دارد؛ آزمون را انجام دهید و رکورد خود را ثبت کنید. اگر امکان انجام آزمونی را ندارید، از آن صرف‌نظر کنید. در پایان، رشته‌های متناسب با آمادگی جسمانی شما نمایش داده می‌شود.</p>`,
      !age && card('تاریخ تولد (خورشیدی)', birthSelects()),
      age && !ops.profSex() && card('جنسیت', sexes()),
      tooYoung && tooYoungNote(),
      age && ops.profSex() && preparation(),
    ],
    primary: {
      label: started ? U2P_TEXT.ftResume : U2P_TEXT.ftStart,
      action: act('ftStart'),
      disabled,
    },
    links: [started && { label: U2P_TEXT.ftRestart, action: act('ftRestart'), disabled }],
  }
}

/** The first page that still has something to say. */
function welcomePage(): Partial<PageOptions> {
  const started = fieldCount(openTests()?.records) > 0
  if (!started && !state.ftIntroDone && ZeluIntro.on('fit')) return introPage()
  if (!started && !state.ftInfoOk) return detailsPage()
  return safetyPage(started)
}

function set(change: Partial<typeof state>): void {
  Object.assign(state, change)
  ops.render()
}

install({
  ftRenderWelcome: () =>
    shell({
      cls: 'ft-screen',
      back: act('u2GoTalentHub'),
      eyebrow: U2_TEXT.mods.fit,
      title: U2P_TEXT.ftTitle,
      ...welcomePage(),
    }),

  ftPassIntro: () => set({ ftIntroDone: true }),
  ftConfirmInfo: () => set({ ftInfoOk: true }),
  ftEditBirthDate: () => set({ ftEditBirth: true, ftBirthDraft: ops.birthDraftFromProfile() }),
  ftReadSafety: ({ checked }) => set({ ftSafe: checked }),

  ftBirth(part, chosen) {
    state.ftBirthDraft = birthDraft(state.ftBirthDraft, part, chosen)
    if (state.ftEditBirth) showBirthCheck(checkBirth(state.ftBirthDraft, MIN_AGE, MAX_AGE))
    else ops.ftConfirmBirth()
  },

  ftConfirmBirth() {
    const { ok, birth } = checkBirth(state.ftBirthDraft, MIN_AGE, MAX_AGE)
    if (!ok) return
    ops.profUpdate({ birth })
    set({ ftEditBirth: false })
  },

  ftSetSex(gender) {
    const first = !ops.profSex()
    ops.profUpdate({ gender })
    // Whoever only had this left to say goes on at once.
    const complete = first && !state.ftEditBirth && participant().fits
    set(complete ? { ftInfoOk: true } : {})
  },
})
