// What one reads where a machine can't do something. Each function decides one case and gives the sentence, or null.

/** The first versions of Node that the packages run on: each later one does too, but not all between them. */
const OLDEST_NODE = { 20: 19, 22: 12 }

export function nodeTrouble(version) {
  const [major, minor] = version.split('.').map(Number)
  if (major > 22 || minor >= OLDEST_NODE[major]) return null
  return `Lumiq runs on Node.js 22.12 or newer, and on 20 from 20.19. This is ${version}: nodejs.org has the newest.`
}

/** What builds the app reads these signs as parts of an address or a pattern. */
export function nameTrouble(root) {
  const [sign] = /[#?*]/.exec(root) ?? []
  return sign ? `Lumiq can't be built in a folder with "${sign}" in its name: rename ${root}` : null
}

const atPort = (port, platform) => (platform === 'win32' ? `$env:PORT=${port}; npm start` : `PORT=${port} npm start`)

/** The port that PORT names; NaN where it names none. */
export function portIn(text = '') {
  const word = text.trim() || '8080'
  return /^\d+$/.test(word) && Number(word) < 2 ** 16 ? Number(word) : Number.NaN
}

/** `code` is what opening the port has met. */
export function portTrouble(text, code, platform = process.platform) {
  const port = portIn(text)
  if (Number.isNaN(port)) return `PORT=${text} is no port: it is a number up to 65535. ${atPort(8080, platform)}`
  if (!code) return null
  if (code === 'EADDRINUSE') {
    const next = port < 2 ** 16 - 1 ? port + 1 : 8080
    return `Another program has taken port ${port}. Choose another: ${atPort(next, platform)}`
  }
  if (code === 'EACCES') return `Your system keeps port ${port} to itself. Choose another: ${atPort(8080, platform)}`
  return `Port ${port} can't be opened (${code}). Choose another: ${atPort(8081, platform)}`
}

/** Another process has opened the same world. `address` is where, once it has come so far. */
export const runningTrouble = (address) =>
  address
    ? `Lumiq runs already: ${address}\nA second person:     ${address}/?as=2\nTo start it anew, end that one first: Ctrl+C in its window.`
    : 'Lumiq is being started here already. Its address stands in that window in a moment.'

/** `words` are those that came after the command. npm keeps what stands before a "--", and notes it in `env`. */
export function wordsTrouble(words, env) {
  const unknown = words.find((word) => word !== '--fresh')
  if (unknown) return `Lumiq doesn't know "${unknown}". Only --fresh can be added: npm start -- --fresh`
  if (words.length > 0 || !env.npm_config_fresh) return null
  return 'Nothing was forgotten: npm has kept --fresh to itself. Write two more dashes before it: npm start -- --fresh'
}

/** `names` are the tests that there are. */
export function testTrouble(wanted, names) {
  if (!wanted || names.includes(wanted)) return null
  return `There is no test "${wanted}". npm test runs all, and each can be run alone: npm test -- ${names.join(' | ')}`
}

/** `closed` is a folder in which this person may make nothing, `taken` are those that belong to somebody else. */
export function folderTrouble({ closed = '', taken }, platform = process.platform) {
  if (closed) return `Lumiq can't write into ${closed}. Copy it to a folder of your own.`
  if (taken.length === 0) return null
  const paths = taken.map((path) => `"${path}"`).join(' ')
  const advice = platform === 'win32' ? 'Remove what is in them as administrator.' : `sudo chown -R $(id -u) ${paths}`
  return `You can't write all that lies in ${paths}, perhaps since a start with sudo. Make it yours again:\n${advice}`
}

/** What the app and a small world take. */
const APP_MB = 50
/** The same with all packages, which are installed first, and with what npm keeps of them. */
const WHOLE_MB = 800

/** `blocks` and `bsize` are 0 where a system doesn't tell them. */
export function diskTrouble({ blocks, bavail, bsize }, hasPackages = true) {
  const needed = hasPackages ? APP_MB : WHOLE_MB
  const left = Math.floor((bavail * bsize) / 1e6)
  if (blocks * bsize === 0 || left >= needed) return null
  return `The disk is full: Lumiq needs ${needed} MB here, and ${left} are left.`
}

/** What npm says where it reaches no registry, also when it is told to do without. */
const NO_NETWORK = /\b(ENOTFOUND|EAI_AGAIN|ENETUNREACH|EHOSTUNREACH|ECONNREFUSED|ECONNRESET|ETIMEDOUT|ENOTCACHED)\b/

export const isWithoutNetwork = (output) => NO_NETWORK.test(output)

/** `output` is what npm has printed when it failed. */
export function installTrouble(output) {
  if (isWithoutNetwork(output)) {
    return `The packages are not here yet, and can't be fetched without a network. Connect once: later Lumiq starts without.
Behind a proxy, tell npm of it: npm config set proxy http://…`
  }
  if (/\bENOSPC\b/.test(output)) return `The disk is full: the packages need ${WHOLE_MB} MB.`
  if (/\b(EACCES|EPERM|EROFS)\b/.test(output)) return `npm can't write its files here.\n${output.trim()}`
  return null
}

/** Vitest takes the folder's name for a part of an address. Everything else works there. */
export const logicTrouble = (root) =>
  root.includes('%')
    ? `The logic can't be tested in a folder with "%" in its name: rename ${root}\nAll else works here: npm start, npm test -- lint, npm test -- types, npm test -- journeys`
    : null

/** Debian's packages with Chinese letters and emoji. */
export const FONTS = ['fontconfig', 'fonts-noto-cjk', 'fonts-noto-color-emoji']

/** `hasApt`: Debian's packages can be installed here. */
export function browserTrouble({ hasBrowser, hasFonts, hasApt }) {
  if (hasBrowser && hasFonts) return null
  const lines = [
    `The journeys need ${[!hasBrowser && 'a browser', !hasFonts && 'Chinese fonts'].filter(Boolean).join(' and ')}.`,
  ]
  const packages = [...(hasBrowser ? [] : ['chromium']), ...(hasFonts ? [] : FONTS)]
  if (hasApt) lines.push(`Install what is missing: sudo apt-get install ${packages.join(' ')}`)
  else if (hasBrowser) lines.push('Install Noto Sans CJK, or another font with Chinese letters.')
  else lines.push('Install Chrome, Edge or Chromium.')
  if (!hasBrowser) lines.push('Where one lies elsewhere, name its program in CHROMIUM.')
  return `${lines.join('\n')}\nThe other tests need neither: npm test -- lint, npm test -- types, npm test -- logic`
}
