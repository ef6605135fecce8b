import type { TestProject } from 'vitest/node'
import { buildSite } from './site.ts'

declare module 'vitest' {
  interface ProvidedContext {
    /** Folder of the built site that the page tests serve. */
    site: string
  }
}

/** Builds the site once for all page tests; SITE names a folder that is built already. */
export default async function setup(project: TestProject): Promise<void> {
  const folder = process.env.SITE ?? 'node_modules/.cache/site'
  if (!process.env.SITE) await buildSite(folder)
  project.provide('site', folder)
}
