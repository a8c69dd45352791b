/*
 * Gathers the app's wording from three translation tables, the spoken forms, two web pages and two
 * rule pictures, and fails when a text uses a word that the glossary rules out. In each list of
 * forms the English stands first and the Japanese last, and the tests rely on that order. The
 * table entries keep their Chinese key, by which the later tests pick texts; the spoken forms,
 * pages and pictures go only into the plain list that the two word lists are held against.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { counted } from '../src/core/translations/counted'
import { translationTable } from '../src/core/translations/translationTable'
import './createCloud'
import { spokenForms } from './spoken'
import { texts } from './texts'

// The word of the list in src/core/translations/README.md, and what would stand in its place. Then how the language is written.
const ENGLISH = {
  seat: /\b(?:on|off|take|leave) the mic\b|\btalk along\b/i,
  'room chat': /\bcomments are (?:on|off)\b/i,
  room: /\bparty rooms?\b/i,
  Plaza: /\bthe square\b/i,
  bond: /\brelations?\b|\bbound to\b/i,
  partners: /\bCPs?\b/,
  bio: /\babout me\b/i,
  Support: /\bcustomer service\b|\bhelp center\b/i,
  'User Agreement': /\bterms of use\b/i,
  remove: /\bput out\b/i,
  'link a number': /\bbind\b/i,
  'one "…", and no "~"': /\.\.\.| …|～|\w[.!?]?~/,
  'American spelling':
    /(?:col|fav|hon|neighb|behavi|flav)our|(?:recogn|organ|real|apolog|fertil|custom|minim|personal)is[ei]|\bgrey\b|\bcentre|theatre|metres?\b|travell|practis|learnt|tyre|candyfloss|flatmate|takeaway|\bmum\b/i,
}
/**
 * Lookarounds spare the right words: お願いします passes but a bare お願い is caught, and 運値 is caught
 * while 幸運値 passes.
 */
const JAPANESE = {
  席: /マイク(?:席|に上|に招|から下|は満席)/,
  ルーム: /パーティールーム/,
  ルームチャット: /コメントは?を?オフ/,
  オーナー: /ルームの主|ホスト/,
  関係: /絆|関係を?結/,
  願いごと: /お願い(?!し|い|で)/,
  カスタマーサポート: /カスタマーサービス/,
  青少年モード: /ティーンモード/,
  幸運値: /(?<!幸)運(?:値|：)/,
  つける: /[着付]け[るたてま]|着用/,
  決済サービス: /提供元/,
  '…': /\.\.\./,
}
// Other versions of the app say it so.
const FIXED = ['Lumiq seems offline~']

const entries = [translationTable, counted, texts].flatMap((table) => Object.entries<readonly string[]>(table))
const forms = entries.map(([, all]) => all)
forms.push(...spokenForms.values())
for (const page of ['privacy', 'user_service_agreement']) {
  const [en, ja] = ['en', 'ja'].map((language) => readFileSync(`public/assets/web/${language}/${page}.html`, 'utf8'))
  forms.push([en!, ja!])
}
/**
 * A line break in place of a tag keeps the words of neighbouring elements apart, so each is tested
 * as a line of its own.
 */
const [rule, ruleInJapanese] = ['en', 'ja'].map((language) =>
  readFileSync(`public/assets/images/relationship/intimacy_rule_${language}.svg`, 'utf8').replaceAll(/<[^>]*>/g, '\n'),
)
forms.push([rule!, ruleInJapanese!])

// An entry with three forms gives its first two to the English rules and its last to the Japanese
// ones.
test.each([
  ['English', ENGLISH, forms.flatMap((all) => all.slice(0, -1))],
  ['Japanese', JAPANESE, forms.map((all) => all.at(-1)!)],
])('each thing has its one word in %s', (_, rules, words) => {
  const lines = words.flatMap((text) => text.split('\n'))
  // Without this floor, a source that came back nearly empty would leave nothing to break a rule,
  // and the test would pass.
  expect(lines.length).toBeGreaterThan(2000)
  // A line is excused only when it equals a fixed text as a whole; the rest are reported with the
  // right word before them.
  const broken = Object.entries(rules).flatMap(([right, wrong]) =>
    lines.filter((text) => wrong.test(text) && !FIXED.includes(text)).map((text) => `${right}: ${text}`),
  )
  expect(broken).toEqual([])
})

// Whatever else a translator thinks of for these is wrong, not only what the lists above know.
test.each([
  [/房主/, /owner/i, /オーナー/],
  [/主播/, /streamer/i, /配信者/],
  [/用户协议/, /User Agreement/, /利用規約/],
  [/充值协议/, /Top-up Agreement/, /チャージ規約/],
  [/会员(?:服务)?协议/, /Membership Terms/, /会員規約/],
  [/订阅(?:服务)?协议/, /Subscription Terms/, /自動更新規約/],
  [/关系位/, /slot/i, /枠/],
  [/密码/, /passcode/i, /パスコード/],
  [/肥料/, /fertilizer/i, /肥料/],
  [/幸运值/, /luck/i, /幸運値/],
])('a text with %s has its word in both languages', (zh, en, ja) => {
  const named = entries.filter(([text]) => zh.test(text))
  // A pattern that no longer matches a key would otherwise check nothing and pass.
  expect(named).not.toEqual([])
  expect(named.filter(([, all]) => !en.test(all[0]!) || !ja.test(all.at(-1)!))).toEqual([])
})

// "# days" is caught, "# day" is not. Keys that `counted` holds are left out, whichever table the
// entry came from.
test('a number before a plural stands where the plural is known', () => {
  const uncounted = entries.filter(([text]) => !(text in counted))
  expect(uncounted.filter(([, [en]]) => /#\s?[a-z]+s\b/.test(en!))).toEqual([])
})
