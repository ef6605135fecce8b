import { showSubPage } from './sub-page.ts'

showSubPage('روان‌سنجی')
