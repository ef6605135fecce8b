import { encode } from 'uqr'

/** Modules of light space around the code, as readers ask for. */
const QUIET = 4

/** QR codes as vector images. Level M, up to version 10, so that a code of 24 mm can be read from paper. */
export const ZeluQR = {
  /** Throws when the text is longer than 213 bytes. */
  svg(text: string, { size = 96 }: { size?: number } = {}): string {
    const bytes = [...new TextEncoder().encode(text)]
    const { data, size: width } = encode(bytes, { ecc: 'M', maxVersion: 10, border: QUIET })
    const rows = data.map((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : '')).join(''))
    return `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 ${width} ${width}" shape-rendering="crispEdges"><path fill="#fff" d="M0 0h${width}v${width}H0z"/><path d="${rows.join('')}"/></svg>`
  },
}
