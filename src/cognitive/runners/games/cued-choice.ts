import './cued-choice.css'
import { html, raw } from '../../../lib/html.ts'
import { shuffled, uniform } from '../../../lib/random.ts'
import { verdict } from '../frame/answer-buttons.ts'
import { show } from '../frame/display.ts'
import { layOut, pause, room } from '../frame/stage.ts'
import { answerTo, runnerOf } from '../frame/touch-runner.ts'

type Cue = 'none' | 'valid' | 'invalid'

interface Answer {
  cue: Cue
  target: number
  cuePos: number | null
  response: number | null
  correct: boolean
  rt: number | null
}

const cues = (none: number, valid: number, invalid: number): Cue[] =>
  shuffled([
    ...Array<Cue>(none).fill('none'),
    ...Array<Cue>(valid).fill('valid'),
    ...Array<Cue>(invalid).fill('invalid'),
  ])

const anyOf = (cells: readonly number[]): number => cells[Math.floor(Math.random() * cells.length)]!
const CELLS = [0, 1, 2, 3]

const cellOf = ({ target }: Pick<Event, 'target'>) => (target as Element).closest<HTMLElement>('.cell')

export const runC02 = runnerOf<'C02', Cue, Answer>('C02', {
  blocks: ({ nNoCue, nValid, nInvalid }) => [
    {
      practice: true,
      introduction: {
        title: 'واکنش انتخابی',
        steps: [
          'چهار مربع روی صفحه نمایش داده می‌شود.',
          'با قرمزشدن یکی از مربع‌ها، همان مربع را در کوتاه‌ترین زمان ممکن لمس کنید.',
          'گاهی پیش از آن، دور یکی از مربع‌ها خط‌چین ظاهر می‌شود. معمولاً، اما نه همیشه، همان مربع قرمز می‌شود.',
        ],
        demo: html`<div class="demo-row"><i class="cell cued"></i><b class="then">←</b><i class="cell target"></i></div>`,
        why: 'سرعت انتخاب پاسخ و استفاده از نشانه پیشین.',
      },
      trials: cues(2, 3, 1),
    },
    { trials: cues(nNoCue, nValid, nInvalid) },
  ],

  scene({ itiMin, itiMax, cueLead, timeout }, practice) {
    const side = Math.min(...room()) - 32
    const grid = layOut(html`
      <div class="grid" style="${raw(`--side:${side}px`)}">${CELLS.map(i => html`<i class="cell" data-i="${i}"></i>`)}</div>`)
    const cells = [...grid.children]

    return {
      async trial(cue) {
        await pause(uniform(itiMin, itiMax))
        const target = anyOf(CELLS)
        const cuePos =
          cue === 'none' ? null : cue === 'valid' ? target : anyOf(CELLS.filter(cell => cell !== target))
        const cued = cuePos === null ? null : cells[cuePos]!
        if (cued) {
          await show(() => cued.classList.add('cued'))
          await pause(cueLead)
        }
        const { rt, tap } = await answerTo(
          () => {
            cued?.classList.remove('cued')
            cells[target]!.classList.add('target')
          },
          { on: grid, filter: event => Boolean(cellOf(event)), within: timeout },
        )
        cells[target]!.classList.remove('target')
        const response = tap && Number(cellOf(tap)!.dataset.i)
        const correct = response === target
        return {
          records: [{ cue, target, cuePos, response, correct, rt }],
          comment: practice && verdict(response !== null, correct, 600, 'مربع نادرست'),
        }
      },
    }
  },
})
