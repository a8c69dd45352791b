/*
 * Checks which answers a resident picks for a text and how they reach a conversation. The table
 * tests call `answersTo` and `languageOf` directly and look at one result. The later tests let
 * messages pass through a world: a message is stored or sent, `turnForward` moves the clock so
 * that a waiting answer falls due, and the outcome is read from the connection or the history.
 * Apart from `languageOf`, which needs no world, each case starts a cloud of its own, so nothing
 * said in one can influence another.
 */
import { expect, test } from 'vitest'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { addIntimacy } from '../intimacy/addIntimacy'
import { startLogin } from '../people/logins'
import { livedInId, residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { translateMarked } from '../texts'
import { answersTo, languageOf } from './answersTo'
import { historyPage } from './chatHistory'
import { letResidentAnswer } from './residentAnswers'
import { messageOf } from './say'
import { sendChatMessage } from './sendChatMessage'

/**
 * The expected name, city and work in the tables are facts of this very resident. Another index
 * would need other expectations.
 */
const resident = residentIds[6]!

// A plain string must match the whole answer, a pattern only part of it; the age is a pattern
// because it is worked out from a birthday. Rows with two sentences, such as "Hi! what's your
// name", make sure that the question wins over the greeting. The last row has "hi" inside "think",
// "this" and "hide" and must still not count as a greeting.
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
  ['大家好呀', 'Hi there! How was your day?'],
  ['One Lemon, did you like the star?', 'I did! Thank you for thinking of me'],
  ['喜欢刚才的星星吗？', 'I did! Thank you for thinking of me'],
  ['你呢？', 'Me? About the same. Ordinary, and quite happy'],
  ['Are you a bot?', /not a real person/],
  ['Is the moon made of cheese?', 'Good question. What would you say yourself?'],
  ['What can I do here?', /^Send a letter up into the sky/],
  ['日本語を話す人はどこにいますか？', /^A little English, Chinese and Japanese/],
  ['What do you do for fun?', /^Long walks/],
  ['What do you like to do?', /^Long walks/],
  ['What do you like to eat?', 'Now I’m hungry too'],
  ['你平时做饭吗？', 'Now I’m hungry too'],
  ['食べ物は何が好き？', /^My answer changes every week/],
  ['My cat is so cute', /^An orange cat/],
  ['Good evening', 'Hi there! How was your day?'],
  ['我先去洗澡，等会儿回来', 'Go ahead, I’ll be here'],
  ['友達になってください', /a friend here$/],
  ['I painted the kitchen door green', 'And then?'],
  ['I think I will paint this house and hide in the shed', 'And then?'],
])('%j gets an answer that fits', async (text, answer) => {
  const { world } = await startTestCloud()
  // The first list holds the fitting answers in order of preference, and only its first entry is
  // compared. What could be said after that is ignored here.
  const [[first]] = answersTo(text, world.people.get(resident)!)
  // Answers carry all their languages, so asking for English lets Chinese and Japanese questions
  // share the same expectations.
  expect(translateMarked(first!, 'en')).toEqual(typeof answer === 'string' ? answer : expect.stringMatching(answer))
})

// The first column is what the resident said last. "Call me Weekend Hiker. And you?" equals a form
// of the resident's own name answer, so a bare "anna" is taken as a name. Some rows give that line
// in Chinese or Japanese, as it is recognized in each language. The last row only rules out one
// beginning: 想死你了 says that somebody is missed badly, although it contains the words for wanting
// to die.
test.each([
  ['Hi there! How was your day?', 'good, thanks! and you?', /^I’m good, too/],
  ['Hi there! How was your day?', 'Not so good', /^A hug for you/],
  ['Call me Weekend Hiker. And you?', 'anna', /^Nice to meet you/],
  ['我在成都。你那边呢？', '一个小地方', /^I’ve never been there/],
  ['地図を描く仕事だよ。あなたは？', 'パン屋', /^I bet that comes with stories/],
  ['Are you an early bird or a night owl?', 'the second one', /^Now I know you a little better/],
  ['Are you an early bird or a night owl?', 'bye', /^Okay, let’s pick this up/],
  ['I see', 'I’m from Leeds. And you?', /^My window looks out on the rooftops of Chengdu/],
  ['I see', 'That is beautiful. Which song was it?', /^Which song do you have on repeat/],
  ['I see', 'Hello! Good, thanks. And you?', /^I’m good, too/],
  ['I’m in Chengdu. Where are you?', 'Leeds, and you?', /^I’ve never been there/],
  ['I see', 'cool', /^Let me ask you something/],
  ['I see', '啊？', /^Sorry, I lost the thread/],
  ['What was the last thing that made you laugh?', 'My cat died yesterday', /^I’m so sorry/],
  ['Call me Mochi. And you?', '想死你了', /^(?!I’m worried)/],
])('after %j, %j is understood', async (before, text, answer) => {
  const { world } = await startTestCloud()
  const [[first]] = answersTo(text, world.people.get(resident)!, before)
  expect(translateMarked(first!, 'en')).toMatch(answer)
})

