/*
 * Checks what residents answer, from the choice of words up to a conversation over a connection.
 * The two tables call `answersTo` and `languageOf` directly, so a failing row points at a sign or
 * at the language rules. The last test signs somebody in, opens a line and turns the cloud's clock
 * forward, which brings in what the direct calls leave out: the delivery, the language of the
 * reply and the memory of what was already said.
 */
import { expect, test } from 'vitest'
import { openTestLine } from '../../testing/openTestLine'
import { startTestCloud } from '../../testing/startTestCloud'
import { startLogin } from '../people/logins'
import { residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { translateMarked } from '../texts'
import { answersTo, languageOf } from './talk'

/**
 * The name, the city and the job expected in the table below belong to this one resident, so
 * another index needs other expectations there. The `!` only quiets the type checker and checks
 * nothing at run time.
 */
const resident = residentIds[6]!

// Many rows fit more than one sign and so pin down which one wins: "Hi! what's your name" is also
// a greeting, yet has to get the name. The last row guards the word boundaries: "think" and "this"
// contain "hi" and "paint" contains "ai", but neither a greeting nor the answer about bots may
// come of it. The age is a pattern because it is worked out from a birthday and grows with time,
// while the other facts stay fixed. When you add or move a topic, add a row for a text that two
// signs claim.
test.each([
  ['What’s your name?', 'Call me Weekend Hiker. And you?'],
  ["Hi! what's your name", 'Call me Weekend Hiker. And you?'],
  ['お名前は？', 'Call me Weekend Hiker. And you?'],
  ['你多大了', /^I’m \d\d\. And you\?$/],
  ['Where are you from?', 'I’m in Chengdu. Where are you?'],
  ['你是做什么的？', 'I draw maps. And you?'],
  ['Hello, how are you?', 'Pretty good, I just made some tea. How about you?'],
  ['It’s my first day here', 'Welcome! Take your time. People here are easy to talk to'],
  ['thanks!', 'Any time'],
  ['おやすみなさい', 'Good night, sweet dreams'],
  ['Bye, see you tomorrow', 'Okay, let’s pick this up next time'],
  ['Hello', 'Hi there! How was your day?'],
  ['你呢？', 'Me? About the same. Ordinary, and quite happy'],
  ['Are you a bot?', /not a real person/],
  ['Is the moon made of cheese?', 'Good question. What would you say yourself?'],
  ['I painted the kitchen door green', 'And then?'],
  ['I think I will paint this house and hide in the shed', 'And then?'],
])('%j gets an answer that fits', async (text, answer) => {
  // A cloud is started for each row, so no row depends on what another has done to the world.
  const { world } = await startTestCloud()
  // `answersTo` returns two lists, and the nested brackets take the first text of the first one.
  // The rows therefore depend on the order of the answers in the word lists: a new text put in
  // front of "Any time" would fail the "thanks!" row, while one added at the end would not.
  const [[first]] = answersTo(text, world.people.get(resident)!)
  // The answer has to be brought into English before it is compared, since it is put together from
  // texts that exist in three languages. For a pattern, `expect.stringMatching` makes a matcher
  // that `toEqual` understands; a bare RegExp would be compared as an object and never equal a
  // string.
  expect(translateMarked(first!, 'en')).toEqual(typeof answer === 'string' ? answer : expect.stringMatching(answer))
})

// The rows follow the order of the checks in `languageOf`. "元気ですか" holds Han characters as well as
// kana and is Japanese because kana are looked for first. Han characters alone count as Chinese
// unless the writer reads Japanese, which is why "了解" stays "ja". Latin letters count as English
// from two words on, or when a single word has more than four letters.
test.each([
  ['元気ですか', 'en', 'ja'],
  ['你好', 'en', 'zh'],
  ['了解', 'ja', 'ja'],
  ['Good evening!', 'zh', 'en'],
  ['ok', 'ja', 'ja'],
  ['🌙', 'en', 'en'],
])('%j of somebody who reads %s is answered in %s', (text, own, language) => {
  // For "ok" the function finds one word of two letters, which is too little to tell, and falls
  // back to `own`, here "ja". The moon has no letters at all, so the word list is empty and `own`
  // decides again.
  expect(languageOf(text, own)).toBe(language)
})

// Sends the same greeting 25 times. The greeting topic has just four answers of its own, so the
// replies can differ all the way through only if other lists step in once those are used up. Each
// round waits until the number of the resident's messages has reached `count + 1` before it reads
// the last one and writes again; without that wait, `heard.at(-1)` could still be the reply of the
// round before. Turning the clock forward comes after `say`, so that the time passes for a message
// that has already been sent.
test('a resident answers an English question in English, and says nothing twice', async () => {
  // The steps build on each other: signing in gives the person, `startLogin` gives the token for
  // that person's id, and the line needs both along with the cloud's address. Nothing is said
  // before `isConnected` has resolved.
  const { world, origin, signIn } = await startTestCloud()
  const me = await signIn()
  const token = world.step(() => startLogin(world, me.id))
  const { isConnected, say, heard } = openTestLine({ url: origin, userId: me.id, token })
  await isConnected()
  const answers: string[] = []
  for (let count = 0; count < 25; count++) {
    await say(resident, 'Hello there')
    turnForward(world, 20_000)
    await expect.poll(() => heard.filter(({ message }) => message.sender === resident).length).toBe(count + 1)
    answers.push(heard.at(-1)!.message.data)
  }
  // A set drops repeated texts, so a size of 25 means that no two of the 25 answers are alike. A
  // single repetition would give 24.
  expect(new Set(answers).size).toBe(25)
  // Comparing the filtered list with an empty one, instead of testing for a boolean, makes a
  // failure print the very answers that came in the wrong language. The `u` flag is required for
  // `\p{Script=Han}`.
  expect(answers.filter((text) => /\p{Script=Han}/u.test(text))).toEqual([])
})
