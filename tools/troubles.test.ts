/*
 * Feeds the functions that word start and test troubles with plain values: version strings, paths,
 * port texts, error codes, disk figures and npm output. So a full disk or a taken port is tested
 * without causing one. Where a table has a sentence column, null means that no trouble may be
 * reported, and a string is a fragment that the sentence must contain, so the rest can be reworded
 * freely. Where the advice depends on the system and is compared, the platform is passed in, so
 * the result is the same on each machine.
 */
import { expect, test } from 'vitest'
import {
  browserTrouble,
  diskTrouble,
  folderTrouble,
  installTrouble,
  logicTrouble,
  nameTrouble,
  nodeTrouble,
  portIn,
  portTrouble,
  testTrouble,
  wordsTrouble,
} from './troubles.mjs'

// 18 and 21 have no entry in OLDEST_NODE, and comparing a minor version with undefined is false,
// so they are refused. From 23 on the minor version no longer counts.
test.each([
  ['18.20.4', false],
  ['20.18.3', false],
  ['20.19.0', true],
  ['21.7.3', false],
  ['22.11.0', false],
  ['22.12.0', true],
  ['23.0.0', true],
  ['24.0.0', true],
])('Node %s runs Lumiq: %s', (version, isFit) => {
  expect(nodeTrouble(version) === null).toBe(isFit)
})

test.each([
  ['/home/mei/我的 100% app (1) & [x]', null],
  ['/home/mei/C# app', 'with "#" in its name: rename /home/mei/C# app'],
  ['/home/mei/what?/app', 'with "?" in its name'],
  ['/home/mei/a*b', 'with "*" in its name'],
])('Lumiq is built in %s', (root, sentence) => {
  // A null sentence passes through && unchanged, so toEqual then demands null itself.
  expect(nameTrouble(root)).toEqual(sentence && expect.stringContaining(sentence))
})

// "0x50" would be 80 to Number, but only digits are let through. 65536 is the first number past
// the range.
test.each([
  [undefined, 8080],
  ['', 8080],
  ['9000', 9000],
  // What PowerShell and cmd may leave around it.
  ['9000 ', 9000],
  ['0', 0],
  ['65535', 65535],
  ['65536', Number.NaN],
  ['-1', Number.NaN],
  ['0x50', Number.NaN],
  ['abc', Number.NaN],
])('PORT=%s is port %s', (text, port) => {
  // toBe compares with Object.is, so NaN equals NaN here.
  expect(portIn(text)).toBe(port)
  expect(portTrouble(text) === null).toBe(!Number.isNaN(port))
})

// After 65535 there is no next port, so the advice falls back to 8080 instead of counting up.
test.each([
  ['80', 'EACCES', 'linux', 'keeps port 80 to itself. Choose another: PORT=8080 npm start'],
  ['8080', 'EADDRINUSE', 'linux', 'taken port 8080. Choose another: PORT=8081 npm start'],
  ['65535', 'EADDRINUSE', 'linux', 'PORT=8080 npm start'],
  ['8080', 'EADDRINUSE', 'win32', '$env:PORT=8081; npm start'],
  ['9000', 'EADDRNOTAVAIL', 'linux', '(EADDRNOTAVAIL)'],
] as const)('port %s that meets %s on %s', (port, code, platform, sentence) => {
  expect(portTrouble(port, code, platform)).toContain(sentence)
})

// The first word other than --fresh is the one named, so "now" is reported although --fresh stands
// before it.
test.each([
  [[], {}, null],
  [['--fresh'], {}, null],
  [['--frehs'], {}, 'know "--frehs"'],
  [['--fresh', 'now'], {}, 'know "now"'],
  // `npm start --fresh`
  [[], { npm_config_fresh: 'true' }, 'Nothing was forgotten'],
])('started with the words %j, and %j from npm', (words, env, sentence) => {
  const trouble = wordsTrouble(words, env)
  sentence ? expect(trouble).toContain(sentence) : expect(trouble).toBeNull()
})

