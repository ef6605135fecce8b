import { showSubPage } from './sub-page.ts'

showSubPage('سازنده هنجار شناختی')
