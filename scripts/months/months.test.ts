import { expect, test } from 'vitest'
import { BY_EFFORT, lifeByEffort } from './effort.ts'
import { gymLife } from './gym.ts'
import { PEOPLE } from './people.ts'

test.each(PEOPLE.map(person => [person.name, person] as const))(
  'three months of training keep their word: %s',
  (_, person) => {
    expect(gymLife(person, 'muscle').faults, 'gym').toEqual([])
    for (const programme of BY_EFFORT)
      expect(lifeByEffort(programme, person).faults, programme.name).toEqual([])
  },
)
