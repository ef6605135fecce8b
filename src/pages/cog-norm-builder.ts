// The tool page that builds norms from recorded sessions. Its engines are there; its screens come later.
import { CogEngine } from '../cognitive/engine/cog-engine.ts'
import { CogNorms } from '../cognitive/norms/cog-norms.ts'
import { showSubPage } from './sub-page.ts'

Object.assign(window, { CogEngine, CogNorms })
showSubPage('سازنده هنجار شناختی')
