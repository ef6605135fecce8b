// The field tests of the fitness section, in load order.
import '../fitness/fitness-record.ts'
import '../fitness/tools/field-tools.ts'
import '../fitness/tools/tones.ts'
import '../fitness/screens/test-clips.ts'
import '../fitness/screens/fitness-run.ts'
import '../fitness/screens/fitness-welcome.ts'
import '../fitness/screens/test-page.ts'
import '../fitness/screens/fitness-result.ts'
