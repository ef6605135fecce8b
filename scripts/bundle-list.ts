import { createHash } from 'node:crypto'
import { readdir, readFile, writeFile } from 'node:fs/promises'
import { join, relative, sep } from 'node:path'

const NAME = 'app-bundle.txt'
/** Files that an operator adds, or that phones fetch when they need them; they are no part of a release. */
const LEFT_OUT =
  /^(?:app-bundle\.txt|[a-z]+-norms\.json|(?:brand\/startup|videos\/(?:exercises|home)|assets\/mediapipe)\/.*)$/
/** The oldest Android app that can show this release. */
const MIN_APP = 0

const sha256 = (content: string | Buffer) => createHash('sha256').update(content).digest('hex')

/** Writes the list of all files of a release, with digest and size, by which the Android app checks what it loads. */
export async function writeBundleList(folder: string): Promise<void> {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true })
  const paths = entries
    .filter(entry => entry.isFile())
    .map(entry => relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, '/'))
    .filter(path => !LEFT_OUT.test(path))
    .sort()
  const lines: string[] = []
  for (const path of paths) {
    const content = await readFile(join(folder, path))
    lines.push(`${sha256(content)} ${content.length} ${path}`)
  }
  const version = sha256(lines.join('\n')).slice(0, 12)
  await writeFile(join(folder, NAME), `#zelu-bundle v=${version} minApp=${MIN_APP}\n${lines.join('\n')}\n`)
}
