import { round } from '../../../lib/number.ts'
import type { RawEvidenceCell, Tier } from '../../../scoring/types.ts'
import type { Ability } from './abilities.ts'

/**
 * How athletes differ from the general population in their cognitive abilities, in standard deviations. Targets are
 * never negative: more of an ability is better. 0 says that only the direction is documented.
 */

export type AbilityCells = Partial<Record<Ability, RawEvidenceCell>>

export const TIER_LABEL: Partial<Record<Tier, string>> = {
  quant: 'پژوهش مستقیم در همین رشته',
  qual: 'شواهد گروه رشته‌ها (فراتحلیل یا مقایسه چندرشته‌ای)',
  extrap: 'تعمیم‌یافته از گروه رشته‌ها',
}

/** Effects over many sports. Inhibition differs by who sets the pace: the opponent of a team or of one, or oneself. */
export const ES = { ps: 0.39, wm: 0.3, inh_team: 0.75, inh_ext: 0.27, inh_self: 0.25 }

/**
 * Spatial span of 188 high-performance athletes, 2026: how far three groups lie from the mean of all athletes.
 * Rounded, so that sports of the same level rank as equal, whether or not they were merged.
 */
const WM_FAM = {
  team: round(ES.wm + 0.21, 2),
  precision_skill: round(ES.wm - 0.22, 2),
  speed_strength: round(ES.wm - 0.2, 2),
}

/** Flexibility of aerobically trained and of high-intensity team athletes. */
export const FLEX = { flex_aerobic: 0.31, flex_hiit_team: 0.65 }

/**
 * Number-connection speed of 595 national-squad athletes, 2026: mean of the squad and its size. The population has
 * mean 100 and standard deviation 10.
 */
export const SQUAD_PS_TABLE = {
  basketball: [115.36, 75],
  volleyball: [109.18, 177],
  icehockey: [104.17, 126],
  artistic: [106.15, 39],
  rhythmic: [106.84, 32],
  trampoline: [109.46, 46],
  tabletennis: [109.7, 40],
  pentathlon: [107.69, 32],
} satisfies Record<string, [mean: number, n: number]>

export type Squad = keyof typeof SQUAD_PS_TABLE

/** The squads that speak for a sport of ours. */
export const SQUAD_OF: Readonly<Record<string, Squad>> = {
  'SP-005': 'basketball',
  'SP-011': 'tabletennis',
  'SP-020': 'artistic',
  'SP-021': 'rhythmic',
  'SP-023': 'trampoline',
  'SP-039': 'volleyball',
}

/** The family of every sport, before sports are merged for the catalogue. */
// biome-ignore format: table
export const FAMILIES = {
  racket: { name: 'راکتی (واکنشی)', sports: ['SP-004', 'SP-010', 'SP-011', 'SP-051'] },
  striking: { name: 'رزمی ضربه‌ای و شمشیربازی (واکنشی)', sports: ['SP-006', 'SP-007', 'SP-028', 'SP-043', 'SP-055'] },
  grappling: { name: 'رزمی گرفتنی', sports: ['SP-012', 'SP-037', 'SP-057'] },
  team: { name: 'تیمی (راهبردی)', sports: ['SP-005', 'SP-031', 'SP-032', 'SP-033', 'SP-039', 'SP-041', 'SP-042', 'SP-054', 'SP-059'] },
  precision: { name: 'دقتی و هدف‌گیری', sports: ['SP-008', 'SP-009', 'SP-038', 'SP-052', 'SP-053'] },
  aesthetic: { name: 'ژیمناستیک و رشته‌های مهارتی‌ـ‌هنری', sports: ['SP-020', 'SP-021', 'SP-023', 'SP-022', 'SP-029', 'SP-049', 'SP-056'] },
  endurance: { name: 'استقامتی (هوازی)', sports: ['SP-002', 'SP-013', 'SP-017', 'SP-027', 'SP-030', 'SP-034', 'SP-036', 'SP-015'] },
  speedpow: { name: 'سرعتی‌ـ‌توانی', sports: ['SP-001', 'SP-014', 'SP-016', 'SP-018', 'SP-035', 'SP-046', 'SP-047'] },
  strength: { name: 'قدرتی', sports: ['SP-019', 'SP-040', 'SP-058'] },
  other: { name: 'سایر (فاقد شواهد شناختی)', sports: ['SP-003', 'SP-024', 'SP-025', 'SP-026', 'SP-044', 'SP-045', 'SP-048', 'SP-050'] },
} satisfies Record<string, { name: string; sports: string[] }>

