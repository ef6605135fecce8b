import { createHash } from 'node:crypto'
import { cp, mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import * as esbuild from 'esbuild'
import { fillReport } from '../src/cognitive/research-report/engine-tables.ts'

/** Scripts that run before anything is drawn: small, blocking, each on its own. */
const EARLY = ['early', 'splash', 'splash-held']
/** Scripts that run beside a page, in a worker. */
const WORKERS = ['landmark-worker']
/** One module script (and its style sheet) a page; what they share is split off by the bundler. */
const PAGES = ['main', 'cognitive', 'psychological', 'cog-norm-builder', 'cognitive-report']

/** Nothing runs that the app did not bring along; the pose models need WebAssembly. */
const POLICY = [
  "default-src 'self'",
  "script-src 'self' 'wasm-unsafe-eval'",
  "style-src 'self' 'unsafe-inline'",
  "img-src 'self' blob: data:",
  "media-src 'self' blob: data:",
  "font-src 'self'",
  "connect-src 'self'",
  "worker-src 'self'",
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'none'",
].join('; ')

const shared = {
  bundle: true,
  minify: true,
  target: ['chrome100', 'firefox100', 'safari15.4'],
  charset: 'utf8',
  external: ['/fonts/*'],
  logLevel: 'warning',
} satisfies esbuild.BuildOptions

const version = (content: string | Buffer) => createHash('sha256').update(content).digest('hex').slice(0, 8)

/**
 * The bundler puts the content hash into the file names. Here every file gets a lasting name, and its address a
 * `v` with the hash, so that the offline worker can replace an old version of a file by the new one. Gives, for
 * every script, the addresses of the scripts that it cannot start without.
 */
async function giveLastingNames(folder: string, meta: esbuild.Metafile): Promise<Map<string, string[]>> {
  const lasting = new Map<string, { name: string; address: string }>()
  let nameless = 0
  for (const path of Object.keys(meta.outputs).sort()) {
    const [file, name, hash, ending] = /([^/]+)-([A-Z0-9]{8})\.(js|css)$/.exec(path) ?? []
    if (!file) continue
    if (ending === 'css' && !PAGES.includes(name!)) {
      // The sheet of a page holds the styles of the scripts that follow later, too.
      await rm(join(folder, file))
      continue
    }
    const newName = `${name === 'chunk' ? `shared-${++nameless}` : name}.${ending}`
    lasting.set(file, { name: newName, address: `${newName}?v=${version(hash!)}` })
  }
  for (const [file, { name }] of lasting) {
    let text = await readFile(join(folder, file), 'utf8')
    for (const [other, { address }] of lasting) text = text.replaceAll(other, address)
    await writeFile(join(folder, file), text)
    await rename(join(folder, file), join(folder, name))
  }
  return new Map(
    Object.entries(meta.outputs).flatMap(([path, { imports }]) => {
      const script = lasting.get(basename(path))
      const needed = imports.filter(({ kind }) => kind === 'import-statement')
      return script
        ? [[script.name, needed.map(({ path: other }) => lasting.get(basename(other))!.address)]]
        : []
    }),
  )
}

/** A page document with its policy, and the version of every script and style sheet that it names. */
async function writePage(page: string, folder: string, needed: Map<string, string[]>): Promise<void> {
  let text = await readFile(join('pages', page), 'utf8')
  text = text.replace(/ *<!-- head -->\n/, await readFile('pages/parts/head.html', 'utf8'))
  text = fillReport(text)
  text = text.replace('<!-- policy -->', `<meta http-equiv="Content-Security-Policy" content="${POLICY}">`)
  for (const [whole, attribute, file] of text.matchAll(/(src|href)="([\w-]+\.(?:js|css))"/g)) {
    const content = await readFile(join(folder, file!))
    text = text.replace(whole, `${attribute}="${file}?v=${version(content)}"`)
    // Without this the browser learns of the shared scripts only after the first one has arrived.
    const early = (needed.get(file!) ?? []).map(
      address => `    <link rel="modulepreload" href="${address}">\n`,
    )
    text = text.replace('  </head>', `${early.join('')}  </head>`)
  }
  await writeFile(join(folder, page), text)
}

async function copyAssets(folder: string): Promise<void> {
  await cp('media', folder, { recursive: true })
  const fonts = 'node_modules/@fontsource-variable/vazirmatn/files'
  await mkdir(join(folder, 'fonts'), { recursive: true })
  for (const script of ['arabic', 'latin']) {
    await cp(
      join(fonts, `vazirmatn-${script}-wght-normal.woff2`),
      join(folder, `fonts/vazirmatn-${script}.woff2`),
    )
  }
  for (const model of ['pose', 'hands']) {
    await cp(join('node_modules/@mediapipe', model), join(folder, 'assets/mediapipe', model), {
      recursive: true,
      // The heavy model is too slow for phones.
      filter: path => !/(?:README\.md|package\.json|index\.d\.ts|heavy\.tflite)$/.test(path),
    })
  }
}

/** Writes the whole site into `folder`, which is emptied first. */
export async function buildSite(folder: string): Promise<void> {
  await rm(folder, { recursive: true, force: true })
  await mkdir(folder, { recursive: true })
  await esbuild.build({
    ...shared,
    entryPoints: [...EARLY, ...WORKERS].map(name => `src/pages/${name}.ts`),
    outdir: folder,
    format: 'iife',
  })
  const { metafile } = await esbuild.build({
    ...shared,
    entryPoints: PAGES.map(name => `src/pages/${name}.ts`),
    outdir: folder,
    format: 'esm',
    splitting: true,
    entryNames: '[name]-[hash]',
    chunkNames: '[name]-[hash]',
    metafile: true,
  })
  const needed = await giveLastingNames(folder, metafile)
  await copyAssets(folder)
  for (const page of await readdir('pages')) if (page.endsWith('.html')) await writePage(page, folder, needed)
}
