/** Whether a name poses as the app itself or its support, also with other letters that look alike, or signs between. */
export function isOfficial(name: string): boolean {
  const letters = name
    .normalize('NFKD')
    .toLowerCase()
    .replace(/\p{Default_Ignorable_Code_Point}|[^\p{L}\p{N}]/gu, '')
  return OFFICIAL.test([...letters].map((letter) => ALIKE.get(letter) ?? letter).join(''))
}

/** Letters that look like one of the Latin alphabet, each before that one. */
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
  ].map((pair) => pair.split(' ') as [string, string]),
)

/** Without accents, and other marks on letters. */
const OFFICIAL = /iumiq|peimo|officiai|官方|客服|系统通知|カスタマーサホート|^(?:customer)?support(?:team)?$/
