// The oldest browsers that can open the app, and what they lack by MDN's data. `index.html` checks for the same ones.
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

const OLDEST = { chrome: 111, firefox: 128, safari: 16.4 }
const ON_PHONES = { chrome: 'chrome_android', firefox: 'firefox_android', safari: 'safari_ios' }

/** The oldest browsers, as build tools name them. */
export const targets = [...Object.entries(OLDEST).map(([name, version]) => name + version), `ios${OLDEST.safari}`]

export const readCompatibility = () =>
  JSON.parse(readFileSync(createRequire(import.meta.url).resolve('@mdn/browser-compat-data'), 'utf8'))

const isUpTo = (version, oldest) => /\d/.test(version) && Number.parseFloat(version.replace('≤', '')) <= oldest

const isIn = (support, oldest) =>
  [support ?? []]
    .flat()
    .some(
      ({ version_added: since, version_removed: until, flags, prefix, alternative_name }) =>
        isUpTo(since, oldest) && !isUpTo(until, oldest) && !flags && !prefix && !alternative_name,
    )

/** Which of the oldest browsers lack something, by its entry in MDN's data. Without an entry it is known everywhere. */
export const missingIn = (entry) =>
  Object.entries(OLDEST)
    .filter(([name, oldest]) => entry?.__compat && !isIn(entry.__compat.support[ON_PHONES[name]], oldest))
    .map(([name, oldest]) => `${name} ${oldest}`)
