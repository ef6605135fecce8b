import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import { SECTIONS } from '../src/frame/sections.ts'
import { KEYS } from '../src/frame/stored-keys.ts'
import { type LocalServer, phone, serveSite } from '../src/testing/device.ts'
import { SARA, sampleRecords } from '../src/testing/records.ts'
import { needChromium } from './chromium.ts'
import { readDictionaries } from './dictionaries.ts'
import { HOLE, persianTexts, untranslated } from './persian-texts.ts'
import { SCREENS } from './screens.ts'
import { buildSite } from './site.ts'

/**
 * For whoever translates the app. Writes into `node_modules/.cache/texts/`: a table of every Persian text without an
 * entry, to be filled in and moved to `src/i18n/words/`; pictures of the screens in each language; and what the
 * English screens still show in Persian.
 */
const FOLDER = 'node_modules/.cache/texts'
const PROGRAMMES = ['tp-welcome', 'gy-welcome', 'cx-welcome', 'ab-welcome']
const PAGES = ['cognitive', 'psychological']

async function listMissing(): Promise<void> {
  const texts = await persianTexts()
  const missing = untranslated(texts, readDictionaries())
  const files = new Map(missing.map(({ file }) => [file, missing.filter(text => text.file === file)]))
  const table = [...files].flatMap(([file, list]) => [
    `# ${file}`,
    ...list.flatMap(({ text, whole }) => [
      ...(whole === text ? [] : [`# in: ${whole.replaceAll(HOLE, '…')}`]),
      `${text}\t\t`,
    ]),
  ])
  await writeFile(join(FOLDER, 'missing.tsv'), `${table.join('\n')}\n`)
  for (const [file, list] of files) console.log(`${String(list.length).padStart(5)}  ${file}`)
  console.log(`${texts.length} texts, ${missing.length} of them without an entry`)
}

/** Goes through the screens in one language and gives what stays Persian on each. */
async function takePictures(server: LocalServer, language: 'fa' | 'en' | 'ar'): Promise<string[]> {
  const browser = await chromium.launch({ executablePath: needChromium() })
  const folder = join(FOLDER, language)
  const records = { ...sampleRecords(SARA, SECTIONS), [KEYS.language]: language }
  const left: string[] = []
  const look = async (name: string, { page }: Awaited<ReturnType<typeof phone>>) => {
    await page.screenshot({ path: join(folder, `${name}.png`), fullPage: true })
    const missing = await page.evaluate(() => {
      const list = [...window.ZeluI18n.missing]
      window.ZeluI18n.missing.clear()
      return list
    })
    if (missing.length) left.push(`# ${name}`, ...missing)
  }
  for (const path of PAGES) {
    const device = await phone(browser, server, { records, path: `/${path}` })
    await device.start()
    await look(path, device)
    await device.context.close()
  }
  const device = await phone(browser, server, { records })
  await device.start()
  await device.page.evaluate(() => window.ops.sectionsReady)
  for (const screen of [...SCREENS, ...PROGRAMMES]) {
    await device.page.evaluate(id => {
      window.ops.state.screen = id
      window.ops.render()
      scrollTo(0, 0)
    }, screen)
    await look(screen, device)
  }
  await browser.close()
  return left
}

for (const language of ['fa', 'en', 'ar']) await mkdir(join(FOLDER, language), { recursive: true })
await listMissing()
const site = join(FOLDER, 'site')
await buildSite(site)
const server = await serveSite(site)
await takePictures(server, 'fa')
await writeFile(join(FOLDER, 'half-translated.txt'), `${(await takePictures(server, 'en')).join('\n')}\n`)
await takePictures(server, 'ar')
await server.close()
console.log(`Tables and pictures are in ${FOLDER}`)
