// The research document about the cognitive engine. No screen of the app leads to it.
import '../styles/base.css'
import '../cognitive/research-report/report.css'
import { startReadingTools } from '../cognitive/research-report/reading-tools.ts'

startReadingTools()
