// The look of the main page: navigation, home and hubs, frame of the inner pages. In load order.
import '../core/mascot.ts'
import '../core/pictures.ts'
import '../core/brand-lockup.ts'
import '../core/section-entry.ts'
import '../core/inner-page.ts'
