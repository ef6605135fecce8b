import { buildSite } from './site.ts'

await buildSite('dist')
console.log('The site stands in dist/.')
