import { SMALL_TALK } from './data/small-talk.ts'
import { SPOKEN_KEYWORDS } from './data/spoken-keywords.ts'
import { SYNONYMS } from './data/synonyms.ts'
import { TOPICS } from './data/topics.ts'

/** Everything the assistant can say. Whoever adds or corrects an answer changes the tables in data/ only. */

export type HelpLanguage = 'fa' | 'en' | 'ar'
export type InLanguages = Readonly<Record<HelpLanguage, string>>

export interface SmallTalk {
  id: string
  /** Phrases in any language; one counts when it stands as whole words in the message. */
  k: readonly string[]
  a: InLanguages
}

export interface SupportTopic {
  id: string
  /** Shown on buttons, and compared with the message too. */
  q: InLanguages
  /** Keywords and phrases in any language. */
  k: readonly string[]
  a: InLanguages
  /** Name and label of the button below the answer. */
  go?: readonly [name: string, label: InLanguages]
  /** The matter is one for a person. */
  human?: true
  /** A person can help when the advice does not. */
  offerHuman?: true
  /** What the chat adds at the moment of the answer. */
  dyn?: 'progress'
}

export interface Knowledge {
  small: readonly SmallTalk[]
  /** Their order decides between equally close ones. */
  topics: readonly SupportTopic[]
  /** Topics that a new conversation offers. */
  suggest: readonly string[]
  synonyms: readonly (readonly string[])[]
}

export const ZELU_KB: Knowledge = {
  small: SMALL_TALK,
  topics: TOPICS.map(topic => ({ ...topic, k: [...topic.k, ...(SPOKEN_KEYWORDS[topic.id] ?? [])] })),
  suggest: ['start', 'results', 'sports', 'dev'],
  synonyms: SYNONYMS,
}
