import { install, ops } from '../frame/ops.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { readJson } from '../lib/store.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    /** Saves body assessment and cognitive sessions as a file, for the norm builder and for support. */
    exportData(): void
  }
}

install({
  exportData() {
    const data = { talent: ops.taExportable(), cognitive: readJson(KEYS.cognitive) }
    const link = document.createElement('a')
    link.href = URL.createObjectURL(new Blob([JSON.stringify(data)], { type: 'application/json' }))
    link.download = 'tarnovel_data.json'
    link.click()
    setTimeout(URL.revokeObjectURL, 1000, link.href)
  },
})
