import { mkdir } from 'node:fs/promises'
import { startServer } from '../server/server.ts'
import { buildSite } from './site.ts'

await buildSite('dist')
await mkdir('.local', { recursive: true })
const port = Number(process.env.PORT ?? 8080)
const { url, close } = await startServer({
  root: 'dist',
  port,
  dataFile: '.local/accounts.json',
  log: line => console.log(line),
}).catch(error => {
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`Port ${port} is taken, perhaps by this app in another window. Stop that one, or set PORT.`)
  process.exit(1)
})
// Closing writes down what was not saved yet.
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => close().then(() => process.exit()))
console.log(`The app runs at ${url} (stop with Ctrl+C). Login codes appear here.`)
