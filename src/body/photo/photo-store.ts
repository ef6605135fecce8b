import { type DBSchema, type IDBPDatabase, type IDBPObjectStore, openDB } from 'idb'
import { install, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { DATABASES } from '../../frame/stored-keys.ts'
import { isNum } from '../../lib/number.ts'

/**
 * The photo of the body assessment. It never leaves this device with the record: it lies in a database of its own, or
 * in memory where the browser refuses that.
 */

declare module '../../frame/state.ts' {
  interface State {
    /** Temporary address of the stored photo. */
    taPhotoUrl?: string | null
  }
}

declare module '../../frame/ops.ts' {
  interface Ops {
    /**
     * Goes up whenever a photo is removed. Whoever works on a photo notes it first and drops the work when it has
     * changed.
     */
    taPhotoGeneration: number
    /** Stores the photo; false when it could only be kept in memory. */
    taPhotoPut(jpeg: Blob, generation?: number): Promise<boolean>
    taPhotoGet(): Promise<Blob | null>
    taPhotoDel(): Promise<void>
    /** The stored photo, when it is the one that the record describes: the record may come from another device. */
    taRecordedPhoto(): Promise<Blob | null>
    taLoadPhotoUrl(): Promise<void>
  }
}

const CURRENT = 'T'
/** Older versions kept the photo under these; they are read and removed, never written. */
const KEYS = [CURRENT, 'B', 'A', 'front'] as const

interface PhotoBase extends DBSchema {
  photos: { key: string; value: Blob }
}

type Photos<M extends IDBTransactionMode> = IDBPObjectStore<PhotoBase, ['photos'], 'photos', M>

const taDb = (): Promise<IDBPDatabase<PhotoBase>> =>
  openDB<PhotoBase>(DATABASES.bodyPhotos, 1, {
    upgrade: created => void created.createObjectStore('photos'),
  })

/** One transaction on a connection of its own, so that signing out can always delete the database. */
async function taIdb<M extends 'readonly' | 'readwrite', R>(
  mode: M,
  operation: (photos: Photos<M>) => Promise<R>,
): Promise<R> {
  const base = await taDb()
  try {
    const transaction = base.transaction('photos', mode)
    const [result] = await Promise.all([operation(transaction.store as Photos<M>), transaction.done])
    return result
  } finally {
    base.close()
  }
}

/** What the database refused, for as long as the page lives. */
const taPhotoMem = new Map<string, Blob>()

install({
  taPhotoGeneration: 0,

  async taPhotoPut(jpeg, generation) {
    const isCurrent = () => generation === undefined || generation === ops.taPhotoGeneration
    try {
      await taIdb('readwrite', photos => photos.put(jpeg, CURRENT))
      if (isCurrent()) taPhotoMem.delete(CURRENT)
      return true
    } catch {
      if (isCurrent()) taPhotoMem.set(CURRENT, jpeg)
      return false
    }
  },

  async taPhotoGet() {
    try {
      for (const key of KEYS) {
        const found = await taIdb('readonly', photos => photos.get(key))
        if (found) return found
      }
    } catch {}
    return taPhotoMem.get(CURRENT) ?? null
  },

  async taPhotoDel() {
    taPhotoMem.delete(CURRENT)
    try {
      await taIdb('readwrite', photos => Promise.all(KEYS.map(key => photos.delete(key))))
    } catch {}
  },

  async taRecordedPhoto() {
    const photo = state.talent?.photo
    const jpeg = photo ? await ops.taPhotoGet() : null
    return jpeg && isNum(photo!.bytes) && photo!.bytes !== jpeg.size ? null : jpeg
  },

  async taLoadPhotoUrl() {
    if (state.taPhotoUrl) URL.revokeObjectURL(state.taPhotoUrl)
    state.taPhotoUrl = null
    const jpeg = await ops.taRecordedPhoto()
    if (jpeg) state.taPhotoUrl = URL.createObjectURL(jpeg)
  },
})
