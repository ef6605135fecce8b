import { install, ops } from '../frame/ops.ts'
import { CONSENT_VERSION, settings } from '../frame/settings.ts'
import { state } from '../frame/state.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { readJson } from '../lib/store.ts'
import { consentDecided, consentGiven } from './consent.ts'

/** Who answers for the data, as the privacy sheet tells it. */
const SITE = {
  controller_name: settings.controllerName,
  contact: settings.contact,
  retention_months: 24,
  consent_version: CONSENT_VERSION,
}

declare module '../frame/ops.ts' {
  interface Ops {
    SITE: typeof SITE
    /** True when the profile is complete; otherwise the profile form opens and goes on to `next` after saving. */
    requireParticipant(next: () => void): boolean
    /** The one consent is given at sign-in, so entries never have to ask. */
    requireConsent(next?: () => void): true
    getConsent(): Record<string, unknown> | null
    consentDecided: typeof consentDecided
    consentGiven: typeof consentGiven
    /** Queues a data-center event, only with consent; gives its id or null. */
    dcSubmit(module: string, data: Record<string, unknown>): string | null
  }
}

install({
  SITE,
  consentDecided,
  consentGiven,

  requireParticipant(next) {
    ops.refreshProfile()
    if (ops.TarnovelDC.profileReady(state.profile)) return true
    ops.withSections(() => ops.openProfileForm?.('assessment', next))
    return false
  },

  requireConsent: () => true,

  getConsent: () => readJson(KEYS.consent),

  dcSubmit(module, data) {
    if (!consentGiven()) return null
    try {
      ops.ensureChildId()
      return ops.TarnovelDC.submit(module, data)
    } catch {
      // The section's own record is stored already; losing the research copy must not stop the person.
      return null
    }
  },
})
