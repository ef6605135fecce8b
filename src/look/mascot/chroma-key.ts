/** Cuts a character out of a green-screen picture, pixel by pixel. */

/** The green that the clips were recorded before. */
const MASCOT_CHROMA_KEY = [27, 203, 36] as const
/** Colour distance from the green up to which a pixel disappears; at twice this distance it is solid. */
const MASCOT_CHROMA_THRESHOLD = 95

const CLEAR = MASCOT_CHROMA_THRESHOLD ** 2
const SOLID = (2 * MASCOT_CHROMA_THRESHOLD) ** 2

/**
 * Works on RGBA values in place. Between clear and solid the opacity grows with the squared distance. Green light
 * that the screen throws on the character is taken out as well, also where the character is solid.
 */
export function keyPixels(pixels: Uint8ClampedArray): void {
  const [keyRed, keyGreen, keyBlue] = MASCOT_CHROMA_KEY
  for (let i = 0; i < pixels.length; i += 4) {
    const red = pixels[i]!
    const green = pixels[i + 1]!
    const blue = pixels[i + 2]!
    const distance = (red - keyRed) ** 2 + (green - keyGreen) ** 2 + (blue - keyBlue) ** 2
    if (distance <= CLEAR) pixels[i + 3] = 0
    else if (distance < SOLID) pixels[i + 3] = Math.floor((255 * (distance - CLEAR)) / (SOLID - CLEAR) + 0.5)
    if (distance < 2 * SOLID && green > (red + blue) / 2) pixels[i + 1] = Math.floor((red + blue) / 2 + 0.5)
  }
}
