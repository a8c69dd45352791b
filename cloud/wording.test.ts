import { expect, test } from 'vitest'
import { counted } from '../src/core/translations/counted'
import { translationTable } from '../src/core/translations/translationTable'
import './createCloud'
import { spokenForms } from './spoken'
import { texts } from './texts'

// The word of the glossary in docs/architecture.md, and what would stand in its place. Then how the language is written.
const ENGLISH = {
  seat: /\b(?:on|off|take|leave) the mic\b|\btalk along\b/i,
  'room chat': /\bcomments are (?:on|off)\b/i,
  room: /\bparty rooms?\b/i,
  Plaza: /\bthe square\b/i,
  bond: /\brelations?\b|\bbound to\b/i,
  Support: /\bcustomer service\b|\bhelp center\b/i,
  'User Agreement': /\bterms of use\b/i,
  remove: /\bput out\b/i,
  'link a number': /\bbind\b/i,
  'one "…", and no "~"': /\.\.\.| …|～|\w[.!?]?~/,
  'American spelling':
    /(?:col|fav|hon|neighb|behavi|flav)our|(?:recogn|organ|real|apolog)is[ei]|\bgrey\b|\bcentre|theatre|metres?\b|travell|practis|learnt|tyre|candyfloss|flatmate|takeaway|\bmum\b/i,
}
const JAPANESE = {
  席: /マイク(?:席|に上|に招|から下|は満席)/,
  ルーム: /パーティールーム/,
  ルームチャット: /コメントは?を?オフ/,
  オーナー: /ルームの主|ホスト/,
  関係: /絆/,
  願いごと: /お願い(?!し|い|で)/,
  カスタマーサポート: /カスタマーサービス/,
  青少年モード: /ティーンモード/,
  幸運値: /(?<!幸)運(?:値|：)/,
  つける: /[着付]け[るたてま]/,
  '…': /\.\.\./,
}
// Other versions of the app say it so.
const FIXED = ['Lumiq seems offline~']

const forms = [translationTable, counted, texts].flatMap((table) => Object.values<readonly string[]>(table))
forms.push(...spokenForms.values())

test.each([
  ['English', ENGLISH, forms.flatMap((all) => all.slice(0, -1))],
  ['Japanese', JAPANESE, forms.map((all) => all.at(-1)!)],
])('each thing has its one word in %s', (_, rules, words) => {
  expect(words.length).toBeGreaterThan(2000)
  const broken = Object.entries(rules).flatMap(([right, wrong]) =>
    words.filter((text) => wrong.test(text) && !FIXED.includes(text)).map((text) => `${right}: ${text}`),
  )
  expect(broken).toEqual([])
})
