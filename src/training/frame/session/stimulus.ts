import { about } from '../../../i18n/about.ts'
import { html } from '../../../lib/html.ts'
import type { StimulusFrame } from '../../engine/stimulus.ts'
import { own } from '../glue.ts'
import type { Player, Programme, Step } from '../programme.ts'
import { runAfter } from '../timers.ts'

/** Shows the prompts of a mental task while the person moves. Every redraw of the step begins a new stream. */
export function runStimulus(programme: Programme, step: Step, player: Player): void {
  const { key, play } = programme
  const stream = play.live?.stream(step, player, (Date.now() + player.i) % 100_000)
  if (!stream) return

  const show = ({ text, sub, big, frame, bg, color }: Partial<StimulusFrame>) => {
    const box = document.getElementById(`${key}Stim`)
    if (!box) return
    box.classList.toggle('big', !!big)
    box.classList.toggle('frame', !!frame)
    box.style.backgroundColor = bg ?? ''
    box.style.color = color ?? ''
    box.innerHTML = html`${text}${sub && html`<small>${sub}</small>`}`.text
  }

  const next = () => {
    const prompt = stream.next()
    const { text, speak, subject, ms, then } = prompt
    const inSubject = (words: string) => (subject ? about(subject, words) : words)
    show({ ...prompt, text: inSubject(text) })
    if (speak) own(programme, 'Speak')(inSubject(speak))
    runAfter(key, ms, () => {
      if (!then) return next()
      show(then)
      runAfter(key, then.ms, next)
    })
  }
  runAfter(key, play.live!.delay, next)
}
