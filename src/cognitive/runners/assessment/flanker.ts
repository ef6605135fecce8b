import './flanker.css'
import { html } from '../../../lib/html.ts'
import { type FlankerTrial, flankerTrials } from '../engine/trial-lists.ts'
import { layTwoButtons, onButton, type Side, sideOf, verdict } from '../frame/answer-buttons.ts'
import { arrowSvg } from '../frame/shapes.ts'
import { bottom, layOut, pause, setShown } from '../frame/stage.ts'
import { answerTo, runnerOf } from '../frame/touch-runner.ts'

interface Answer extends FlankerTrial {
  response: Side | null
  correct: boolean
  rt: number | null
}

const row = (...sides: Side[]) => html`<div class="flk-row">${sides.map(arrowSvg)}</div>`

export const runC05 = runnerOf<'C05', FlankerTrial, Answer>('C05', {
  blocks: ({ practice, trials }) => [
    {
      practice: true,
      introduction: {
        title: 'فلنکر',
        steps: [
          'پنج پیکان در کنار هم نمایش داده می‌شود.',
          'فقط به پیکان میانی توجه کنید.',
          'اگر پیکان میانی به سمت چپ بود دکمه چپ، و اگر به سمت راست بود دکمه راست را لمس کنید.',
          'پیکان‌های کناری گاهی در جهت مخالف هستند؛ به آن‌ها توجه نکنید.',
        ],
        demo: html`${row('L', 'L', 'R', 'L', 'L')}<p class="caption">در این نمونه، پاسخ درست «راست» است.</p>`,
        why: 'توجه انتخابی و کنترل تداخل؛ در فوتبالیست‌های مستعد نوجوان بررسی شده است.',
      },
      trials: flankerTrials(practice),
    },
    { trials: flankerTrials(trials) },
  ],

  scene({ fixMs, timeout, iti }, practice) {
    layTwoButtons(arrowSvg('L'), arrowSvg('R'), ['چپ', 'راست'])
    const scene = layOut(html`
      <div class="flk">
        <span class="cross off">+</span>
        <div class="flk-row off">${(['R', 'R', 'R', 'R', 'R'] as const).map(arrowSvg)}</div>
      </div>`)
    const [cross, arrows] = scene.children as unknown as [HTMLElement, HTMLElement]

    return {
      async trial({ congruent, direction }) {
        const others = congruent === (direction === 'L') ? 'L' : 'R'
        arrows.dataset.middle = direction
        arrows.dataset.others = others
        setShown(cross, true)
        await pause(fixMs)
        const { rt, tap } = await answerTo(
          () => {
            setShown(cross, false)
            setShown(arrows, true)
          },
          { on: bottom(), filter: onButton, within: timeout },
        )
        setShown(arrows, false)
        const response = sideOf(tap)
        const correct = response === direction
        return {
          records: [{ congruent, direction, response, correct, rt }],
          ...(practice ? { comment: verdict(response !== null, correct, 450) } : { rest: iti }),
        }
      },
    }
  },
})
