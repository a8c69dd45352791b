import { textDisplayLength } from '../../src/models/textDisplayLength'
import { ageOf, type Person } from '../people/people'
import { residentFacts } from '../people/seededPeople'
import { type Spoken, spokenOf } from '../spoken'
import { translateMarked } from '../texts'
import { DAY, LEADS, PERSONAL_TOPICS, SHORT_TOPICS, TO_REPLIES } from './smallTalk'
import { ABOUT_THEMSELVES, ASKS_BACK, TO_ANYTHING, TO_QUESTIONS, TO_STORIES, TOPICS, type Topic } from './talkWords'

/**
 * What a resident can answer to a text, and what else once the person has heard all of it. `before` is what the
 * resident has said last: the text may answer it. `here`: what people mean where they write, before all other topics.
 */
export function answersTo(text: string, by: Readonly<Person>, before = '', here: readonly Topic[] = []): Answers {
  const grave = GRAVE.find(({ sign }) => sign.test(text))
  if (grave) return [grave.answers, []]

  // Among several sentences the question is what somebody waits for.
  const question = sentencesOf(text).findLast(isQuestion)
  const point = question ?? text
  const tell = (fact: Fact) =>
    ABOUT_THEMSELVES[fact].frames.map(([before, after]) => spokenOf(before, factsOf(by)[fact], after))
  const asked = FACTS.find((fact) => ABOUT_THEMSELVES[fact].sign.test(point))
  if (asked) return [tell(asked), []]

  const others = question ? TO_QUESTIONS : isStory(text) ? TO_STORIES : ANYTHING
  const told = FACTS.find((fact) => ABOUT_THEMSELVES[fact].told.test(text))
  const isWell = sentencesOf(text).some((sentence) => DAY.isWell.test(sentence))
  const askedFor = FACTS.find((one) => formsOf(tell(one)[0]!).includes(before))
  const wasAskedAboutDay = !askedFor && DAY.asked.test(before)
  if (ASKS_BACK.test(text)) {
    // Whoever was asked the same knows the resident's side already.
    if (askedFor) return [ABOUT_THEMSELVES[askedFor].replies, TO_REPLIES]
    if (told) return [tell(told).slice(1), TO_ANYTHING]
    if (isWell || wasAskedAboutDay) return [DAY.own, TO_ANYTHING]
  } else if (!question) {
    if (told) return [ABOUT_THEMSELVES[told].replies, TO_REPLIES]
    if (isWell && wasAskedAboutDay) return [DAY.toWell, TO_REPLIES]
  }

  const topic =
    here.find(({ sign }) => sign.test(text)) ??
    ALL_TOPICS.find(({ sign }) => sign.test(point)) ??
    ALL_TOPICS.find(({ sign }) => sign.test(text))
  if (topic) return [topic.answers, others]
  if (question || !/[?？]$/.test(before)) return [others, ANYTHING]
  return [askedFor ? ABOUT_THEMSELVES[askedFor].replies : TO_REPLIES, others]
}

type Fact = keyof typeof ABOUT_THEMSELVES
type Answers = [texts: readonly Spoken[], others: readonly Spoken[]]

const FACTS = Object.keys(ABOUT_THEMSELVES) as Fact[]
const ALL_TOPICS = [...PERSONAL_TOPICS, ...TOPICS, ...SHORT_TOPICS]
const ANYTHING = [...TO_ANYTHING, ...LEADS]
const GRAVE = ALL_TOPICS.filter(({ isGrave }) => isGrave)

export const isQuestion = (text: string) =>
  /[?？]\s*$|[吗呢]$|(?<!没)什么|怎么|为什么|(です|ます)か[。\s]*$|^\s*(what|why|how|who|where|when|which|do|does|did|are|is|can|could|will|would|have you) /i.test(
    text,
  )

const sentencesOf = (text: string) => text.match(/[^.。!！?？\n]+[.。!！?？\s]*/g) ?? [text]
/** Longer texts tell something. */
const isStory = (text: string) => textDisplayLength(text) > 20

/** A text in all languages. */
export const formsOf = (text: string) => ['zh', 'en', 'ja'].map((language) => translateMarked(text, language))

const factsOf = (by: Readonly<Person>) => ({ ...residentFacts(by.id), age: ageOf(by.birthday) })

/** An answer in the language of the text that it answers. Where that is the writer's `own`, it goes on following theirs. */
export function inLanguageOf(text: string, answer: Spoken, own: string): string {
  const language = languageOf(text, own)
  return language === own ? answer : translateMarked(answer, language)
}

/** Written in Chinese alone. */
const ONLY_CHINESE = /[吗呢吧啊们你她这哪么没说]/

/** The language of a text, as far as it shows; a few Latin letters are at home everywhere. `own` is the writer's. */
export function languageOf(text: string, own: string): string {
  if (/[\u3040-\u30ff]/.test(text)) return 'ja'
  if (/\p{Script=Han}/u.test(text)) return own === 'ja' && !ONLY_CHINESE.test(text) ? 'ja' : 'zh'
  const words = text.match(/[a-z’']+/gi) ?? []
  return words.length > 1 || (words[0]?.length ?? 0) > 4 ? 'en' : own
}
