import { age, profile } from '../person/stored-profile.ts'
import { connectAge } from './engine/person-age.ts'

// Results that were stored without an age are read with the age of the person whom the page is about.
connectAge({ dataCenter: () => age()?.years, profile, now: Date.now })
