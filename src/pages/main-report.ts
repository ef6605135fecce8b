// Comprehensive report and profile page, in load order.
import '../body/body-record.ts'
import '../fitness/fitness-record.ts'
import '../report/collection.ts'
import '../report/screens/entry.ts'
import '../report/screens/report-screen.ts'
import '../report/screens/preview-card.ts'
import '../report/screens/other-person.ts'
import '../report/second-opinion.ts'
import { ZeluReportPrint } from '../report/print/print-report.ts'
import '../home/profile-page.ts'
import { ZeluQR } from '../lib/qr.ts'

Object.assign(window, { ZeluReportPrint, ZeluQR })
