import type { Page } from 'playwright-core'

/**
 * Puts markup on the page and gives its text once the page has had a moment to follow, and after it what each text box
 * shows: placeholder and value.
 */
export const putOnPage = (page: Page, markup: string): Promise<(string | null)[]> =>
  page.evaluate(async text => {
    const place = document.createElement('div')
    document.body.append(place)
    place.innerHTML = text
    await null
    return [
      place.textContent,
      ...[...place.querySelectorAll('input')].map(box => `${box.placeholder}|${box.value}`),
    ]
  }, markup)
