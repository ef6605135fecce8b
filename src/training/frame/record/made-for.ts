import { ops } from '../../../frame/ops.ts'

/**
 * Whether answers or a plan were made for somebody else than the person in the profile, such as a father whose phone a
 * child uses now. Nobody grows younger, but a birth date may have been a year off.
 */
export function madeForAnother({ age, sex }: { age?: number | null; sex?: string | null }): boolean {
  const years = ops.profAge()?.years
  const now = ops.profSex()
  return (!!age && years !== undefined && age > years + 1) || (!!sex && !!now && sex !== now)
}
