/**
 * Lets TypeScript accept style sheet imports; whatever they export is typed any.
 */
declare module '*.css'
