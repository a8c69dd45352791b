// Finds or installs what journeys need: Chromium, Chinese fonts and, for a few journeys, WebKit and Firefox.
import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { homedir } from 'node:os'
import { join } from 'node:path'
import { endWith, run } from './setup.mjs'
import { browserTrouble, FONTS } from './troubles.mjs'

const ask = (command, ...args) => spawnSync(command, args, { encoding: 'utf8' }).stdout?.trim() ?? ''

/** Chromium without windows: journeys take a third less work in it. */
const WINDOWLESS = 'chromium-headless-shell'
const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge']

/** Where Macs and Windows keep programs: for everybody, or for one person. */
const FOLDERS = {
  darwin: ['/Applications', join(homedir(), 'Applications')],
  win32: [process.env.ProgramFiles, process.env['ProgramFiles(x86)'], process.env.LOCALAPPDATA].filter(Boolean),
}
const PROGRAMS = {
  darwin: ['Google Chrome', 'Chromium', 'Microsoft Edge'].map((name) => `${name}.app/Contents/MacOS/${name}`),
  win32: ['Google\\Chrome\\Application\\chrome.exe', 'Microsoft\\Edge\\Application\\msedge.exe'],
}
const PLACES = (PROGRAMS[process.platform] ?? []).flatMap((program) =>
  FOLDERS[process.platform].map((folder) => join(folder, program)),
)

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

const hasApt = () => ask('which', 'apt-get') !== ''
const mayInstall = () => process.getuid?.() === 0 && hasApt()
const INSTALL = ['install', '-y', '-qq', '--no-install-recommends']
const QUIETLY = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }

export function findBrowser({ isWindowless = false } = {}) {
  const names = isWindowless ? [WINDOWLESS, ...NAMES] : NAMES
  const lacks = () => ({ hasBrowser: Boolean(installed(names)), hasFonts: hasChineseFonts(), hasApt: hasApt() })
  if (browserTrouble(lacks()) && mayInstall()) {
    console.log('Installing Chromium and fonts …')
    run('apt-get', ['update', '-qq'], QUIETLY)
    const browser = isWindowless && ask('apt-cache', 'show', WINDOWLESS) ? WINDOWLESS : 'chromium'
    run('apt-get', [...INSTALL, browser, ...FONTS], QUIETLY)
  }
  endWith(browserTrouble(lacks()))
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
