/** Screens of the main page that measurements and pictures go through. */
export const SCREENS = [
  'home',
  'ty-hub',
  'gy-hub',
  'u2-rec',
  'profileView',
  'profileEdit',
  'trial',
  'dv-welcome',
  'quiz',
  'result',
  'ta-step',
  'ta-summary',
  'report',
  'ft-welcome',
  'ft-test',
  'ft-result',
]
