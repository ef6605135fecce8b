/*
 * Groups sports into eight kinds of play and ties each kind to one or two domains of the child
 * forms. Families may overlap: SP-031 is in both ball and water, SP-055 in both sequence and
 * paired, so the 36 entries name 34 different sports. Code that lists sports across families has
 * to merge these repeats.
 */
import type { Domain } from './child-forms.ts'

/** Kinds of play that a child can try before any choice of one sport, and the sports that grow out of them. */
export interface PlayFamily {
  id: string
  name: string
  /**
   * Four of these texts also state a limit, for instance that the questionnaire gives no
   * permission to enter water activities. Keep such limits when rewording.
   */
  description: string
  /**
   * Order matters: the tests expect the sports of a leading family to be listed exactly as they
   * stand here.
   */
  sports: readonly string[]
  /**
   * Typed as Domain, so a domain renamed in the child forms fails to compile here.
   */
  links: readonly Domain[]
}

// biome-ignore format: table
export const PLAY_FAMILIES: readonly PlayFamily[] = [
  { id: 'ball', name: 'بازی‌های توپ و همکاری', description: 'تجربهٔ بازی‌های ساده با توپ،نوبت‌گیری و همکاری', sports: ['SP-005', 'SP-031', 'SP-032', 'SP-033', 'SP-039', 'SP-041', 'SP-042', 'SP-054'], links: ['cooperation', 'attentionReturn'] },
  { id: 'racket', name: 'بازی‌های دنبال‌کردن و هدایت وسیله', description: 'تجربهٔ دنبال‌کردن مسیر وسیله و هدایت آن در بازی', sports: ['SP-004', 'SP-010', 'SP-011', 'SP-051'], links: ['attentionReturn', 'persistence'] },
  { id: 'balance', name: 'بازی‌های تعادل و جابه‌جایی', description: 'تجربهٔ تعادل،جهت‌یابی و جابه‌جایی متناسب با سن', sports: ['SP-001', 'SP-013', 'SP-025', 'SP-044', 'SP-047'], links: ['persistence', 'emotionRecovery'] },
  { id: 'water', name: 'آشنایی با بازی‌های آبی', description: 'بررسی علاقه به تجربهٔ محیط و بازی آبی؛پرسشنامه مجوز ورود به فعالیت نیست', sports: ['SP-030', 'SP-031'], links: ['emotionRecovery', 'cooperation'] },
  { id: 'target', name: 'بازی‌های هدف‌گیری و هماهنگی چشم و دست', description: 'تجربهٔ هدف‌گیری در قالب بازی؛ارتباط با رشته به معنی توصیه ابزار یا تمرین بزرگسال نیست', sports: ['SP-008', 'SP-019'], links: ['attentionReturn', 'persistence'] },
  { id: 'runjump', name: 'بازی‌های دویدن و پریدن', description: 'تجربهٔ مسیرهای بازی با دویدن،توقف و پریدن متناسب با سن', sports: ['SP-016', 'SP-017', 'SP-018'], links: ['persistence'] },
  { id: 'sequence', name: 'بازی‌های ریتم و الگوهای پایهٔ حرکت', description: 'تجربهٔ توالی حرکت و هماهنگی؛ارتباط با وزنه‌برداری توصیهٔ وزنه‌زدن نیست', sports: ['SP-020', 'SP-036', 'SP-040', 'SP-055', 'SP-057'], links: ['attentionReturn', 'cooperation'] },
  { id: 'paired', name: 'بازی‌های دونفره با قانون و نوبت', description: 'تجربهٔ قانون،نوبت و کنترل حرکت در بازی؛ارتباط با رشته رزمی توصیهٔ مبارزه نیست', sports: ['SP-006', 'SP-007', 'SP-012', 'SP-028', 'SP-037', 'SP-043', 'SP-055'], links: ['emotionRecovery', 'cooperation'] },
]
