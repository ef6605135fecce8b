// First in the body of the pages of their own: the splash goes as soon as the page is drawn.
window.ZELU.writeSplash()
