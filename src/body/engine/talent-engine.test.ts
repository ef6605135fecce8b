/*
 * Holds the photo geometry against a synthetic T-pose whose lengths can be worked out by hand.
 * Each case spoils one thing in that pose, a landmark, the silhouette, the hands or the height,
 * and checks which values and flags change. The same pose, scaled to fractions of the frame, goes
 * through the live camera check, so both judgements rest on one set of joints. The last group
 * covers the additional research measures, which report gaps as codes instead of throwing.
 */
import { describe, expect, it } from 'vitest'
import { LIVE_POSES, liveFrame, tPose } from './t-pose.fixture.ts'
import { TalentEngine } from './talent-engine.ts'
import type { BodyComponentRow, PhotoAnalysis } from './types.ts'

/**
 * The functions are called here without their object, so none of them may rely on `this`.
 */
const { computeAll, qcPose, evaluateLive, extraMeasures, P } = TalentEngine
/**
 * Keyed by id, so that a case can name its row without depending on the order of the rows.
 */
const rowsOf = (photo: PhotoAnalysis | null, heightCm = 180) =>
  Object.fromEntries(computeAll(photo, heightCm).rows.map(row => [row.id, row])) as Record<
    string,
    BodyComponentRow
  >
const codes = (flags: { code: string }[]) => flags.map(({ code }) => code)

describe('body components', () => {
  it('measures a flawless photo', () => {
    const { rows, scaleCmPerPx, poseFlags } = computeAll(tPose(), 180)
    expect(poseFlags).toEqual([])
    expect(scaleCmPerPx).toBeCloseTo(0.2, 12)
    // The silhouette runs from row 50 to row 950, so 900 pixels stand for 180 cm and one pixel for
    // 0.2 cm. The leg, from the hip at 490 to the soles at 950, is 460 pixels or 92 cm. The arm
    // span is the shoulder width plus both arms: 36 + 2 × 73 = 182.
    const expected = {
      leg_length: 92,
      thigh: 42,
      shank: 40,
      knee_height: 50,
      upper_arm: 30,
      forearm: 25,
      arm_span: 182,
      total_arm: 73,
      hand_length: 18,
      crural: 40 / 42,
      brachial: 25 / 30,
      us_ls: 96 / 84,
      bi_shoulder: 36,
      bi_hip: 20,
      hip_shoulder: 20 / 36,
      intermembral: (55 / 82) * 100,
      hand_width_ratio: 8 / 18,
    }
    // This must hold before the loop below, which pairs values and rows by index alone.
    expect(rows.map(row => row.id)).toEqual(Object.keys(expected))
    Object.values(expected).forEach((value, i) => {
      expect(rows[i]!.value, rows[i]!.id).toBeCloseTo(value, 9)
      expect(rows[i]!.status).toBe('ok')
    })
    // The body fit reads the first of these by its place.
    const extras = rows.find(row => row.id === 'us_ls')!.extras
    expect(extras.map(extra => extra.unit)).toEqual(['cm', 'pct'])
    expect(extras[0]!.value).toBeCloseTo(84, 9)
  })

  it('uses the side that can be seen, and loses only what needs the missing points', () => {
    // With the right hip below the visibility needed, the left one counts alone: 950 − 480 = 470
    // pixels, or 94 cm. The hip width needs both ends and has no value.
    const oneHip = rowsOf(tPose({ R_HIP: { v: 0.4 }, L_HIP: { y: 480 } }))
    expect(oneHip.leg_length!.value).toBeCloseTo(94, 9)
    expect(oneHip.bi_hip!.value).toBeNull()

    const noHands = rowsOf({ ...tPose(), hands: null })
    const lost = Object.values(noHands).filter(row => row.value === null)
    expect(lost.map(row => row.id)).toEqual(['arm_span', 'total_arm', 'hand_length', 'hand_width_ratio'])
    // The row's own `NO_VALUE` comes first, then the flag of the photo that explains it.
    expect(codes(lost[0]!.flags)).toEqual(['NO_VALUE', 'HANDS'])
    expect(lost[0]!.status).toBe('na')
  })

  it('keeps the value of a flagged row, and flags only the rows that the fault reaches', () => {
    // Elbow and wrist drop by 45.9 over 150 and 84.1 over 275 pixels, a straight arm about 17°
    // below horizontal. That flags the arm, but the forearm can still be measured and the legs are
    // not touched.
    const rows = rowsOf(tPose({ L_EL: { y: 265.9 }, L_WR: { y: 304.1 } }))
    expect(rows.forearm).toMatchObject({ status: 'warn', value: expect.any(Number) })
    expect(rows.thigh!.status).toBe('ok')
  })

  it.each([
    ['no photo', null, 180, ['NO_VALUE', 'NO_SIL']],
    ['no silhouette', { ...tPose(), sil: null }, 180, ['NO_VALUE', 'NO_SIL']],
    ['an empty silhouette', tPose({}, { top: 950 }), 180, ['NO_VALUE', 'NO_SIL']],
    ['no height', tPose(), Number.NaN, ['NO_VALUE']],
    ['a height of 0', tPose(), 0, ['NO_VALUE']],
  ])('has 17 rows without values for %s', (_, photo, heightCm, flags) => {
    // A silhouette with its top at 950 has no height to divide by, and an unusable stature leaves
    // no scale either. The full set of rows still comes back, so a caller need not handle a
    // shorter list.
    const { rows, scaleCmPerPx } = computeAll(photo, heightCm)
    expect(scaleCmPerPx).toBeNull()
    expect(rows).toHaveLength(17)
    for (const row of rows) {
      expect(row).toMatchObject({ value: null, status: 'na', extras: [] })
      expect(codes(row.flags)).toEqual(flags)
    }
  })

  it('has no trunk ratio when the lower segment is impossible', () => {
    // The soles, the crown and a row above the crown: in none of these places does the crotch
    // split the body into two real segments.
    for (const crotchY of [950, 50, 20]) {
      expect(rowsOf(tPose({}, { crotchY })).us_ls).toMatchObject({ value: null, extras: [] })
    }
  })
})

