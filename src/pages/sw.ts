// The offline worker of all pages.
import { startWorker } from '../support/offline/worker.ts'

startWorker()
