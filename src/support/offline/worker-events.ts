/** What the browser hands to an offline worker; the type library of pages does not know it. */

export interface LastingEvent extends Event {
  /** Keeps the worker alive until the work is finished. */
  waitUntil(work: Promise<unknown>): void
}

export interface FetchEvent extends LastingEvent {
  request: Request
  respondWith(answer: Promise<Response>): void
}

export interface WorkerMessage extends LastingEvent {
  data: unknown
}

export interface NotificationClick extends LastingEvent {
  notification: Notification
}

interface AppWindow {
  focus(): Promise<unknown>
}

interface OfflineWorker {
  location: Location
  registration: ServiceWorkerRegistration
  clients: {
    claim(): Promise<void>
    matchAll(which: { type: 'window'; includeUncontrolled: boolean }): Promise<AppWindow[]>
    openWindow(address: string): Promise<unknown>
  }
  skipWaiting(): Promise<void>
  addEventListener(kind: 'install' | 'activate' | 'push', listener: (event: LastingEvent) => void): void
  addEventListener(kind: 'fetch', listener: (event: FetchEvent) => void): void
  addEventListener(kind: 'message', listener: (event: WorkerMessage) => void): void
  addEventListener(kind: 'notificationclick', listener: (event: NotificationClick) => void): void
}

export const worker = self as unknown as OfflineWorker
