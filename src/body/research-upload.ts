import { install, ops } from '../frame/ops.ts'
import { state } from '../frame/state.ts'
import { html, type Markup } from '../lib/html.ts'
import { ageFromIso } from '../person/birth/birth-date.ts'
import { TalentEngine } from './engine/talent-engine.ts'

/** What research gets of a finished assessment: the measures with consent, the photo only with its own permission. */

declare module '../frame/ops.ts' {
  interface Ops {
    taSubmitDC(): void
    taPhotoSendable(): boolean
    /** Tells on the photo step whether the photo will leave the device. */
    taPhotoConsentBox(): Markup
    /** Whether the page comes from a server; nothing is sent otherwise. */
    API_ENABLED: boolean
  }
}

const TA_PHOTO_ON = 'عکس همراه با نتیجه همین ارزیابی نگهداری می‌شود و برای بهبود مدل زلو به کار می‌رود.'
const TA_PHOTO_OFF = 'عکس فقط روی همین دستگاه ذخیره می‌شود.'

async function sendPhoto(photoId: string, eventId: string): Promise<void> {
  const { w, h } = state.talent!.photo!
  const jpeg = await ops.taRecordedPhoto()
  if (jpeg) await ops.TarnovelDC.submitPhoto(photoId, eventId, jpeg, { w, h, kind: 't_pose' })
}

function submit(): void {
  const record = state.talent!
  const { birth, height, weightKg, parents, photo } = record
  const analysis = photo?.analysis ?? null
  const age = ageFromIso(birth?.iso)
  const photoId = photo && ops.taPhotoSendable() ? ops.TarnovelDC.newPhotoId() : null
  if (analysis && height) {
    record.photoExtra = TalentEngine.extraMeasures(analysis, height.cm, weightKg)
    ops.taSave()
  }
  const eventId = ops.dcSubmit('anthropometry', {
    engine: TalentEngine.VERSION,
    sex: ops.taGender(),
    age_months: age && age.years * 12 + age.months,
    photo_id: photoId,
    photo_uploaded: photoId !== null,
    photo_extra: analysis && height ? record.photoExtra : null,
    height,
    weight_kg: weightKg,
    parents,
    photo_analyzed: analysis !== null,
    pose_flags: analysis ? TalentEngine.qcPose(analysis).map(({ code }) => code) : [],
    components: (ops.taComputeResults()?.rows ?? []).map(({ id, name, value, unit, status, tier }) => ({
      key: id,
      name,
      value,
      unit,
      status,
      tier,
    })),
  })
  if (photoId && eventId) sendPhoto(photoId, eventId).catch(() => {})
}

install({
  API_ENABLED: location.protocol.startsWith('http'),

  taSubmitDC() {
    try {
      submit()
    } catch {} // the person's own result does not wait for research
  },

  taPhotoSendable: () => ops.TarnovelDC.photoConsentGiven() && ops.consentGiven(),

  taPhotoConsentBox: () =>
    html`<p class="p2-note ta-consent">${ops.TarnovelDC.photoConsentGiven() && ops.API_ENABLED ? TA_PHOTO_ON : TA_PHOTO_OFF}</p>`,
})
