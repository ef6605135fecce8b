import type { ProgrammeKey } from '../../frame/programme.ts'

/** The youngest age that each programme is made for, and what younger people are told. */
export const YOUNGEST: Record<ProgrammeKey, { age: number; fa: string }> = {
  tp: { age: 7, fa: 'این برنامه برای سنین ۷ سال به بالا طراحی شده است.' },
  gy: {
    age: 10,
    fa: 'تمرین با وزنه در باشگاه در این برنامه برای سنین ۱۰ سال به بالا است. برای سنین کمتر، «تمرین در منزل» را انتخاب کنید.',
  },
  cx: { age: 6, fa: 'این برنامه برای سنین ۶ سال به بالا طراحی شده است.' },
  ab: { age: 4, fa: 'این برنامه برای سنین ۴ سال به بالا طراحی شده است.' },
}
