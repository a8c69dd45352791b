// Finds or installs what journeys need: Chromium, Chinese fonts and, for a few journeys, WebKit and Firefox.
import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { run } from './setup.mjs'

const ask = (command, ...args) => spawnSync(command, args, { encoding: 'utf8' }).stdout?.trim() ?? ''

/** Chromium without windows: journeys take a third less work in it. */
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

/** Debian's packages for the other engines, with what they need to play films, record voices and open a window. */
const OTHER_ENGINES = {
  webkit: [
    'webkit2gtk-driver',
    'gir1.2-webkit2-4.1',
    'python3-gi',
    'xvfb',
    'gstreamer1.0-libav',
    'gstreamer1.0-plugins-bad',
  ],
  firefox: ['firefox-esr', 'gstreamer1.0-libav', 'libgl1-mesa-dri'],
}

const hasChineseFonts = () => process.platform !== 'linux' || ask('fc-list', ':lang=zh') !== ''

const mayInstall = () => process.getuid?.() === 0 && ask('which', 'apt-get') !== ''
const INSTALL = ['install', '-y', '-qq', '--no-install-recommends']
const QUIETLY = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }

export function findBrowser({ isWindowless = false } = {}) {
  const names = isWindowless ? [WINDOWLESS, ...NAMES] : NAMES
  if (installed(names) && hasChineseFonts()) return installed(names)
  const fonts = ['fontconfig', 'fonts-noto-cjk', 'fonts-noto-color-emoji']
  if (!mayInstall()) {
    console.error(`The journeys need Chromium and Chinese fonts. Install them, or name a browser in CHROMIUM.
On Debian: sudo apt-get install chromium ${fonts.join(' ')}`)
    process.exit(1)
  }
  console.log('Installing Chromium and fonts …')
  run('apt-get', ['update', '-qq'], QUIETLY)
  const browser = isWindowless && ask('apt-cache', 'show', WINDOWLESS) ? WINDOWLESS : 'chromium'
  run('apt-get', [...INSTALL, browser, ...fonts], QUIETLY)
  return installed(names)
}

const areInstalled = (packages) => spawnSync('dpkg', ['-s', ...packages]).status === 0

/** The names of the other engines, once installed where that is possible. */
export function findOtherEngines() {
  const missing = Object.entries(OTHER_ENGINES).filter(([, packages]) => !areInstalled(packages))
  if (missing.length > 0 && mayInstall()) {
    console.log(`Installing ${missing.map(([name]) => name).join(' and ')} …`)
    spawnSync('apt-get', ['update', '-qq'], QUIETLY)
    for (const [, packages] of missing) spawnSync('apt-get', [...INSTALL, ...packages], QUIETLY)
  }
  return Object.keys(OTHER_ENGINES).filter((name) => {
    const packages = OTHER_ENGINES[name]
    const isHere = areInstalled(packages)
    if (!isHere) console.log(`No journeys in ${name}. On Debian: sudo apt-get install ${packages.join(' ')}`)
    return isHere
  })
}
