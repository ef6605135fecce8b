export type Region = 'knee' | 'ankle' | 'hip' | 'lowback' | 'neck' | 'shoulder' | 'elbow' | 'wrist'

/** Names of body regions as people choose them; earlier forms called the hip otherwise. */
export const REGION_KEYS: Record<string, Region> = {
  زانو: 'knee',
  'مچ پا': 'ankle',
  'لگن و ران': 'hip',
  'لگن/ران': 'hip',
  کمر: 'lowback',
  گردن: 'neck',
  شانه: 'shoulder',
  آرنج: 'elbow',
  'مچ دست': 'wrist',
}

/** The name that the programme's own texts use. */
export const REGION_FA = Object.fromEntries(
  Object.entries(REGION_KEYS).map(([fa, region]) => [region, fa]),
) as Record<Region, string>

/** All regions, in the order in which pain is looked at. */
export const REGIONS = Object.keys(REGION_FA) as Region[]

/** Where somebody can say that it hurts: each region once, by the first name that people choose it with. */
export const PAIN_PLACES = Object.entries(REGION_KEYS).filter(
  ([, region], i, all) => all.findIndex(([, other]) => other === region) === i,
)
