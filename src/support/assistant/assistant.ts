import { sum } from '../../lib/number.ts'
import { HEALTH, HEALTH_REPLY } from './data/health.ts'
import { FOR_A_PERSON, OTHER_MATTERS } from './data/other-matters.ts'
import { type HelpLanguage, type Knowledge, type SmallTalk, type SupportTopic, ZELU_KB } from './knowledge.ts'
import { holdsPhrase, inOrder, isEveryday, norm, oneEditApart, stem, tells, words } from './words.ts'

/**
 * The automatic assistant of the support chat. It compares a message with the knowledge base and gives back what is
 * stored there; it never makes up an answer, and needs no network.
 */

export interface TopicOption {
  id: string
  q: string
}

export interface TopicAnswer {
  type: 'answer'
  id: string
  text: string
  human: boolean
  /** A person should be offered too. */
  offerHuman: boolean
  go: { fn: string; label: string } | null
  dyn: 'progress' | null
}

export type AssistantReply =
  | (TopicAnswer & { greet: boolean; greetText: string; score: number })
  | { type: 'small'; id: string; text: string }
  | { type: 'clarify'; options: TopicOption[]; score: number }
  | { type: 'fallback'; options: TopicOption[] }
  | { type: 'empty' }

export interface RankedTopic {
  id: string
  score: number
  /** How many words of the message fit. */
  hits: number
  /** For a whole phrase of the topic. */
  bonus: number
}

const T_ANSWER = 2.3
const T_CLARIFY = 1.15
/** How far the best topic must be ahead of the next one. */
const MARGIN = 1.18
/**
 * Whoever names a section, the report or the training and wants something done with it asks about the doing, even when
 * the thing itself fits somewhat better.
 */
const THINGS = ['start', 'interest', 'body', 'cog', 'psy', 'fit', 'report', 'dev']
/** Topics this close to the best one are offered with it. */
const OFFERED_FROM = 0.55
const MAX_OPTIONS = 3

const GREETINGS = ['hello', 'goodtime', 'morning', 'night', 'tired']
/** Also a plural ending: a greeting only as the first word of a message. */
const ONLY_FIRST = 'های'
/** Also ordinary words of a question: "how", "is it good", "to be", "so", "whole". A courtesy only when nothing else is said. */
const ONLY_ALONE = ['چطوری', 'خوبه', 'باشه', 'خب', 'عالی', 'تمام']

/** Words that stand in questions about anything, though one or the other is a keyword. */
const IN_ANY_QUESTION = ['فرزند', 'برنامه', 'ازمون', 'استعداد']
/** What a word counts that is no keyword by itself, but stands in a phrase or a question. */
const PART = 0.5

/** "Good for something", and "thanks". */
const NOT_PAIN = /به (چه )?درد|درد نکن/g
/** Questions of the app although they name a pain: the corrective exercises are made for it, or a doctor has agreed. */
const FOR_THE_APP = /اصلاحی|اجازه داد|corrective|تصحیحی/

interface Entry {
  topic: SupportTopic
  /** 1 for words that are a keyword by themselves. */
  weights: Map<string, number>
  phrases: { text: string; count: number; tokens: string[] }[]
}

export interface Index {
  kb: Knowledge
  entries: Entry[]
  synonyms: Map<string, string>
  /** How rare each word is among the topics. */
  rarity: Map<string, number>
  /** Rarity of a word that no topic has. */
  max: number
  small: { entry: SmallTalk; phrases: string[] }[]
  /** Matters that have their own replies, in the words of the topics. */
  health: string[]
  otherMatters: string[]
  forPerson: string[][]
}

const languageOf = (code: unknown): HelpLanguage => (code === 'en' || code === 'ar' ? code : 'fa')

function synonymsOf({ synonyms }: Knowledge): Map<string, string> {
  const found = new Map<string, string>()
  for (const group of synonyms) {
    const canonical = stem(norm(group[0]))
    for (const word of group.map(norm)) if (word && !word.includes(' ')) found.set(stem(word), canonical)
  }
  return found
}

type Synonyms = Index['synonyms']

const canon = (word: string, synonyms: Synonyms): string => synonyms.get(stem(word)) ?? stem(word)
const canonText = (text: string, synonyms: Synonyms) =>
  words(text)
    .map(word => canon(word, synonyms))
    .join(' ')
const tokensOf = (text: string, synonyms: Synonyms): string[] => [
  ...new Set(
    words(text)
      .filter(tells)
      .map(word => canon(word, synonyms)),
  ),
]

