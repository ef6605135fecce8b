// Comprehensive report and profile page, in load order.
import '../body/body-record.ts'
import '../fitness/fitness-record.ts'
import '../fit/report/collection.ts'
import '../fit/report/entry.ts'
import '../fit/report/report-screen.ts'
import '../fit/report/preview-card.ts'
import '../fit/report/other-person.ts'
import '../fit/report/second-opinion.ts'
import { ZeluReportPrint } from '../fit/report/print-report.ts'
import '../core/profile-page.ts'
import { ZeluQR } from '../lib/qr.ts'

Object.assign(window, { ZeluReportPrint, ZeluQR })
