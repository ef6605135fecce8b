/** What stands around a figure: its drawing, and how far it reaches. The ground is at 0, and up is negative. */
export interface Scenery {
  drawing: string
  left?: number
  right?: number
  top?: number
}

/** How each kind of prop is drawn; a prop may need to know what stands beside it in its record. */
export type SceneryTable<Props> = {
  readonly [K in keyof Props]-?: ((value: NonNullable<Props[K]>, props: Props) => Scenery) | null
}

/** Everything that the records of an animation name. */
export const sceneryOf = <Props extends object>(
  table: SceneryTable<Props>,
  records: readonly Props[],
): Scenery[] =>
  records.flatMap(props =>
    (Object.keys(table) as (keyof Props)[]).flatMap(key => {
      const [draw, value] = [table[key], props[key]]
      return draw && value !== undefined ? [draw(value as NonNullable<Props[typeof key]>, props)] : []
    }),
  )
