import { ops } from '../../../frame/ops.ts'

/**
 * Whether answers or a plan were made for somebody else than the person in the profile, such as a father whose phone a
 * child uses now. Nobody grows younger; older answers may still be one's own.
 */
export function madeForAnother({ age, sex }: { age?: number | null; sex?: string | null }): boolean {
  const years = ops.profAge()?.years
  const now = ops.profSex()
  return (!!age && years !== undefined && age > years) || (!!sex && !!now && sex !== now)
}
