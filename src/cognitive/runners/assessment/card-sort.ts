import './card-sort.css'
import { html } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { ZeluIntro } from '../../../look/clips/intro.ts'
import {
  BCST_KEYS,
  bcstDeck,
  bcstMatch,
  bcstRules,
  type SortCard,
  type SortRule,
} from '../../engine/card-sort.ts'
import { show } from '../frame/display.ts'
import { ICON } from '../frame/shapes.ts'
import { layOut, progress, setShown } from '../frame/stage.ts'
import { answerSince, runnerOf } from '../frame/touch-runner.ts'
import { bcCardSvg } from './sort-cards.ts'

interface Answer extends SortCard {
  choice: number
  rule: SortRule
  correct: boolean
  /** The wrong choice would have been right under the rule before. */
  perseverative: boolean
  categoriesDone: number
  rt: number
}

const keyOf = ({ target }: Pick<Event, 'target'>) => (target as Element).closest<HTMLElement>('.key')

export const runC16 = runnerOf<'C16', SortCard, Answer>('C16', {
  blocks: ({ cards }) => [
    {
      introduction: {
        title: 'دسته‌بندی کارت‌ها',
        steps: [
          'در هر کوشش یک کارت جدید در وسط صفحه نمایش داده می‌شود و چهار کارت راهنما در پایین صفحه قرار دارند؛ کارت وسط را با لمس یکی از چهار کارت پایین، به آن کارت نسبت دهید.',
          'کارت‌ها را می‌توان براساس سه قاعده جور کرد: «رنگ»، «شکل» یا «تعداد» نشانه‌ها.',
          'قاعده درست اعلام نمی‌شود و باید آن را خودتان پیدا کنید. پس از هر انتخاب، بازخورد «درست» یا «نادرست» نمایش داده می‌شود.',
          'پس از دریافت بازخورد «درست»، با همان قاعده ادامه دهید؛ پس از بازخورد «نادرست»، قاعده دیگری را بیازمایید.',
          'پس از چند پاسخ درست، قاعده بدون اطلاع قبلی تغییر می‌کند؛ با دریافت بازخورد «نادرست»، قاعده جدید را پیدا کنید.',
          'زمان در نمره محاسبه نمی‌شود و فقط درستی انتخاب‌ها اهمیت دارد؛ بنابراین با دقت پاسخ دهید.',
          'این آزمون حداکثر ۶۰ ثانیه طول می‌کشد و به‌طور خودکار پایان می‌یابد.',
        ],
        demo: ZeluIntro.html('card-sort', ICON.bcst),
        why: 'یافتن قاعده و کنارگذاشتن قاعده قبلی (انعطاف‌پذیری شناختی)؛ نسخه رایانه‌ای استاندارد با هنجارهای سنی منتشرشده.',
        button: 'شروع',
        head: [
          'این آزمون مرحله تمرینی ندارد.',
          'اجرای اصلی از ابتدا آغاز می‌شود؛ قاعده را به کمک بازخورد پیدا کنید.',
        ],
      },
      trials: bcstDeck().slice(0, cards),
    },
  ],

  scene({ runLength, maxCategories, timeLimitMs, feedbackMs }) {
    const table = layOut(html`
      <div class="sort">
        <div class="shown off" role="img"></div>
        <div class="keys">${BCST_KEYS.map(
          (card, i) =>
            html`<button type="button" class="key" data-i="${i}" aria-label="کارت ${persianDigits(i + 1)}">${bcCardSvg(card)}</button>`,
        )}</div>
      </div>`)
    const [shown, keys] = table.children as unknown as [HTMLElement, HTMLElement]

    const rules = bcstRules()
    let category = 0
    let correctOnes = 0
    let lastRule: SortRule | null = null
    /** Onset of the first card; the time runs from there. */
    let begin: number | null = null
    let timedOut = false
    const passed = () => (begin === null ? 0 : performance.now() - begin)
    const clock = setInterval(() => progress(passed(), timeLimitMs), 200)

    return {
      ownProgress: true,

      async trial(card) {
        if (category >= maxCategories) return null
        if (passed() >= timeLimitMs) return null
        const rule = rules[category]!
        shown.innerHTML = bcCardSvg(card).text
        Object.assign(shown.dataset, card)
        shown.setAttribute('aria-label', `کارت: ${persianDigits(card.number)}`)
        const onset = await show(() => setShown(shown, true))
        begin ??= onset
        const { rt, tap } = await answerSince(onset, {
          on: keys,
          filter: event => Boolean(keyOf(event)),
          within: begin + timeLimitMs - onset,
        })
        if (!tap) {
          timedOut = true
          return null
        }
        const choice = Number(keyOf(tap)!.dataset.i)
        const correct = bcstMatch(card, choice, rule)
        const perseverative = !correct && lastRule !== null && bcstMatch(card, choice, lastRule)
        if (correct && ++correctOnes === runLength) {
          category++
          correctOnes = 0
          lastRule = rule
        }
        setShown(shown, false)
        return {
          records: [{ ...card, choice, rule, correct, perseverative, categoriesDone: category, rt }],
          comment: [correct ? 'درست' : 'نادرست', correct ? 'good' : 'bad', feedbackMs],
        }
      },

      end() {
        clearInterval(clock)
        progress(1, 1)
        return { timedOut: timedOut || passed() >= timeLimitMs, timeLimitMs }
      },
    }
  },
})
