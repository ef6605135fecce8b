/** Whether two times fall on one date of this device's calendar. */
export const sameDate = (a: number, b = Date.now()): boolean =>
  new Date(a).toDateString() === new Date(b).toDateString()