export type Family = keyof typeof FAMILIES

export const PACING: Record<Family, keyof typeof ES> = {
  racket: 'inh_ext',
  striking: 'inh_ext',
  grappling: 'inh_ext',
  team: 'inh_team',
  precision: 'inh_self',
  aesthetic: 'inh_self',
  endurance: 'inh_self',
  speedpow: 'inh_self',
  strength: 'inh_self',
  other: 'inh_self',
}

const c = (z: number, tier: Tier, src: string): RawEvidenceCell => ({ z, tier, src })

const PACED = 'Stop-signal inhibition by pacing: meta-analysis, 2023'
const INTERCEPTIVE = 'Processing speed in interceptive sports and by skill: meta-analyses, 2010 and 2021'
const SPAN_GROUPS = 'Spatial span of high-performance athletes by group, 2026'
const WM_ATHLETES = 'Working memory of athletes and non-athletes: meta-analysis, 2024'
const ANTICIPATION = 'Coincidence anticipation of racket players'

/** What holds for a family of sports. It says nothing about one sport, so no cell is better than "qual". */
export const FAMILY_CELLS: Record<Family, AbilityCells> = {
  racket: {
    ps: c(ES.ps, 'qual', INTERCEPTIVE),
    inh: c(ES[PACING.racket], 'qual', PACED),
    wm: c(ES.wm, 'extrap', WM_ATHLETES),
    cat: c(0, 'qual', ANTICIPATION),
  },
  striking: {
    ps: c(ES.ps, 'qual', INTERCEPTIVE),
    inh: c(ES[PACING.striking], 'qual', PACED),
    wm: c(ES.wm, 'extrap', WM_ATHLETES),
    cat: c(0, 'extrap', `${ANTICIPATION}, extended to combat at a distance`),
  },
  grappling: {
    ps: c(ES.ps, 'extrap', `${INTERCEPTIVE}; no study of grappling`),
    inh: c(ES[PACING.grappling], 'extrap', `${PACED}; no study of grappling`),
  },
  team: {
    ps: c(ES.ps, 'extrap', 'Strategic sports are faster than static ones: meta-analysis, 2021'),
    inh: c(ES[PACING.team], 'qual', `${PACED}; Stroop and attention-network comparisons`),
    wm: c(WM_FAM.team, 'qual', SPAN_GROUPS),
    flex: c(
      FLEX.flex_hiit_team,
      'qual',
      'Flexibility of high-intensity team athletes; open against closed skills',
    ),
    mot: c(0, 'qual', 'Object tracking at a sensory station, 598 athletes'),
  },
  precision: {
    inh: c(ES[PACING.precision], 'qual', PACED),
    wm: c(WM_FAM.precision_skill, 'extrap', `${SPAN_GROUPS}; these sports were not sampled`),
  },
  aesthetic: {
    ps: c(ES.ps, 'extrap', 'Gymnasts and trampolinists of national squads are above the population'),
    inh: c(ES[PACING.aesthetic], 'qual', PACED),
    wm: c(WM_FAM.precision_skill, 'qual', SPAN_GROUPS),
  },
  endurance: {
    inh: c(ES[PACING.endurance], 'qual', PACED),
    wm: c(WM_FAM.speed_strength, 'qual', SPAN_GROUPS),
    flex: c(FLEX.flex_aerobic, 'qual', 'Flexibility of aerobically trained athletes'),
  },
  speedpow: {
    inh: c(ES[PACING.speedpow], 'qual', PACED),
    wm: c(WM_FAM.speed_strength, 'qual', SPAN_GROUPS),
    flex: c(0, 'extrap', 'One of twelve variables in a comparison of 2024'),
  },
  strength: {
    wm: c(WM_FAM.speed_strength, 'extrap', `${SPAN_GROUPS}; these sports were not sampled`),
  },
  other: {},
}

