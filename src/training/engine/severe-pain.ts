/** From this pain on, 0 to 10, a programme stops until a doctor has seen the person. */
export const SEVERE_PAIN = 8

export const STOPPED_BY_PAIN = 'درد شدید گزارش شد؛ برنامه تا معاینه پزشک یا فیزیوتراپیست متوقف شد.'
