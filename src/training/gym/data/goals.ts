export type GoalKey = 'muscle' | 'strength' | 'fatloss' | 'health' | 'endurance' | 'power'

export const GOALS: readonly { key: GoalKey; fa: string }[] = [
  { key: 'muscle', fa: 'افزایش حجم عضلانی' },
  { key: 'strength', fa: 'قدرت بیشینه' },
  { key: 'fatloss', fa: 'کاهش چربی و تناسب اندام' },
  { key: 'health', fa: 'سلامت و آمادگی عمومی' },
  { key: 'endurance', fa: 'استقامت عضلانی' },
  { key: 'power', fa: 'توان و عملکرد ورزشی' },
]

export const GOAL_FA = Object.fromEntries(GOALS.map(({ key, fa }) => [key, fa])) as Record<GoalKey, string>
