import './gym-sport.css'
import { act, on, value } from '../../../frame/actions.ts'
import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { install, ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { html, type Markup } from '../../../lib/html.ts'
import type { Json } from '../../../lib/record.ts'
import { storeOwn } from '../../../person/own-records.ts'
import { personHere } from '../../../person/person-here.ts'
import { SPORTS, type SportEntry } from '../../../scoring/sports.ts'
import { actGoTo } from '../../frame/glue.ts'
import { banner, programmePage, toMonth } from '../../frame/page.ts'
import { programmeOf } from '../../frame/programme.ts'
import type { PersonalIntake } from '../../frame/record/personal-answers.ts'
import { allSports, changeLink, suggestedSports } from '../../frame/sport-choice.ts'
import { EMPH_FA } from '../data/sport.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import { type SportChoice, setSport, sportChoice, sportEmphasis } from '../engine/sport-focus.ts'
import { storedIntake } from './gym-intake.ts'

/** General training, or training for a sport: chosen in the intake, changed here at any time. */

type TrainMode = 'general' | 'sport'

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** The sport that suits the person best, as far as the results tell; '' for none. */
    gyTalentSportId(): string
    gyProgMode(record: GymRecord): TrainMode
    gySportObj(id: string): SportChoice | null
    /** Trains for a sport from now on; without one generally. */
    gySetSport(id: string): void
    /** The same from the list, whose first entry is none. */
    gyPickSport(id: string): void
    gySportCardHTML(record: GymRecord): Markup
    gySportScreen(): Markup
    gyModeChoiceHTML(chosen: TrainMode, handler: 'gyScreenMode' | 'gyIntakeMode'): Markup
    gyScreenMode(mode: TrainMode): void
    /** The same choice for the answers of a running intake. */
    gyIntakeMode(mode: TrainMode): void
  }
}

const GYM = { key: 'gy' } as const

const sportOf = (id: unknown): SportEntry | undefined => SPORTS.find(sport => sport.id === id)

/** A source that fails names nothing; the others still count. */
function sportsFrom(read: () => readonly (string | null | undefined)[]): SportEntry[] {
  try {
    return read().flatMap(id => sportOf(id) ?? [])
  } catch (error) {
    console.error(error)
    return []
  }
}

const ofReport = () =>
  sportsFrom(() => {
    const { ready, top } = ops.rpBuild()
    return ready ? top.slice(0, 3).map(({ id }) => id) : []
  })
const ofInterest = (results: number) =>
  sportsFrom(() =>
    ops
      .getHistory()
      .slice(0, results)
      .map(({ sportId }) => sportId),
  )

function sportChoices(chosen: string | undefined): Markup {
  const suggested = [...new Set([...ofReport(), ...ofInterest(2)])]
  return html`
    ${banner('این بخش تمرین فنی رشته نیست؛ فقط بخشی از حرکات تکمیلی با نیازهای بدنی رشته هماهنگ می‌شود (برای نمونه پرش و پرتاب برای رشته‌های توانی، ثبات شانه برای شنا و قدرت تک‌پا برای رشته‌های چابکی). در رشته‌های استقامتی، اگر هدف شما توان یا قدرت باشد، حرکات اصلی پایین‌تنه سنگین‌تر (۴ تا ۶ تکرار) اجرا می‌شود.')}
    ${
      suggested.length > 0 &&
      html`
        <h2>پیشنهاد براساس نتایج شما</h2>
        ${suggestedSports(suggested.map(({ id, name }) => ({ name, on: id === chosen, action: act('gySetSport', id) })))}`
    }
    <h2>همه رشته‌ها</h2>
    ${allSports({ ...(chosen ? { chosen } : {}), onChange: on('change', 'gyPickSport', value) })}`
}

const record = () => ops.gyProg() as GymRecord | null

/** Stores the record, and the same choice among the answers that a later intake begins with. */
function store(answers: Json): void {
  const intake = storedIntake()
  const kept = ops.gySaveProg()
  if ((intake && !storeOwn(KEYS.gymIntake, { ...intake, ...answers }, personHere())) || !kept)
    storageFailure()
}

install({
  gyTalentSportId: () => (ofReport()[0] ?? ofInterest(1)[0])?.id ?? '',
  gySportObj: id => sportChoice(sportOf(id)),
  gyProgMode: ({ cfg }) => cfg.trainMode ?? (cfg.sport ? 'sport' : 'general'),

  gySportCardHTML(progress) {
    const { sport } = progress.cfg
    if (!sport || ops.gyProgMode(progress) === 'general')
      return banner(html`نوع تمرین: <b>آمادگی جسمانی عمومی</b> ${changeLink}`, '', actGoTo(GYM, 'sport'))
    const { pats } = sportEmphasis(sport)
    const asked = pats.length > 0 && `: ${pats.map(pat => EMPH_FA[pat]).join('، ')}`
    return banner(
      html`نوع تمرین: اختصاصی <b>${sport.name}</b>${asked} ${changeLink}`,
      '',
      actGoTo(GYM, 'sport'),
    )
  },

  gyModeChoiceHTML(chosen, handler) {
    const choice = (mode: TrainMode, name: string, line: string) => html`
      <button type="button" aria-pressed="${String(mode === chosen)}" ${act(handler, mode)}><b>${name}</b><small>${line}</small></button>`
    return html`
      <div class="gy-mode">
        ${choice('general', 'آمادگی جسمانی عمومی', 'برنامه عمومی قدرت و آمادگی')}
        ${choice('sport', 'تمرین اختصاصی رشته', 'متناسب با رشته پیشنهادی در استعدادیابی')}
      </div>`
  },

  gySportScreen() {
    const progress = record()
    if (!progress) return ops.gyWelcome()
    const mode = ops.gyProgMode(progress)
    return programmePage(programmeOf('gy'), {
      ...toMonth(programmeOf('gy')),
      title: 'نوع تمرین',
      body: [
        ops.gyModeChoiceHTML(mode, 'gyScreenMode'),
        mode === 'sport'
          ? sportChoices(progress.cfg.sport?.id)
          : banner(
              'برنامه عمومی آمادگی جسمانی (قدرت، استقامت عضلانی و ترکیب بدن) براساس هدف انتخاب‌شده اجرا می‌شود. در هر زمان می‌توانید به تمرین اختصاصی رشته بازگردید.',
            ),
      ],
      primary: { label: 'ذخیره', action: actGoTo(GYM, 'home') },
    })
  },

  gyScreenMode(mode) {
    const progress = record()
    if (!progress) return
    progress.cfg.trainMode = mode
    const suited = mode === 'sport' && !progress.cfg.sport && ops.gyTalentSportId()
    if (mode === 'general') setSport(progress)
    store({ trainMode: mode, ...(mode === 'general' ? { currentSport: '', sport: null } : {}) })
    if (suited) ops.gySetSport(suited)
    else ops.render()
  },

  gySetSport(id) {
    const progress = record()
    if (!progress) return
    const { cfg } = setSport(progress, ops.gySportObj(id))
    cfg.trainMode = id ? 'sport' : 'general'
    store({ currentSport: id, sport: cfg.sport })
    ops.render()
  },

  gyPickSport(id) {
    if (id) ops.gySetSport(id)
  },

  gyIntakeMode(mode) {
    const draft = ops.gyD() as (PersonalIntake & Json) | null
    if (!draft) return
    const sport = () => draft.currentSport || ops.gyTalentSportId() || draft.sportHint || ''
    Object.assign(draft, { trainMode: mode, currentSport: mode === 'sport' ? sport() : '' })
    ops.render()
  },
})
