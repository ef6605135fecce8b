// First in the body of the main page: the splash stands until the shell has drawn its first screen.
window.ZELU.holdSplash = true
window.ZELU.writeSplash()
