import { mkdir, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { chromium, type Page } from 'playwright-core'
import { needChromium } from './chromium.ts'
import { icon, markOnDark, markOnLight } from './media/brand-mark.ts'
import { BOY, GIRL } from './media/child.ts'
import { loadingFrame } from './media/loading.ts'
import { centre, cheering, mindGames, plate, withReport, withTrophy } from './media/objects.ts'
import { encodePng } from './media/png.ts'
import { avatar, next, SECTIONS } from './media/portraits.ts'
import { development, talent } from './media/scenes.ts'
import type { Scene } from './media/stage.ts'
import { treeBody, treeHead } from './media/tree.ts'

/**
 * Draws the app's own pictures and its loading clip. The finished files are committed under `media/`, so this runs
 * only after a drawing was changed: `npm run media`.
 */

interface Picture {
  file: string
  drawing: string
  /** Units of the drawing. */
  width: number
  height: number
  /** Pixels per unit. */
  scale: number
}

const QUALITY = 0.8

const square = (file: string, drawing: string, side: number, pixels: number): Picture => ({
  file,
  drawing,
  width: side,
  height: side,
  scale: pixels / side,
})

const wide = (file: string, drawing: string): Picture => ({
  file,
  drawing,
  width: 480,
  height: 360,
  scale: 1,
})

/** Sizes of iPhone screens in pixels; the phone shows the picture while the installed app starts. */
const START_SCREENS = [
  '640x1136',
  '750x1334',
  '1242x2208',
  '1125x2436',
  '1170x2532',
  '1179x2556',
  '1206x2622',
  '828x1792',
  '1242x2688',
  '1260x2736',
  '1284x2778',
  '1290x2796',
  '1320x2868',
]

function startScreen(size: string): Picture {
  const [width, height] = size.split('x').map(Number) as [number, number]
  const side = width * 0.3
  const at = `translate(${(width - side) / 2} ${(height - side) / 2}) scale(${side / 96})`
  const drawing = `<rect width="${width}" height="${height}" fill="#fff"/><g transform="${at}">${markOnLight}</g>`
  return { file: `brand/startup/zelu-${size}.png`, drawing, width, height, scale: 1 }
}

const brand: Picture[] = [
  square('brand/zelu-logo-on-light.png', markOnLight, 96, 120),
  square('brand/zelu-logo-on-dark.png', markOnDark, 96, 120),
  square('brand/zelu-icon-192.png', icon(44, 0.66), 192, 192),
  square('brand/zelu-icon-dark.png', icon(44, 0.66), 192, 512),
  square('brand/zelu-maskable-192.png', icon(0, 0.52), 192, 192),
  square('brand/zelu-maskable-512.png', icon(0, 0.52), 192, 512),
  square('brand/zelu-apple-touch-icon.png', icon(0, 0.62), 192, 180),
  square('brand/zelu-loading-poster.jpg', loadingFrame(0), 480, 720),
  ...START_SCREENS.map(startScreen),
]

/** Pictures that exist once with the boy and once with the girl. */
function withChild(name: (folder: string, file: string) => string, scene: Scene, file: string): Picture[] {
  return [
    square(name('ui', file), scene(BOY), 240, 240),
    square(name('ui/girl', file), scene(GIRL), 240, 240),
  ]
}

const inFolder = (folder: string, file: string) => `${folder}/${file}.webp`

const interfacePictures: Picture[] = [
  ...SECTIONS.flatMap(section => withChild(inFolder, avatar(section), `av-${section}`)),
  ...withChild(inFolder, withReport, 'q-report'),
  ...withChild(inFolder, withTrophy, 'rec-bar'),
  ...withChild(inFolder, cheering, 'hero-dev'),
  square('ui/route-mind.webp', mindGames, 240, 240),
  square('ui/plate.webp', plate, 480, 480),
  { file: 'ui/center-family.webp', drawing: centre, width: 360, height: 480, scale: 1 },
  { file: 'ui/center-tree-head.webp', drawing: treeHead, width: 522, height: 172, scale: 1.5 },
  { file: 'ui/center-tree-body.webp', drawing: treeBody, width: 522, height: 704, scale: 1.5 },
]

const homePictures: Picture[] = Object.entries({ talent, development, next }).flatMap(([card, scenes]) =>
  Object.entries(scenes).flatMap(([name, scene]) => [
    wide(`ui/home/${card}/boy/${name}.jpg`, scene(BOY)),
    wide(`ui/home/${card}/girl/${name}.jpg`, scene(GIRL)),
  ]),
)

const svg = (drawing: string, width: number, height: number, scale = 1) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`

/** The picture file's bytes. The browser draws it and packs photo formats; PNG files are packed here. */
async function render(page: Page, { file, drawing, width, height, scale }: Picture): Promise<Buffer> {
  const source = svg(drawing, width, height, scale)
  const type = { jpg: 'image/jpeg', webp: 'image/webp' }[file.split('.').pop()!]
  const drawn = await page.evaluate(
    async ({ source, type, quality }) => {
      const image = new Image()
      image.src = `data:image/svg+xml,${encodeURIComponent(source)}`
      await image.decode()
      const { width, height } = image
      const canvas = new OffscreenCanvas(width, height)
      const context = canvas.getContext('2d')!
      context.drawImage(image, 0, 0)
      const content = type
        ? await canvas.convertToBlob({ type, quality })
        : new Blob([context.getImageData(0, 0, width, height).data])
      const reader = new FileReader()
      await new Promise(done => {
        reader.onload = done
        reader.readAsDataURL(content)
      })
      return { width, height, data: String(reader.result) }
    },
    { source, type, quality: QUALITY },
  )
  const bytes = Buffer.from(drawn.data.slice(drawn.data.indexOf(',') + 1), 'base64')
  return type ? bytes : encodePng(bytes, drawn.width, drawn.height)
}

/** Records the frames, one after another in real time, as a clip. */
async function record(page: Page, frames: string[], perSecond: number): Promise<Buffer> {
  const data = await page.evaluate(
    async ({ frames, perSecond }) => {
      const images = await Promise.all(
        frames.map(async source => {
          const image = new Image()
          image.src = `data:image/svg+xml,${encodeURIComponent(source)}`
          await image.decode()
          return createImageBitmap(image)
        }),
      )
      const canvas = Object.assign(document.createElement('canvas'), {
        width: images[0]!.width,
        height: images[0]!.height,
      })
      const context = canvas.getContext('2d')!
      const stream = canvas.captureStream(0)
      const track = stream.getVideoTracks()[0] as CanvasCaptureMediaStreamTrack
      const recorder = new MediaRecorder(stream, {
        mimeType: 'video/mp4;codecs=avc1.640028',
        videoBitsPerSecond: 1_000_000,
      })
      const parts: Blob[] = []
      recorder.ondataavailable = event => parts.push(event.data)
      const stopped = new Promise(done => {
        recorder.onstop = done
      })
      recorder.start()
      const start = performance.now()
      for (const [i, image] of images.entries()) {
        context.drawImage(image, 0, 0)
        track.requestFrame()
        const due = start + ((i + 1) * 1000) / perSecond
        await new Promise(done => setTimeout(done, due - performance.now()))
      }
      recorder.stop()
      await stopped
      const bytes = new Uint8Array(await new Blob(parts).arrayBuffer())
      return Array.from(bytes, byte => String.fromCharCode(byte)).join('')
    },
    { frames, perSecond },
  )
  return Buffer.from(data, 'latin1')
}

const ROUND_SECONDS = 2.4
const FRAMES_PER_SECOND = 25

/** Writes every picture and the loading clip into `folder`. */
async function makeMedia(folder: string): Promise<void> {
  const browser = await chromium.launch({ executablePath: needChromium() })
  const page = await browser.newPage()
  let total = 0
  const write = async (file: string, content: Buffer) => {
    const path = join(folder, file)
    await mkdir(dirname(path), { recursive: true })
    await writeFile(path, content)
    total += content.length
  }
  for (const picture of [...brand, ...interfacePictures, ...homePictures])
    await write(picture.file, await render(page, picture))

  const count = ROUND_SECONDS * FRAMES_PER_SECOND
  const frames = Array.from({ length: count }, (_, i) => svg(loadingFrame(i / count), 480, 480, 4 / 3))
  await write('brand/zelu-loading.mp4', await record(page, frames, FRAMES_PER_SECOND))
  await browser.close()
  console.log(`Pictures and clip in ${folder}/: ${Math.round(total / 1024)} KB.`)
}

await makeMedia('media')