test.each([
  [undefined, null],
  ['logic', null],
  ['lojic', 'no test "lojic". npm test runs all, and each can be run alone: npm test -- lint | logic'],
])('npm test -- %s', (wanted, sentence) => {
  expect(testTrouble(wanted, ['lint', 'logic'])).toEqual(sentence && expect.stringContaining(sentence))
})

test.each([
  [{ taken: [] }, null],
  [{ taken: ['.local', 'my dist'] }, 'sudo chown -R $(id -u) ".local" "my dist"'],
  [{ closed: '/opt/lumiq', taken: [] }, 'write into /opt/lumiq.'],
])('folders that are not one’s own: %j', (found, sentence) => {
  // Elsewhere than on Linux the default platform could give the Windows advice, which has no
  // chown.
  const trouble = folderTrouble(found, 'linux')
  sentence ? expect(trouble).toContain(sentence) : expect(trouble).toBeNull()
})

// 20,000 free blocks of 4096 bytes are 81.92 MB, rounded down to 81: enough for 50, not for 800.
// With 0 blocks the size is unknown, and nothing is reported.
test.each([
  [{ blocks: 9e6, bavail: 20_000, bsize: 4096 }, true, null],
  [{ blocks: 9e6, bavail: 20_000, bsize: 4096 }, false, 'needs 800 MB here, and 81 are left.'],
  [{ blocks: 9e6, bavail: 1000, bsize: 4096 }, true, 'needs 50 MB here, and 4 are left.'],
  [{ blocks: 0, bavail: 0, bsize: 4096 }, false, null],
])('a disk with %j, and packages: %s', (found, hasPackages, sentence) => {
  const trouble = diskTrouble(found, hasPackages)
  sentence ? expect(trouble).toContain(sentence) : expect(trouble).toBeNull()
})

test.each([
  ['/home/mei/我的 app', null],
  ['/home/mei/100% app', 'rename /home/mei/100% app'],
])('the logic is tested in %s', (root, sentence) => {
  sentence ? expect(logicTrouble(root)).toContain(sentence) : expect(logicTrouble(root)).toBeNull()
})

test.each([
  ['npm error code EAI_AGAIN\nnpm error syscall getaddrinfo', 'without a network'],
  ['npm error code ENOTCACHED', 'without a network'],
  ['npm error code ENOSPC', 'disk is full'],
  ['npm error code EACCES\nnpm error path /home/mei/.npm/_cacache', '/home/mei/.npm'],
])('npm fails with %j', (output, sentence) => {
  expect(installTrouble(output)).toContain(sentence)
})

test('a failure of npm that nobody foresaw is shown as it is', () => {
  // The code matches none of the known patterns, and null leaves it to the caller to tell what
  // happened.
  expect(installTrouble('npm error code EINTEGRITY')).toBeNull()
})

// The line break after "install chromium" proves that no font package follows it. Case matters:
// "chromium" is the package, "CHROMIUM" the variable.
test.each([
  [{ hasBrowser: true, hasFonts: true, hasApt: false }, [], ['']],
  [{ hasBrowser: false, hasFonts: true, hasApt: true }, ['a browser.', 'install chromium\n', 'CHROMIUM'], ['fonts']],
  [{ hasBrowser: true, hasFonts: false, hasApt: true }, ['Chinese fonts.', 'fonts-noto-cjk'], ['chromium', 'CHROMIUM']],
  [{ hasBrowser: false, hasFonts: true, hasApt: false }, ['Install Chrome, Edge'], ['apt-get']],
  [{ hasBrowser: true, hasFonts: false, hasApt: false }, ['Install Noto Sans CJK'], ['apt-get', 'CHROMIUM']],
])('for journeys there is %j', (found, told, untold) => {
  const trouble = browserTrouble(found)
  // Has to return before the loops: toContain can't search in null.
  if (told.length === 0) return expect(trouble).toBeNull()
  for (const words of told) expect(trouble).toContain(words)
  for (const words of untold) expect(trouble).not.toContain(words)
})
