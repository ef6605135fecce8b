import { install } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { html, type Markup } from '../../lib/html.ts'
import { assessmentPerson, personDifference } from '../../person/assessment-person.ts'
import { currentContext } from '../collection.ts'
import { differenceText } from '../section-names.ts'

declare module '../../frame/ops.ts' {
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