// Kana decide for Japanese at once. Han characters alone stay Japanese for a Japanese reader, as
// in 了解, unless one is used in Chinese only, as 你 and 吗 are. One short Latin word such as "ok"
// proves nothing and leaves the reader's own language, while the two words of "Good evening!"
// count as English.
test.each([
  ['元気ですか', 'en', 'ja'],
  ['你好', 'en', 'zh'],
  ['了解', 'ja', 'ja'],
  ['你在吗', 'ja', 'zh'],
  ['Good evening!', 'zh', 'en'],
  ['ok', 'ja', 'ja'],
  ['🌙', 'en', 'en'],
])('%j of somebody who reads %s is answered in %s', (text, own, language) => {
  expect(languageOf(text, own)).toBe(language)
})

test('several quick messages are answered as one, and what was asked among them is heard', async () => {
  const { world, origin, signIn } = await startTestCloud()
  const me = await signIn()
  const token = world.step(() => startLogin(world, me.id))
  const { isConnected, say, heard } = openTestConnection({ url: origin, userId: me.id, token })
  await isConnected()
  for (const text of ['hey', 'where are you from?', 'haha']) await say(resident, text)
  // The clock moves only after all three messages were said, so they are waiting together when the
  // answer falls due.
  turnForward(world, 20_000)
  const answers = () => heard.filter(({ message }) => message.sender === resident).map(({ message }) => message.data)
  // Exactly one entry is allowed, and it must name the city: the question counts although "haha"
  // came after it. Polling is needed because the connection delivers in its own time.
  await expect.poll(answers).toEqual([expect.stringContaining('Chengdu')])
})

test('whoever reads English is answered in it, also where a new world lets them have written before', async () => {
  const { world } = await startTestCloud()
  const friend = residentIds[5]!
  const hello = messageOf(world, livedInId, friend, { data: 'Hello' })
  world.step(() => {
    sendChatMessage(world, hello)
    letResidentAnswer(world, hello, 'en')
  })
  turnForward(world, 20_000)
  // The page starts with the newest message, so checking its sender shows that an answer followed
  // the greeting.
  const [answer] = historyPage(world, livedInId, friend, 0).messages
  expect(answer!.sender).toBe(friend)
  expect(translateMarked(answer!.data, 'en')).not.toMatch(/\p{Script=Han}/u)
})

test('nobody answers the notice that two people are closer now', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn()
  const hello = messageOf(world, me.id, resident, { data: '在吗' })
  // Returns the total of the resident's messages so far, not how many were added by this call. An
  // unchanged number therefore means silence.
  const answerAll = () => {
    world.step(() => letResidentAnswer(world, hello))
    turnForward(world, 20_000)
    return historyPage(world, me.id, resident, 0).messages.filter(({ sender }) => sender === resident).length
  }
  world.step(() => sendChatMessage(world, hello))
  expect(answerAll()).toBe(1)
  world.step(() => addIntimacy(world, me.id, resident, 20))
  turnForward(world, 1000)
  // The same request as before, but the newest entry is now the notice, so the total has to stay
  // at 1.
  expect(answerAll()).toBe(1)
})

test('a resident answers an English question in English, and says nothing twice', async () => {
  const { world, origin, signIn } = await startTestCloud()
  const me = await signIn()
  const token = world.step(() => startLogin(world, me.id))
  const { isConnected, say, heard } = openTestConnection({ url: origin, userId: me.id, token })
  await isConnected()
  const answers: string[] = []
  for (let count = 0; count < 25; count++) {
    await say(resident, 'Hello there')
    turnForward(world, 20_000)
    // Waits for this round's answer before the next greeting goes out. Otherwise several greetings
    // could be answered as one, and the last message heard could belong to an earlier round.
    await expect.poll(() => heard.filter(({ message }) => message.sender === resident).length).toBe(count + 1)
    answers.push(heard.at(-1)!.message.data)
  }
  // One repeated text among the 25 would leave a set of 24.
  expect(new Set(answers).size).toBe(25)
  expect(answers.filter((text) => /\p{Script=Han}/u.test(text))).toEqual([])
})
