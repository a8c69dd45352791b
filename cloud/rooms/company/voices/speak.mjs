// Makes the sound files with which residents speak, from `talks.json`. Needs Debian's espeak-ng and opus-tools.
import { execFileSync } from 'node:child_process'
import { readdirSync, rmSync } from 'node:fs'
import talks from './talks.json' with { type: 'json' }

const folder = new URL('.', import.meta.url).pathname

// How women and men sound: pitch and speed. Two people talk in turn, and each keeps their pitch.
const VOICES = { 2: ['cmn+f2', 62, 215], 1: ['cmn+m3', 34, 210] }

for (const old of readdirSync(folder)) if (old.endsWith('.opus')) rmSync(folder + old)
for (const [gender, [voice, pitch, speed]] of Object.entries(VOICES)) {
  for (const [at, lines] of talks.entries()) {
    for (const [line, sentence] of lines.entries()) {
      const sound = execFileSync('espeak-ng', [
        ...['-v', voice, '-s', speed + 4 * (at % 4), '-p', pitch + 8 * (line % 2), '-a', 120, '--stdout'].map(String),
        sentence,
      ])
      const name = `${folder}${gender}-${at}-${line}.opus`
      execFileSync(
        'opusenc',
        ['--quiet', '--bitrate', '16', '--framesize', '20', '--speech', '--discard-comments', '-', name],
        { input: sound },
      )
    }
  }
}