function entryOf(topic: SupportTopic, synonyms: Synonyms): Entry {
  const weights = new Map<string, number>()
  const phrases: Entry['phrases'] = []
  const take = (text: string, leastCount: number) => {
    const tokens = tokensOf(text, synonyms)
    const alone = words(text).length === 1 && !IN_ANY_QUESTION.includes(tokens[0]!)
    for (const token of tokens) if (alone || !weights.has(token)) weights.set(token, alone ? 1 : PART)
    const phrase = canonText(text, synonyms)
    if (phrase && !IN_ANY_QUESTION.includes(phrase))
      phrases.push({ text: phrase, count: Math.max(leastCount, tokens.length), tokens })
  }
  for (const keyword of topic.k) take(keyword, 1)
  for (const question of Object.values(topic.q)) take(question, 2)
  return { topic, weights, phrases }
}

function indexOf(kb: Knowledge): Index {
  const synonyms = synonymsOf(kb)
  const entries = kb.topics.map(topic => entryOf(topic, synonyms))
  const topicsWith = new Map<string, number>()
  for (const { weights } of entries)
    for (const [token, weight] of weights)
      if (weight === 1) topicsWith.set(token, (topicsWith.get(token) ?? 0) + 1)
  const n = entries.length
  return {
    kb,
    entries,
    synonyms,
    rarity: new Map([...topicsWith].map(([token, count]) => [token, Math.log(1 + n / count)])),
    max: Math.log(1 + n),
    small: kb.small.map(entry => ({ entry, phrases: entry.k.map(norm).filter(Boolean) })),
    health: HEALTH.map(matter => canonText(matter, synonyms)),
    otherMatters: OTHER_MATTERS.map(matter => canonText(matter, synonyms)),
    forPerson: FOR_A_PERSON.map(matter => tokensOf(matter, synonyms)),
  }
}

interface Fit {
  /** From 0 to 1. */
  value: number
  /** Whether the topic's own word is a keyword by itself. */
  isKeyword: boolean
}

/** How well a word of the message fits a topic, also with a slip or with an ending that was added; null for not at all. */
function fitOf(token: string, weights: Entry['weights']): Fit | null {
  const weight = weights.get(token)
  if (weight) return { value: weight, isKeyword: weight === 1 }
  if (token.length < 4) return null
  for (const [known, weight] of weights) {
    if (known.length < 4) continue
    const isKeyword = weight === 1
    if (token.length > 4 && known.length > 4 && oneEditApart(token, known))
      return { value: 0.8 * weight, isKeyword }
    const begins = token.startsWith(known) || known.startsWith(token)
    if (begins && Math.abs(token.length - known.length) <= 3) return { value: 0.7 * weight, isKeyword }
  }
  return null
}

/** For the best phrase in a message; its words may stand apart. */
const bonusOf = (text: string, said: readonly string[], phrases: Entry['phrases']): number =>
  Math.max(
    0,
    ...phrases.map(({ text: phrase, count, tokens }) => {
      const apart = tokens.length > 1 && tokens.every(token => said.includes(token))
      return apart || holdsPhrase(text, phrase) ? (count > 1 ? 1.6 * count : 0.7) : 0
    }),
  )

function rankIn(index: Index, message: string): RankedTopic[] {
  const { synonyms, rarity, max, entries } = index
  const tokens = tokensOf(message, synonyms)
  if (!tokens.length) return []
  const text = canonText(message, synonyms)
  return entries
    .map(({ topic, weights, phrases }) => {
      const fits = tokens.map(token => fitOf(token, weights))
      const rare = tokens.map(token => rarity.get(token) ?? max)
      const matched = sum(fits.map((fit, i) => (fit?.value ?? 0) * rare[i]!))
      const bonus = bonusOf(text, tokens, phrases)
      const coverage = matched / sum(rare)
      const found = fits.filter(fit => fit !== null)
      // One word out of a longer phrase tells nothing.
      const tellsTopic = bonus > 0 || found.length > 1 || found.some(({ isKeyword }) => isKeyword)
      const score = tellsTopic ? (matched + bonus) * (0.55 + 0.45 * coverage) : 0
      return { id: topic.id, score, hits: found.length, bonus }
    })
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
}

/**
 * Whether a message holds a word that is neither an everyday one nor any topic's. Such a word is what the question is
 * really about, however many of the app's own words stand around it.
 */
const asksForMore = ({ entries, synonyms }: Index, message: string): boolean =>
  tokensOf(message, synonyms).some(
    token => !isEveryday(token) && !entries.some(({ weights }) => fitOf(token, weights)),
  )

const namesOneOf = (matters: readonly string[], { synonyms }: Index, message: string): boolean => {
  const text = canonText(message, synonyms)
  return matters.some(matter => holdsPhrase(text, matter))
}

function isForPerson({ synonyms, forPerson }: Index, message: string): boolean {
  const said = tokensOf(message, synonyms)
  return forPerson.some(matter => inOrder(matter, said))
}

