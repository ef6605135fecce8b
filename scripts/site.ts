import { createHash } from 'node:crypto'
import { cp, mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { basename, extname, join, sep } from 'node:path'
import * as esbuild from 'esbuild'
import { fillReport } from '../src/cognitive/research-report/engine-tables.ts'
import { writeBundleList } from './bundle-list.ts'
import { dictionaryScript, readDictionaries } from './dictionaries.ts'

/** Scripts that run before anything is drawn: small, blocking, each on its own. */
const EARLY = ['early', 'splash', 'splash-held']
/** Scripts that run beside a page, in a worker. */
const WORKERS = ['landmark-worker']
/** Serves the app without a network. It must keep its address: the browser looks there for a newer one. */
const OFFLINE_WORKER = 'sw'
/** One module script (and its style sheet) a page; what they share is split off by the bundler. */
const PAGES = ['main', 'cognitive', 'psychological', 'cog-norm-builder', 'cognitive-report']

/** The sections of the main page, which load while the person looks at its first screen. */
const LATER = 'main-sections.js'
/** Tells the browser to compile a whole script while it loads, beside the page, and not when a screen first needs a part of it. */
const COMPILE_NOW = '//# allFunctionsCalledOnLoad'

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

/** Writes a script or style sheet with its version at the end, by which the offline worker knows it, and gives its address. */
async function writeVersion(folder: string, name: string, text: string, v = version(text)): Promise<string> {
  await writeFile(join(folder, name), `${text.trimEnd()}\n/*v=${v}*/\n`)
  return `${name}?v=${v}`
}

/** What a page has to know of a script or style sheet. */
interface BuiltFile {
  address: string
  /** Addresses of the scripts that it cannot start without. */
  needed: string[]
  /** Addresses of those that it loads later. */
  later: string[]
}

/**
 * The bundler puts the content hash into the file names. Here every file gets a lasting name, and its address a
 * `v` with the hash, so that the offline worker can replace an old version of a file by the new one.
 */
async function giveLastingNames(folder: string, meta: esbuild.Metafile): Promise<Map<string, BuiltFile>> {
  const lasting = new Map<string, { name: string; v: string; address: string }>()
  for (const [path, { inputs }] of Object.entries(meta.outputs)) {
    const [file, name, hash, ending] = /([^/]+)-([A-Z0-9]{8})\.(js|css)$/.exec(path) ?? []
    if (!file) continue
    if (ending === 'css' && !PAGES.includes(name!)) {
      // The sheet of a page holds the styles of the scripts that follow later, too.
      await rm(join(folder, file))
      continue
    }
    // Named after the modules in it, a shared script keeps its name while others change.
    const newName = `${name === 'chunk' ? `shared-${version(Object.keys(inputs).join())}` : name}.${ending}`
    if ([...lasting.values()].some(other => other.name === newName)) throw new Error(`two files ${newName}`)
    const v = version(hash!)
    lasting.set(file, { name: newName, v, address: `${newName}?v=${v}` })
  }
  for (const [file, { name, v }] of lasting) {
    let text = await readFile(join(folder, file), 'utf8')
    if (name === LATER) text = `${COMPILE_NOW}\n${text}`
    for (const [other, { address }] of lasting) text = text.replaceAll(other, address)
    await rm(join(folder, file))
    await writeVersion(folder, name, text, v)
  }

  const imports = (path: string, kind: string) =>
    (meta.outputs[path]?.imports ?? []).filter(found => found.kind === kind).map(found => found.path)
  /** The scripts, with all that they cannot start without. */
  const whole = (paths: string[], found = new Set<string>()): Set<string> => {
    for (const path of paths) if (!found.has(path)) whole(imports(path, 'import-statement'), found.add(path))
    return found
  }
  const addressOf = (path: string) => lasting.get(basename(path))!.address
  const files = new Map<string, BuiltFile>()
  for (const path of Object.keys(meta.outputs)) {
    const script = lasting.get(basename(path))
    if (!script) continue
    const needed = whole(imports(path, 'import-statement'))
    const later = [...whole(imports(path, 'dynamic-import'))].filter(next => !needed.has(next))
    files.set(script.name, {
      address: script.address,
      needed: [...needed].map(addressOf),
      later: later.map(addressOf),
    })
  }
  return files
}

/** A page document with its policy, and the version of every script and style sheet that it names. */
async function writePage(page: string, folder: string, files: Map<string, BuiltFile>): Promise<void> {
  let text = await readFile(join('pages', page), 'utf8')
  for (const part of ['head', 'settings'])
    text = text.replace(
      new RegExp(` *<!-- ${part} -->\\n`),
      await readFile(`pages/parts/${part}.html`, 'utf8'),
    )
  text = fillReport(text)
  text = text.replace('<!-- policy -->', `<meta http-equiv="Content-Security-Policy" content="${POLICY}">`)
  for (const [whole, attribute, name] of text.matchAll(/(src|href)="([\w-]+\.(?:js|css))"/g)) {
    const { address, needed, later } = files.get(name!)!
    text = text.replace(whole, `${attribute}="${address}"`)
    const links = [
      // Without this the browser learns of the shared scripts only after the first one has arrived.
      ...needed.map(next => `    <link rel="modulepreload" href="${next}">\n`),
      // Browsers pass over this one: it tells the offline worker what else the page will need.
      ...later.map(next => `    <link rel="offline" href="${next}">\n`),
    ]
    text = text.replace('  </head>', `${links.join('')}  </head>`)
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

/** Only pages in another display language load a dictionary. Gives the version of both together. */
async function writeDictionaries(folder: string): Promise<string> {
  const { en, ar } = readDictionaries()
  const scripts = { en: dictionaryScript('en', en), ar: dictionaryScript('ar', ar) }
  const v = version(scripts.en + scripts.ar)
  for (const [language, script] of Object.entries(scripts))
    await writeVersion(folder, `zelu-i18n-${language}.js`, script, v)
  return v
}

/** Version and size of every file of the landmark models. */
async function modelFiles(folder: string): Promise<Record<string, Record<string, [string, number]>>> {
  const files: Record<string, Record<string, [string, number]>> = {}
  for (const model of await readdir(join(folder, 'assets/mediapipe'))) {
    const room = join(folder, 'assets/mediapipe', model)
    files[model] = {}
    for (const name of (await readdir(room)).sort()) {
      const content = await readFile(join(room, name))
      files[model][name] = [version(content), content.length]
    }
  }
  return files
}

/** What home and hubs show beside their texts. */
async function shellPictures(folder: string): Promise<string[]> {
  const found = await Promise.all(
    ['ui', 'fonts'].map(async room =>
      (await readdir(join(folder, room), { recursive: true }))
        .filter(name => extname(name))
        .map(name => `${room}/${name.replaceAll(sep, '/')}`),
    ),
  )
  return found.flat().sort()
}

/** Writes the whole site into `folder`, which is emptied first. */
export async function buildSite(folder: string): Promise<void> {
  await rm(folder, { recursive: true, force: true })
  await mkdir(folder, { recursive: true })
  await copyAssets(folder)
  const MODEL_FILES = JSON.stringify(await modelFiles(folder))
  await esbuild.build({
    ...shared,
    entryPoints: [...EARLY, ...WORKERS, OFFLINE_WORKER].map(name => `src/pages/${name}.ts`),
    outdir: folder,
    format: 'iife',
    define: {
      DICTIONARY_VERSION: JSON.stringify(await writeDictionaries(folder)),
      SHELL_PICTURES: JSON.stringify(await shellPictures(folder)),
      MODEL_FILES,
    },
  })
  const files = new Map<string, BuiltFile>()
  for (const name of [...EARLY, ...WORKERS]) {
    const file = `${name}.js`
    const address = await writeVersion(folder, file, await readFile(join(folder, file), 'utf8'))
    files.set(file, { address, needed: [], later: [] })
  }
  const { metafile } = await esbuild.build({
    ...shared,
    entryPoints: PAGES.map(name => `src/pages/${name}.ts`),
    outdir: folder,
    format: 'esm',
    splitting: true,
    entryNames: '[name]-[hash]',
    chunkNames: '[name]-[hash]',
    metafile: true,
    define: { LANDMARK_WORKER: JSON.stringify(files.get('landmark-worker.js')!.address), MODEL_FILES },
  })
  for (const [name, file] of await giveLastingNames(folder, metafile)) files.set(name, file)
  // The bundler does not see that this is loaded later. A page that has been open since the last release still finds it.
  files.get('main.js')!.later.push(files.get('landmark-worker.js')!.address)
  await cp('pages/zelu.webmanifest', join(folder, 'zelu.webmanifest'))
  for (const page of await readdir('pages')) if (page.endsWith('.html')) await writePage(page, folder, files)
  await writeBundleList(folder)
}
