import '../offer-card.css'
import { closeLayer, openLayer } from '../../frame/draw/layer.ts'
import { ops } from '../../frame/ops.ts'
import { html } from '../../lib/html.ts'
import { ZeluNet } from '../connectivity.ts'
import { mascotPicture } from '../mascot-picture.ts'
import { ZeluNext } from '../next-step.ts'
import { blocked, usable } from './delivery.ts'
import { changeReminders, readReminders } from './stored-settings.ts'

const TWO_WEEKS = 14 * 86_400_000

const card = () => html`
  <div class="zl-ask">
    <section class="offer-card" role="dialog" aria-modal="true" aria-label="یادآورهای زلو">
      ${mascotPicture('')}
      <div class="offer-text">
        <h2>هر وقت لازم بود یادآوری کنم؟</h2>
        <p>برای اینکه ارزیابی یا تمرین نیمه‌کاره نماند، زلو می‌تواند گاهی یادآوری کند؛ حداکثر یک بار در روز و در همان ساعتی که معمولاً از زلو استفاده می‌کنید.</p>
      </div>
      <div class="offer-buttons">
        <button type="button" class="btn-primary">بله، یادآوری کن</button>
        <button type="button" class="btn-ghost">فعلاً نه</button>
      </div>
    </section>
  </div>`

const open = () => document.querySelector('.zl-ask')

export function closeAsk(): void {
  const layer = open()
  if (layer) closeLayer(layer)
}

/** Nobody is asked before they have done something worth being reminded of, nor more than twice, nor where yes must fail. */
function mayAsk(now: number): boolean {
  const { on, asked } = readReminders()
  if (!usable() || on || blocked() || asked.length >= 2 || !ZeluNet.online()) return false
  const { done, training } = ZeluNext.status()
  return now - (asked.at(-1) ?? 0) >= TWO_WEEKS && (done > 0 || training)
}

/** Asks whether reminders are welcome, before the browser asks in its own words; tells whether it did. */
export function askForReminders(force = false): boolean {
  const now = Date.now()
  if (open() || !(force || mayAsk(now))) return false
  const layer = openLayer(card())
  const [yes, no] = layer.querySelectorAll('button')
  layer.addEventListener('click', ({ target }) => {
    if (target === layer || target === no) closeAsk()
    if (target !== yes) return
    yes!.disabled = true
    void ops.ZeluNotify?.enable()
  })
  changeReminders({ asked: [...readReminders().asked, now] })
  return true
}
