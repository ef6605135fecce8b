// Comprehensive report and profile page, in load order.
import '../body/body-record.ts'
import '../fitness/fitness-record.ts'
import '../fit/report/collection.ts'
import '../fit/report/entry.ts'
