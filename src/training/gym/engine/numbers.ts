import { persianDigits } from '../../../lib/number.ts'

/** A number as the programme's texts show it. Whole sentences would lose their full stops. */
export const fa = (value: unknown): string => persianDigits(value).replaceAll('.', '٫')
