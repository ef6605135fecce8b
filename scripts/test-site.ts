import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { TestProject } from 'vitest/node'
import { buildSite } from './site.ts'

declare module 'vitest' {
  interface ProvidedContext {
    /** Folder of the built site that the page tests serve. */
    site: string
  }
}

/**
 * Builds the site once for all page tests, in a folder of its own: another run must not take the files away. SITE
 * names a folder that is built already.
 */
export default async function setup(project: TestProject): Promise<(() => Promise<void>) | undefined> {
  if (process.env.SITE) {
    project.provide('site', process.env.SITE)
    return
  }
  const folder = await mkdtemp(join(tmpdir(), 'site-'))
  await buildSite(folder)
  project.provide('site', folder)
  return () => rm(folder, { recursive: true, force: true })
}
