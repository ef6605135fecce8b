import { crc32, deflateSync } from 'node:zlib'

/**
 * Writes pixels as a PNG with at most 256 colours. Flat drawings have hardly more, and their files become a tenth of
 * what the browser's own encoder makes of them.
 */

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  const frame = Buffer.alloc(8)
  frame.writeUInt32BE(data.length, 0)
  frame.writeUInt32BE(crc32(body), 4)
  return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)])
}

/** The most frequent colours, and for each colour its place among them or that of the nearest one. */
function choosePalette(pixels: Uint32Array): { palette: number[]; place: Map<number, number> } {
  const counts = new Map<number, number>()
  for (const colour of pixels) counts.set(colour, (counts.get(colour) ?? 0) + 1)
  const colours = [...counts].sort((a, b) => b[1] - a[1]).map(([colour]) => colour)
  const palette = colours.slice(0, 256)
  const place = new Map(palette.map((colour, i) => [colour, i]))
  const channels = (colour: number) => [0, 8, 16, 24].map(shift => (colour >>> shift) & 255)
  const known = palette.map(channels)
  for (const colour of colours.slice(256)) {
    const wanted = channels(colour)
    const away = known.map(candidate =>
      candidate.reduce((sum, value, i) => sum + (value - wanted[i]!) ** 2, 0),
    )
    place.set(colour, away.indexOf(Math.min(...away)))
  }
  return { palette, place }
}

/** `rgba` holds the pixels row by row, four bytes each. */
export function encodePng(rgba: Uint8Array, width: number, height: number): Buffer {
  const pixels = new Uint32Array(rgba.slice().buffer)
  const { palette, place } = choosePalette(pixels)
  const rows = Buffer.alloc((width + 1) * height) // each row begins with its filter, 0
  for (let i = 0; i < pixels.length; i++) {
    rows[Math.floor(i / width) * (width + 1) + 1 + (i % width)] = place.get(pixels[i]!)!
  }
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  header.set([8, 3], 8) // 8 bits a pixel, by palette
  const colours = palette.flatMap(colour => [colour & 255, (colour >>> 8) & 255, (colour >>> 16) & 255])
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(colours)),
    chunk('tRNS', Buffer.from(palette.map(colour => colour >>> 24))),
    chunk('IDAT', deflateSync(rows, { level: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ])
}
