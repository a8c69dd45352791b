import { messageTexts } from '../messages/messageTexts'

/** Whether a name poses as the app itself or its support, also with other letters that look alike, or signs between. */
export const isOfficial = (name: string) => OFFICIAL.test(plain(name))

/** Whether a name is that of one of the app's own accounts, which write to everybody, or the same with a number. */
export const isSender = (name: string) => SENDERS.test(plain(name))

const plain = (name: string) =>
  Array.from(
    name
      .normalize('NFKD')
      .toLowerCase()
      .replace(/\p{Default_Ignorable_Code_Point}|[^\p{L}\p{N}]/gu, ''),
    (letter) => ALIKE.get(letter) ?? letter,
  ).join('')

/** Letters that look like another one, each before that one. */
const ALIKE = new Map(
  [
    'l i',
    '1 i',
    'і i',
    'ı i',
    'ӏ i',
    'ι i',
    '0 o',
    'о o',
    'ο o',
    'а a',
    'е e',
    'р p',
    'ρ p',
    'с c',
    'м m',
    'υ u',
    'ԛ q',
    '統 统',
    '動 动',
    '薦 荐',
  ].map((pair) => pair.split(' ') as [string, string]),
)

/** Without accents, and other marks on letters. 前客服 has left the support, but 售前客服 is who answers before a sale. */
const OFFICIAL =
  /iumiq|peimo|(?<!un)officiai|(?<!非)官方|(?<!^前|非官方)客服|(?:系统|互动|システム)通知|systemnotice|カスタマーサホート|^(?:customer)?support(?:team)?[\dio]*$/

const SENDERS = new RegExp(
  `^(${(['系统通知', '互动通知', '新人推荐', '官方客服'] as const)
    .flatMap((name) => [name, ...messageTexts[name]])
    .map(plain)
    .join('|')})[\\dio]*$`,
)
