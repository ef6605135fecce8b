import { storageFailure } from '../frame/device/storage-notice.ts'
import { install } from '../frame/ops.ts'
import { returnAddress } from '../frame/return-address.ts'
import { CONSENT_VERSION, PHOTO_CONSENT_VERSION } from '../frame/settings.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { request } from '../lib/request.ts'
import {
  assessmentPerson,
  preserveAssessmentPeople,
  SAVED_RESULT_NOTE,
  sameAssessmentPerson,
} from '../person/assessment-person.ts'
import {
  ageFromIso,
  birthDraft,
  checkBirth,
  J,
  MONTHS,
  todayJ,
  validBirth,
} from '../person/birth/birth-date.ts'
import { updateProfile } from '../person/change-profile.ts'
import { reportAssessmentContext } from '../person/report-person.ts'
import { nextAssessment, nextAssessmentLabel } from '../person/sections/next-section.ts'
import {
  age,
  applyPatch,
  birth,
  childId,
  heightCm,
  profile,
  profileReady,
  sex,
  weightKg,
} from '../person/stored-profile.ts'
import { consentDecided, consentGiven, photoConsentGiven } from './consent.ts'
import { flush, queue, submit, VERSION } from './uploaded-events.ts'
import { flushPhotos, newPhotoId, submitPhoto } from './uploaded-photos.ts'

/** Leaves for the profile form of the main page, which comes back to the section `entry` afterwards. */
function openParticipantProfile(entry: 'cog' | 'psy' | 'mind'): void {
  const from = new URLSearchParams(location.search).get('from')
  location.assign(`${returnAddress(from, 'path') ?? './'}?profile=${encodeURIComponent(entry)}`)
}

/** What the main page and the pages of their own share: the person, their results, and what is sent about them. */
export const TarnovelDC = {
  VERSION,
  CONSENT_VERSION,
  PHOTO_CONSENT_VERSION,
  QUEUE_KEY: KEYS.dataCenterQueue,
  SAVED_RESULT_NOTE,

  profile,
  birth,
  age,
  sex,
  heightCm,
  weightKg,
  profileReady,
  applyPatch,
  updateProfile,
  openParticipantProfile,
  childId,

  J,
  MONTHS,
  todayJ,
  ageFromIso,
  checkBirth,
  validBirth,
  birthDraft,

  assessmentPerson,
  sameAssessmentPerson,
  preserveAssessmentPeople,
  reportAssessmentContext,
  nextAssessment,
  nextAssessmentLabel,

  consentDecided,
  consentGiven,
  photoConsentGiven,
  storageFailure,

  submit,
  flush,
  queue,
  request,
  newPhotoId,
  submitPhoto,
  flushPhotos,
}

declare module '../frame/ops.ts' {
  interface Ops {
    TarnovelDC: typeof TarnovelDC
  }
}

install({ TarnovelDC })

function sendWaiting(): void {
  void flush()
  void flushPhotos()
}

// Nothing else repeats a pass. Shortly after the start, so that the first screen has the network to itself.
if (typeof window !== 'undefined') {
  setTimeout(flush, 1500)
  setTimeout(flushPhotos, 2500)
  window.addEventListener('online', sendWaiting)
}
