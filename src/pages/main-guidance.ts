// What the first screen already offers of settings and guidance, in load order.
import '../support/page-stack.ts'
import '../support/connectivity.ts'
import '../support/settings-page.ts'
import '../support/next-step.ts'
import '../support/install/install-prompt.ts'
