// The field tests of the fitness section, in load order.
import '../fitness/fitness-record.ts'
import '../fitness/tools/field-tools.ts'
import '../fitness/tools/tones.ts'
import '../fitness/screens/test-clips.ts'
import '../fitness/screens/fitness-run.ts'
import '../fitness/screens/fitness-welcome.ts'
import '../fitness/screens/test-page.ts'
import '../fitness/screens/fitness-result.ts'
import { ops } from '../frame/ops.ts'

// The engine's first answer takes a phone longer than drawing the profile page that shows it.
if ('requestIdleCallback' in window) requestIdleCallback(() => ops.ftDisplayResult())
