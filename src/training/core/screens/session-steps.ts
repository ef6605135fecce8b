import { persianDigits } from '../../../lib/number.ts'
import type { CoreItem } from '../engine/session/items.ts'
import type { CircuitDay, CoreSession } from '../engine/session/session.ts'
import type { CoreStep } from './core-player.ts'

/** The steps that a session is played in: warm-up, rounds of the circuit, intervals, cool-down. */

const block = (sec: string, items: readonly CoreItem[]): CoreStep[] =>
  items.map(it => ({ kind: 'item', sec, it }))

function rounds({ main, rounds: all, restEx, restRound }: CircuitDay): CoreStep[] {
  return Array.from({ length: all }, (_, i) => i + 1).flatMap(round =>
    main.flatMap((it, slot): CoreStep[] => {
      const sec = `مدار اصلی • دور ${persianDigits(round)} از ${persianDigits(all)}`
      const step: CoreStep = { kind: 'item', sec, it, slot, round }
      if (slot < main.length - 1)
        return [step, { kind: 'rest', sec: 'استراحت', sec2: restEx, nextSlot: slot + 1 }]
      return round < all
        ? [step, { kind: 'rest', sec: 'استراحت میان دورها', sec2: restRound, nextSlot: 0 }]
        : [step]
    }),
  )
}

function intervals({ finisher }: CircuitDay): CoreStep[] {
  if (!finisher) return []
  const { items, rounds: all, rest } = finisher
  return Array.from({ length: all }, (_, k) => k).flatMap((k): CoreStep[] => [
    {
      kind: 'rest',
      sec: k ? 'استراحت کوتاه' : 'آمادگی برای تمرین تناوبی پایانی',
      sec2: k ? rest : 30,
      nextFin: k % items.length,
    },
    {
      kind: 'item',
      sec: `تمرین تناوبی پایانی • بازه ${persianDigits(k + 1)} از ${persianDigits(all)}`,
      it: items[k % items.length]!,
      fin: true,
    },
  ])
}

export function sessionSteps(S: CoreSession): CoreStep[] {
  const steps =
    S.kind === 'active'
      ? block('بازیابی فعال', S.items)
      : S.kind === 'train'
        ? [...block('گرم‌کردن', S.warmup), ...rounds(S), ...intervals(S), ...block('سردکردن', S.cooldown)]
        : []
  return [...steps, { kind: 'post' }]
}
