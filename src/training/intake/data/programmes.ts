/**
 * Lists the four programmes with their names, lowest ages and the texts for younger people. Each
 * `young` text repeats its `minAge` in Persian digits, and that of `gy` also quotes the name of
 * `tp`, so these must change together.
 */
export type ProgrammeKey = 'tp' | 'gy' | 'cx' | 'ab'

/** What the shared intake knows of the four programmes. */
interface ProgrammeOfIntake {
  name: string
  minAge: number
  /** Told below that age. */
  young: string
}

export const PROGRAMMES: Record<ProgrammeKey, ProgrammeOfIntake> = {
  tp: {
    name: 'تمرین در منزل',
    minAge: 7,
    young: 'این برنامه برای سنین ۷ سال به بالا طراحی شده است.',
  },
  gy: {
    name: 'تمرین در باشگاه',
    minAge: 10,
    young:
      'تمرین با وزنه در باشگاه در این برنامه برای سنین ۱۰ سال به بالا است. برای سنین کمتر، «تمرین در منزل» را انتخاب کنید.',
  },
  cx: {
    name: 'حرکات اصلاحی',
    minAge: 6,
    young: 'این برنامه برای سنین ۶ سال به بالا طراحی شده است.',
  },
  ab: {
    name: 'شکم و مرکز بدن',
    minAge: 4,
    young: 'این برنامه برای سنین ۴ سال به بالا طراحی شده است.',
  },
}
