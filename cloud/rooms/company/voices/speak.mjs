// Makes the sound files with which residents speak. Needs Debian's espeak-ng and opus-tools.
import { execFileSync } from 'node:child_process'
import { readdirSync, rmSync } from 'node:fs'

const folder = new URL('.', import.meta.url).pathname

const SENTENCES = [
  '今天下班路上，看到了特别好看的晚霞。',
  '有人也在听雨声吗？我这里下了一整天。',
  '刚泡了一杯茶，你们晚饭都吃了什么？',
  '我最近在学做饭，昨天把锅都烧糊了。',
  '这首歌我循环了一个星期，还是听不腻。',
  '周末想去爬山，有没有人一起看日出？',
  '慢慢说，我们都在听。',
  '晚一点再睡吧，难得今天这么多人。',
]
// How women and men of this house sound: pitch and speed.
const VOICES = { 2: ['cmn+f2', 62, 215], 1: ['cmn+m3', 34, 210] }

for (const old of readdirSync(folder)) if (old.endsWith('.opus')) rmSync(folder + old)
for (const [gender, [voice, pitch, speed]] of Object.entries(VOICES)) {
  for (const [at, sentence] of SENTENCES.entries()) {
    const sound = execFileSync('espeak-ng', [
      ...['-v', voice, '-s', speed + 4 * (at % 4), '-p', pitch + 5 * (at % 3), '-a', 120, '--stdout'].map(String),
      sentence,
    ])
    const name = `${folder}${gender}-${at}.opus`
    execFileSync(
      'opusenc',
      ['--quiet', '--bitrate', '16', '--framesize', '20', '--speech', '--discard-comments', '-', name],
      {
        input: sound,
      },
    )
  }
}
