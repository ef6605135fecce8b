import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import type { ComponentId, PhotoAnalysis } from '../../engine/types.ts'

/**
 * People who never lived: their pictures are computed from these lengths, so that everything from a picture to
 * the measured ratios can be held against the truth.
 */
interface Person {
  /** Metres; limbs and widths between the centres of the joints, hands to the tip of the middle finger. */
  stature: number
  shoulders: number
  hips: number
  upperArm: number
  forearm: number
  hand: number
  thigh: number
  shank: number
  /** Height of the ankle joint and of the crotch over the floor. */
  ankle: number
  crotch: number
}

// biome-ignore format: table
export const PEOPLE = {
  adult: { stature: 1.76, shoulders: 0.35, hips: 0.17, upperArm: 0.28, forearm: 0.245, hand: 0.18, thigh: 0.42, shank: 0.415, ankle: 0.085, crotch: 0.82 },
  child: { stature: 1.325, shoulders: 0.27, hips: 0.13, upperArm: 0.205, forearm: 0.175, hand: 0.135, thigh: 0.29, shank: 0.29, ankle: 0.085, crotch: 0.502 },
  /** In long trousers, by a phone that is held at an angle. */
  tilted: { stature: 1.76, shoulders: 0.35, hips: 0.17, upperArm: 0.28, forearm: 0.245, hand: 0.18, thigh: 0.42, shank: 0.415, ankle: 0.085, crotch: 0.816 },
} satisfies Record<string, Person>

export type Example = keyof typeof PEOPLE

export const pictureOf = (example: Example): string => `src/body/photo/examples/${example}.jpg`

/**
 * What the photo components would be if everything were seen exactly; cm for lengths. What differs from it comes from
 * the models, however the picture is framed, scaled or mirrored: they place ankles 2 to 5 cm too high, hips 2 cm too
 * high and 1 cm too far out, elbows 1 to 2 cm too far in, and let a hand begin 2 cm beyond the wrist. Hair and toes count
 * as height, which takes 2 to 3 % off every length.
 */
export function trueValues(person: Person): Partial<Record<ComponentId, number>> {
  const { stature, shoulders, hips, upperArm, forearm, hand, thigh, shank, ankle, crotch } = person
  const arm = upperArm + forearm + hand
  return {
    leg_length: 100 * (ankle + shank + thigh),
    thigh: 100 * thigh,
    shank: 100 * shank,
    knee_height: 100 * (ankle + shank),
    upper_arm: 100 * upperArm,
    forearm: 100 * forearm,
    arm_span: 100 * (shoulders + 2 * arm),
    total_arm: 100 * arm,
    hand_length: 100 * hand,
    crural: shank / thigh,
    brachial: forearm / upperArm,
    us_ls: (stature - crotch) / crotch,
    bi_shoulder: 100 * shoulders,
    bi_hip: 100 * hips,
    hip_shoulder: hips / shoulders,
    intermembral: (100 * (upperArm + forearm)) / (thigh + shank),
  }
}

/** Has the app's own models look at the picture. */
export const analyseExample = (page: Page, example: Example): Promise<PhotoAnalysis> =>
  page.evaluate(
    async address => {
      const picture = new Image()
      picture.src = address
      await picture.decode()
      const found = await window.ops.TalentVision.analyze(picture)
      if (!found.ok) throw new Error(found.reason)
      return found
    },
    `data:image/jpeg;base64,${readFileSync(pictureOf(example), 'base64')}`,
  )
