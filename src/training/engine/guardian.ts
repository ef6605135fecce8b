/** Whoever is younger trains only with the consent of a guardian. */
const ADULT = 18

export const needsGuardian = (age: number): boolean => age < ADULT

export const GUARDIAN_MISSING = 'برای کاربران زیر ۱۸ سال، تأیید سرپرست لازم است.'
