import { type Markup, raw } from '../lib/html.ts'

/** A line icon of 24 units. `turns` marks those that point the other way from left to right. */
export const icon = (lines: string, cls = ''): Markup =>
  raw(
    `<svg class="icon ${cls}" viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">${lines}</svg>`,
  )

export const backIcon = icon('<path d="m9 5 7 7-7 7"/>', 'turns')
export const onwardIcon = icon('<path d="m15 5-7 7 7 7"/>', 'chev turns')
export const crossIcon = icon('<path d="m6 6 12 12M18 6 6 18"/>')
export const personIcon = icon('<circle cx="12" cy="8" r="4"/><path d="M4.5 20.5a7.5 7.5 0 0 1 15 0"/>')
export const houseIcon = icon(
  '<path class="fill" d="M4 11 12 4l8 7v8a1 1 0 0 1-1 1h-4v-5H9v5H5a1 1 0 0 1-1-1z"/>',
)
export const starIcon = icon(
  '<path class="fill" d="m12 3.5 2.6 5.3 5.9.9-4.3 4.1 1 5.8-5.2-2.7-5.2 2.7 1-5.8-4.3-4.1 5.9-.9z"/>',
)
export const dumbbellIcon = icon(
  '<path d="M8.5 12h7"/><path class="fill" d="M5.5 6.5h3v11h-3zM15.5 6.5h3v11h-3z"/><path d="M2.8 9.8v4.4M21.2 9.8v4.4"/>',
)
export const reportIcon = icon(
  '<path d="M6 3h8l4 4v14H6z"/><path d="M14 3v4h4M9.5 17v-3M12 17v-5M14.5 17v-2"/>',
)
export const lockIcon = icon(
  '<rect x="5" y="11" width="14" height="9" rx="2"/><path d="M8 11V8a4 4 0 0 1 8 0v3"/>',
)
export const doneIcon = icon('<path d="m5.5 12.5 4.5 4.5 8.5-10"/>')
export const mindIcon = icon(
  '<path d="M9 18h6M10 21h4M8.5 15a6 6 0 1 1 7 0c-.6.4-.9 1-.9 1.6V18H9.4v-1.400c0-.6-.3-1.2-.9-1.600z"/>',
)
export const postureIcon = icon(
  '<circle cx="12" cy="4.5" r="2"/><path d="M12 8v7M5.5 10.500H18.500M12 15l-3 6M12 15l3 6"/>',
)
export const coreIcon = icon(
  '<circle cx="12" cy="12" r="8.5"/><circle cx="12" cy="12" r="4.5"/><circle cx="12" cy="12" r=".8"/>',
)
export const trophyIcon = icon(
  '<path d="M8 4h8v6a4 4 0 0 1-8 0zM8 6H4.500c0 3 1.2 4.5 3.5 5M16 6h3.500c0 3-1.2 4.5-3.5 5M12 14v4M8.5 20.500h7"/>',
)
export const settingsIcon = icon(
  '<path d="M4 8h3M13 8h7M4 16h7M17 16h3"/><circle cx="10" cy="8" r="3"/><circle cx="14" cy="16" r="3"/>',
)
export const chatIcon = icon(
  '<path d="M5 4h14a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2h-7l-5 4v-4H5a2 2 0 0 1-2-2V6a2 2 0 0 1 2-2z"/><path d="M8 9h8M8 12.500h5"/>',
)
export const sendIcon = icon('<path d="M4 4l16.500 6.500L14 14l-3.500 6.500zM4 4l10 10"/>', 'turns')
