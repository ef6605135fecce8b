/** Runs something that may follow the screen: as soon as the frame with it is on its way. */
export const afterDraw = (run: () => void): void => {
  requestAnimationFrame(() => setTimeout(run))
}