describe('photo check', () => {
  it.each<[string, PhotoAnalysis, string[]]>([
    ['cut off at both ends', tPose({}, { top: 10, bottom: 990 }), ['FRAME_TOP', 'FRAME_BOTTOM']],
    ['480 pixels tall in half the image', { ...tPose({}, { top: 300, bottom: 780 }), H: 960 }, ['SMALL']],
    ['a leaning body', tPose({ L_SH: { x: 665 }, R_SH: { x: 485 } }), ['TILT']],
    ['an unseen elbow', tPose({ L_EL: { v: 0.4 } }), ['LOW_VIS', 'ARMS']],
    ['an arm 13° below horizontal', tPose({ L_EL: { y: 254.6 }, L_WR: { y: 283.5 } }), []],
    ['an arm 17° below horizontal', tPose({ L_EL: { y: 265.9 }, L_WR: { y: 304.1 } }), ['ARMS']],
    ['a bent elbow', tPose({ R_EL: { y: 260 } }), ['ELBOW']],
    ['a wrist at the edge', tPose({ L_WR: { x: 995 } }), ['FRAME_SIDE']],
    ['one hand', { ...tPose(), hands: { L: tPose().hands!.L, R: null } }, ['HANDS']],
    ['no gap between the legs', tPose({}, { crotchY: null }), ['LEGS']],
    ['legs wide apart', tPose({ L_ANK: { x: 620 }, R_ANK: { x: 380 } }), ['LEGS']],
    ['no landmarks at all', { ...tPose(), lm: [], hands: null }, ['LOW_VIS', 'ARMS', 'HANDS', 'LEGS']],
  ])('%s', (_, photo, expected) => {
    // The whole list is compared in order, so a case also fails when its fault raises a flag that
    // is not listed.
    expect(codes(qcPose(photo))).toEqual(expected)
  })
})

