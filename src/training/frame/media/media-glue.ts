import { afterDraw } from '../../../frame/draw/after-draw.ts'
import { ops } from '../../../frame/ops.ts'
import { state } from '../../../frame/state.ts'
import { html, raw } from '../../../lib/html.ts'
import { type Glue, own } from '../glue.ts'
import type { Programme } from '../programme.ts'
import { RUNTIMES } from '../timers.ts'
import { askForClip, clipKnown } from './clip-files.ts'
import { speak } from './speech.ts'

/** Voice, beep and demo box of a programme. */
export const mediaGlue = (programme: Programme): Partial<Glue> => {
  const { demo, sound } = programme
  return {
    Speak: text => speak(text, sound.rate),

    Beep() {
      ops.zlBeep()
      try {
        navigator.vibrate?.(sound.vibrate)
      } catch {}
    },

    Gender: () => demo.sex(own(programme, 'Prog')()) || state.profile.gender || 'boy',

    DemoHTML: (id, small) =>
      html`<div class="tp-demo ${small && 'small'}" id="${id}" ${raw('aria-hidden="true"')}></div>`,

    MountDemo(id, exercise, variant) {
      const box = document.getElementById(id)
      if (!box || !exercise) return
      // A redraw puts an empty box in the place of the one in which the exercise goes on moving.
      const runtime = RUNTIMES[programme.key]
      const shown = [exercise, variant, own(programme, 'Gender')()].join()
      if (runtime.demo?.exercise === shown) return box.replaceWith(runtime.demo.box)
      runtime.demo = { exercise: shown, box }
      afterDraw(async () => {
        if (runtime.demo?.box !== box) return
        const clip = demo.clip(exercise, variant)
        const known = clip ? clipKnown(clip) : false
        const figures = ops[demo.figures]
        // Only a phase of the month changes the figure; other variants have clips of their own.
        const phase = typeof variant === 'number' ? variant : undefined
        const drawn = !known && figures?.mount(box, exercise, own(programme, 'Gender')(), phase)
        if (clip && !drawn) return ops.zlMountDemoVideo(box, clip)
        // The figure moves at once; a clip takes its place as soon as the server turns out to have one.
        if (known !== undefined || !(await askForClip(clip)) || !box.isConnected) return
        figures?.unmount(box)
        ops.zlMountDemoVideo(box, clip)
      })
    },
  }
}
