import { raw } from '../lib/html.ts'

/** Line icons of the shell, drawn for right to left; `turns` marks those that point the other way in English. */
const icon = (lines: string, cls = '') =>
  raw(
    `<svg class="icon ${cls}" viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">${lines}</svg>`,
  )

export const backIcon = icon('<path d="m9 5 7 7-7 7"/>', 'turns')
export const onwardIcon = icon('<path d="m15 5-7 7 7 7"/>', 'turns')
