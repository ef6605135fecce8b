import { assessmentPerson, personDifference } from '../../core/assessment-person.ts'
import { install } from '../../core/ops.ts'
import { state } from '../../core/state.ts'
import { html, type Markup } from '../../lib/html.ts'
import { currentContext } from './collection.ts'
import { differenceText } from './sections.ts'

declare module '../../core/ops.ts' {
  interface Ops {
    /**
     * Until somebody new has a result of their own, the screens go on showing those of the person before. This says
     * so; null while the results belong to the person of the profile.
     */
    rpOtherPersonNote?(): Markup | null
  }
}

install({
  rpOtherPersonNote() {
    const difference = personDifference(currentContext().person, assessmentPerson(state.profile))
    if (!difference.birth && !difference.sex) return null
    return html`<p class="p2-card warn">${`این نتایج با ${differenceText(difference)} متفاوتی ثبت شده است. برای نمایه فعلی، آزمون‌ها را دوباره انجام دهید.`}</p>`
  },
})
