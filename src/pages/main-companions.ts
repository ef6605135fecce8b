// What goes along with the app once it stands: installing it, reminders, and the worker that opens it without a network.
import '../support/install/install-app.ts'
import { startWorker } from '../support/install/start-worker.ts'
import { startTicking } from '../support/quiet-home.ts'
import { startReminders } from '../support/reminders/reminders.ts'

startReminders()
startTicking()
void startWorker()
