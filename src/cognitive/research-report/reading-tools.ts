/**
 * Search in the tables, which the arrow keys can scroll, appendices that open and close together, and a print that leaves
 * nothing out.
 */

const lower = (text: string | null) => (text ?? '').trim().toLocaleLowerCase('fa')
const appendices = () => [...document.querySelectorAll('details')]

/**
 * Hides the rows whose text does not contain what was typed; case and outer spaces do not matter.
 * An empty field shows every row again.
 */
function filter(field: HTMLInputElement): void {
  const wanted = lower(field.value)
  const rows = document.querySelectorAll<HTMLElement>(`#${field.dataset.filter} tbody tr`)
  for (const row of rows) row.hidden = wanted !== '' && !lower(row.textContent).includes(wanted)
}

function toggleAppendices(button: HTMLElement): void {
  // One closed block is enough to open them all; they are closed only when every one is open.
  const open = appendices().some(block => !block.open)
  for (const block of appendices()) block.open = open
  button.textContent = open ? 'بستن پیوست‌ها' : 'بازکردن پیوست‌ها'
}

/** Tables that are wider than the page can be scrolled with the arrow keys, too. */
function letKeysScroll(tables: readonly { target: Element }[]): void {
  // Runs on each change of size: a table gets into the tab order only while it is wider than its
  // frame.
  for (const { target } of tables) {
    if (target.scrollWidth > target.clientWidth) target.setAttribute('tabindex', '0')
    else target.removeAttribute('tabindex')
  }
}

function nameTables(): void {
  // The observer reports once as soon as it starts watching, so the tables are set right at the
  // start without a resize.
  const sizes = new ResizeObserver(letKeysScroll)
  for (const table of document.querySelectorAll('.wide')) {
    table.setAttribute('role', 'region')
    // Each wide block must lie in a section with an h2, or this throws and the rest of the start
    // is skipped.
    table.setAttribute('aria-label', table.closest('section')!.querySelector('h2')!.textContent)
    sizes.observe(table)
  }
}

let closed: HTMLDetailsElement[] = []

/**
 * Remembers exactly what it changes, the blocks in closed and the rows by a mark, so showAsBefore
 * leaves alone whatever the reader had opened.
 */
function showAll(): void {
  closed = appendices().filter(block => !block.open)
  for (const block of closed) block.open = true
  for (const row of document.querySelectorAll<HTMLElement>('tr[hidden]')) {
    row.hidden = false
    row.dataset.wasHidden = ''
  }
}

function showAsBefore(): void {
  for (const block of closed) block.open = false
  closed = []
  for (const row of document.querySelectorAll<HTMLElement>('tr[data-was-hidden]')) {
    row.hidden = true
    delete row.dataset.wasHidden
  }
}

export function startReadingTools(): void {
  nameTables()
  for (const field of document.querySelectorAll<HTMLInputElement>('[data-filter]'))
    field.addEventListener('input', () => filter(field))
  const expand = document.getElementById('expand')!
  expand.addEventListener('click', () => toggleAppendices(expand))
  document.getElementById('print')!.addEventListener('click', () => print())
  addEventListener('beforeprint', showAll)
  addEventListener('afterprint', showAsBefore)
}
