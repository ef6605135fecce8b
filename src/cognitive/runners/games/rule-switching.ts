import './rule-switching.css'
import { about } from '../../../i18n/about.ts'
import { html } from '../../../lib/html.ts'
import { mixedTrials, pureTrials, type Rule, type RuleTrial } from '../engine/trial-lists.ts'
import { layTwoButtons, onButton, type Side, sideOf, verdict } from '../frame/answer-buttons.ts'
import { bottom, layOut, pause, setShown } from '../frame/stage.ts'
import { answerTo, runnerOf } from '../frame/touch-runner.ts'

interface Answer extends RuleTrial {
  response: Side | null
  correct: boolean
  /** Of the trial before in this block. */
  prevCorrect: boolean
  rt: number | null
}

/** Red and circle belong to the left hand. */
const sideFor = ({ rule, color, shape }: RuleTrial): Side =>
  (rule === 'color' ? color === 'red' : shape === 'circle') ? 'L' : 'R'

const word = (rule: Rule) => about('قاعده', { color: 'رنگ', shape: 'شکل' }[rule])

export const runC11 = runnerOf<'C11', RuleTrial, Answer>('C11', {
  blocks: ({ practicePure, practiceMixed, pureEach, mixed }) => [
    {
      practice: true,
      introduction: {
        title: 'رنگ یا شکل',
        steps: [
          'در بالای کارت، یکی از دو واژه «رنگ» یا «شکل» نمایش داده می‌شود.',
          'در صورت نمایش «رنگ»: قرمز ← دکمه چپ، آبی ← دکمه راست.',
          'در صورت نمایش «شکل»: دایره ← دکمه چپ، مربع ← دکمه راست.',
          'ابتدا هر قاعده جداگانه تمرین می‌شود و سپس دو قاعده به‌صورت ترکیبی ارائه می‌شوند.',
        ],
        demo: html`
          <div class="demo-row">
            <b class="cue" data-rule="color">${word('color')}</b>
            <i class="thing" data-color="red" data-shape="circle"></i>
            <b>← چپ</b>
          </div>`,
        why: 'انعطاف‌پذیری شناختی (هزینه جابه‌جایی)؛ دارای اهمیت در ورزش‌های باز مانند والیبال و فوتبال.',
      },
      trials: pureTrials('color', practicePure),
    },
    { practice: true, trials: pureTrials('shape', practicePure) },
    {
      practice: true,
      introduction: {
        title: 'اکنون ترکیبی',
        steps: [
          'از این مرحله، قاعده ممکن است در هر کوشش تغییر کند.',
          'پیش از هر پاسخ، به واژه بالای کارت توجه کنید.',
        ],
        button: 'تمرین ترکیبی',
      },
      trials: mixedTrials(practiceMixed),
    },
    ...(pureEach
      ? [{ trials: pureTrials('color', pureEach) }, { trials: pureTrials('shape', pureEach) }]
      : []),
    { trials: mixedTrials(mixed) },
  ],

  scene({ cueLead, timeout, iti }, practice) {
    layTwoButtons(
      html`<span class="things"><i class="thing" data-color="red" data-shape="circle"></i><i class="thing outlined" data-shape="circle"></i></span>قرمز یا دایره`,
      html`<span class="things"><i class="thing" data-color="blue" data-shape="circle"></i><i class="thing outlined" data-shape="square"></i></span>آبی یا مربع`,
    )
    const card = layOut(html`
      <div class="rule-card off">
        <b class="cue"></b>
        <i class="thing off"></i>
      </div>`)
    const [cue, thing] = card.children as unknown as [HTMLElement, HTMLElement]
    let prevCorrect = true

    return {
      async trial(trial) {
        cue.textContent = word(trial.rule)
        cue.dataset.rule = trial.rule
        thing.dataset.color = trial.color
        thing.dataset.shape = trial.shape
        setShown(card, true)
        await pause(cueLead)
        const { rt, tap } = await answerTo(() => setShown(thing, true), {
          on: bottom(),
          filter: onButton,
          within: timeout,
        })
        setShown(thing, false)
        setShown(card, false)
        const response = sideOf(tap)
        const correct = response === sideFor(trial)
        const record = { ...trial, response, correct, prevCorrect, rt }
        prevCorrect = correct
        return {
          records: [record],
          ...(practice ? { comment: verdict(response !== null, correct, 450) } : { rest: iti }),
        }
      },
    }
  },
})
