import { ops } from '../frame/ops.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import type { Markup } from '../lib/html.ts'
import { coreIcon, dumbbellIcon, houseIcon, postureIcon } from '../look/icons.ts'
import { ownRecord } from '../person/person-here.ts'
import type { StatusLine } from '../training/frame/record/status-line.ts'

/** The four training programmes, as hub and records page show them. */
export interface Programme {
  /** Begins the names of the programme's screens, operations and fields of the page state. */
  key: 'tp' | 'gy' | 'cx' | 'ab'
  /** The operation that opens the programme, once the sections are there. */
  entry: 'enterTP' | 'enterGym' | 'enterCX' | 'enterAB'
  /** Class of its square on the development hub. */
  square: string
  name: string
  about: string
  picture: string
  icon: Markup
  record: string
  status(): StatusLine | undefined
}

export const PROGRAMMES: readonly Programme[] = [
  {
    key: 'tp',
    entry: 'enterTP',
    square: 'home',
    name: U2_TEXT.rHome,
    about: U2_TEXT.dhHome,
    picture: '01-home',
    icon: houseIcon,
    record: KEYS.homeProgress,
    status: () => ops.gyTPStatus?.(),
  },
  {
    key: 'gy',
    entry: 'enterGym',
    square: 'gym',
    name: U2_TEXT.rGym,
    about: U2_TEXT.dhGym,
    picture: '02-gym',
    icon: dumbbellIcon,
    record: KEYS.gymProgress,
    status: () => ops.gyStatus?.(),
  },
  {
    key: 'cx',
    entry: 'enterCX',
    square: 'cx',
    name: U2_TEXT.rCx,
    about: U2_TEXT.dhCx,
    picture: '03-cx',
    icon: postureIcon,
    record: KEYS.correctiveProgress,
    status: () => ops.cxStatus?.(),
  },
  {
    key: 'ab',
    entry: 'enterAB',
    square: 'ab',
    name: U2_TEXT.rAb,
    about: U2_TEXT.dhAb,
    picture: '04-ab',
    icon: coreIcon,
    record: KEYS.coreProgress,
    status: () => ops.abStatus?.(),
  },
]

/** The programmes that the person has begun. */
export const begunProgrammes = (): Programme[] =>
  PROGRAMMES.filter(({ record }) => ownRecord(record) !== null)
