// Journeys need a Chromium and fonts that can write Chinese.
import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { run } from './setup.mjs'

const ask = (command, ...args) => spawnSync(command, args, { encoding: 'utf8' }).stdout?.trim() ?? ''

/** The same engine without windows: a journey takes a third less work in it. */
const WINDOWLESS = 'chromium-headless-shell'
const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
const PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]

const installed = (names) =>
  process.env.CHROMIUM ||
  names.map((name) => ask('which', name)).find(Boolean) ||
  PLACES.find((path) => existsSync(path))

const hasChineseFonts = () => process.platform !== 'linux' || ask('fc-list', ':lang=zh') !== ''

export function findBrowser({ isWindowless = false } = {}) {
  const names = isWindowless ? [WINDOWLESS, ...NAMES] : NAMES
  if (installed(names) && hasChineseFonts()) return installed(names)
  const fonts = ['fontconfig', 'fonts-noto-cjk', 'fonts-noto-color-emoji']
  if (process.getuid?.() !== 0 || !ask('which', 'apt-get')) {
    console.error(`The journeys need Chromium and Chinese fonts. Install them, or name a browser in CHROMIUM.
On Debian: sudo apt-get install chromium ${fonts.join(' ')}`)
    process.exit(1)
  }
  console.log('Installing Chromium and fonts …')
  const quietly = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }
  run('apt-get', ['update', '-qq'], quietly)
  const browser = isWindowless && ask('apt-cache', 'show', WINDOWLESS) ? WINDOWLESS : 'chromium'
  run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', browser, ...fonts], quietly)
  return installed(names)
}
