import type { Page } from 'playwright-core'

/**
 * Waits until a screen is complete. It comes in two frames (`src/frame/draw/second-frame.ts`), so whoever reads a page
 * at once, without waiting for what is expected there, finds only its first part.
 */
export const completeScreen = (page: Page): Promise<void> =>
  page.evaluate(async () => {
    const marks = () => {
      const comments = document.createTreeWalker(document.body, NodeFilter.SHOW_COMMENT)
      let open = 0
      while (comments.nextNode()) {
        if (comments.currentNode.nodeValue === 'second frame') open++
        else if (comments.currentNode.nodeValue === '/second frame') open--
      }
      return open
    }
    // The gap that a part leaves in the first frame is a mark that nothing closes.
    while (marks() > 0) await new Promise(requestAnimationFrame)
  })
