import { expect, test } from 'vitest'
import { BY_EFFORT, lifeByEffort } from './effort.ts'
import { gymLife } from './gym.ts'
import { PEOPLE } from './people.ts'

test.each(PEOPLE.map(person => [person.name, person] as const))(
  'three months of training keep their word: %s',
  (_, person) => {
    expect(gymLife(person, 'muscle').faults, 'gym').toEqual([])
    for (const programme of BY_EFFORT)
      for (const always of [undefined, 7, 8])
        expect(lifeByEffort(programme, person, always).faults, `${programme.name} ${always}`).toEqual([])
  },
)
