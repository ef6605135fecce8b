import './trail-making.css'
import { html, type Markup, raw } from '../../../lib/html.ts'
import { type TrailMakingForm, tmtForms } from '../../engine/trail-forms.ts'
import { fitForm, nearest, type Point } from '../engine/trail-field.ts'
import { type Config, ctl, run } from '../frame/run.ts'
import { ICON } from '../frame/shapes.ts'
import { feedback, layOut, room } from '../frame/stage.ts'
import { waitTap, withoutDoubleTaps } from '../frame/touch.ts'
import { runnerOf } from '../frame/touch-runner.ts'

interface Answer {
  part: 'A' | 'B'
  variant: 'letters' | 'colors' | null
  form: number
  /** From the first circle to the last; 0 when the first was never reached. */
  time_ms: number
  hits: number
  /** Touches on circles, right or wrong, from the first circle on. */
  clicks: number
}

/** Small children alternate between two colours instead of numbers and letters. */
function byColor({ colorBelowAge }: Config<'C14'>): boolean {
  const { ageYears, ageMonths } = run.participant
  return (ageYears ?? 0) + (ageMonths || 0) / 12 < colorBelowAge
}

function hint({ part, variant }: TrailMakingForm): string {
  if (part === 'A') return 'فقط عددها: ۱ ← ۲ ← ۳ …'
  return variant === 'colors'
    ? 'عدد و رنگ: ۱ صورتی ← ۱ زرد ← ۲ صورتی ← ۲ زرد …'
    : 'عدد و حرف: ۱ ← الف ← ۲ ← ب …'
}

const circle = ([x, y]: Point, r: number, label: string, color: string | null): Markup =>
  html`<g class="stop ${color}" transform="translate(${x} ${y})"><circle r="${r - 1}"/><text dy=".35em">${label}</text></g>`

export const runC14 = runnerOf<'C14', TrailMakingForm, Answer>('C14', {
  blocks(cfg) {
    const colors = byColor(cfg)
    return [
      {
        practice: true,
        introduction: {
          title: 'دنبال‌کردن مسیر',
          steps: [
            'دایره‌های شماره‌دار در سطح صفحه پراکنده‌اند.',
            'از ۱ شروع کنید و دایره‌ها را به ترتیب (۲، ۳، ۴ و …) با بیشترین سرعت تا پایان لمس کنید.',
            colors
              ? 'در صفحه دوم، هر عدد دو بار، یک بار صورتی و یک بار زرد، آمده است. آن‌ها را یک‌درمیان لمس کنید: ۱ صورتی ← ۱ زرد ← ۲ صورتی ← ۲ زرد …'
              : 'در صفحه دوم، اعداد و حروف یک‌درمیان هستند: ۱ ← الف ← ۲ ← ب ← ۳ ← پ …',
            'با لمس دایره نادرست، خطی رسم نمی‌شود؛ دایره درست را پیدا کنید و ادامه دهید.',
          ],
          demo: ICON.tmt,
          why: 'سرعت جست‌وجوی دیداری و جابه‌جایی میان دو ترتیب (عدد و حرف)؛ نسخه رایانه‌ای استاندارد با هنجارهای سنی منتشرشده.',
        },
        trials: tmtForms(true, colors),
      },
      { trials: tmtForms(false, colors) },
    ]
  },

  scene: (cfg, practice) => ({
    async trial(form) {
      const [width, height] = room()
      const fit = fitForm(form.points, cfg, [width - 16, height - 16])
      const { points, radius, reach } = fit
      const field = layOut(html`
        <svg class="trail" viewBox="0 0 ${fit.width} ${fit.height}" width="${fit.width}" height="${fit.height}" style="${raw(`--label:${Math.max(12, Math.round(0.85 * radius))}px`)}">
          <path stroke-width="${3 * fit.scale}"/>
          ${points.map((point, i) => circle(point, radius, form.labels[i]!, form.colors[i]!))}
        </svg>`) as unknown as SVGSVGElement
      const line = field.querySelector('path')!
      const stops = [...field.querySelectorAll('.stop')]
      await feedback(hint(form), '', 1300)
      ctl.check()

      let trail = ''
      let [hits, clicks, start, last] = [0, 0, 0, 0]
      const counts = withoutDoubleTaps<number>()
      while (hits < points.length) {
        const tap = await waitTap(field as unknown as HTMLElement)
        ctl.check()
        const { t } = tap!
        // The field moves and shrinks with the window, as after a call.
        const { x, y } = new DOMPoint(tap!.x, tap!.y).matrixTransform(field.getScreenCTM()!.inverse())
        const { index, distance } = nearest(points, x, y)
        if (distance > reach || !counts(index, t)) continue
        if (hits > 0) clicks++
        const stop = stops[index]!
        if (index === hits) {
          if (hits === 0) [start, clicks] = [t, 1]
          trail += `${hits ? 'L' : 'M'}${points[index]}`
          line.setAttribute('d', trail)
          stop.classList.add('reached')
          last = t
          hits++
        } else if (index > hits) {
          stop.classList.add('wrong')
          setTimeout(() => stop.classList.remove('wrong'), 250)
        }
      }
      const { part, variant = null } = form
      return {
        records: [{ part, variant, form: form.form, time_ms: last - start, hits, clicks }],
        comment: [practice ? 'درست' : 'پایان', 'good', 600],
      }
    },
  }),
})