describe('live camera', () => {
  it.each(LIVE_POSES)('%s', (name, joints, msg) => {
    expect(evaluateLive(liveFrame(joints), 1000, 1000)).toEqual({ ok: name === 'a good pose', msg })
  })

  it('sees a person who is turned away', () => {
    const lm = liveFrame()
    // `liveFrame` builds new points on each call, so this change does not leak into other tests.
    lm[P.L_SH]!.z = 0.1
    expect(evaluateLive(lm, 1000, 1000).msg).toBe('کاملاً رو به دوربین بایستید.')
  })

  it('never lets the shutter go on half a result', () => {
    const holes = liveFrame().map((point, i) => (i === P.L_EL ? undefined : point)) as ReturnType<
      typeof liveFrame
    >
    expect(evaluateLive(null, 1000, 1000).ok).toBe(false)
    // One landmark short of the 33.
    expect(evaluateLive(liveFrame().slice(0, 32), 1000, 1000).ok).toBe(false)
    expect(evaluateLive(holes, 1000, 1000).ok).toBe(false)
    expect(evaluateLive(liveFrame(), 0, 0).ok).toBe(false)
  })

  it('asks for less height where the frame is narrow', () => {
    // 0.50625 is 0.9 × 1080 / 1920. The same product for a square frame would be 0.9, above the
    // 0.85 expected below.
    expect(TalentEngine.targetFill(1080, 1920)).toBeCloseTo(0.50625, 12)
    expect(TalentEngine.targetFill(1000, 1000)).toBe(0.85)
  })
})

describe('measures for research', () => {
  it('computes what the photo shows', () => {
    // Values ending in `_h` are shares of the 900 pixel body height: shoulders 180 / 900 = 0.2,
    // waist 160 / 900 = 0.1778. The left knee lies 20 pixels inwards, which adds about 5.44° above
    // and 5.71° below it to 180°. 64 kg has the cube root 4, so `hwr` is 180 / 4 = 45.
    expect(extraMeasures(tPose({ L_KNEE: { x: 530 } }), 180, 64)).toEqual({
      v: 'photo-extra-1.0.0',
      values: {
        shoulder_h: 0.2,
        hip_h: 0.1111,
        trunk_h: 0.3,
        shoulder_tilt_deg: 0,
        pelvis_tilt_deg: 0,
        tilt_diff_deg: 0,
        waist_h: 0.1778,
        shoulder_waist: 1.125,
        // The left knee lies towards the middle.
        knee_hka_L: 191.15,
        knee_hka_R: 180,
        ankle_gap_h: 0.1111,
        hwr: 45,
        ectomorphy: 4.36,
      },
      q: ['LEGS_APART'],
    })
  })

  // With the cube root 4, the first three heights give height-weight ratios of 40.75, 40.5 and
  // 38.25, where the formula changes from one branch to the next. The last two weights are out of
  // range and count as no weight.
  it.each([
    [163, 64, 1.25],
    [162, 64, 1.12],
    [153, 64, 0.1],
    [180, 10, undefined],
    [180, 250, undefined],
  ])('ectomorphy at %d cm and %d kg is %s', (heightCm, weightKg, ectomorphy) => {
    const { values, q } = extraMeasures(tPose(), heightCm, weightKg)
    expect(values.ectomorphy).toBe(ectomorphy)
    expect(q.includes('NO_WEIGHT')).toBe(ectomorphy === undefined)
  })

  it('notes what is missing and never fails', () => {
    // The order of the codes is part of the expectation. `LEGS_APART` comes from the unspoiled
    // pose itself, as in the first test of this group.
    expect(extraMeasures(tPose({ L_KNEE: { v: 0 } }, { waist: null }), 180, null).q).toEqual([
      'NO_WAIST',
      'LEGS_APART',
      'NO_WEIGHT',
      'LOW_VIS',
    ])
    expect(extraMeasures(null, 180, 70)).toMatchObject({ values: {}, q: ['NO_INPUT'] })
  })
})
