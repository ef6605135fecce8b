/*
 * Holds one SVG drawing for each posture or pain problem, as the inner markup without an `svg`
 * element around it. Shared pieces such as the upright body, the arm and the foot are constants,
 * and each figure joins them with paths of its own. Later elements are painted over earlier ones,
 * so the marks for the affected part stand last.
 */
import type { CategoryId } from '../../corrective/data/problems.ts'

/*
 * Small drawings of 48 units, seen from the side unless a leg or the spine tells more from the front. `sore` marks the
 * part that a problem affects, `plumb` the upright line to compare with.
 */
const PLUMB = '<path class="plumb" d="M24 3v42"/>'
/**
 * The wide halo comes before the small dot so that the dot is painted on top of it.
 */
const spot = (x: number, y: number) =>
  `<circle class="halo" cx="${x}" cy="${y}" r="5.500"/><circle class="spot" cx="${x}" cy="${y}" r="2.600"/>`

/**
 * Has no arm, so a figure can add `ARM` or draw its own, as `SP` does with one held straight out.
 */
const UPRIGHT =
  '<circle cx="24.500" cy="8" r="4"/><path d="M24 12.200C22 16.500 22 20 23 24c.7 2.500.5 4.500.5 6.500L24 44h5"/>'
const ARM = '<path d="M23 17.500 25 24l2.500 5"/>'
/**
 * Stops at the hips, at height 26, where `GV` and `GX` begin their own legs.
 */
const FRONT = '<circle cx="24" cy="7.500" r="4"/><path d="M24 11.500V26M16 25l2-10.500h12L32 25"/>'
/**
 * An open piece of path data, not an element: it ends at 10,38, and the figure then draws the
 * sole.
 */
const LOWER_LEG = 'M13 5v20c0 5-3 7-3 13'
/**
 * Uses absolute coordinates and expects to start at 38,38. `FF` gets there with `h28`; `AI` with
 * 6, an arch of 12 and 10, which also make 28.
 */
const FOOT = 'C39.500 34 34 32 30 30.300 25 28.300 22 25 22 20V5'
const GROUND = '<path class="ground" d="M5 41.500h38"/>'

// biome-ignore format: one figure a line
export const POSTURE_FIGURES: Record<CategoryId, string> = {
  KY: `${PLUMB}<circle cx="30.500" cy="11.500" r="4"/><path d="M27 14c-7 .5-10.500 5.500-8.500 11.500 1 3 4 3.500 4 6L23.500 44h5M21.500 20l4 5.500 3 5"/><path class="sore" d="M18.500 12.500C13.500 16 12.500 21.500 14.500 27"/>`,
  FH: `${PLUMB}<circle cx="32" cy="11.500" r="4"/><path d="m28.700 13.800-5.700 3C21.800 21 22 25.500 23.500 30.500L24 44h5M23 18.500l2 6 2.500 5"/><path class="sore" d="M26.500 3.800h10.500M34.300 1.300 37 3.800l-2.700 2.500"/>`,
  RS: `${PLUMB}<circle cx="25.500" cy="8" r="4"/><path d="M24.500 12.200C21 15.500 21 20 23 24.500c.7 2.500.5 4 .5 6L24 44h5M24 13l5 5 1.500 6.500-1.500 6"/><path class="sore" d="M17 17c1-3 3-4.500 6-4.800"/><circle class="sore" cx="29" cy="18" r="3.600"/>`,
  LL: `${PLUMB}<circle cx="24" cy="8" r="4"/><path d="M23.500 12.200C20 16 20.500 19.500 24 22.500c4.500 4 1 7-2.500 9L24 44h5M22.500 17.500l5.500 4.500 2.500 5"/><path class="sore" d="M16.500 19c3.500 3 4 6.500.5 10.500"/>`,
  GV: `${FRONT}<path d="M20.500 26h7M20.500 26c-7 6.500-6.500 11.500.5 18h-3.500M27.500 26c7 6.500 6.500 11.500-.5 18h3.500"/><path class="sore dashed" d="M18.500 35h11"/>`,
  GX: `${FRONT}<path d="M19.500 26h9M19.500 26c0 4 3 6.500 3 9s-4 5-5.500 9h-3.500M28.500 26c0 4-3 6.500-3 9s4 5 5.500 9h3.500"/><circle class="sore" cx="24" cy="35" r="5"/>`,
  FF: `${GROUND}<path d="${LOWER_LEG}h28${FOOT}"/><path class="plumb" d="M16.500 37.500c3-5 9.500-5 12.500 0"/><path class="sore" d="M10.500 38h27"/>`,
  SC: '<circle cx="24" cy="7" r="4"/><path d="M24 11c5.500 4.500 5 8.500.5 12s-4 7.500-.5 11M15 15.500 13.500 27M33 13l1.500 11.500M18.500 34V44M29.500 35.500V44"/><path class="sore" d="M15 16l18-3.500M17 32.500l14 3.200"/>',
  LB: `${UPRIGHT}${ARM}${spot(22.500, 27)}`,
  NP: `${UPRIGHT}${ARM}${spot(23.200, 14)}`,
  SP: `${UPRIGHT}<path d="M23 18h13.500"/>${spot(23, 18)}`,
  PF: `${UPRIGHT}${ARM}${spot(25.800, 37)}`,
  KO: `<circle cx="21" cy="8" r="4"/><path d="M20.700 12.200 20 28l-1.500 16h4.500M20 28l8 6-2 10h4.500M20.700 17l5.300 5.500 7-.5"/><path d="M31.500 21.500h3L36.500 44"/>${spot(28, 34)}`,
  AI: `${GROUND}<path d="${LOWER_LEG}h6c3-3.500 9-3.500 12 0h10${FOOT}"/><path class="sore" d="M14 31c2-2.500 5-4 8.500-3.500"/>${spot(18, 28.500)}`,
}
