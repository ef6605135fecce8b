// The worker in which the landmark models look at a photo, so that the page stays awake meanwhile.
import '../body/photo/model-worker.ts'
