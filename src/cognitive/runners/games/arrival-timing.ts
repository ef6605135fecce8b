import './arrival-timing.css'
import { html } from '../../../lib/html.ts'
import { shuffled, uniform } from '../../../lib/random.ts'
import { arrivalComment } from '../engine/timing-comments.ts'
import type { Config } from '../frame/run.ts'
import { ICON } from '../frame/shapes.ts'
import { layOut, pause, room, setShown } from '../frame/stage.ts'
import { answerTo, runnerOf } from '../frame/touch-runner.ts'

const SPEEDS = ['slow', 'med', 'fast'] as const
type Speed = (typeof SPEEDS)[number]

interface Answer {
  speed: Speed
  travel_ms: number
  /** Touch minus arrival. */
  error: number | null
}

/** Places along the track, as shares of the area's width; the style sheet draws track and goal at the same ones. */
const [START, GOAL, END] = [0.08, 0.85, 0.9]

/** Levels may vary the travel times. */
type Jittered = Config<'C13'> & { travelJitter?: number }

export const runC13 = runnerOf<'C13', Speed, Answer>('C13', {
  blocks: ({ perSpeed }) => [
    {
      practice: true,
      introduction: {
        title: 'پیش‌بینی زمان رسیدن',
        steps: [
          'یک توپ قرمز روی خط به سمت دیواره تیره حرکت می‌کند.',
          'درست در لحظه رسیدن توپ به دیواره، صفحه را لمس کنید.',
          'سرعت توپ در هر کوشش متفاوت است.',
        ],
        demo: ICON.cat,
        why: 'خطای زمان‌بندی نسبت به لحظه رسیدن؛ دقت و ثبات پاسخ جداگانه بررسی می‌شوند.',
      },
      trials: SPEEDS,
    },
    { trials: shuffled(SPEEDS.flatMap(speed => Array<Speed>(perSpeed).fill(speed))) },
  ],

  scene({ travelMs, travelJitter = 0, delayMin, delayMax, lateWindow }: Jittered, practice) {
    const [width] = room()
    const track = layOut(html`
      <div class="roll">
        <i class="track"></i>
        <i class="goal"></i>
        <i class="ball"></i>
      </div>`)
    const ball = track.lastElementChild as HTMLElement
    const place = (share: number) => {
      const x = Math.min(END, START + share * (GOAL - START)) * width
      ball.style.transform = `translateX(${x}px)`
    }

    return {
      async trial(speed) {
        const jitter = practice ? 0 : uniform(-travelJitter, travelJitter)
        const travel = Math.round(travelMs[speed] * (1 + jitter))
        place(0)
        setShown(ball, true)
        await pause(uniform(delayMin, delayMax))
        const { rt } = await answerTo(() => place(0), {
          within: travel + lateWindow,
          move: elapsed => place(elapsed / travel),
        })
        const error = rt === null ? null : rt - travel
        if (!practice) setShown(ball, false)
        return {
          records: [{ speed, travel_ms: travel, error }],
          ...(practice ? { comment: arrivalComment(error) } : { rest: 300 }),
        }
      },
    }
  },
})
