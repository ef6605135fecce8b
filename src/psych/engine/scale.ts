import { createScale } from '../../scoring/common-scale.ts'

/** The common fit scale of the psychological section. */
export const CS = createScale()

/** What every result of this section is: a standing among sports, never a chance of success. */
export const BASIS = 'probable_fit'
