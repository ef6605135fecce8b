import { BY_EFFORT, lifeByEffort } from './months/effort.ts'
import { gymLife } from './months/gym.ts'
import { type Life, PEOPLE } from './months/people.ts'

/**
 * Lives three months in each training programme as five kinds of people would, who answer as their real strength would,
 * and prints what each week asks of them, to be read as a coach would. `npm run months -- gym` lives only in one, and
 * `npm run months -- home 8` as people who call every session an 8 of 10 (not in the gym, where the sets tell it).
 */
const [wanted, said] = process.argv.slice(2)
const always = said ? Number(said) : undefined

function print(title: string, { rows, faults, summary }: Life): void {
  console.log(`\n${title}`)
  for (const [name, weeks] of rows)
    console.log(`  ${name.slice(0, 38).padEnd(40)}${weeks.map(week => week.padStart(9)).join('')}`)
  if (summary) console.log(`  ${summary}`)
  for (const fault of faults) console.log(`  ! ${fault}`)
}

for (const person of PEOPLE) {
  if (!wanted || wanted === 'gym') print(`gym, ${person.name}`, gymLife(person, 'muscle'))
  for (const programme of BY_EFFORT)
    if (!wanted || wanted === programme.name)
      print(`${programme.name}, ${person.name}`, lifeByEffort(programme, person, always))
}
