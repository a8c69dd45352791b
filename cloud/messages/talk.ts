import { ageOf, type Person } from '../people/people'
import { residentFacts } from '../people/seededPeople'
import { ABOUT_THEMSELVES, SUBJECTS, TO_ANYTHING, TO_QUESTIONS } from './talkWords'

type Fact = keyof typeof ABOUT_THEMSELVES

const isQuestion = (text: string) => /[?？]\s*$|[吗呢么]$|(です|ます)か[。\s]*$/.test(text)

/** What a resident can answer to a text, and what else once the person has heard all of it. */
export function answersTo(text: string, by: Readonly<Person>): [texts: readonly string[], others: readonly string[]] {
  const asked = (Object.keys(ABOUT_THEMSELVES) as Fact[]).find((fact) => ABOUT_THEMSELVES[fact].sign.test(text))
  if (asked) {
    const facts = { ...residentFacts(by.id), age: String(ageOf(by.birthday)) }
    return [ABOUT_THEMSELVES[asked].frames.map(([before, after]) => before + facts[asked] + after), []]
  }
  const others = isQuestion(text) ? TO_QUESTIONS : TO_ANYTHING
  const subject = SUBJECTS.find(({ sign }) => sign.test(text))
  return subject ? [subject.answers, subject.isGrave ? [] : others] : [others, TO_ANYTHING]
}

/** The language of a text, as far as it shows; a few Latin letters are at home everywhere. `own` is the writer's. */
export function languageOf(text: string, own: string): string {
  if (/[\u3040-\u30ff]/.test(text)) return 'ja'
  if (/\p{Script=Han}/u.test(text)) return own === 'ja' ? 'ja' : 'zh'
  const words = text.match(/[a-z’']+/gi) ?? []
  return words.length > 1 || (words[0]?.length ?? 0) > 4 ? 'en' : own
}
