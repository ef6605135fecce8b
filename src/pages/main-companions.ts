// What goes along with the app once it stands: installing it, reminders, the guided tour, and the worker that opens it
// without a network.
import { startCapture } from '../account/activity/capture.ts'
import { results } from '../account/activity/capture-results.ts'
import '../support/centre/centre.ts'
import '../support/install/install-app.ts'
import { startWorker } from '../support/install/start-worker.ts'
import { startTicking } from '../support/offer-moment.ts'
import { startReminders } from '../support/reminders/reminders.ts'
import { startTour } from '../support/tour/tour.ts'

startCapture(results)
startReminders()
startTicking()
startTour()
void startWorker()
