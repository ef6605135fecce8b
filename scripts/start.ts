import { mkdir } from 'node:fs/promises'
import { startServer } from '../server/server.ts'
import { buildSite } from './site.ts'

await buildSite('dist')
await mkdir('.local', { recursive: true })
const { url } = await startServer({
  root: 'dist',
  port: Number(process.env.PORT ?? 8080),
  dataFile: '.local/accounts.json',
  log: line => console.log(line),
})
console.log(`The app runs at ${url} (stop with Ctrl+C). Login codes appear here.`)
