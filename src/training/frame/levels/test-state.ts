import type { Child } from '../../../lib/html.ts'
import type { PageLink } from '../../../look/page/inner-page.ts'

/** A test day while somebody goes through it. It lives as long as the page. */
export interface TestState {
  day: number
  step: number
  /** What was measured and typed so far. */
  // biome-ignore lint/suspicious/noExplicitAny: each programme has tests of its own
  raw: any
  run: TestRun | null
  /** The result is scored and sent; refused by the store, it stands in this page only. */
  saved: boolean
  refused: boolean
}

/** The running or last clock of a test. */
export interface TestRun {
  key: string
  dir: 'up' | 'down'
  /** Whole seconds shown. */
  left: number
  /** Milliseconds on the clock of the page. */
  started: number
}

export interface TestPage {
  /** In the head of the wizard: «آزمون روز ۱ • اسکوات». */
  short: string
  title: string
  body: Child
  /** What a first page asks below the first view; the button that leads on comes after it. */
  more?: Child
  /** Exercise whose clip stands in the demo box. */
  demo?: { id: string; variant?: string | number } | null
  /** Label of the button that leads on. */
  next: string
  /** Whether it may. */
  ready: boolean
  links?: readonly (PageLink | false | null | undefined)[]
}