/** The topic that a message asks about, and the next one that it may mean instead. */
function bestOf(ranked: readonly RankedTopic[]): RankedTopic[] {
  const doing = ranked.filter(({ id }) => !THINGS.includes(id))
  const [first] = doing
  const asked = first && first.score >= T_ANSWER && MARGIN * first.score >= ranked[0]!.score
  return (asked ? doing : ranked).slice(0, 2)
}

/** The longest courtesy in a message, and what the message says besides. */
function smallTalk({ small }: Index, message: string): { entry: SmallTalk | null; rest: string } {
  let entry: SmallTalk | null = null
  let best = ''
  for (const { entry: candidate, phrases } of small)
    for (const phrase of phrases) {
      const found =
        phrase === ONLY_FIRST ? `${message} `.startsWith(`${phrase} `) : holdsPhrase(message, phrase)
      if (!found || phrase.length <= best.length) continue
      entry = candidate
      best = phrase
    }
  const rest = entry ? ` ${message} `.replace(` ${best} `, ' ').trim() : message
  return ONLY_ALONE.includes(best) && words(rest).some(tells)
    ? { entry: null, rest: message }
    : { entry, rest }
}

function answerOf(topic: SupportTopic, language: HelpLanguage): TopicAnswer {
  const { id, a, go, dyn = null } = topic
  return {
    type: 'answer',
    id,
    text: a[language],
    human: topic.human === true,
    offerHuman: topic.offerHuman === true || topic.human === true,
    go: go ? { fn: go[0], label: go[1][language] } : null,
    dyn,
  }
}

/** An answer that returns the greeting of the message. */
function greeted(answer: TopicAnswer, entry: SmallTalk | null, language: HelpLanguage, score: number) {
  const greet = entry !== null && GREETINGS.includes(entry.id)
  return { ...answer, greet, greetText: greet ? entry.a[language].split(/[.،,]/)[0]! : '', score }
}

let built: Index | undefined
const current = (): Index => (built ??= indexOf(ZELU_KB))
const topicById = (id: string) => current().kb.topics.find(topic => topic.id === id)

const options = (ids: readonly string[], language: HelpLanguage): TopicOption[] =>
  ids.map(id => ({ id, q: topicById(id)!.q[language] }))

export const ZeluSupportBot = {
  /** Prepares the comparison; called by itself at the first message. */
  build(kb: Knowledge = ZELU_KB): Index {
    built = indexOf(kb)
    return built
  },

  reply(text: unknown, lang?: unknown): AssistantReply {
    const language = languageOf(lang)
    const message = norm(text)
    if (!message) return { type: 'empty' }
    const index = current()
    const { entry, rest } = smallTalk(index, message)
    if (!FOR_THE_APP.test(rest) && namesOneOf(index.health, index, rest.replace(NOT_PAIN, '')))
      return { type: 'small', id: 'health', text: HEALTH_REPLY[language] }
    const isOtherMatter = namesOneOf(index.otherMatters, index, message)
    if (!isOtherMatter && isForPerson(index, message))
      return greeted(answerOf(topicById('human')!, language), entry, language, T_ANSWER)
    const ranked = rankIn(index, rest).filter(({ id }) => !isOtherMatter || topicById(id)!.human)
    const [best, second] = bestOf(ranked)
    if (!best || best.score < T_CLARIFY)
      return entry
        ? { type: 'small', id: entry.id, text: entry.a[language] }
        : { type: 'fallback', options: options(index.kb.suggest.slice(0, MAX_OPTIONS), language) }
    const { id, score } = best
    const topic = topicById(id)!
    const isClear = score >= T_ANSWER && (!second || score >= MARGIN * second.score)
    // Complaints and wishes for a person may be about anything.
    if (isClear && (topic.human || !asksForMore(index, rest)))
      return greeted(answerOf(topic, language), entry, language, score)
    const close = ranked.filter(topic => topic.score >= OFFERED_FROM * score).slice(0, MAX_OPTIONS)
    return {
      type: 'clarify',
      options: options(
        close.map(topic => topic.id),
        language,
      ),
      score,
    }
  },

  /** The answer to a question that was picked; null when there is none of that id. */
  byId(id: string, lang?: unknown): (TopicAnswer & { q: string }) | null {
    const topic = topicById(id)
    return topic ? { ...answerOf(topic, languageOf(lang)), q: topic.q[languageOf(lang)] } : null
  },

  /** The topics that fit a message, best first. */
  rank: (text: unknown): RankedTopic[] => rankIn(current(), norm(text)),
  norm,
  tokens: (text: unknown): string[] => tokensOf(norm(text), current().synonyms),
  suggestions: (lang?: unknown): TopicOption[] => options(current().kb.suggest, languageOf(lang)),
}
