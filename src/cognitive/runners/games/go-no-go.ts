import './reaction.css'
import { html } from '../../../lib/html.ts'
import { uniform } from '../../../lib/random.ts'
import { goNoGoOrder, type Signal } from '../engine/trial-lists.ts'
import { type Comment, layOut, pause, setShown } from '../frame/stage.ts'
import { answerTo, runnerOf } from '../frame/touch-runner.ts'

interface Answer {
  type: Signal
  responded: boolean
  rt: number | null
}

function comment(signal: Signal, responded: boolean): Comment {
  if (responded === (signal === 'go')) return ['درست', 'good', 500]
  return [signal === 'go' ? 'لمس لازم بود' : 'لمس لازم نبود', 'bad', 500]
}

export const runC03 = runnerOf<'C03', Signal, Answer>('C03', {
  blocks: ({ nGo, nNoGo, maxNoGoRun }) => [
    {
      practice: true,
      introduction: {
        title: 'Go / No-Go',
        steps: [
          'با ظاهرشدن دایره سبز، صفحه را در کوتاه‌ترین زمان ممکن لمس کنید.',
          'با ظاهرشدن مربع قرمز با علامت ضربدر، صفحه را لمس نکنید.',
          'بیشتر محرک‌ها سبز هستند؛ به محرک‌های قرمز توجه کنید.',
        ],
        demo: html`
          <div class="demo-row">
            <figure><i class="signal go"></i><figcaption>لمس کنید</figcaption></figure>
            <figure><i class="signal nogo"></i><figcaption>لمس نکنید</figcaption></figure>
          </div>`,
        why: 'تمایز محرک‌ها و بازداری پاسخ؛ این نسخه با آزمون علامت توقف یکسان نیست.',
      },
      trials: ['go', 'nogo', 'go', 'nogo'],
    },
    { trials: goNoGoOrder(nGo, nNoGo, maxNoGoRun) },
  ],

  scene({ itiMin, itiMax, stimMs, window: answerMs }, practice) {
    const scene = layOut(html`
      <div class="signals">
        <i class="signal go off"></i>
        <i class="signal nogo off"></i>
      </div>`)
    const [go, noGo] = scene.children as unknown as [Element, Element]

    return {
      async trial(type) {
        await pause(uniform(itiMin, itiMax))
        const signal = type === 'go' ? go : noGo
        let hiding: ReturnType<typeof setTimeout> | undefined
        const { rt } = await answerTo(
          () => {
            setShown(signal, true)
            hiding = setTimeout(setShown, stimMs, signal, false)
          },
          { within: answerMs },
        )
        clearTimeout(hiding)
        setShown(signal, false)
        const responded = rt !== null
        // Every trial lasts the whole window, whenever the answer came.
        if (responded) await pause(Math.max(0, answerMs - rt))
        return { records: [{ type, responded, rt }], comment: practice && comment(type, responded) }
      },
    }
  },
})
