import { install } from '../frame/ops.ts'
import { returnAddress } from '../frame/return-address.ts'
import { settings } from '../frame/settings.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    /** Back to the screen that opened the page. */
    backToApp(): void
    /** To the hub of the five sections. */
    backToHub(): void
    goToReport(): void
    /** To the first section after this one that is not done, or the report. */
    goNextSection(section: 'cog' | 'psy'): void
  }
}

/** The main page's address, as it opened this one. */
const from = () => new URLSearchParams(location.search).get('from')
const cut = (address: string | null, at: RegExp) => address?.split(at, 1)[0] ?? './'
const path = () => cut(returnAddress(from(), 'whole'), /[?#]/)

install({
  backToApp: () => location.assign(returnAddress(from(), 'whole') ?? './'),
  backToHub: () => location.assign(`${path()}?view=talent`),
  goToReport() {
    const address = cut(returnAddress(from(), 'whole'), /#/)
    location.assign(`${address}${address.includes('?') ? '&' : '?'}view=report`)
  },
  goNextSection(section) {
    const address = returnAddress(from(), section === 'psy' ? 'pathWithBlanks' : 'path') ?? './'
    location.assign(`${address}?go=next&after=${section}`)
  },
})

/** The app's public address when the page was opened from a copy that somebody else serves. */
function foreignHost(): string | null {
  const publicUrl: string = settings.publicUrl
  const own = ['localhost', '127.0.0.1', '', publicUrl && new URL(publicUrl).hostname]
  return publicUrl && !own.includes(location.hostname) ? publicUrl : null
}

/** Leaves for the sign-in, which comes back to this page; phone Back does not return here. */
export function leaveForConsent(section: 'cog' | 'psy'): void {
  const address = returnAddress(from(), 'whole') ? path() : (foreignHost() ?? './')
  location.replace(`${address}?consent=${section}`)
}
