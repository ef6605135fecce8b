// Runs one of the TypeScript tasks beside this file, after installing what is missing:
//   node scripts/run.mjs start | build | test | bench | media | figures | months | texts
// It needs nothing but Node.js and npm, so it also works on a fresh checkout.
import { execFileSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'

const root = resolve(dirname(fileURLToPath(import.meta.url)), '..')
process.chdir(root)

const [task = 'start', ...rest] = process.argv.slice(2)

const installed = 'node_modules/.package-lock.json'
if (!existsSync(installed) || statSync(installed).mtimeMs < statSync('package-lock.json').mtimeMs) {
  console.log('Installing packages …')
  execFileSync('npm', ['ci', '--no-audit', '--no-fund'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
}

const { build } = await import('esbuild')
const outfile = resolve(`node_modules/.cache/tasks/${task}.mjs`)
await build({
  entryPoints: [`scripts/${task}.ts`],
  outfile,
  bundle: true,
  platform: 'node',
  format: 'esm',
  packages: 'external',
  sourcemap: 'inline',
  logLevel: 'warning',
})
process.argv.splice(1, process.argv.length, outfile, ...rest)
await import(`${pathToFileURL(outfile)}?${Date.now()}`)
