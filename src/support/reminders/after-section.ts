import { SECTION_NAMES, type SectionKey } from '../../frame/sections.ts'
import { nextAssessment, sectionDone } from '../../person/sections/next-section.ts'
import { deliver } from './delivery.ts'
import { settlePassed } from './schedule.ts'
import { changeReminders, readReminders } from './stored-settings.ts'
import { firstReminder } from './texts.ts'

/**
 * For pages without the planning of reminders. It ran when the person left the main page; whoever finishes the section
 * here and puts the phone away must not be reminded of it, but of what is next. Their times stay.
 */
export function remindOfWhatIsLeft(section: SectionKey): void {
  // A page that is left for another one has no time to hand over what it has planned last.
  void deliver(changeReminders(settlePassed(readReminders(), Date.now())).plan)
  let done = sectionDone(section)
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden || done || !sectionDone(section)) return
    done = true
    const { plan, types } = readReminders()
    const next = nextAssessment(section)
    const [type, title, body] = firstReminder(next ? 'next' : 'report', next ? SECTION_NAMES[next] : '')
    const { tr } = window.ZeluI18n
    const left = plan
      .map(item => (item.type === 'resume' ? { ...item, type, title: tr(title), body: tr(body) } : item))
      .filter(item => types[item.type])
    changeReminders({ plan: left })
    void deliver(left)
  })
}
