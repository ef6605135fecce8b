import { showSubPage } from './sub-page.ts'

showSubPage('توانایی شناختی')