/** Studies of the very sport. They stand in place of the cell of its family. */
// biome-ignore format: table
export const SPORT_CELLS: Readonly<Record<string, AbilityCells>> = {
  // tennis
  'SP-010': {
    inh: c(ES.inh_ext, 'quant', 'Tennis players stop better than swimmers and controls'),
    cat: c(0, 'quant', 'Coincidence anticipation of tennis players'),
  },
  // badminton
  'SP-004': {
    inh: c(ES.inh_ext, 'quant', 'Badminton players stop more often than non-athletes'),
    cat: c(0, 'quant', 'Coincidence anticipation of badminton players'),
    ps: c(ES.ps, 'quant', 'Badminton players are faster than volleyball players'),
  },
  // table tennis
  'SP-011': {
    inh: c(0.59, 'quant', 'Executive control in the attention network test, t(63) = 2.36, d about 0.59'),
    cat: c(0, 'quant', 'Coincidence anticipation of table-tennis players'),
  },
  // fencing
  'SP-028': { inh: c(ES.inh_ext, 'quant', 'Fencers are faster in go/no-go than swimmers and non-athletes') },
  // boxing
  'SP-006': {
    ps: c(ES.ps, 'quant', 'Processing speed goes with the accuracy of punches'),
    inh: c(ES.inh_ext, 'quant', 'Go/no-go goes with the accuracy of punches'),
  },
  // football
  'SP-033': {
    wm: c(WM_FAM.team, 'qual', 'Above the norms, but no difference between elite and sub-elite: level of the group'),
    inh: c(ES.inh_team, 'quant', 'Stop-signal inhibition of talented players'),
    flex: c(0.75, 'quant', 'Elite against sub-elite youth in Trail Making B−A, F(1,84) = 11.7, d about 0.75'),
  },
  // basketball
  'SP-005': { mot: c(0, 'quant', 'Tracking speed goes with assists, steals and turnovers') },
  // volleyball
  'SP-039': {
    flex: c(0, 'quant', 'Task switching differs by role'),
    wm: c(WM_FAM.team, 'quant', 'Working memory is the main predictor of performance, β = .45'),
    inh: c(ES.inh_team, 'quant', 'Professional players are faster in two tasks of executive control'),
  },
  // shooting
  'SP-008': { ps: c(ES.ps, 'quant', 'The fastest visual processing among athletes') },
  // handball
  'SP-041': { inh: c(ES.inh_team, 'quant', 'Response inhibition of hand and foot in experts') },
}

/** Studies that looked for a difference in one sport and found none. */
export const REMOVE: Readonly<Record<string, Partial<Record<Ability, string>>>> = {
  'SP-041': { mot: 'Experts and novices in handball did not differ in object tracking' },
  'SP-030': { inh: 'Swimmers did not differ from non-athletes in stopping' },
  'SP-002': { inh: 'Elite cross-country skiers did not differ from controls in executive control' },
}

/** Kabaddi, polo and mountain biking: that they belong to their family is itself a guess. */
export const FAMILY_ONLY_DOWNGRADE: readonly string[] = ['SP-054', 'SP-059', 'SP-015']

/** What sets athletes of any sport apart. Without it, a lack of studies would itself look like a profile. */
export const COG_BASE: AbilityCells = {
  inh: c(ES.inh_self, 'qual', `${PACED}, the size for sports at one's own pace`),
  wm: c(ES.wm, 'qual', WM_ATHLETES),
  ps: c(0, 'extrap', 'Athletes of other sports are faster'),
  flex: c(0, 'extrap', 'Athletes of other sports are more flexible'),
  cat: c(0, 'extrap', 'Athletes of other sports anticipate better'),
}
