/*
 * Runs a memory test in which blocks light up one after another and are then tapped in the same or
 * the reverse order. The blocks function lays out a short practice and a series of growing lengths
 * for each direction; scene draws the board and plays the trials. Within a trial, present shows
 * the sequence, recall gathers the taps and attempt compares the two. The flag failed is shared by
 * the trials of a scene and ends the series.
 */
import './block-span.css'
import { html, raw } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { shuffled } from '../../../lib/random.ts'
import type { Introduction } from '../frame/instructions.ts'
import { type Config, ctl } from '../frame/run.ts'
import { ICON } from '../frame/shapes.ts'
import { banner, feedback, layOut, pause, room, setShown } from '../frame/stage.ts'
import { evTime, waitTap, withoutDoubleTaps } from '../frame/touch.ts'
import { type Block, runnerOf } from '../frame/touch-runner.ts'

/** Centres of the nine blocks, as fractions of the board. */
const CORSI_POS = [
  [0.15, 0.74],
  [0.42, 0.86],
  [0.8, 0.78],
  [0.25, 0.46],
  [0.58, 0.56],
  [0.86, 0.4],
  [0.13, 0.16],
  [0.46, 0.24],
  [0.74, 0.11],
] as const

type Direction = 'fwd' | 'bwd'

/** Sequences of one length: the next one is given only after a mistake. */
interface Trial {
  direction: Direction
  length: number
  attempts: number
}

interface Answer {
  direction: Direction
  length: number
  sequence: number[]
  response: number[]
  correct: boolean
}

const forward: Introduction = {
  title: 'حافظه مربع‌ها',
  steps: [
    'چند مربع یکی‌یکی قرمز می‌شوند. ترتیب آن‌ها را به خاطر بسپارید.',
    'سپس مربع‌ها را به همان ترتیب لمس کنید.',
    'طول توالی به‌تدریج افزایش می‌یابد.',
  ],
  demo: ICON.corsi,
  why: 'یادآوری ترتیب مکان‌ها؛ نتیجه به طول توالی، چیدمان و روش اجرا وابسته است.',
}

const backward: Introduction = {
  title: 'اکنون ترتیب معکوس',
  steps: ['مربع‌ها مانند مرحله قبل قرمز می‌شوند.', 'این بار از آخرین مربع شروع کنید و به نخستین مربع برسید.'],
  button: 'تمرین ترتیب معکوس',
}

/** One sequence of two to try it out, then ever longer ones. */
function directionBlocks(
  direction: Direction,
  longest: number,
  { startLen, trialsPerLen }: Config<'C08'>,
): Block<Trial>[] {
  // Both ends are included: from 2 to 5 gives 2, 3, 4 and 5.
  const lengths = Array.from({ length: longest - startLen + 1 }, (_, i) => startLen + i)
  return [
    {
      practice: true,
      introduction: direction === 'fwd' ? forward : backward,
      trials: [{ direction, length: 2, attempts: 1 }],
    },
    {
      introduction: {
        title: direction === 'fwd' ? 'آزمون اصلی' : 'بخش دوم: ترتیب معکوس',
        steps: [
          `آغاز با توالی ${persianDigits(startLen)}تایی`,
          'با اولین پاسخ درست، توالی بعدی یک مربع بلندتر می‌شود. اگر پاسخ نادرست باشد، یک فرصت دیگر با همان تعداد مربع دارید.',
        ],
        button: 'شروع',
        head: ['مرحله تمرینی به پایان رسید.', 'اکنون آزمون اصلی آغاز می‌شود؛ با دقت پاسخ دهید.'],
      },
      trials: lengths.map(length => ({ direction, length, attempts: trialsPerLen })),
    },
  ]
}

/**
 * Gives null when the event fell between the blocks, on the board itself.
 */
const blockOf = ({ target }: Pick<Event, 'target'>) => (target as Element).closest<HTMLElement>('.blk')

export const runC08 = runnerOf<'C08', Trial, Answer>('C08', {
  blocks: cfg => [
    ...directionBlocks('fwd', cfg.maxLenFwd, cfg),
    ...(cfg.backward ? directionBlocks('bwd', cfg.maxLenBwd, cfg) : []),
  ],

  scene({ onMs, gapMs }, practice) {
    const side = Math.min(...room()) - 32
    const board = layOut(html`
      <div class="st-field board" style="${raw(`--side:${side}px`)}">${CORSI_POS.map(
        ([x, y], i) =>
          html`<button type="button" class="blk" aria-label="خانه ${persianDigits(i + 1)}" data-i="${i}" style="${raw(`left:${100 * x}%;top:${100 * y}%`)}"></button>`,
      )}</div>`)
    // The position in this list equals data-i, so the numbers in sequence and response mean the
    // same blocks.
    const blocks = [...board.children] as HTMLElement[]
    const message = banner('')
    message.classList.add('above', 'off')

    async function present(sequence: number[]): Promise<void> {
      await pause(700)
      for (const i of sequence) {
        blocks[i]!.classList.add('lit')
        await pause(onMs)
        blocks[i]!.classList.remove('lit')
        await pause(gapMs)
      }
    }

    async function recall(length: number): Promise<number[]> {
      const response: number[] = []
      // Created anew for each recall, so that no tap of an earlier sequence counts towards a
      // double tap.
      const counts = withoutDoubleTaps<HTMLElement>()
      const answers = (event: Event) => {
        const block = blockOf(event)
        return block !== null && counts(block, evTime(event))
      }
      while (response.length < length) {
        const tap = await waitTap(board, null, answers)
        ctl.check()
        const block = blockOf(tap!)!
        response.push(Number(block.dataset.i))
        block.classList.add('touched')
        // Not awaited, so the next tap can come while this block is still highlighted.
        setTimeout(() => block.classList.remove('touched'), 200)
      }
      return response
    }

    async function attempt({ direction, length }: Trial): Promise<Answer> {
      // Taking the start of a shuffled list means that no block occurs twice. The length must not
      // exceed nine, or the sequence would be shorter than the answer that recall waits for.
      const sequence = shuffled(blocks.map((_, i) => i)).slice(0, length)
      await present(sequence)
      message.textContent = direction === 'fwd' ? 'به همان ترتیب لمس کنید.' : 'به ترتیب معکوس لمس کنید.'
      setShown(message, true)
      const response = await recall(length)
      setShown(message, false)
      // Reversing a copy keeps the recorded sequence in the order shown: for 3, 7, 1 the expected
      // backward answer is 1, 7, 3.
      const expected = direction === 'fwd' ? sequence : [...sequence].reverse()
      const correct = response.every((block, i) => block === expected[i])
      await feedback(correct ? 'درست' : 'نادرست', correct ? 'good' : 'bad', practice ? 800 : 450)
      return { direction, length, sequence, response, correct }
    }

    let failed = false
    return {
      async trial(trial) {
        // Once a length has been failed, the longer ones are passed over without being shown.
        if (failed) return null
        const records: Answer[] = []
        // Stops at the first correct answer. With two attempts, right at once leaves one record;
        // wrong then right leaves two, and the series goes on; wrong twice sets failed.
        while (records.length < trial.attempts && !records.at(-1)?.correct) records.push(await attempt(trial))
        failed = !records.at(-1)?.correct
        return { records }
      },
    }
  },
})
