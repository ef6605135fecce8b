// Everything of the main page that the first screen can do without, in load order.
import './main-engines.ts'
import './main-interest.ts'
import './main-fitness.ts'
import './main-report.ts'
import './main-body.ts'
import './main-training.ts'
import './main-support.ts'
import './main-last.ts'
