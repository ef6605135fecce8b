// The tool page that makes candidate norms from recorded sessions. No screen of the app leads to it.
import '../styles/base.css'
import { CogEngine } from '../cognitive/engine/cog-engine.ts'
import { CogNorms } from '../cognitive/norms/cog-norms.ts'
import { showNormBuilder } from '../cognitive/norms/screens/builder-page.ts'
import { followDeviceTheme } from '../look/page/device-theme.ts'

Object.assign(window, { CogEngine, CogNorms })
followDeviceTheme()
showNormBuilder()
